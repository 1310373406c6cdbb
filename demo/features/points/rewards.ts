import { DAY, now } from '#demo/core/clock'
import type { CouponOffer } from '#demo/core/coupons'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'

/** What an exchange, a sign-in or a draw gives. `amount` is in cents, or in points. */
export type Reward
  = | { kind: 'points' | 'balance' | 'redEnvelope', amount: number }
    | { kind: 'coupon', amount: number, offer: CouponOffer }

/** A coupon that is not listed in the coupon centre. */
export function couponReward({ coupons }: Shop, title: string, amount: number, minimum = 0) {
  const offer = coupons.add({ title, amount, minimum, scope: {}, valid: { days: 30 }, explain: '全场商品可用，每单限用一张。', left: 9999, open: false })
  return { kind: 'coupon', amount, offer } satisfies Reward
}

export function grant({ wallets, coupons, envelopes }: Shop, shopper: Shopper, reward: Reward, why: string) {
  if (reward.kind === 'coupon') return coupons.give(shopper, reward.offer)
  if (reward.kind === 'redEnvelope') envelopes.give(shopper, { title: `${why}红包`, amount: reward.amount, minimum: reward.amount * 5, scope: {}, explain: '', from: now(), until: now() + 30 * DAY })
  else wallets[reward.kind === 'points' ? 'points' : 'money'](shopper, reward.amount, why)
}

/** In yuan, or in points. */
export const figureOf = ({ kind, amount }: Reward) => kind === 'points' ? amount : amount / 100
