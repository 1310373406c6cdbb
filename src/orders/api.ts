import { TradeTypeName } from '@/goods/api'
import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, flag, id, list, number, optional, required, text } from '@/shell/schema'

export const OrderStatus = { abnormal: -3, unpaid: -2, cancelled: -1, toShip: 0, shipped: 1, received: 2, customs: 3, toReview: 4 } as const
export type OrderStatus = typeof OrderStatus[keyof typeof OrderStatus]

export const PickUp = {
  store_name: text,
  store_address: text,
  store_business_day: text,
  store_business_time: text,
  self_delivery_person: text,
  self_delivery_phone: text,
}

/** The fields of every order record, also of the lines of a package-price order. */
const OrderLine = {
  order_id: required(id),
  /** An `OrderStatus`. Absent must not read as 0, which is a paid order. */
  order_status: optional(number),
  /** There is an after-sales request. */
  is_refund: flag,
  goods_id: id,
  goods_img: text,
  goods_name: text,
  spec_sku_name: text,
  goods_num: number,
  /** The total before all reductions. */
  real_total_money: amount,
}

const Order = {
  ...OrderLine,
  order_no: text,
  /** A `PromotionType`. */
  promotion_type: number,
  /** 0: not in a group. */
  group_activity_id: id,
  /** The state of the after-sales request. */
  post_sale_status: optional(number),
  goods_type: TradeTypeName,
  /** Absent for courier delivery. */
  self_delivery_order: optional(PickUp),
}

export const OrderDetail = {
  ...Order,
  order_no: required(text),
  real_total_money: required(amount),
  order_type: number,
  is_assemble: flag,
  is_not_refund: flag,
  /** After-sales requests are possible until then, in seconds. */
  refund_time: number,
  /** Pieces in each unit. */
  spec_quantity: number,
  /** A `GoodsActivityKind`. */
  promotional_title: text,

  goods_money: amount,
  deliver_money: amount,
  coupon_money: amount,
  envelope_money: amount,
  reduced_amount: amount,
  first_reduced_amount: amount,
  random_reduce: amount,
  /** `type` 1 coupon, 2 red envelope, 3 full reduction, 4 first order, 6 postage trial, 8 points. */
  reducedMoney: list({ type: number, reduced_amount: amount }),
  available_balance: amount,

  pay_type: number,
  /** Seconds; 0 while unpaid. */
  pay_time: number,
  create_time: text,
  /** "0小时29分钟59秒". */
  surplus_pay_pime: text,
  /** Local time: "2026-01-31 08:05:00". */
  end_pay_time: text,

  username: text,
  phone: text,
  province_name: text,
  city_name: text,
  county_name: text,
  associated_path: text,
  address: text,
  /** The latest tracking entry. */
  content: optional({ context: text, time: text }),
  track_name: text,
  express_no: text,
  remark: text,
  subOrder: list(OrderLine),
}
export type OrderDetail = Infer<typeof OrderDetail>
export const orderDetail = query<{ order_id: Id }>('GET /api/v2/orderDetail').returns(OrderDetail)

export const OrderListItem = {
  ...Order,
  spec_sku: text,
  /** 1 while the order's group is still forming. */
  group_status: number,
  can_cancel_order: flag,
  /** 0 until it is reviewed. */
  comment_id: id,
}
export type OrderListItem = Infer<typeof OrderListItem>

/** `order_status` is a state as text, "" for all, "10" for after-sales; `group` is 1 for the orders to ship. */
export const orderList = query<{ order_status: string, limit: number, page: number, keywords: string, group: 1 | '' }>('POST /api/v2/orderList').returns(list(OrderListItem))
