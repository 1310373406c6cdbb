import type { RewardLine } from '../components/AuditResult.vue'
import { couponTerms, REWARD_TYPES } from '../rewards'
import type { GoodReviewApplication } from './api'
import { AuditStatus } from './api'

export const AUDITS: Partial<Record<number, { state: keyof typeof AuditStatus, text: string, color: string }>> = {
  [AuditStatus.waiting]: { state: 'waiting', text: '审核中', color: '#666666' },
  [AuditStatus.passed]: { state: 'passed', text: '已通过', color: '#52C41A' },
  [AuditStatus.refused]: { state: 'refused', text: '已拒绝', color: '#F56C6C' },
}

/** The reward as a cell of the list and as a line of the status page. Of several coupons only the first is shown. */
export function rewardOf({ config_snapshot: reward }: GoodReviewApplication): { cell: string, line?: RewardLine } {
  if (!reward) return { cell: '-' }
  const kind = REWARD_TYPES[reward.reward_type]
  if (!kind) return { cell: '' }
  if (kind !== 'coupon') return { cell: `${kind === 'points' ? '积分' : '现金余额'}${reward.reward_value}`, line: { kind, value: reward.reward_value } }
  const [coupon] = reward.vouchers
  return coupon ? { cell: `优惠券￥${coupon.money}`, line: { kind, value: `¥ ${coupon.money}`, terms: couponTerms(coupon.threshold_money) } } : { cell: '-' }
}
