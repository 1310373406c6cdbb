import { yuan } from '@/common/utils/money'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { refuse } from './router'
import type { Shop } from './shop'
import { sumBy } from './sum'

export const TRADES = ['保税直供', '完税进口', '国内贸易', '香港直邮', '海外直邮'] as const
export type Trade = typeof TRADES[number]

export interface Category { id: number, name: string, image: string, parent?: Category, children: Category[] }
export interface Brand { id: number, name: string, logo: string, origin: Origin }
export interface Origin { id: number, name: string }
/** A merchant's selection of goods, linked from banners, blocks and coupons. */
export interface GoodsGroup { id: number, name: string, goods: Goods[] }

export interface SpecItem { id: number, name: string, image: string }
export interface Spec { name: string, items: SpecItem[] }

/** One combination of a goods' specifications. */
export interface Variant {
  /** The items' ids in the order of their groups, joined by "_". Empty for goods without specifications. */
  key: string
  items: SpecItem[]
  /** In cents, for the whole package. */
  price: number
  stock: number
  /** Pieces in the package. */
  pieces: number
}

export interface Goods {
  id: number
  sku: string
  name: string
  brand: Brand
  category: Category
  origin: Origin
  trade: Trade
  /** The sales unit, such as a bottle or a tin. */
  unit?: string
  sold: number
  /** When it was listed, in Unix seconds. */
  listed: number
  pictures: string[]
  video: string
  description: string
  specs: Spec[]
  variants: Variant[]
  /** Sold by the shop itself, not by a third-party merchant. */
  ownStock: boolean
  postFree: boolean
  /** Delivery methods: 1 courier, 2 store pick-up. */
  delivery: (1 | 2)[]
  /** Grams per package. */
  weight: number
}

export const inStock = (goods: Goods) => sumBy(goods.variants, variant => variant.stock)
/** The cheapest variant in stock, whose price lists show. */
export const cheapest = (goods: Goods) => goods.variants.filter(variant => variant.stock > 0).toSorted((a, b) => a.price - b.price)[0]

export const SORTS = {
  sold: (a: Goods, b: Goods) => b.sold - a.sold,
  newest: (a: Goods, b: Goods) => b.listed - a.listed,
}

/** The catalogue. */
export function createGoods(shop: Shop) {
  const all: Goods[] = []
  const categories: Category[] = []
  const brands: Brand[] = []
  const origins: Origin[] = []
  const groups: GoodsGroup[] = []

  /** The promotion that the goods page shows. A new user's price needs a link from that promotion. */
  function advertised(goods: Goods) {
    const promotion = cheapest(goods) ? shop.activities.promotionOf(goods) : null
    return promotion?.promotional_goods_title === 'new_user_only' ? null : promotion
  }

  const find = (id: Id | undefined) => all.find(goods => sameId(goods.id, id))

  return {
    all,
    /** The top-level categories. */
    categories,
    brands,
    origins,
    groups,
    find,
    get: (id: Id | undefined) => find(id) ?? refuse('商品不存在或已下架'),
    /** Goods of a category of any level. */
    of: (category: Id | undefined) => all.filter(goods => path(goods.category).some(level => sameId(level.id, category))),
    /** A row for lists that read one price: the one that the goods page shows. */
    row: (goods: Goods) => row(goods, advertised(goods)?.promotional_goods_price),
    /** A row for lists that show the promotion's price beside the normal one. */
    promotedRow: (goods: Goods) => ({ ...row(goods), promotional_data: advertised(goods) }),
  }
}

export const path = (category: Category): Category[] => category.parent ? [...path(category.parent), category] : [category]

/**
 * A goods as a row of any list. Endpoints use different names for the same fields, so the row has all of them.
 * A price of 0 means sold out.
 */
function row(goods: Goods, promotionalPrice?: string) {
  const variant = cheapest(goods)
  const price = promotionalPrice ?? yuan(variant?.price ?? 0)
  const image = { goods_id: goods.id, image_url: goods.pictures[0], image_url_small: goods.pictures[0] }
  return {
    goods_id: goods.id,
    goods_sku: goods.sku,
    spec_sku: variant?.key ?? '',
    goods_name: goods.name,
    brand_name: goods.brand.name,
    image_url: goods.pictures[0],
    getGoodsImages: image,
    GetGoodsImg: image,
    goodsImg: image,
    goods_price: price,
    spec_price: price,
    spec_total_price: price,
    sale_price: [{ spec_price: price }],
    spec_stock: inStock(goods),
    subsidy_stock: inStock(goods),
    sales_volume: goods.sold,
    sale_num: goods.sold,
    rand_num: goods.sold,
    trade_type_id: TRADES.indexOf(goods.trade) + 1,
    trade_type_name: goods.trade,
    goods_trade_name: goods.trade,
    origin_name: goods.origin.name,
  }
}
