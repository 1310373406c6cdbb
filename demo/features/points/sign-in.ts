/*
 * Keeps two separate sign-in calendars per shopper, a weekly one and a monthly one, as sets of day
 * strings. Both go through `sign`, which refuses a second sign-in on the same day, and then pay
 * out through `grant`. The weekly reward depends on the number of days signed so far, the monthly
 * one on the day of the month.
 */
import { dayOf } from '#demo/core/clock'
import { monthlySignInfo, signDays, signMonthly, signStatus, SignType, signWeekly, weeklySignInfo } from '@/points/sign-in/api'
import type { Id } from '@/shell/schema'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import type { Reward } from './rewards'
import { couponReward, figureOf, grant } from './rewards'

/**
 * The text repeats figures from the code below: 10 points by default, 100 cents on the 8th and
 * 28th, and the coupon of 500 cents on the 18th. Change them together.
 */
export const SIGN_RULES = `<h3>签到奖励</h3><p>每天可签到一次，每次获得 10 积分。</p>
<p>日历上带有礼盒的日子另有惊喜：每月 8 日、28 日签到得 1 元现金，18 日签到得 5 元优惠券。</p>
<h3>温馨提示</h3><ol><li>错过的签到不能补签。</li><li>积分可在积分商城兑换礼券和好物，也可在下单时抵现。</li><li>现金奖励直接存入账户余额。</li></ol>`

export function createSignIn(shop: Demo) {
  const { on } = shop
  /** The days on which a shopper has signed in. */
  const signed = perShopper(() => ({ weekly: new Set<string>(), monthly: new Set<string>() }))
  // One offer serves both calendars, as a weekly gift and on the 18th.
  const coupon = couponReward(shop, '签到礼券', 500, 3900)

  function sign(days: Set<string>) {
    if (days.has(dayOf())) refuse('今天已经签到过了，明天再来吧')
    days.add(dayOf())
  }

  const WEEKLY_POINTS = 20
  /** Every seventh sign-in brings the next of these; the other days bring a few extra points. */
  const weeklyGifts: Reward[] = [coupon, { kind: 'balance', amount: 100 }, { kind: 'redEnvelope', amount: 200 }]

  on(signStatus, () => ({ status: 1 }))
  on(weeklySignInfo, (_, { visitor }) => {
    const days = visitor ? signed(visitor).weekly : new Set()
    const today = Number(days.has(dayOf()))
    // Today is set aside before the remainder is taken. On the seventh sign-in this gives (7 - 1)
    // % 7 + 1 = 7, a full week, where 7 % 7 would show none; the next day the row starts empty.
    const inThisWeek = (days.size - today) % 7 + today
    return { totalDays: days.size, today_sign: today, list: Array.from({ length: 7 }, (_, i) => ({ is_sign: Number(i < inThisWeek) })) }
  })
  on(signWeekly, (_, { shopper }) => {
    const days = signed(shopper).weekly
    sign(days)
    // The size already includes today. The 3rd sign-in adds 3 points, the 7th gives the coupon,
    // the 14th the balance, the 21st the red envelope and the 28th the coupon again. A missed day
    // does not reset the count.
    const gift: Reward = days.size % 7 ? { kind: 'points', amount: days.size % 7 } : weeklyGifts[(days.size / 7 - 1) % 3]
    shop.wallets.points(shopper, WEEKLY_POINTS, '每日签到')
    grant(shop, shopper, gift, '签到惊喜')
    const money = figureOf(gift)
    const gifts = { points: { integral: money }, balance: { balance: money }, coupon: { coupon: { money } }, redEnvelope: { redPacket: { money } } }
    return withMessage('签到成功', { addIntegral: WEEKLY_POINTS, mysterious_gift: gifts[gift.kind] })
  })

  /** By the day of the month. */
  const extraGifts: Record<number, Reward> = { 8: { kind: 'balance', amount: 100 }, 18: coupon, 28: { kind: 'balance', amount: 100 } }
  // The day string has the day of the month from its ninth character on; `Number` turns "08" into
  // 8 to match the keys.
  const todaysReward = (): Reward => extraGifts[Number(dayOf().slice(8))] ?? { kind: 'points', amount: 10 }
  const rewardRecord = (reward: Reward) => ({ sign_type: reward.kind === 'points' ? SignType.points : reward.kind === 'coupon' ? SignType.coupon : SignType.cash, sign_num: figureOf(reward) })

  function daysInCampaign(shopper: Shopper, blockId: Id) {
    // Without a block id the check is skipped. Every campaign shares the one monthly set, so
    // signing in to one counts for all.
    if (blockId && !shop.decoration.findBlock(blockId)) refuse('签到活动不存在或已结束')
    return signed(shopper).monthly
  }

  on(monthlySignInfo, ({ assembly_id }, { shopper }) => {
    const days = daysInCampaign(shopper, assembly_id)
    return { ...rewardRecord(todaysReward()), is_sign: Number(days.has(dayOf())), explain: SIGN_RULES }
  })
  on(signDays, ({ assembly_id, month: requested }, { shopper }) => {
    const days = daysInCampaign(shopper, assembly_id)
    // Day 0 of the following month is the last day of this one: "2024-02" gives 29 days.
    // `Date.UTC` counts months from 0 and returns milliseconds, while `dayOf` takes seconds.
    const [year, month] = requested.split('-').map(Number)
    return Array.from({ length: new Date(year, month, 0).getDate() }, (_, i) => ({
      is_sign: Number(days.has(dayOf(Date.UTC(year, month - 1, i + 1) / 1000))),
      other_gift: Number(i + 1 in extraGifts),
    }))
  })
  on(signMonthly, ({ assembly_id }, { shopper }) => {
    // Comes before the grant, so a repeated sign-in is refused without a second reward.
    sign(daysInCampaign(shopper, assembly_id))
    grant(shop, shopper, todaysReward(), '签到有礼')
    return withMessage('签到成功', rewardRecord(todaysReward()))
  })

  return { signed }
}
