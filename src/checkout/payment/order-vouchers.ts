import type { QueryInput } from '@/kit/route'
import { storage } from '@/kit/storage'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'

/** The coupon and the red envelope that an order was placed with. Its record has only their amounts. */
export interface OrderVouchers { order_id: Id, coupon_id?: number, envelope_id?: number }

const MAX_KEPT = 100
const all = () => storage.get('orderVouchers') ?? []

export const vouchersOf = (order_id: Id) => all().find(order => sameId(order.order_id, order_id))

/** Takes the query with which order submission opens the payment, so that the orders can also be paid later. */
export function keepVouchers({ order_id, order_ids, coupon_id, envelope_id }: QueryInput) {
  const ids = { coupon_id: Number(coupon_id) || undefined, envelope_id: Number(envelope_id) || undefined }
  const orders = String(order_id || order_ids || '').split(',').filter(id => id && !vouchersOf(id))
  if (!orders.length || !(ids.coupon_id || ids.envelope_id)) return
  storage.set('orderVouchers', [...orders.map(id => ({ order_id: id, ...ids })), ...all()].slice(0, MAX_KEPT))
}
