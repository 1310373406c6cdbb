import { mutation, query } from '@/shell/endpoint'
import { amount, list, number, optional } from '@/shell/schema'

export const CollectStatus = { waiting: 0, passed: 1, mayApplyAgain: 2 } as const

/** No record: the shopper has not applied. A reward is points or, with `point` 0, a coupon. */
export const collectApplication = query('GET /api/favorite_app_apply_for')
  .returns(optional({ is_pass: optional(number), rewards: list({ point: amount, money: amount, threshold_money: amount }) }))

export const applyForCollectGift = mutation<{ phone: string, img: string }>('POST /api/favorite_app_apply_for')
