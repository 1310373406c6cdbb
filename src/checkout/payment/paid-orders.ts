import { sleep } from '@/kit/sleep'
import { storage } from '@/kit/storage'
import type { Reply } from '@/shell/api'
import { call, quietly } from '@/shell/api'
import { announce } from '@/shell/events'
import { untilSessionEnds } from '@/shell/session'
import { paymentCoupons, paymentPoints, shoppingTask } from './api'

/** Payments are named by their order numbers, joined by ",". */
export const numbersOf = (order_no: string) => order_no.split(',')

const MAX_KEPT = 100
const known = () => storage.get('paidOrders') ?? []

/** Known to be paid in full, even if the shop still lists the orders as unpaid. */
export const isKnownPaid = (order_no: string) => numbersOf(order_no).every(no => known().includes(no))

/** A claim without an answer may never have reached the shop, so it is repeated, ever more rarely. */
async function claim<Reward>(request: () => Promise<Reply<Reward>>): Promise<Reply<Reward>> {
  let reply = await quietly(request)
  for (let pause = 3000; !reply.ok && reply.reason === 'offline' && await untilSessionEnds(sleep(pause)) !== 'ended'; pause *= 3) reply = await quietly(request)
  return reply
}

/** Call it for every payment that the shop has confirmed, wherever the shopper is by then: each order is rewarded once. */
export function rememberPaid(order_no: string) {
  // A payment page may have returned to another tab of the browser.
  storage.readOtherTabs(['paidOrders'])
  const paid = numbersOf(order_no).filter(no => !known().includes(no))
  if (!paid.length) return
  storage.set('paidOrders', [...paid, ...known()].slice(0, MAX_KEPT))
  // It names no order, so a repeated one would count as another purchase.
  void quietly(() => call(shoppingTask))
  void claim(() => call(paymentCoupons, { order_no: paid.join() }))
  void claim(() => call(paymentPoints, { order_no: paid })).then((reply) => {
    if (!reply.ok || !reply.data) return
    storage.setInMemory('paymentPoints', { order_no, integral: reply.data.integral })
    announce('pointsEarned')
  })
}

/** What the last payment has earned, if it included these orders. It may come later: see the event `pointsEarned`. */
export function earnedPoints(order_no: string): number | undefined {
  const earned = storage.get('paymentPoints')
  return earned && numbersOf(order_no).every(no => numbersOf(earned.order_no).includes(no)) ? earned.integral : undefined
}
