import { GoodsSummary } from '@/common/api/goods'
import type { PromotionType } from '@/goods/api'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, encodedName, flag, id, list, mapped, number, optional, parse, required, text } from '@/shell/schema'

export const CartLine = {
  cart_id: required(id),
  goods_id: id,
  goods_sku: text,
  spec_sku: text,
  /** "颜色:白;尺码:M". */
  spec_sku_name: text,
  goods_name: encodedName,
  image_url: text,
  num: number,
  is_select: flag,
  /** 0: off the shelf. */
  is_sale: optional(number),
  /** 0: sold out. */
  spec_stock: optional(number),
  /** The unit price, for display only. */
  spec_total_price: amount,
  /** A `GoodsActivityKind`. */
  promotional_goods_title: text,
}
export type CartLine = Infer<typeof CartLine>

/** Unlike `optional(amount)` it counts "" as sent: the total saving is shown only if all three reductions were. */
const reduction = mapped(anything, sent => sent === undefined || sent === null ? undefined : parse(amount, sent))

/** Sums of the selected lines; `money` is what remains after the three reductions. */
export const CartTotals = {
  money: optional(amount),
  discount_money: reduction,
  reduction_amount: reduction,
  first_reduction_amount: reduction,
}
export type CartTotals = Partial<Infer<typeof CartTotals>>

interface OfUser { user_id?: Id }
/** Group chains and package prices have carts of their own: `promotion_type` 2 and 3. */
export const showCart = query<OfUser & { promotion_type?: PromotionType, promotion_id?: Id }>('POST api/v2/ShowCart').returns({ ...CartTotals, lists: list(CartLine) })
export const cartCount = query<OfUser>('GET api/v2/cartCount').returns({ count: number })
export const addToCart = mutation<OfUser & {
  goods_id: Id
  goods_sku: string
  spec_sku: string
  num: number | string
  promotion_type?: PromotionType
  promotion_id?: Id
  /** 1: a separate line, even if the goods is in the cart already. */
  not_merge_sku?: 1
}>('POST api/cart/addGoods', { affects: 'sender' }).returns({ cart_id: required(id) })
export const editCartSpec = mutation<{ cart_id: Id, spec_sku: string }>('POST /api/v2/editCart', { affects: 'sender' })
export const selectCartLine = mutation<OfUser & { is_select: 0 | 1, cart_id: Id }>('POST api/cart/changeState', { affects: 'sender' }).returns(CartTotals)
export const selectWholeCart = mutation<OfUser>('POST api/cart/checkAll', { affects: 'sender' }).returns(CartTotals)
export const selectNothing = mutation<OfUser>('POST api/cart/checkNull', { affects: 'sender' }).returns(CartTotals)
export const changeCartNum = mutation<OfUser & { goods_id: Id, goods_sku: string, spec_sku: string, num: number }>('POST api/cart/changeNum', { affects: 'sender' })
  .returns({ ...CartTotals, lists: optional(list(CartLine)) })
export const deleteFromCart = mutation<OfUser & { cart_id: Id[] }>('POST api/cart/delGoods', { affects: 'sender' }).returns(CartTotals)

const RecommendationStyle = {
  /** 1 two cards a row, 2 a list, 3 a strip. */
  show_style: number,
  title_text: text,
  text_color: text,
  font_size: number,
  show_goods_title: flag,
  goods_title_color: text,
  show_goods_price: flag,
  goods_price_color: text,
}
export type RecommendationStyle = Infer<typeof RecommendationStyle>

const CartLayout = {
  /** `specifications`: lines may change their specification. */
  componentCart: { specifications: flag },
  recommendedGoods: { componentData: optional(RecommendationStyle), recommendedGoods: list(GoodsSummary) },
}
export type CartLayout = Infer<typeof CartLayout>
export const cartLayout = query('GET /api/v3/previewRecommendedGoods').returns(CartLayout)
