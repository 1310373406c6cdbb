/*
 * Turns a prize, just drawn or from the records, into the texts and picture that are displayed.
 */
import type { RewardCodes } from '../rewards'
import { describeReward, rewardPicture } from '../rewards'
import type { FlipPrize } from './api'

/**
 * Codes differ between games: here 2 is a coupon and 3 points, in the egg game it is the reverse.
 */
const CODES: RewardCodes = { 1: 'cash', 2: 'coupon', 3: 'points' }

/** A prize as the card and the result dialog show it. */
export function faceOf({ prize_type, prize_value, voucher }: FlipPrize) {
  const kind = CODES[prize_type]
  // Type 2 with `voucher.money` 10 gives 10, 元 and 优惠券.
  return {
    amount: kind === 'coupon' ? voucher.money : kind ? prize_value : '',
    unit: kind === 'points' ? '' : '元',
    name: kind ? { cash: '现金红包', coupon: '优惠券', points: '积分' }[kind] : '',
    picture: rewardPicture(kind),
  }
}
export type CardFace = ReturnType<typeof faceOf>

export const describePrize = (prize: FlipPrize) => describeReward(CODES[prize.prize_type], faceOf(prize).amount, prize.create_time)
