import { yuan } from '@/common/utils/money'
import type { RewardKind } from '@/games/rewards'
import { DAY, dayOf, HOUR, now } from '#demo/core/clock'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'

/** `value` is in cents, or in points. A coupon's `minimum` is in cents too. */
export interface Reward { kind: RewardKind, value: number, minimum?: number }

export const cash = (value: number): Reward => ({ kind: 'cash', value })
export const points = (value: number): Reward => ({ kind: 'points', value })
export const coupon = (value: number, minimum = 0): Reward => ({ kind: 'coupon', value, minimum })

/** The figure that the shopper reads: yuan without trailing zeros, or points. */
export const figure = ({ kind, value }: Reward) => kind === 'points' ? value : value / 100
export const voucherOf = ({ value, minimum = 0 }: Reward) => ({ money: yuan(value), threshold_money: yuan(minimum) })

/** Books a reward where the shopper finds it: in the balance, the points or the coupons. */
export function payOut({ wallets, coupons }: Shop, shopper: Shopper, { kind, value, minimum = 0 }: Reward, campaign: string) {
  if (kind === 'cash') return wallets.money(shopper, value, campaign)
  if (kind === 'points') return wallets.points(shopper, value, campaign)
  const title = `${campaign}${value / 100}元券`
  const offer = coupons.offers.find(offer => offer.title === title)
    ?? coupons.add({ title, amount: value, minimum, scope: {}, valid: { days: 7 }, explain: `${campaign}的奖品，全场商品可用`, left: 100_000, open: false })
  coupons.give(shopper, offer)
}

export const isToday = (time: number) => dayOf(time) === dayOf()

/** The times of an event that is under way. */
export function runningTimes() {
  const hour = now() - now() % HOUR
  return { start_time: hour - 3 * DAY, end_time: hour + 27 * DAY }
}

/** How long the merchant takes to review an entry or an application, in seconds. */
export const REVIEW_TIME = 20
