import { endOfToday } from '@/common/utils/time'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { refuse } from './router'
import type { Goods } from './goods'
import { DAY, now } from './clock'
import { idSequence } from './ids'
import type { Shopper } from './shoppers'
import type { Scope, Voucher } from './vouchers'
import { covers, createVouchers } from './vouchers'

/** A coupon template that shoppers receive copies of. */
export interface CouponOffer {
  id: number
  title: string
  amount: number
  minimum: number
  scope: Scope
  /** Valid between two dates, or for some days from today or tomorrow. */
  valid: { from: number, until: number } | { days: number, after?: 'tomorrow' }
  explain: string
  left: number
  /** Listed in the coupon centre. Other coupons come from codes, gifts and games. */
  open: boolean
  /** The exchange code, typed at checkout or in "my coupons". */
  code?: string
  /** A clerk may write it off in a store. */
  offline?: boolean
}
export interface Coupon extends Voucher { offer: CouponOffer, code: string }

export function createCoupons() {
  const vouchers = createVouchers<Coupon>('优惠券')
  const offers: CouponOffer[] = []
  const next = idSequence(600)

  const holds = (shopper: Shopper | undefined, offer: CouponOffer) => Boolean(shopper && vouchers.of(shopper).some(coupon => coupon.offer === offer))
  const isRunning = ({ valid }: CouponOffer) => !('until' in valid) || valid.until > now()

  function give(shopper: Shopper, offer: CouponOffer): Coupon {
    const { title, amount, minimum, scope, explain, valid } = offer
    const midnight = (endOfToday() + 1) / 1000
    const from = 'from' in valid ? valid.from : valid.after ? midnight : now()
    const until = 'until' in valid ? valid.until : from + valid.days * DAY
    offer.left--
    const code = `QC${[offer.id, shopper.id].map(id => String(id).padStart(6, '0').slice(-6)).join('')}${String(vouchers.of(shopper).length + 1).padStart(2, '0')}`
    return vouchers.give(shopper, { title, amount, minimum, scope, explain, from, until, offer, code })
  }

  return {
    ...vouchers,
    offers,
    holds,
    add(fields: Omit<CouponOffer, 'id'>): CouponOffer {
      const offer = { ...fields, id: next() }
      offers.push(offer)
      return offer
    },
    /** The coupons that can be received, optionally only those that apply to one goods. */
    open: (goods?: Goods) => offers.filter(offer => offer.open && isRunning(offer) && (!goods || covers(offer.scope, goods))),
    /** For games and gifts: ignores the limit of one per shopper. */
    give,
    receive(shopper: Shopper, id: Id | undefined) {
      const offer = offers.find(offer => sameId(offer.id, id))
      if (!offer || !isRunning(offer)) refuse('优惠券活动已结束')
      if (holds(shopper, offer)) refuse('您已领取过该优惠券')
      if (offer.left < 1) refuse('优惠券已被领完')
      return give(shopper, offer)
    },
    redeem(shopper: Shopper, code: string) {
      const offer = offers.find(offer => offer.code && offer.code.toUpperCase() === code.trim().toUpperCase())
      if (!offer || !isRunning(offer)) refuse('兑换码不存在或已失效')
      if (holds(shopper, offer)) refuse('该兑换码已使用')
      if (offer.left < 1) refuse('兑换码已被使用完')
      return give(shopper, offer)
    },
  }
}
