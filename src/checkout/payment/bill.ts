import { mapReply } from '@/common/utils/map-reply'
import { cents, sum, yuanNumber } from '@/common/utils/money'
import type { Query } from '@/kit/route'
import type { OrderDetail } from '@/orders/api'
import { orderDetail, OrderStatus, payDeadline } from '@/orders/api'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { PaymentBenefits } from './api'
import { ordersToPay } from './api'
import { vouchersOf } from './order-vouchers'
import { isKnownPaid } from './paid-orders'

/** A coupon or a red envelope of the orders. */
interface Voucher {
  money: number
  /** Only the phone that placed the orders knows it. A payment that needs to name the voucher goes without it elsewhere. */
  id?: number
}

/** The amounts of one order, or of several that were placed together, in cents. */
export interface Bill {
  /** One number, or several joined by ",". */
  order_no: string
  orders: Pick<OrderDetail, 'order_id' | 'order_no'>[]
  /** "mixed": some orders were paid or closed separately, so they can't be paid together any more. */
  state: 'unpaid' | 'paid' | 'closed' | 'abnormal' | 'mixed'
  total: number
  coupon: Voucher
  envelope: Voucher
  /** Points goods get their coupon only from a payment that names it. All other orders hold their vouchers. */
  isClaim: boolean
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

interface PayTerms {
  /** The payment names the vouchers and points that it uses. Else the server deducts the vouchers that the orders hold, and no points. */
  namesBenefits: boolean
  isRandomReduced: boolean
}

/** What the vouchers take off. */
export function voucherMoney({ coupon, envelope, isClaim }: Bill, namesBenefits: boolean): number {
  const used = [coupon, envelope].filter(({ id }) => namesBenefits ? id : !isClaim)
  return used.reduce((total, { money }) => total + money, 0)
}

/** The amount due: at least one cent. Without `terms`, before a pay type is chosen, it is less all vouchers and points. */
export function payable(bill: Bill, terms?: PayTerms): number {
  const vouchers = terms ? voucherMoney(bill, terms.namesBenefits) : bill.coupon.money + bill.envelope.money
  const points = !terms || terms.namesBenefits ? bill.points : 0
  return Math.max(1, bill.total - bill.reduced - vouchers - points - (terms?.isRandomReduced ? bill.random : 0))
}

/** Loads the orders that the query names. */
export async function loadBill(query: Query): Promise<Reply<Bill>> {
  return query.order_id ? oneOrder(query, query.order_id) : severalOrders(query, query.order_ids ?? '')
}

const readOrder = (order_id: string) => call({ ...orderDetail, ignoreCode: true }, { order_id })

async function oneOrder(query: Query, order_id: string): Promise<Reply<Bill>> {
  return mapReply(await readOrder(order_id), data => billOf(data, query))
}

export const billOf = (order: OrderDetail, query: Query = {}): Bill => ({
  order_no: order.order_no,
  state: stateOf(order),
  total: cents(order.real_total_money),
  ...recordsOf(query, [order]),
  random: cents(order.random_reduce),
  until: payDeadline(order),
  is_assemble: order.is_assemble,
})

async function severalOrders(query: Query, orderIds: string): Promise<Reply<Bill>> {
  // The list lacks the orders' states and vouchers.
  const [reply, ...details] = await Promise.all([call(ordersToPay, { orderIds, type: 3 }), ...orderIds.split(',').map(readOrder)])
  if (!reply.ok) return reply
  const orders = reply.data
  const records: OrderDetail[] = []
  for (const detail of details) {
    // Without one of them, nothing can be said of the whole.
    if (!detail.ok) return detail
    records.push(detail.data)
  }
  const states = new Set(records.map(stateOf))
  return {
    ...reply,
    data: {
      order_no: orders.map(order => order.order_no).join(),
      state: states.size > 1 ? 'mixed' : [...states][0],
      total: sum(orders.map(order => order.real_total_money)),
      ...recordsOf(query, records),
      random: sum(orders.map(order => order.random_reduce)),
      until: payDeadline(records[0]),
    },
  }
}

function stateOf({ order_no, order_status: status = OrderStatus.unpaid }: OrderDetail): Bill['state'] {
  // The shop may learn of a payment later than this phone.
  if (status === OrderStatus.unpaid) return isKnownPaid(order_no) ? 'paid' : 'unpaid'
  if (status === OrderStatus.cancelled) return 'closed'
  return status >= OrderStatus.toShip && status <= OrderStatus.toReview ? 'paid' : 'abnormal'
}

function recordsOf(query: Query, orders: OrderDetail[]) {
  const isClaim = query.fromPoint === 'true'
  return {
    orders: orders.map(({ order_id, order_no }) => ({ order_id, order_no })),
    isClaim,
    coupon: isClaim ? claimedCoupon(query) : voucherOf(orders, 'coupon'),
    envelope: isClaim ? { money: 0 } : voucherOf(orders, 'envelope'),
    // The orders' own reductions stand in for those that only order submission passes.
    reduced: cents(query.fullMinsMoney ?? yuanNumber(sum(orders.map(order => order.reduced_amount))))
      + cents(query.first_order_reduction ?? yuanNumber(sum(orders.map(order => order.first_reduced_amount)))),
    points: cents(query.set_off_amount),
  }
}

const claimedCoupon = ({ coupon_id, coupon_money }: Query): Voucher => Number(coupon_id) ? { id: Number(coupon_id), money: cents(coupon_money) } : { money: 0 }

/** What the orders' records have of it by now. Orders that were placed together share a voucher, and a payment can name only one. */
function voucherOf(orders: OrderDetail[], kind: 'coupon' | 'envelope'): Voucher {
  const holders = orders.filter(order => cents(order[`${kind}_money`]) > 0)
  const ids = new Set(holders.map(order => vouchersOf(order.order_id)?.[`${kind}_id`]))
  return { money: sum(holders.map(order => order[`${kind}_money`])), id: ids.size === 1 ? [...ids][0] : undefined }
}

/** The benefit fields of a payment request. */
export const benefitFields = ({ coupon, envelope, points }: Bill): PaymentBenefits => ({
  ...coupon.id && { coupon_id: coupon.id },
  ...envelope.id && { envelope_id: envelope.id },
  ...points && { point_set_off: 1 },
})
