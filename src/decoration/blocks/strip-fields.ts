/*
 * Gathers what differs between the activity strips as data, so that `readStrip` can treat them
 * alike. One merged schema covers the goods of each kind, and the tables translate a setting's
 * common name into the key that a kind uses, looked up as `settings[fields[name]]`. The tables
 * extend one another by spreading, so a change in `COMMON_FIELDS` reaches each table that doesn't
 * override that entry.
 */
import { amount, encodedName, id, list, number, text } from '@/shell/schema'

/** A goods of any activity strip. Each kind sends a few of these fields. */
export const StripGoods = {
  goods_id: id,
  spec_sku: text,
  goods_name: encodedName,
  image_url: text,
  goods_image: text,
  goods: { goods_name: encodedName, image_url: text },
  /** The usual price. */
  goods_price: amount,
  spec_price: amount,
  minimum_price: amount,
  event_price_spec: amount,
  pre_sale_price: amount,
  purchase_price: amount,
  /** The last one is shown. */
  sale_price: list({ spec_price: amount }),
  group_num: number,
  // An item of the points mall.
  id,
  title: encodedName,
  images: text,
  need_integral: text,
  need_money: amount,
}

/**
 * A coupon's worth comes from `voucher.money`; `rebate_value` counts only for cash and points.
 */
export const RebateEvent = {
  number_of_people: number,
  /** 1 cash, 2 a coupon, 3 points. */
  rebate_type: number,
  rebate_value: text,
  voucher: { money: text },
}

// The name that each kind of strip gives to each of its settings.

export const COMMON_FIELDS = {
  layout: 'show_type',
  headerType: 'background_type',
  headerColor: 'background_color',
  headerImage: 'background_image',
  icon: 'left_icon_image',
  title: 'title',
  titleSize: 'title_font_size',
  more: 'more_text',
  moreColor: 'more_text_color',
  moreSize: '',
  arrowColor: 'more_text_color',
  showsName: 'is_show_product_title',
  nameColor: 'product_title_color',
  showsPrice: 'is_show_product_price',
  priceColor: 'product_price_color',
  cardColor: 'goods_background_color',
}
/**
 * Tables annotated with this type must have an entry for each setting named in `COMMON_FIELDS`.
 */
export type StripFields = typeof COMMON_FIELDS

export const TOP_FIELDS: StripFields = {
  ...COMMON_FIELDS,
  headerType: 'top_background_style',
  headerColor: 'top_background_color',
  headerImage: 'top_background_image',
  icon: 'top_icon',
  titleSize: 'title_size',
}

/**
 * Only `titleSize` and `cardColor` still come from the common table.
 */
export const GROUP_FIELDS: StripFields = {
  ...COMMON_FIELDS,
  layout: 'show_style_type',
  headerType: 'title_background_type',
  headerColor: 'title_background_color',
  headerImage: 'title_background_image',
  icon: 'left_icon',
  title: 'title_words',
  more: 'more_words',
  moreColor: 'more_words_color',
  moreSize: 'more_words_font_size',
  arrowColor: 'more_button_color',
  showsName: 'show_goods_title',
  nameColor: 'goods_title_color',
  showsPrice: 'show_goods_price',
  priceColor: 'goods_price_color',
}

/**
 * One key serves for both the header's colour and its image. `readStrip` takes it as an image only
 * when the header type is 2.
 */
export const BARGAIN_FIELDS: StripFields = {
  ...GROUP_FIELDS,
  layout: 'show_type',
  headerType: 'head_background_type',
  headerColor: 'head_background_value',
  headerImage: 'head_background_value',
  more: 'show_words',
  moreColor: 'words_color',
  moreSize: 'words_font_size',
  arrowColor: 'button_color',
  cardColor: 'goods_background',
}
