import type { Amount } from '@/common/utils/money'
import type { GoodsActivityKind, PromotionType, TradeTypeName } from '@/goods/api'
import type { Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'

export const OrderStatus = { abnormal: -3, unpaid: -2, cancelled: -1, toShip: 0, shipped: 1, received: 2, customs: 3, toReview: 4 } as const
export type OrderStatus = typeof OrderStatus[keyof typeof OrderStatus]

export interface PickUp {
  store_name: string
  store_address: string
  store_business_day: string
  store_business_time: string
  self_delivery_person: string
  self_delivery_phone: string
}

/** One line of a package-price order. */
export interface SubOrder {
  order_id: number
  goods_id: number
  goods_img: string
  goods_name: string
  spec_sku_name: string
  goods_num: number
  real_total_money: Amount
  order_status: OrderStatus
  is_refund: 0 | 1
}

export interface OrderDetail {
  order_id: number
  order_no: string
  order_status: OrderStatus
  order_type: number
  promotion_type: PromotionType
  /** 0: not in a group. */
  group_activity_id: number
  is_assemble: 0 | 1
  /** 1: there is an after-sales request, and `post_sale_status` says where it stands. */
  is_refund: 0 | 1
  post_sale_status: number
  is_not_refund: 0 | 1
  /** Seconds: after-sales are open until here. */
  refund_time: number

  goods_id: number
  goods_img: string
  goods_name: string
  spec_sku_name: string
  goods_num: number
  /** Pieces in each of them. */
  spec_quantity: number
  goods_type: TradeTypeName
  promotional_title: GoodsActivityKind | ''

  goods_money: Amount
  deliver_money: Amount
  coupon_money: Amount
  envelope_money: Amount
  reduced_amount: Amount
  first_reduced_amount: Amount
  random_reduce: Amount
  /** Before all reductions. */
  real_total_money: Amount
  /** 1 coupon, 2 red envelope, 3 full reduction, 4 first order, 6 postage trial, 8 points. */
  reducedMoney: { type: 1 | 2 | 3 | 4 | 6 | 8, reduced_amount: Amount }[]
  available_balance: Amount

  pay_type: number
  /** Seconds; 0 while unpaid. */
  pay_time: number
  create_time: string
  /** "0小时29分钟59秒". */
  surplus_pay_pime: string
  /** "2026-01-31 08:05:00", local. */
  end_pay_time: string

  /** A list where a courier brings the order. */
  self_delivery_order: [] | PickUp
  username: string
  phone: string
  province_name: string
  city_name: string
  county_name: string
  associated_path: string
  address: string
  content?: { context: string, time: string }
  track_name: string | null
  express_no: string
  remark: string
  subOrder?: SubOrder[]
}

export const orderDetail = get<OrderDetail, { order_id: Id }>('/api/v2/orderDetail')

/** An order as a list shows it. */
export type OrderListItem = Pick<OrderDetail, 'order_id' | 'order_no' | 'order_status' | 'is_refund' | 'post_sale_status' | 'group_activity_id' | 'promotion_type'
  | 'goods_id' | 'goods_img' | 'goods_name' | 'spec_sku_name' | 'goods_num' | 'goods_type' | 'real_total_money'> & {
    spec_sku: string
    /** 1 while the order's group is still forming. */
    group_status: number
    self_delivery_order: PickUp | null
    can_cancel_order: 0 | 1
    /** Not 0 once it was reviewed. */
    comment_id: number
  }

/** `order_status` is a state as text, "" for all, "10" for after-sales; `group` is 1 with the orders to ship. */
export const orderList = post<OrderListItem[], { order_status: string, limit: number, page: number, keywords: string, group: 1 | '' }>('/api/v2/orderList')
