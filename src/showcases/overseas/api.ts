/*
 * Describes the requests of the overseas area and the replies they accept. The home page first
 * asks `overseasColumns` which columns are set up, then sends one request for each of those. Goods
 * rows build on `ListedGoods`, and `mapped` reshapes some replies, so that callers get a plain
 * array or the price to display.
 */
import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, mapped, number, optional, required, text } from '@/shell/schema'
import type { ByLimit } from '../api'
import { ListedGoods } from '../api'

/** Undefined: the merchant has not set the column up. `status` 1: it is shown. */
const Column = optional({ status: flag })
/**
 * `useOverseas` indexes its content by these keys, so a key added here needs an entry there as
 * well.
 */
const Columns = {
  topColumn: Column,
  GlobalBrands: Column,
  GoodsColumn: Column,
  GoodsRecommendColumn: Column,
  LimitedTimeSpecialOfferColumn: Column,
  VajraDistrict: Column,
  activityTags: Column,
}
export type Columns = Infer<typeof Columns>
export const overseasColumns = query('GET /api/OverseasDirectMail/allCulomnStatus').returns(Columns)

/** `type`: "color", "icon" or "default". */
const Background = { type: text, color: text, icon: text }
export type Background = Infer<typeof Background>

const TagSettings = { background: Background, top_tag: { status: flag, list: list({ icon: text, name: text }) } }
export type TagSettings = Infer<typeof TagSettings>
export const overseasTags = query('GET /api/OverseasDirectMail/getTag').returns(TagSettings)

const TopColumn = { background: Background, rotation: { list: list({ text }) }, recommend: { status: flag, list: list(ListedGoods) } }
export type TopColumn = Infer<typeof TopColumn>
export const overseasTop = query('GET /api/OverseasDirectMail/getFirstPage').returns(TopColumn)

/**
 * The specification's price replaces the goods' own: `goods_price` "10.00" with `spec_price`
 * "8.00" comes out as "8.00". The spread has to come first, or it would put the old price back.
 */
const Recommended = list(mapped({ ...ListedGoods, spec_price: amount }, goods => ({ ...goods, goods_price: goods.spec_price })))

export const overseasIcons = query('GET /api/OverseasDirectMail/getVajraDistrict').returns({ list: list({ id: required(id), icon: text, name: text }) })
export const overseasRecommended = query('GET /api/OverseasDirectMail/getFirstRecommend').returns({ list: Recommended })
export const overseasOffers = query('GET /api/OverseasDirectMail/getSpecialOffer').returns({ status: flag, list: list(ListedGoods) })
/**
 * The code of the reply is ignored, so the list alone decides whether it counts. That is why the
 * list is required: `{}` is then a failure that can be retried, not an empty last page.
 */
export const overseasOfferGoods = query<ByLimit>('GET /api/OverseasDirectMail/TimeSpecialOfferGoods', { ignoreCode: true })
  .returns(mapped({ list: required(list(ListedGoods)) }, data => data.list))

/**
 * `brand_id` may be null in the reply; such a brand is searched for by its name instead.
 */
const Brand = { icon: text, name: encodedName, brand_id: optional(id) }
export type Brand = Infer<typeof Brand>
export const overseasBrands = query('GET /api/OverseasDirectMail/getGetGlobalBrands').returns({ list: list(Brand) })

const GoodsColumn = { id: required(id), name: text }
export type GoodsColumn = Infer<typeof GoodsColumn>
export const overseasGoodsColumns = query('GET /api/OverseasDirectMail/getGoodsColumn').returns({ cate_list: list(GoodsColumn) })

/** Without `goods_sku` it can't go into the cart from the list. */
const ColumnGoods = { ...ListedGoods, goods_sku: text, spec_sku: text }
export type ColumnGoods = Infer<typeof ColumnGoods>
/**
 * Unwraps the list, since a paged source made with `byLimit` expects the rows themselves as the
 * reply.
 */
export const overseasColumnGoods = query<ByLimit & { id: Id }>('GET /api/OverseasDirectMail/getGoodsColumnLimit', { shared: true }).returns(mapped({ list: list(ColumnGoods) }, data => data.list))

/** `cate_type` 1: `cate_id` is a goods group; otherwise `cate_path` is a category, as "12,34,56". */
const OverseasSection = { id, name: text, cate_type: number, cate_id: id, cate_path: text }
export type OverseasSection = Infer<typeof OverseasSection>

/** An icon's page has a `name`, the hot-sale page a banner (`icon`). */
export const SectionsRecord = {
  name: text,
  icon: text,
  background: Background,
  recommend: { status: flag, list: Recommended },
  cate_list: { status: flag, list: list(OverseasSection) },
}
export const overseasIconPage = query<{ id?: Id }>('GET /api/OverseasDirectMail/getVajraDistrictInfo').returns(optional(SectionsRecord))
/**
 * Shares its record with the icon pages, but accepts a reply whatever its code.
 */
export const overseasHotSale = query('GET /api/OverseasDirectMail/getNextPageTopColumn', { ignoreCode: true }).returns(optional(SectionsRecord))
