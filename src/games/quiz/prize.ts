/*
 * Reads a prize's kind and amount, where a coupon's amount is `voucher.money` instead of
 * `reward_value`.
 */
import { REWARD_TYPES } from '../rewards'
import type { QuizPrize } from './api'

export function readPrize({ reward_type, reward_value, voucher }: QuizPrize) {
  const kind = REWARD_TYPES[reward_type]
  return { kind, amount: kind === 'coupon' ? voucher.money : reward_value }
}
