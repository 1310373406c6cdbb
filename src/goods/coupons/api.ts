import type { Amount } from '@/common/utils/money'
import type { Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'

/** A coupon that can be taken. */
export interface ReceivableCoupon {
  id: number
  /** Set once the shopper holds it; those without one stand first. */
  coupon_id: number | null
  title: string
  money: Amount
  /** 1: `threshold_money_text` says from which amount on. */
  threshold: 0 | 1
  threshold_money_text: string
  /** 0 between two dates, 1 `use_day` days from today, 2 from tomorrow. */
  use_type: 0 | 1 | 2
  use_time: number
  end_time: number
  use_day: number
  /** 0: not taken yet. */
  received: 0 | 1
  explain: string
}

export const goodsCoupons = get<ReceivableCoupon[], { goods_id: Id }>('/api/v2/goodsCoupon')
export const couponCentre = post<ReceivableCoupon[]>('/api/v2/receiveCouponCenter')
/** Also answers 200 with "优惠券活动已关闭！", which means that nothing was taken. */
export const receiveCoupon = post<unknown, { coupon_id: Id }>('/api/v2/receiveCoupon')
/** Rewards the sharer of a goods; the answer is not used. */
export const shareReceiveCoupon = post<unknown, { goods_id: Id, user_id: Id }>('/api/v2/shareReceiveCoupon')
