import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, id, list, number, optional, required, text } from '@/shell/schema'

interface Paging { page: number, limit: number }

const Cost = {
  need_integral: number,
  /** Cash on top of the points. */
  need_money: amount,
}
export type Cost = Infer<typeof Cost>

export const PointsExchangeItem = { id: required(id), title: encodedName, images: text, ...Cost }
export type PointsExchangeItem = Infer<typeof PointsExchangeItem>

const PointsCoupon = {
  ...PointsExchangeItem,
  money: amount,
  /** 0: no minimum; else the minimum is `threshold_money`. */
  threshold: number,
  threshold_money: amount,
}
export type PointsCoupon = Infer<typeof PointsCoupon>

export const pointsMallHome = query('GET /api/v2/newPointsMallHome').returns({
  userIntegral: optional(number),
  /** Without an id the merchant has not set the mall up. */
  pointsMallSetting: { id, promotional_pictures: text },
  pointsMallCoupon: list(PointsCoupon),
  pointsMallGoods: list(PointsExchangeItem),
})

export const pointsCategories = query('GET /api/v2/pointsMallIndex').returns({
  pointsMallCategory: list({ id: required(id), title: text }),
  user_integral: optional(number),
})
export const pointsCategoryGoods = query<Paging & { category_id: Id }>('POST /api/v2/pointsMallCategoryGoods', { shared: true }).returns(list(PointsExchangeItem))

export const exchangeItem = query<{ id: Id }>('POST /api/v2/showPointsExchange').returns(optional({
  title: encodedName,
  images: text,
  ...Cost,
  /** The colour of the title over the picture. */
  color: text,
  content: text,
}))

/** `nonceStr` says that cash is due. No field is required: an incomplete payment must not pass for an exchange without cash. */
const CashPart = { nonceStr: text, package: text, paySign: text, signType: text, timeStamp: text }
export type CashPart = Infer<typeof CashPart>
export const exchangePoints = mutation<{ id: Id }>('POST /api/v2/pointsExchange').returns(CashPart)

export const ExchangeType = { goods: 1, coupon: 2, redEnvelope: 3, balance: 4 } as const
/** Any other status: still to be claimed. */
export const ExchangeStatus = { expired: 2, claimed: 3 } as const

export const ExchangeRecord = {
  id: required(id),
  /** The mall's item, not a goods of the catalogue. */
  goods_id: id,
  title: encodedName,
  ...Cost,
  create_time: number,
  write_off_code: text,
  type: number,
  status: number,
}
export type ExchangeRecord = Infer<typeof ExchangeRecord>
export const exchangeRecords = query<Paging & { title: string }>('POST /api/v2/exchangeRecord').returns({ total: number, list: list(ExchangeRecord) })

export const pointsLedger = query<Paging & {
  /** 1 added, 2 spent. */
  type: '' | number
  start_time: '' | number
  end_time: '' | number
}>('POST /api/v2/userIntegralRecord').returns({
  /** `integral` is signed. */
  integral_record: list({ description: text, integral: amount, create_time: text }),
  user_integral: number,
  add_integral_record: optional(amount, 0),
  exchange_integral_record: optional(amount, 0),
})
