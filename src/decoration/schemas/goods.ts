import type { Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, number, optional, required, strictNumber, text } from '@/shell/schema'

// The contents of the blocks of goods, coupons, categories and brands.

export const FlashSale = {
  flashSaleInfo: { id },
  /** `status` 0: not started, 1: running. `flash_sale_start_num` is the hour at which the slot starts. */
  flashSaleTime: { status: optional(number), flash_sale_start: number, flash_sale_end: number, flash_sale_start_num: number },
  FlashSaleTimeGoods: list({ goods_id: required(id), goods_name: encodedName, goods_price: amount, goodsImg: { image_url: text } }),
  flashSaleComponent: {
    /** 2: a picture fills the title bar. */
    background_type: number,
    background_image: text,
    left_icon_image: text,
    title: optional(text, '限时抢购'),
    title_color: text,
    title_font_size: number,
    button_words: optional(text, '更多'),
    button_color: text,
    show_goods_title: flag,
    goods_title_color: optional(text, 'rgba(0,0,0,0.85)'),
    show_goods_price: flag,
    goods_price_color: optional(text, '#E02020'),
    show_estimated_price: flag,
    estimated_price_color: optional(text, '#E02020'),
  },
  /** The radius is in pixels. */
  flashSaleStyle: optional({ goods_padding: number, goods_background_color: text, icon_border_radius: number }),
}

/** `coupon_record_status` 0: this shopper has taken it. */
const Coupon = { coupon_id: required(id), denomination: amount, explain: text, coupon_record_status: optional(number) }
export type Coupon = Infer<typeof Coupon>
export const Coupons = {
  coupon_components: list(Coupon),
  coupon_components_style: {
    /** 1 to 3: the built-in cards. 0: `coupon_images`. */
    style_type: optional(number),
    coupon_images: text,
    coupon_words_color: text,
    title: text,
    title_color: text,
    title_font_size: number,
  },
}

const Floor = {
  floor_images: {
    floor_id: id,
    /** 1 a title line, 2 a banner. */
    layout: number,
    image_path: text,
    image_title: text,
    show_goods: flag,
    show_goods_title: flag,
    goods_title_color: optional(text, 'rgba(0,0,0,0.85)'),
    show_goods_price: flag,
    goods_price_color: optional(text, '#E02020'),
    /** On a micro page, the floor's own page opens only with this. */
    show_detail: flag,
  },
  goods_data: list({
    goods_id: required(id),
    goods_name: encodedName,
    goods_price: amount,
    getGoodsImages: { image_url: text },
    promotional_data: { promotional_goods_price: optional(amount) },
  }),
}
export type Floor = Infer<typeof Floor>
export const Floors = {
  floor_components: list(Floor),
  floor_image_style: optional({ goods_padding: number, goods_background_color: text, icon_border_radius: number }),
}

/** `pid` 0: a top-level category; others name theirs in `category_id`. `node_id` is the level. */
const CategoryLink = { title: text, cate_id: id, category_id: id, pid: strictNumber, node_id: strictNumber }
export type CategoryLink = Infer<typeof CategoryLink>
export const CategoryLinks = {
  categoryNavigationComponents: list(CategoryLink),
  /** Type 1 is the built-in icon. */
  categoryNavigationIcon: { left_icon_type: number, left_icon_url: text, right_icon_type: number, right_icon_url: text },
  categoryNavigationStyle: { checked_color: text, not_checked_color: text },
}

export const Brands = {
  brandComponent: list({ id, zone_name: encodedName, zone_logo: text }),
  brandComponentStyle: optional({ title: text, title_color: optional(text, '#A7B2C2'), title_font_size: number, icon_border_radius: number, icon_padding: number }),
}
