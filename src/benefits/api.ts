import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, flag, id, list, mapped, number, oneOf, optional, required, text } from '@/shell/schema'

interface Paging { page: number, limit: number }

/** On unless it is absent, empty or 0. */
const Switch = mapped(anything, value => !['', '0', 'false'].includes(String(value ?? '')))
export const marketSwitches = query('GET /api/v2/showMarket').returns({ envelope: Switch, coupon: Switch })

/** 0 unused, 1 used, 2 expired: also the index of the tab. */
interface ByStatus { status: number }

export const OwnedRedEnvelope = {
  id,
  amount,
  /** The minimum order amount. */
  reduced_amount: amount,
  /** 1 all goods, 2 a category, 3 a group of goods. */
  envelope_type: oneOf([1, 2, 3]),
  start_time: optional(number),
  end_time: optional(number),
  /** The category's ids from the top level down, joined by "_"; or the group's id. */
  promotional_data: text,
}
export type OwnedRedEnvelope = Infer<typeof OwnedRedEnvelope>
export const ownedEnvelopes = query<Paging & ByStatus>('GET /api/v2/userCenterEnvelope').returns(list(OwnedRedEnvelope))

export const OwnedCoupon = {
  id: required(id),
  title: text,
  money: amount,
  /** 0: no minimum. */
  threshold: number,
  /** A sentence: "订单满100减10". */
  threshold_money: text,
  /** 1 all goods, 2 those of `goods_id`, 3 those of `goods_category`. */
  type: oneOf([1, 2, 3]),
  goods_id: list(id),
  goods_category: { goods_category_id: id, goods_category_level: number },
  coupon: { is_offline_use: flag },
  write_off_code: text,
  /** 2: written off in a store. */
  status: number,
  use_time: optional(number),
  end_time: optional(number),
  explain: text,
}
export type OwnedCoupon = Infer<typeof OwnedCoupon>

export interface CouponFilterParams { type: '' | 1 | 2 | 3, time_state: '' | 'new' | 'overdue', order: '' | 'desc' | 'asc' }
export const ownedCoupons = query<Paging & ByStatus & CouponFilterParams>('POST /api/v2/personCenterCouponList')
  .returns({ couponList: list(OwnedCoupon), total: { toBeUsed: number, used: number, expired: number } })
export const deleteCoupons = mutation<{ ids: Id[] }>('POST /api/v2/deleteCoupon')

const SubsidyEnvelope = { id, title: text, group_periods: text, create_time: optional(number), subsidy_money: amount }
/** `group_envelope` can be converted; `total_group_envelope` is all that was ever granted. */
export const subsidyEnvelopes = query<Paging>('GET api/v2/groupEnvelopeList').returns({ group_envelope: amount, total_group_envelope: amount, list: list(SubsidyEnvelope) })

export const PackageVoucher = {
  id: required(id),
  money: amount,
  /** 0: no minimum. */
  threshold_money: amount,
  /** How many are left. */
  num: number,
  /** 0: the shopper has not taken it. */
  is_get: number,
}
export type PackageVoucher = Infer<typeof PackageVoucher>
const CouponPackage = { id: required(id), name: text, is_can_share_friend: optional(number), vouchers: list(PackageVoucher) }
export const couponPackage = query('GET /api/coupon_package/index').returns(optional(CouponPackage))
export const claimFromPackage = mutation<{ voucher_ids: Id[], claim_all: 0 | 1 }>('POST /api/coupon_package/claim')

export const sharedOrderOffer = query<{ order_no: string }>('GET /api/share_send_voucher_config/user_get_coupon').returns({
  /** The visitor -1 may not take the coupons, 0 may, 1 has taken them. */
  status: oneOf([-1, 0, 1]),
  list: { couponList: list({ money: amount, threshold: number, threshold_money: amount }), config: { description: text } },
})
export const claimSharedOrderOffer = mutation<{ order_no: string }>('POST /api/share_send_voucher_config/user_get_coupon')

export const StoredValueCard = {
  id,
  /** The face amount. */
  amount,
  card: { name: text },
  remaining_amount: amount,
  code: text,
  /** "长期" for a card that never expires. */
  expire_txt: text,
  expire_at: optional(number),
  is_effective: flag,
}
export type StoredValueCard = Infer<typeof StoredValueCard>
export const ownedCards = query<{ page: number, size: number, status: '' | 'expired' }>('GET /api/store_value_card_user').returns({ data: list(StoredValueCard) })
export const exchangeCardCode = mutation<{ code: string }>('POST /api/store_card_user/exchange_code')
