/*
 * Declares the requests of the review reward: its settings, the application with an order number
 * and a screenshot, and the status of applications as a list or one by one.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, flag, id, list, number, optional, required, text } from '@/shell/schema'

export const reviewGiftConfig = query('GET /api/good_comments_rewards/config').returns({ is_enable: flag, end_time: number, bg: text })

export const applyForReviewGift = mutation<{ order_no: string, comment_screenshot: string }>('POST /api/good_comments_rewards/apply')

/**
 * Values of `status` in an application; `AUDITS` is keyed by them, so a new code needs an entry
 * there too.
 */
export const AuditStatus = { waiting: 1, passed: 2, refused: -1 } as const

const GoodReviewApplication = {
  id: required(id),
  order_no: text,
  create_time: text,
  status: number,
  /** The reward as it was set when the shopper applied. */
  config_snapshot: optional({ reward_type: number, reward_value: amount, vouchers: list({ money: amount, threshold_money: amount }) }),
}
export type GoodReviewApplication = Infer<typeof GoodReviewApplication>

export const reviewApplications = query<{ page: number, size: number }>('GET /api/good_comments_rewards/apply_list').returns(list(GoodReviewApplication))
/**
 * Has the fields of the list, but doesn't require `id`, which the caller already knows from the
 * query.
 */
export const reviewApplication = query<{ id: Id }>('GET /api/good_comments_rewards/apply_status').returns(optional({ ...GoodReviewApplication, id }))
