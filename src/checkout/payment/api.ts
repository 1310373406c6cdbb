import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, completeList, flag, id, list, number, optional, required, text } from '@/shell/schema'

export const PayType = { wechat: 1, wechatH5: 2, unionPay: 3, balance: 4, channels: 5, crossBorder: 6, pc: 7, alipay: 8, storedValueCard: 14, yeepay: 20 } as const
export type PayType = typeof PayType[keyof typeof PayType]

export const PayTypeOption = { id, pay_type_id: required(number), pay_name: text, icon: text, is_random_reduce: flag }
export type PayTypeOption = Infer<typeof PayTypeOption>
export const payTypes = query('GET /api/v2/orderPayType').returns({ pay_list: list(PayTypeOption), pay_default: { pay_type_id: optional(number) } })

/** Orders that are paid together. */
export const ordersToPay = query<{ orderIds: string, type: 3 }>('GET api/Order/complete', { ignoreCode: true })
  .returns(completeList({ order_no: required(text), real_total_money: required(amount), random_reduce: amount }))

/** The arguments of WeChat's payment sheet, apart from the app id. */
export const WxPayParams = { nonceStr: text, package: required(text), paySign: required(text), signType: text, timeStamp: text }
export type WxPayParams = Infer<typeof WxPayParams>

/** The benefits that a payment uses; each is left out if there is none. */
export interface PaymentBenefits { coupon_id?: number, envelope_id?: number, point_set_off?: 1 }
/** `order_no`: one number, or several joined by ",". */
interface Paying { order_no: string, order_type: 1 }

export const storedValueCardScene = { pay_way: 'MINI_PROGRAM', channel: 'WECHAT', scene: 'OFFLINE' } as const
type CardScene = typeof storedValueCardScene

export const storedValueCards = query<Paying & CardScene & { pay_type: 14 }>('GET /api/store_card_user/get_store_card').returns(list({
  id: required(id),
  /** The card's number. */
  code: text,
  card: { name: text },
  remaining_amount: amount,
  /** It can pay for this order. */
  is_effective: flag,
}))

/** `pay_password`: the MD5 of the six digits. */
export const payBalance = mutation<Paying & PaymentBenefits & { pay_type: 4, pay_password: string }>('POST /api/v2/balancePay')
export const payStoredValueCard = mutation<Paying & PaymentBenefits & CardScene & { pay_type: 14, card_id: Id }>('POST /api/v2/balancePay')

// Queries, since they move no money: they fetch what a payment provider needs, and have failed without it.
export const payPointsGoods = query<Paying & PaymentBenefits & { code: string, pay_type: 1 }>('POST /api/v2/pointsGoodsPay').returns(WxPayParams)
export const payWechatH5 = query<Paying & { pay_type: 2 }>('POST /api/h5WxPay').returns({ mweb_url: required(text) })
export const payUnion = query<Paying & PaymentBenefits & { pay_type: 3 }>('POST /api/v2/unionPay').returns({ tn: required(text) })
export const payAlipay = query<Paying>('POST api/aliPayMini').returns({ trade_no: required(text) })
/** Returns the provider's whole HTML page: show it only in a separate web view. */
export const payCrossBorder = query<Paying & PaymentBenefits & { pay_type: 6, callback_url: string, vendor: 'wechatpay' }>('POST /api/v2/nihaopay_h5').returns(required(text))
/** The outcome of a payment made outside the app. */
export const queryPayment = query<{ order_no: string }>('POST /api/queryOrder', { quiet: true }).returns({ trade_state: text })

/** Counts a purchase for the points lottery. */
export const shoppingTask = mutation('GET /api/v2/LuckyDraw/shoppingTask', { affects: 'nothing' })

/** `threshold` 0: no minimum; else the minimum is `threshold_money`. */
const CouponTerms = { money: amount, threshold: number, threshold_money: amount }

/** A paid order's summary and rewards. */
export const PaymentGift = {
  amount: optional(amount),
  pay_type: number,
  promotion_type: number,
  promotion_id: id,
  payGift: {
    /** 0: no coupon is offered. */
    coupon_id: id,
    /** 0: not taken yet. */
    is_receive: optional(number),
    /** 1: the built-in background, else the picture. */
    activity_picture_type: number,
    activity_picture_url: text,
  },
  couponInfo: optional({
    ...CouponTerms,
    /** 1 all goods, 2 a group of goods, 3 a category, 4 one goods. */
    type: number,
    end_time: number,
    activity_group_id: id,
    goods_id: id,
  }),
  couponGoodsData: list({ goods_id: required(id), image_url: text, goods_price: amount }),
  /** Coupons to share with friends, and their rules. */
  share_send_voucher_config: optional({ couponList: list(CouponTerms), config: { description: text } }),
}
export type PaymentGift = Infer<typeof PaymentGift>

export const paymentGift = query<{ order_no: string }>('POST /api/v2/payGift').returns(PaymentGift)
/** Awards the points for a purchase; no data if there are none. */
export const paymentPoints = mutation<{ order_no: string[] }>('POST /api/v2/buyForIntegral').returns({ integral: required(number) })
/** Awards the coupons for a purchase. */
export const paymentCoupons = mutation<{ order_no: string }>('POST /api/v2/buyForCoupon')
export const groupOfOrder = query<{ order_id: Id }>('POST /api/v2/activityOrder').returns({ group_activity_id: id })
