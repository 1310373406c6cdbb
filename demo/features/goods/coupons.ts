/*
 * Answers the demo's coupon requests: the coupons open for one product or in the whole centre, and
 * receiving one. Both lists pass through the same card builder, which asks whether the visitor
 * holds the offer, so a receipt changes what the next list shows.
 */
import { yuan } from '@/common/utils/money'
import type { ReceivableCoupon } from '@/goods/coupons/api'
import { couponCentre, goodsCoupons, receiveCoupon, shareReceiveCoupon } from '@/goods/coupons/api'
import type { Sent } from '@/shell/schema'
import type { CouponOffer } from '#demo/core/coupons'
import { withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'

/** Coupons that shoppers can receive. */
export function couponEndpoints({ on, coupons, goods }: Shop) {
  // An offer with `until` has fixed dates and `use_type` 0. Otherwise it lasts `days`, with
  // `use_type` 2 if `after` is non-zero and 1 if not. Only a trailing `.00` is cut from amounts:
  // 20.00 becomes 20, but 12.50 stays.
  const card = (shopper: Shopper | undefined) => (offer: CouponOffer): Sent<typeof ReceivableCoupon> => {
    const { valid } = offer
    const isHeld = coupons.holds(shopper, offer)
    return {
      id: offer.id,
      coupon_id: isHeld ? offer.id : null,
      title: offer.title,
      money: yuan(offer.amount).replace(/\.00$/, ''),
      threshold: offer.minimum ? 1 : 0,
      threshold_money_text: offer.minimum ? `满${yuan(offer.minimum).replace(/\.00$/, '')}元可用` : '',
      use_type: 'until' in valid ? 0 : valid.after ? 2 : 1,
      use_time: 'until' in valid ? valid.from : 0,
      end_time: 'until' in valid ? valid.until : 0,
      use_day: 'until' in valid ? 0 : valid.days,
      received: isHeld ? 1 : 0,
      explain: offer.explain,
    }
  }

  on(goodsCoupons, ({ goods_id }, { visitor }) => coupons.open(goods.get(goods_id)).map(card(visitor)))
  on(couponCentre, (_, { visitor }) => coupons.open().map(card(visitor)))
  on(receiveCoupon, ({ coupon_id }, { shopper }) => {
    coupons.receive(shopper, coupon_id)
    return withMessage('领取成功')
  })
  on(shareReceiveCoupon, () => null)
}
