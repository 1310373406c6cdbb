import { mapReply } from '@/common/utils/map-reply'
import { cents } from '@/common/utils/money'
import { readShopTime } from '@/common/utils/time'
import type { Amount } from '@/common/utils/money'
import type { Query } from '@/kit/route'
import type { OrderDetail } from '@/orders/api'
import { orderDetail, OrderStatus } from '@/orders/api'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { PaymentBenefits } from './api'
import { ordersToPay } from './api'
import { isKnownPaid } from './paid-orders'

/** The amounts of one order, or of several that were placed together, in cents. */
export interface Bill {
  /** One number, or several joined by ",". */
  order_no: string
  /** "mixed": some orders were paid or closed separately, so they can't be paid together any more. */
  state: 'unpaid' | 'paid' | 'closed' | 'abnormal' | 'mixed'
  total: number
  /** Only those that order submission has passed on. The payment of an order that is paid later names none, so it may be charged in full. */
  coupon: number
  envelope: number
  /** Full and first-order reduction. */
  reduced: number
  /** What points would pay for. */
  points: number
  /** The random reduction of some pay types. */
  random: number
  /** Milliseconds since the epoch; absent: no deadline. */
  until?: number
  is_assemble?: 0 | 1
}

/** The amount due: at least one cent. */
export const payable = ({ total, coupon, envelope, reduced, points, random }: Bill, uses: { vouchers?: boolean, points?: boolean, random?: boolean } = {}) =>
  Math.max(1, total - (uses.vouchers === false ? 0 : coupon + envelope) - reduced - (uses.points ? points : 0) - (uses.random ? random : 0))

/** Loads the orders that the query names. */
export async function loadBill(query: Query): Promise<Reply<Bill>> {
  return query.order_id ? oneOrder(query, query.order_id) : severalOrders(query, query.order_ids ?? '')
}

async function oneOrder(query: Query, order_id: string): Promise<Reply<Bill>> {
  return mapReply(await call(orderDetail, { order_id }), data => billOf(data, query))
}

export const billOf = (order: OrderDetail, query: Query = {}): Bill => ({
  order_no: order.order_no,
  state: stateOf(order),
  total: cents(order.real_total_money),
  ...reductions(query, order),
  random: cents(order.random_reduce),
  until: readShopTime(order.end_pay_time),
  is_assemble: order.is_assemble,
})

async function severalOrders(query: Query, orderIds: string): Promise<Reply<Bill>> {
  // The list lacks the orders' states.
  const [reply, ...details] = await Promise.all([call(ordersToPay, { orderIds, type: 3 }), ...orderIds.split(',').map(order_id => call(orderDetail, { order_id }))])
  if (!reply.ok) return reply
  const orders = reply.data
  const states = new Set<Bill['state']>()
  for (const detail of details) {
    // Without one of the states, nothing can be said of the whole.
    if (!detail.ok) return detail
    states.add(stateOf(detail.data))
  }
  const total = (of: (order: typeof orders[number]) => Amount) => orders.reduce((sum, order) => sum + cents(of(order)), 0)
  return {
    ...reply,
    data: {
      order_no: orders.map(order => order.order_no).join(),
      state: states.size > 1 ? 'mixed' : [...states][0],
      total: total(order => order.real_total_money),
      ...reductions(query),
      random: total(order => order.random_reduce),
      until: readShopTime(orders[0].end_pay_time),
    },
  }
}

function stateOf({ order_no, order_status: status = OrderStatus.unpaid }: OrderDetail): Bill['state'] {
  // The shop may learn of a payment later than this phone.
  if (status === OrderStatus.unpaid) return isKnownPaid(order_no) ? 'paid' : 'unpaid'
  if (status === OrderStatus.cancelled) return 'closed'
  return status >= OrderStatus.toShip && status <= OrderStatus.toReview ? 'paid' : 'abnormal'
}

/** The order's own reductions stand in for those that only order submission passes. */
const reductions = (query: Query, order?: OrderDetail) => ({
  reduced: cents(query.fullMinsMoney ?? order?.reduced_amount) + cents(query.first_order_reduction ?? order?.first_reduced_amount),
  coupon: Number(query.coupon_id) ? cents(query.coupon_money) : 0,
  envelope: Number(query.envelope_id) ? cents(query.envelope_money) : 0,
  points: cents(query.set_off_amount),
})

/** The benefit fields of a payment request. */
export const benefitFields = ({ coupon_id, envelope_id, set_off_amount }: Query): PaymentBenefits => ({
  ...Number(coupon_id) && { coupon_id: Number(coupon_id) },
  ...Number(envelope_id) && { envelope_id: Number(envelope_id) },
  ...cents(set_off_amount) && { point_set_off: 1 },
})
