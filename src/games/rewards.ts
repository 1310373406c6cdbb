import type { Amount } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import cash from './art/cash.svg'
import coupon from './art/coupon.svg'
import points from './art/points.svg'

/** What campaigns pay out, with its picture and the page where it arrives. */
export const REWARDS = {
  coupon: { picture: coupon, path: '/pages_user/my_env/coupon' },
  points: { picture: points, path: '/pages_cart/pointShop/myPoint' },
  cash: { picture: cash, path: '/pages_distribution/distribution/distributionNew' },
} as const
export type RewardKind = keyof typeof REWARDS

/** The server's codes for the kinds. Each prize game numbers them in its own way. */
export type RewardCodes = Partial<Record<number, RewardKind>>

/** `reward_type` of the quiz and the review gift. */
export const REWARD_TYPES: RewardCodes = { 1: 'coupon', 2: 'points', 3: 'cash' }

export const rewardPicture = (kind: RewardKind | undefined) => kind && REWARDS[kind].picture

/** A row of "我的奖品" in the flip-card game and the quiz. */
export function describeReward(kind: RewardKind | undefined, amount: Amount, time: string) {
  return { text: kind ? amount + { cash: '元现金红包', coupon: '元优惠券', points: '积分' }[kind] : '', time, picture: rewardPicture(kind) }
}

export const couponTerms = (threshold: Amount, withoutThreshold = '无使用门槛') => cents(threshold) ? `满${threshold}元可用` : withoutThreshold
