import type { CouponOffer } from './coupons'

/** Rewards offered after every payment. */
export interface Rewards {
  /** A coupon to take on the result page. */
  coupon?: CouponOffer
  /** Coupons for friends, with their rules. */
  share?: { coupons: { amount: number, minimum: number }[], rules: string }
}
