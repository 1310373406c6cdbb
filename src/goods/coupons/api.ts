import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, flag, id, list, number, optional, required, text } from '@/shell/schema'

/** A coupon that can be taken. */
export const ReceivableCoupon = {
  id: required(id),
  /** Present once the shopper holds it; the others are listed first. */
  coupon_id: optional(id),
  title: text,
  money: amount,
  /** There is a minimum order amount, which `threshold_money_text` states. */
  threshold: flag,
  threshold_money_text: text,
  /** Valid 0 between two dates, 1 for `use_day` days from today, 2 from tomorrow. */
  use_type: number,
  use_time: number,
  end_time: number,
  use_day: number,
  /** 0: not taken yet. */
  received: number,
  explain: text,
}
export type ReceivableCoupon = Infer<typeof ReceivableCoupon>

export const goodsCoupons = query<{ goods_id: Id }>('GET /api/v2/goodsCoupon').returns(list(ReceivableCoupon))
export const couponCentre = query('POST /api/v2/receiveCouponCenter').returns(list(ReceivableCoupon))
/** Also answers 200 with "优惠券活动已关闭！", which means that nothing was taken. */
export const receiveCoupon = mutation<{ coupon_id: Id }>('POST /api/v2/receiveCoupon')
/** Rewards the sharer of a goods, so nothing changes for the visitor. */
export const shareReceiveCoupon = mutation<{ goods_id: Id, user_id: Id }>('POST /api/v2/shareReceiveCoupon', { affects: 'nothing' })
