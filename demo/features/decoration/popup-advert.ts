/*
 * Shows a popup and gives its envelope to a shopper who asks for it, once each. The handlers share
 * `advert` and two sets held in memory, so a fresh shop starts with nobody marked.
 */
import { getRedEnvelopes, popUpAds, setPopUpAdsLog } from '@/decoration/api'
import { sameId } from '@/shell/schema'
import { DAY, now } from '#demo/core/clock'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { tile } from '#demo/media/tiles'

/** An advert over the home page that gives a red envelope. It is off until `isRunning` is set. */
export function servePopupAdvert({ on, envelopes }: Shop) {
  const advert = { isRunning: false, activity_id: 77 }
  const image = tile({ size: [580, 750], hue: 352, vivid: true, round: true, title: '送你 8 元红包', line: '满 59 元可用，7 天内有效', button: '立即领取', things: ['red-envelope', 'coin', 'wrapped-gift'] })
  // Visitors without a shopper share the single entry `undefined`.
  const hasSeen = new Set<Shopper | undefined>()
  const hasClaimed = new Set<Shopper>()

  on(popUpAds, (_, { visitor }) => ({ is_show: advert.isRunning && !hasSeen.has(visitor), image, url_type: 5, activity_id: advert.activity_id }))
  on(setPopUpAdsLog, (_, { visitor }) => void hasSeen.add(visitor))
  on(getRedEnvelopes, ({ envelope_id }, { shopper }) => {
    // Claiming tests `isRunning` itself, because the popup may still be open on a page after the
    // advert was switched off.
    if (!advert.isRunning || !sameId(envelope_id, advert.activity_id)) refuse('红包活动已结束')
    if (hasClaimed.has(shopper)) refuse('您已领取过该红包')
    hasClaimed.add(shopper)
    // 800 and 5900 are cents, matching the 8 and 59 yuan in the picture. The seven days run from
    // the claim.
    envelopes.give(shopper, { title: '狂欢日红包', amount: 800, minimum: 5900, scope: {}, from: now(), until: now() + 7 * DAY, explain: '全场商品可用。' })
    return withMessage('领取成功')
  })
  // The handlers read this same object, so setting `isRunning` on it works at the next request.
  return advert
}
