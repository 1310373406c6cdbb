import { storage } from '@/kit/storage'
import { orderDetail } from '@/orders/api'
import { call, quietly } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { billOf } from './bill'
import { isKnownPaid, rememberPaid } from './paid-orders'

/** An order whose payment has begun on this phone. */
export interface StartedPayment { order_id: Id, order_no: string, at: number }

const MAX_KEPT = 20
const DAY = 24 * 3600_000
const started = () => (storage.get('startedPayments') ?? []).filter(({ at }) => Date.now() - at < DAY)

function forget(order_no: string) {
  const left = started().filter(order => order.order_no !== order_no)
  storage.set('startedPayments', left.length ? left : undefined)
}

/** Call it before each payment: the shop may confirm it when its page is no longer open. */
export function expectPayment(orders: Omit<StartedPayment, 'at'>[]) {
  const others = started().filter(({ order_no }) => !orders.some(order => order.order_no === order_no))
  storage.set('startedPayments', [...orders.map(order => ({ ...order, at: Date.now() })), ...others].slice(0, MAX_KEPT))
}

/** Rewards the orders that the shop has confirmed since. Those that are neither paid nor closed yet are kept for the next time. */
export const rewardLatePayments = () => Promise.all(started().map(async ({ order_id, order_no }) => {
  if (isKnownPaid(order_no)) return forget(order_no)
  const reply = await quietly(() => call(orderDetail, { order_id }))
  if (!reply.ok) return
  const { state } = billOf(reply.data)
  if (state === 'paid') rememberPaid(order_no)
  if (state !== 'unpaid') forget(order_no)
}))
