/*
 * Words the rewards of the weekly and the monthly sign-in. Without a reward, a toast is the given
 * message alone. A kind that the tables don't know becomes a coupon in the monthly toast, but has
 * no unit in `rewardText`.
 */
import type { DailyReward, SignReward } from './api'
import { SignType } from './api'

function giftText({ balance, coupon, redPacket, integral }: SignReward['mysterious_gift']) {
  // Only the first gift present is named. Comparing with undefined keeps a balance of 0 as a gift,
  // which then hides a coupon beside it.
  if (balance !== undefined) return `余额:${balance}`
  if (coupon) return `优惠券:${coupon.money}`
  if (redPacket) return `红包:${redPacket.money}`
  return integral === undefined ? '' : `额外积分:${integral}`
}

export const weeklyToast = (msg: string, reward?: SignReward) =>
  reward ? `${msg},获得积分:${reward.addIntegral}${giftText(reward.mysterious_gift)}` : msg

const KINDS: Record<number, string | undefined> = { [SignType.points]: '积分', [SignType.cash]: '现金' }
export const monthlyToast = (msg: string, reward?: DailyReward) =>
  reward ? `${msg},获得奖励${KINDS[reward.sign_type] ?? '优惠券 '}${reward.sign_num}` : msg

const UNITS: Record<number, string | undefined> = { [SignType.points]: '积分', [SignType.cash]: '元现金', [SignType.coupon]: '优惠券' }

/** Today's reward as the strip over the calendar names it. */
export function rewardText({ sign_type, sign_num }: DailyReward, isSigned: boolean) {
  const unit = UNITS[sign_type] ?? ''
  if (!isSigned) return `${sign_num}${sign_type === SignType.coupon ? '' : unit}`
  return `${unit && '获得'}${Number(sign_num) ? sign_num : ''}${unit}`
}
