import { readShopTime } from '@/common/utils/time'
import { TradeTypeName } from '@/goods/api'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, encodedName, flag, id, list, mapped, number, optional, parse, personName, required, text } from '@/shell/schema'

export const OrderStatus = { abnormal: -3, unpaid: -2, cancelled: -1, toShip: 0, shipped: 1, received: 2, customs: 3, toReview: 4 } as const
export type OrderStatus = typeof OrderStatus[keyof typeof OrderStatus]

export const ReducedMoneyType = { coupon: 1, envelope: 2, full: 3, firstOrder: 4, postageTrial: 6, points: 8 } as const

export const PickUp = {
  store_name: text,
  store_address: text,
  store_business_day: text,
  store_business_time: text,
  self_delivery_person: text,
  self_delivery_phone: text,
}
export type PickUp = Infer<typeof PickUp>

/** One of the courier's events. `time` comes formatted. */
const TrackEntry = { context: text, time: text }

/** The fields of every order record, also of the lines of a package-price order. */
const OrderLine = {
  order_id: required(id),
  /** An `OrderStatus`. Absent must not read as 0, which is a paid order. */
  order_status: optional(number),
  /** There is an after-sales request. */
  is_refund: flag,
  goods_id: id,
  goods_img: text,
  goods_name: encodedName,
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
  /** `type` is a `ReducedMoneyType`. */
  reducedMoney: list({ type: number, reduced_amount: amount }),

  pay_type: number,
  /** Seconds; 0 while unpaid. */
  pay_time: number,
  create_time: text,
  /** "0小时29分钟59秒". */
  surplus_pay_pime: text,
  /** Local time: "2026-01-31 08:05:00". */
  end_pay_time: text,

  /** The server sends a list for courier delivery. Absent: neither way is known. */
  self_delivery_order: mapped(anything, sent => Array.isArray(sent) ? 'courier' as const : parse(optional(PickUp), sent)),
  username: text,
  phone: text,
  associated_path: text,
  address: text,
  /** The latest tracking entry. */
  content: optional(TrackEntry),
  track_name: text,
  express_no: text,
  remark: text,
  subOrder: list(OrderLine),
}
export type OrderDetail = Infer<typeof OrderDetail>
export const orderDetail = query<{ order_id: Id }>('GET /api/v2/orderDetail').returns(OrderDetail)

/** When an unpaid order closes, in milliseconds since the epoch. The time left is preferred, because the phone's clock may be wrong. */
export function payDeadline({ surplus_pay_pime, end_pay_time }: OrderDetail) {
  const [hours, minutes, seconds] = surplus_pay_pime.match(/^(-?\d+)小时(-?\d+)分钟(-?\d+)秒$/)?.slice(1).map(Number) ?? []
  // The second that the server counted has begun by now.
  return hours === undefined ? readShopTime(end_pay_time) : Date.now() + (hours * 3600 + minutes * 60 + seconds) * 1000 - 1
}

export const OrderListItem = {
  ...Order,
  /** Here it is the amount paid, or to be paid. */
  real_total_money: amount,
  /** Absent for courier delivery. */
  self_delivery_order: optional(PickUp),
  spec_sku: text,
  /** 1 while the order's group is still forming. */
  group_status: number,
  can_cancel_order: flag,
  /** 0 until it is reviewed. */
  comment_id: id,
}
export type OrderListItem = Infer<typeof OrderListItem>

/** `order_status` is a state as text, "" for all, "10" for after-sales; `group` is 1 for the orders to ship. */
export const orderList = query<{ order_status: string, limit: number, page: number, keywords: string, group: 1 | '', pid?: 0 }>('POST /api/v2/orderList').returns(list(OrderListItem))

/** Reviews are offered while `id` is set. */
export const reviewSetting = query('GET /api/v2/isOrderComment').returns({ id })

export const cancelUnpaidOrder = mutation<{ order_id: Id }>('POST /api/v2/cancelOrder')
/** For an order with `can_cancel_order`. */
export const cancelPaidOrder = mutation<{ order_id: Id }>('POST /api/v3/cancelOrder')
export const deleteOrder = mutation<{ order_id: Id }>('POST /api/v2/deleteOrder')
export const confirmReceiptOrder = mutation<{ order_id: Id }>('GET api/ConfirmReceiptOrder', { refusalText: 'error' })

export const orderTrack = query<{ order_id: Id }>('GET /api/v2/orderTrackInfo').returns(optional({
  order_no: text,
  goods_img: text,
  goods_name: encodedName,
  spec_sku_name: text,
  goods_num: text,
  track_name: text,
  express_no: text,
  content: list(TrackEntry),
}))

export const publishReview = mutation<{
  goods_id: Id
  order_id: Id
  spec_sku_name: string
  /** The three marks are 1 to 5. */
  goods_mark: number
  service_mark: number
  logistics_mark: number
  comment_content: string
  /** URLs of pictures and videos, the newest first. */
  comment_image: string[]
}>('POST /api/v3/publishComment')

/** The goods of a shared order. Each row names the sharer. */
export const orderShare = query<{ order_no: string }>('POST /api/v2/orderShare', { ignoreCode: true }).returns(list({
  username: personName,
  avatar: text,
  goods_id: required(id),
  image_url: text,
  goods_name: encodedName,
  spec_sku_name: text,
  goods_price: amount,
  sales_volume: number,
}))

const WriteOffCode = { write_off_url: text, write_off_code: required(text) }
export type WriteOffCode = Infer<typeof WriteOffCode>
export const writeOffCode = query<{ order_id: Id }>('POST /api/generateWriteOffCode').returns(WriteOffCode)
export const writeOffStatus = query<{ order_id: Id }>('GET /api/get_write_off_status', { quiet: true }).returns({ write_off_status: flag })
/** For store clerks. */
export const writeOffOrder = mutation<{ write_off_code: string }>('GET /api/orderWriteOff')
