import { CartLine } from '@/cart/api'
import type { Amount } from '@/common/utils/money'
import type { PromotionType } from '@/goods/api'
import { TradeType, TradeTypeName } from '@/goods/api'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, completeList, encodedName, flag, id, list, number, optional, required, text } from '@/shell/schema'
import { UserAddress } from '../address/api'

/** A buy-now purchase, passed to order submission through storage. */
export interface BuyGoodsInfo {
  goods_id: Id
  goods_sku: string
  spec_sku: string
  buy_num: number | string
  /** 1 normal price, 2 new-user or group price. */
  direct_purchase?: 1 | 2
  promotion_type?: PromotionType
  /** For promotion types 2 (chain), 4 (group) and 5 (pre-sale order). */
  promotion_id?: Id
  haggle_goods?: 1
  pay_postage_for_trial?: 1
}

/** A surcharge on the freight of goods worth less than `condition_amount`. */
const FreightDetails = { is_increase_shipping: flag, condition_amount: amount, increase_shipping: amount }
export type FreightDetails = Infer<typeof FreightDetails>

const Preview = {
  freight: amount,
  freight_details: FreightDetails,
  /** Goods that can't be delivered to the default address. */
  no_deliver_goods: list(id),
}

const PreviewedGoods = {
  /** Only sent back, unchanged. */
  self_support: anything,
  trade_type_name: TradeTypeName,
  /** "1" courier, "2" pick-up, "1,2" both. */
  goods_logistics_type: text,
}

export const GoodsPreview = {
  ...Preview,
  goods_info: required({
    ...PreviewedGoods,
    goods_id: required(id),
    goods_name: encodedName,
    goods_images: text,
    spec_sku: text,
    spec_sku_name: text,
    buy_num: required(number),
    /** The unit price. */
    goods_money: required(amount),
    trade_type_id: TradeType,
    /** `save`: what a postage trial saves. */
    promotional_data: { save: amount },
  }),
  /** The default address. */
  user_address: optional(UserAddress),
}
export type GoodsPreview = Infer<typeof GoodsPreview>

export const CartPreview = {
  ...Preview,
  /** `total_money` is the unit price. */
  lists: completeList({ ...CartLine, ...PreviewedGoods, num: required(number), total_money: required(amount), goods_trade_type_name: TradeTypeName }),
  money: required(amount),
  userAddress: optional(UserAddress),
  /** What a package price saves. */
  package_price_event_discount: amount,
}
export type CartPreview = Infer<typeof CartPreview>

/** The priced preview of one goods. */
export const previewGoods = query<BuyGoodsInfo & { create_order_type: 2, address_id?: Id }>('POST api/v3/showOrderGoods', { refusalText: 'error' }).returns(GoodsPreview)
/** The same endpoint as the specification popup uses it: for the freight alone. */
export const freightOf = query<Pick<BuyGoodsInfo, 'goods_id' | 'goods_sku' | 'spec_sku' | 'buy_num' | 'promotion_type' | 'promotion_id'> & {
  create_order_type: 1
  address_id?: Id
  /** Region ids joined by "_". */
  area_path?: string
}>('POST api/v3/showOrderGoods').returns({ freight: amount })
/** The priced preview of cart lines. */
export const previewCart = query<{ user_id?: Id, cart_id: Id[], address_id?: Id, promotion_type?: PromotionType, promotion_id?: Id }>('POST api/v2/generateOrder').returns(CartPreview)

export const CheckoutCoupon = {
  id: required(id),
  money: amount,
  /** 0: no minimum; else the minimum is `threshold_money`, an amount or a whole sentence. */
  threshold: number,
  threshold_money: text,
  title: text,
  use_time: number,
  end_time: number,
  explain: text,
}
export type CheckoutCoupon = Infer<typeof CheckoutCoupon>

export const CheckoutRedEnvelope = {
  id: required(id),
  amount,
  /** The minimum order amount. */
  reduced_amount: amount,
  /** 1 all goods, 2 a category, 3 a group of goods. */
  envelope_type: number,
  start_time: number,
  end_time: number,
}
export type CheckoutRedEnvelope = Infer<typeof CheckoutRedEnvelope>

interface ForGoods { goods_money: Amount, goods_ids: Id[] }
interface Paging { page: number, limit: number }

// A benefit whose amount is missing takes nothing off.
/** A coupon that can't be chosen needs no id. */
const UnusableCoupon = { ...CheckoutCoupon, id }
export const usableCoupons = query<ForGoods & Paging>('POST /api/v2/useCouponList').returns({ can_use: list(CheckoutCoupon), cant_use: list(UnusableCoupon) })
export const applyCoupon = query<ForGoods & { id: Id }>('POST /api/v2/useCoupon').returns({ coupon_money: amount })
export const redeemCoupon = mutation<{ write_off_code: string }>('POST /api/v2/exchangeCoupon')
export const usableEnvelopes = query<ForGoods & Paging>('POST /api/v2/redEnvelopeList').returns({ can_use: list(CheckoutRedEnvelope) })
export const applyEnvelope = query<ForGoods & { id: Id }>('POST /api/v2/useRedEnvelope').returns({ envelope_money: amount })
export const fullReduction = query<{
  goodsData: { goods_id: Id, goods_money: Amount }[]
  amount: Amount
  /** Coupon and envelope together. */
  coupon_money: Amount
}>('POST /api/v2/fullReductionAmount').returns({ preferential_amount: amount })
export const firstOrderReduction = query<{
  goods_ids: Id[]
  goods_spec_data: { spec_sku: string, goods_money: Amount, self_support: unknown, buy_num: number | string }[]
}>('POST /api/v2/firstOrderReductionAmount').returns({ first_order_reduction: amount })
export const pointsSetOff = query<{ amount: Amount }>('GET /api/point_set_off').returns({ set_off_amount: amount, use_point: number })

/** The fields of both kinds of order. Points are not among them: they are spent at payment. */
export interface SubmitOrderForm {
  /** Region ids; for pick-up the store's own fields. */
  province: Id
  city: Id
  district: Id
  username: string
  address: string
  phone: string
  address_id?: Id
  is_deliver?: number
  remark: string
  id_card: string
  id_card_front_img: string
  id_card_back_img: string
  share_user_id?: Id
  share_goods_id?: Id
  order_person_id_card?: string
  order_person_name?: string
  group_activity_id: Id
  user_id?: Id
  is_random_reduce_enable: 1
  /** The four amounts below together. */
  preferential_amount: Amount
  coupon_money: Amount
  red_envelope_money: Amount
  first_order_reduction: Amount
  full_reduction_amount: Amount
  /** The full reduction again. */
  reduction_amount: Amount
  /** 1 courier, 2 pick-up. */
  delivery_type: 1 | 2
  store_id?: Id
  self_delivery_person?: string
  self_delivery_phone?: string
}

export type BuyNowForm = SubmitOrderForm & BuyGoodsInfo & {
  /** 1 for goods of a group buy. */
  collage: 0 | 1 | ''
  flash_sale_time_id: Id
  official_item_id?: Id
}
export type CartOrderForm = SubmitOrderForm & {
  total_goods_money: Amount
  cart_id: Id[]
  promotion_type?: PromotionType
  promotion_id?: Id
}

/** One order, or several if the server has split it. */
export const OrderCreated = { order_id: id, orderIds: list(id) }
export type OrderCreated = Infer<typeof OrderCreated>

export const buyNow = mutation<BuyNowForm>('POST /api/v3/BuyNow').returns(OrderCreated)
/** A refusal's `data` may list the ids of goods that can't be delivered. */
export const orderCart = mutation<CartOrderForm>('POST api/v3/cartSaveOrder').returns(OrderCreated)
/** Registers the order of a shopper who came from WeChat Channels. */
export const channelsOrder = mutation<{ order_id: Id, trace_id: string }>('POST /api/trading/createOrder').returns({ order_id: id, out_order_id: id })
