import { withTimeout } from '@/common/utils/timeout'
import { storage } from '@/kit/storage'
import { call } from '@/shell/api'
import { queryPayment } from './api'
import { numbersOf } from './paid-orders'

/**
 * The payments that went on outside the app, newest first. They may have succeeded without the app knowing, even long after
 * the shopper came back, so each is kept until its outcome is certain.
 */
const all = () => [storage.get('orderNo'), ...storage.get('earlierOrderNos') ?? []].filter(order_no => order_no !== undefined)
const MAX_KEPT = 20

function keep([newest, ...earlier]: string[]) {
  storage.set('orderNo', newest)
  storage.set('earlierOrderNos', earlier.length ? earlier.slice(0, MAX_KEPT) : undefined)
}

export const pendingPayments = {
  newest: () => all().at(0),
  /** Those that include any of these orders. */
  of: (order_no: string) => all().filter(other => numbersOf(other).some(no => numbersOf(order_no).includes(no))),
  add: (order_no: string) => keep([order_no, ...all().filter(other => other !== order_no)]),
  remove: (order_no: string) => keep(all().filter(other => other !== order_no)),
}

/** Undefined when no reply came. Any reply but "SUCCESS" counts as unpaid. */
export async function paymentStatus(order_no: string): Promise<'paid' | 'unpaid' | undefined> {
  const reply = await withTimeout(call(queryPayment, { order_no }))
  if (reply.ok) return reply.data.trade_state === 'SUCCESS' ? 'paid' : 'unpaid'
  return reply.reason === 'refused' ? 'unpaid' : undefined
}
