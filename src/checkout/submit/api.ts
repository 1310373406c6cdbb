import type { Amount } from '@/common/utils/money'
import type { PromotionType, TradeType, TradeTypeName } from '@/goods/api'
import type { Flag, Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'
import type { UserAddress } from '../address/api'
import type { CartLine } from '@/cart/api'

/** One goods to be bought at once, handed to order submission through storage under this name. */
export interface BuyGoodsInfo {
  goods_id: Id
  goods_sku: string
  spec_sku: string
  buy_num: number | string
  /** 1 normal price, 2 new-user or group price. */
  direct_purchase?: 1 | 2
  promotion_type?: PromotionType
  /** Of promotion types 2 (chain), 4 (group) and 5 (pre-sale order). */
  promotion_id?: Id
  haggle_goods?: 1
  pay_postage_for_trial?: 1
}

/** Says why the freight is higher: goods for less than `condition_amount`. */
export interface FreightDetails { is_increase_shipping: 0 | 1, condition_amount: Amount, increase_shipping: Amount }

interface Preview {
  freight: Amount
  freight_details: FreightDetails
  /** Goods that the default address can't get. */
  no_deliver_goods?: number[]
}

export interface GoodsPreview extends Preview {
  goods_info: {
    goods_id: number
    goods_name: string
    goods_images: string
    spec_sku: string
    spec_sku_name: string
    buy_num: number
    /** Price of one. */
    goods_money: Amount
    self_support: 0 | 1
    trade_type_id: TradeType
    trade_type_name: TradeTypeName
    /** "1" courier, "2" pick-up, "1,2" both. */
    goods_logistics_type: string
    /** `save`: what a postage trial saves. */
    promotional_data?: { save?: Amount }
  }
  /** The default address; a list where there is none. */
  user_address: UserAddress | []
}

export type PreviewLine = CartLine & {
  /** Price of one. */
  total_money: string
  trade_type_name: TradeTypeName
  goods_trade_type_name: TradeTypeName
  goods_logistics_type: string
  self_support: 0 | 1
}

export interface CartPreview extends Preview {
  lists: PreviewLine[]
  money: Amount
  userAddress: UserAddress | []
  /** What a package price saves. */
  package_price_event_discount?: Amount
}

/** The priced preview of one goods. */
export const previewGoods = post<GoodsPreview, BuyGoodsInfo & { create_order_type: 2, address_id?: Id }>('api/v3/showOrderGoods')
/** The same address asked for the freight alone, from the specification popup. */
export const freightOf = post<{ freight: Amount }, Pick<BuyGoodsInfo, 'goods_id' | 'goods_sku' | 'spec_sku' | 'buy_num' | 'promotion_type' | 'promotion_id'> & {
  create_order_type: 1
  address_id?: Id
  /** Region ids joined by "_". */
  area_path?: string
}>('api/v3/showOrderGoods')
/** The priced preview of lines of the cart. */
export const previewCart = post<CartPreview, { user_id?: Id, cart_id: Id[], address_id?: Id, promotion_type?: PromotionType, promotion_id?: Id }>('api/v2/generateOrder')

export interface CheckoutCoupon {
  id: number
  money: Amount
  /** 0: from any amount on. */
  threshold: number
  threshold_money: Amount
  title: string
  use_time: number
  end_time: number
  explain: string
}

export interface CheckoutRedEnvelope {
  id: number
  amount: Amount
  /** The amount that the order has to reach. */
  reduced_amount: Amount
  /** 1 all goods, 2 a category, 3 a group of goods. */
  envelope_type: 1 | 2 | 3
  start_time: number
  end_time: number
}

export interface PointSetOff { set_off_amount: Amount, use_point: number }

interface ForGoods { goods_money: Amount, goods_ids: Id[] }
interface Paging { page: number, limit: number }

export const usableCoupons = post<{ can_use: CheckoutCoupon[], cant_use: CheckoutCoupon[] }, ForGoods & Paging>('/api/v2/useCouponList')
export const applyCoupon = post<{ coupon_money: Amount }, ForGoods & { id: Id }>('/api/v2/useCoupon')
export const redeemCoupon = post<null, { write_off_code: string }>('/api/v2/exchangeCoupon')
export const usableEnvelopes = post<{ can_use: CheckoutRedEnvelope[] }, ForGoods & Paging>('/api/v2/redEnvelopeList')
export const applyEnvelope = post<{ envelope_money: Amount }, ForGoods & { id: Id }>('/api/v2/useRedEnvelope')
/** `coupon_money` is coupon and envelope together. */
export const fullReduction = post<{ preferential_amount: Amount }, { goodsData: { goods_id: Id, goods_money: Amount }[], amount: Amount, coupon_money: Amount }>('/api/v2/fullReductionAmount')
export const firstOrderReduction = post<{ first_order_reduction: Amount }, {
  goods_ids: Id[]
  goods_spec_data: { spec_sku: string, goods_money: Amount, self_support: Flag, buy_num: number | string }[]
}>('/api/v2/firstOrderReductionAmount')
export const pointsSetOff = get<PointSetOff, { amount: Amount }>('/api/point_set_off')

/** What both kinds of order carry. The points are not in it: they are spent when paying. */
export interface SubmitOrderForm {
  /** Region ids; for pick-up the store's own fields. */
  province: Id
  city: Id
  district: Id
  username: string
  address: string
  phone: string
  address_id?: Id
  is_deliver?: Flag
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
  /** The full reduction once more. */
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

/** One order, or several where the server has split it. */
export interface OrderCreated { order_id?: number, orderIds?: number[] }

export const buyNow = post<OrderCreated, BuyNowForm>('/api/v3/BuyNow')
/** A refusal may carry the ids of goods that can't be delivered as its `data`. */
export const orderCart = post<OrderCreated, CartOrderForm>('api/v3/cartSaveOrder')
/** Registers the order of a shopper who came from WeChat Channels. */
export const channelsOrder = post<{ order_id: Id, out_order_id: Id }, { order_id: Id, trace_id: string }>('/api/trading/createOrder')
