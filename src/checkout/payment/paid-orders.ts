import { storage } from '@/kit/storage'
import { call } from '@/shell/api'
import { paymentCoupons, paymentPoints, shoppingTask } from './api'

/** Payments are named by their order numbers, joined by ",". */
export const numbersOf = (order_no: string) => order_no.split(',')

const MAX_KEPT = 100
const known = () => storage.get('paidOrders') ?? []

/** Known to be paid in full, even if the shop still lists the orders as unpaid. */
export const isKnownPaid = (order_no: string) => numbersOf(order_no).every(no => known().includes(no))

async function reward(order_no: string): Promise<number | undefined> {
  void call(paymentCoupons, { order_no })
  const reply = await call(paymentPoints, { order_no: numbersOf(order_no) })
  return reply.ok ? reply.data?.integral : undefined
}

let latest: { order_no: string, points: Promise<number | undefined> } | undefined

/** Call it for every payment that the shop has confirmed, wherever the shopper is by then: each order is rewarded once. */
export function rememberPaid(order_no: string) {
  const paid = numbersOf(order_no).filter(no => !known().includes(no))
  if (!paid.length) return
  storage.set('paidOrders', [...paid, ...known()].slice(0, MAX_KEPT))
  void call(shoppingTask)
  latest = { order_no, points: reward(paid.join()) }
}

/** The points that a purchase has earned. An order that was paid elsewhere gets its rewards now. */
export async function earnedPoints(order_no: string): Promise<number | undefined> {
  if (latest && numbersOf(order_no).every(no => numbersOf(latest!.order_no).includes(no))) return latest.points
  return isKnownPaid(order_no) ? undefined : reward(order_no)
}
