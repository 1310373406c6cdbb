import type { Amount } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import { toast } from '@/kit/toast'
import type { Id } from '@/shell/schema'

/** What is wrong with an amount in cents, if anything. */
export function topUpProblem(amount: number, minimum: Amount): string | undefined {
  if (amount <= 0) return '请输入金额'
  return amount < cents(minimum) ? `至少充值${minimum}元` : undefined
}

/** The server has no request that creates a top-up. Once it has one, order and pay it here, as `useWechatOrder` does. */
export function payTopUp(_order: { amount: number, ruleId?: Id }) {
  toast('在线充值暂未开通', { ms: 2000 })
}
