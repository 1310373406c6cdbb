/*
 * Rewards shoppers for friends who register through them. The `registered` event adds the friend
 * to the inviter's list and pays every gift at once; the campaign page and the log both read that
 * list.
 */
import { yuan } from '@/common/utils/money'
import { inviteCampaign, inviteLog } from '@/games/invite/api'
import { clockTime, dayOf, HOUR, now } from '#demo/core/clock'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { cash, coupon, payOut, points, runningTimes } from './payouts'

/**
 * Cash and coupon values are in cents. `RULE` repeats the amounts as text, so the two must change
 * together.
 */
const GIFTS = { cash: cash(200), points: points(100), coupon: coupon(500, 4900) }
const RULE = '<p>1. 生成分享图并发给好友，好友扫码注册即邀请成功。</p><p>2. 每邀请一位新用户，获得<b>2元余额</b>、<b>100积分</b>和一张<b>5元优惠券</b>。</p><p>3. 邀请人数不设上限，奖励即时到账。</p>'

export function invitations(shop: Shop, regular: Shopper, friends: Shopper[]) {
  const campaign = { isOpen: true }
  const invited = perShopper<{ friend: Shopper, at: number }[]>(() => [])
  // Relies on `runningTimes` listing the start before the end.
  const period = Object.values(runningTimes()).map(time => dayOf(time).replaceAll('-', '.')).join(' - ')
  // Spaced 5 hours apart, newest first. These seeded friends are listed without a payout.
  invited(regular).push(...friends.map((friend, i) => ({ friend, at: now() - (i + 1) * 5 * HOUR })))

  shop.events.on('registered', (friend, inviter) => {
    if (!inviter || !campaign.isOpen) return
    invited(inviter).unshift({ friend, at: now() })
    for (const gift of Object.values(GIFTS)) payOut(shop, inviter, gift, '邀请有礼')
  })

  shop.on(inviteCampaign, (_, { shopper }) => {
    const count = invited(shopper).length
    // Totals are computed from the number of friends, not from the wallet: 13 friends give 2600
    // cents, 1300 points and 13 coupons.
    return {
      status: Number(campaign.isOpen),
      data: { title: '邀好友得好礼', time_message: period, balance_all: yuan(count * GIFTS.cash.value), integral_all: count * GIFTS.points.value, coupon_count_all: count, rule: RULE },
    }
  })
  shop.on(inviteLog, (paging, { shopper }) =>
    ({ data: paginate(invited(shopper), paging, 'size').map(({ friend: { avatar, username }, at }) => ({ avatar, username, register_time: clockTime(at) })) }))

  return campaign
}
