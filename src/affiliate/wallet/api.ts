/*
 * Declares the wallet's requests and the shape of their replies: the paged bill of balance
 * changes, the conversion of the subsidy, and the settings for a top-up.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, id, list, optional, required, text } from '@/shell/schema'

export const balanceBill = query<{ page: number, limit: number }>('GET /api/v2/balanceBill').returns(list({
  description: text,
  /** Below 0 for money that went out. */
  money: amount,
  create_time: optional(text, '-'),
  /** The balance afterwards. */
  last_money: amount,
}))

/** Turns the whole subsidy envelope into balance. */
export const conversionBalance = mutation('POST /api/v2/conversionBalance')

const RechargeRule = { id, amount: required(amount), recharge_reward_amount: amount }
export type RechargeRule = Infer<typeof RechargeRule>
/**
 * `minimum_amount` is the bound for `topUpProblem`. A rule pairs an amount with its reward, such
 * as 900 with 8.
 */
export const rechargeSetting = query('GET /api/v2/showRechargeSetting').returns({
  recharge_setting: { minimum_amount: amount },
  recharge_rule: list(RechargeRule),
})
