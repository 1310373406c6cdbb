import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, flag, id, list, number, oneOf, optional, text } from '@/shell/schema'

/** 0 pending, 1 credited, 2 refunded. */
export const CommissionStatus = oneOf([0, 1, 2])

export const CommissionRecord = {
  id,
  order_no: text,
  share_money: amount,
  /** What the buyer paid. */
  real_total_money: amount,
  create_time: text,
  status: CommissionStatus,
  /** The buyer's level in the team. */
  share_type: oneOf([1, 2]),
  /** Paid out through WeChat's profit sharing. */
  wx_profit_sharing: flag,
}
export type CommissionRecord = Infer<typeof CommissionRecord>

/** An empty value means all. */
export interface CommissionFilter {
  distribution_type: '' | 1 | 2
  /** Not the codes of a record: 1 credited, 2 pending, 3 refunded. */
  status: '' | 1 | 2 | 3
  order_no: string
  /** The team member who bought. */
  wx_userId: Id
}

export const commissionList = query<CommissionFilter & { page: number, size: number }>('GET /api/v2/ConsumptionListNew').returns({
  list: optional(list(CommissionRecord)),
  /** Of all matching orders. */
  total_amount: optional(amount, 0),
  count: number,
})
