/*
 * Builds the blocks that sell from the catalogue: goods tabs, category links, the flash sale,
 * coupons, brand zones and showcase floors. A builder takes its settings once and hands `block` a
 * content function, so the lookups in the shop happen when a page is requested and follow the
 * shop's state at that moment. Names, brand keys and floor indexes must match what the shop holds.
 * They are looked up inside that function, so a wrong one shows up at the request and not while
 * the page is composed.
 */
import { yuan } from '@/common/utils/money'
import type { Brands, CategoryLinks, Coupons, FlashSale, Floors } from '@/decoration/schemas/goods'
import type { GoodsOptionContent } from '@/decoration/tab-goods'
import { brands, chineseName, latinName } from '#demo/assortment/brands'
import type { BrandKey } from '#demo/assortment/brands'
import type { Category, Goods } from '#demo/core/goods'
import { path, SORTS } from '#demo/core/goods'
import showcases from '#demo/features/showcases'
import type { Demo } from '#demo/index'
import { cutout, wordmark } from '#demo/media/pictures'
import { block, GREY, PANEL, RED, TEXT_COLOR } from './block'

/**
 * `goods` is a function and not a list: the tab picks from whatever goods it is handed, so it
 * holds no stale copy of the catalogue.
 */
export interface Tab { title: string, vice_title: string, goods: (all: Goods[]) => Goods[] }

/** A tab of the best sellers in these categories; of all goods if none is named. */
export const tab = (title: string, vice_title: string, ...categories: string[]): Tab => ({
  title,
  vice_title,
  // A goods item matches if any level of its category path has a listed name, so naming a top
  // category takes in everything below it. `filter` has already made a new array, and `toSorted`
  // leaves that one alone too, so the caller's list keeps its order.
  goods: all => all.filter(goods => !categories.length || path(goods.category).some(({ name }) => categories.includes(name))).toSorted(SORTS.sold),
})

/**
 * The list is omitted from the checked type, so the tabs can keep their `goods` functions; the
 * compiler does not compare them with the schema.
 */
export const goodsTabs = (show_type: 1 | 2 | 3, tabs: Tab[]) => block<Omit<typeof GoodsOptionContent, 'GoodsOptionComponentList'>>('goods_option', () => ({
  GoodsOptionComponentList: tabs,
  GoodsOptionComponentStyle: { top_margin: 4, about_margin: 12, show_type, goods_background_color: '#fff', goods_margin: 9, img_fillet: 10, goods_title_color_show: 1, goods_title_color: TEXT_COLOR, goods_price_color_show: 1, goods_price_color: RED },
}))

/**
 * Depth first, with the category itself ahead of its children. A leaf gives a list of just itself.
 */
const withDescendants = (category: Category): Category[] => [category, ...category.children.flatMap(withDescendants)]

export const categoryLinks = ({ goods }: Demo, names: string[]) => block<typeof CategoryLinks>('category_nav_com', () => ({
  categoryNavigationComponents: names.map((title) => {
    // The title may name a category of any level. If two share a name, the first in depth-first
    // order wins. The `!` is no check at run time, so each title has to exist.
    const levels = path(goods.categories.flatMap(withDescendants).find(({ name }) => name === title)!)
    // The path runs from the top category down to the named one. For a category on the second
    // level, `pid` and `category_id` are both the top one's id and `node_id` is 2; for a top
    // category, `pid` is 0 and `node_id` is 1.
    return { title, cate_id: levels.at(-1)!.id, pid: levels.at(-2)?.id ?? 0, category_id: levels[0].id, node_id: levels.length }
  }),
  categoryNavigationIcon: [],
  categoryNavigationStyle: { side_padding: 12, checked_color: TEXT_COLOR, not_checked_color: '#50565f' },
}))

/** `isComing`: the block announces a slot in place of the running one. */
export const flashSale = (shop: Demo, isComing = false) => block<typeof FlashSale>('snap_up_com', () => {
  // Looked up for each request, as the running slot changes with time. An announced slot starts at
  // the moment the running one ends, and the rows are sent only while the sale is open.
  const sale = shop.use(showcases).flashSale
  const { record, rows } = sale.running()
  return {
    flashSaleInfo: { id: sale.id },
    flashSaleTime: isComing ? { ...record, status: 0, flash_sale_start: record.flash_sale_end } : record,
    FlashSaleTimeGoods: sale.isOpen ? rows : [],
    flashSaleComponent: { background_type: isComing ? 1 : 2, left_icon_image: cutout('alarm-clock'), title_color: TEXT_COLOR, title_font_size: 16, button_color: GREY, show_goods_title: 1, show_goods_price: 1, goods_price_color: RED, show_estimated_price: isComing },
    flashSaleStyle: { ...PANEL, goods_padding: 6, icon_border_radius: 8 },
  }
})

/** With `coupon_images` the cards show that picture. */
export const coupons = (shop: Demo, style_type: 0 | 1 | 2 | 3, { title = '', coupon_images = '' } = {}) => block<typeof Coupons>('coupon_com', ({ visitor }) => ({
  coupon_components: shop.coupons.open().slice(0, 8).map(offer => ({
    coupon_id: offer.id,
    denomination: yuan(offer.amount),
    explain: offer.minimum ? `满${offer.minimum / 100}元可用` : '无门槛',
    coupon_record_status: shop.coupons.holds(visitor, offer) ? 0 : 1,
  })),
  coupon_components_style: { ...PANEL, components_background_color: title && '#fff', style_type, coupon_images, coupon_words_color: coupon_images ? '#fff' : '#d9252e', title, title_color: TEXT_COLOR, title_font_size: 16 },
}))

export const brandZones = ({ goods }: Demo, keys: BrandKey[]) => block<typeof Brands>('brand_com', () => ({
  brandComponent: keys.map((key) => {
    // The second entry of the brand's tuple is skipped. The name finds the shop's own brand
    // record, whose id the zone needs, while the logo is drawn from the key and the hue.
    const [name, , hue] = brands[key]
    return { id: goods.brands.find(brand => brand.name === name)!.id, zone_name: name, zone_logo: wordmark(latinName(key), chineseName(key), hue) }
  }),
  brandComponentStyle: { ...PANEL, title: '品牌专区', title_color: TEXT_COLOR, title_font_size: 16, icon_border_radius: 6, icon_padding: 6 },
}))

/** Each of the showcase floors at these indexes, under its banner (layout 2) or its title (1). */
export const floors = (shop: Demo, layout: 1 | 2, ...indexes: number[]) => block<typeof Floors>('floor_com', () => ({
  floor_components: indexes.map(i => shop.use(showcases).landings.floors[i]).map(({ id, title, image, goods }) => ({
    floor_images: { floor_id: id, layout, image_path: image, image_title: title, show_goods: 1, show_goods_title: 1, show_goods_price: 1, goods_price_color: RED, show_detail: 1 },
    goods_data: (title.includes('美食') ? goods.toSpliced(2, 0, shop.seeds.goods.cheese) : goods).slice(0, 5).map(shop.goods.promotedRow),
  })),
  floor_image_style: { ...PANEL, goods_padding: 6, icon_border_radius: 8 },
}))
