import type { Amount } from '@/common/utils/money'
import type { PromotionType } from '@/goods/api'
import type { Flag, Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'

export const PayType = { wechat: 1, wechatH5: 2, unionPay: 3, balance: 4, channels: 5, crossBorder: 6, pc: 7, alipay: 8, storedValueCard: 14, yeepay: 20 } as const
export type PayType = typeof PayType[keyof typeof PayType]

export interface PayTypeOption { id: number, pay_type_id: number, pay_name: string, icon: string, is_random_reduce: Flag }

/** What WeChat's own payment call wants, together with the `appid`. */
export interface WxPayParams { nonceStr: string, package: string, paySign: string, signType: string, timeStamp: string }

export interface StoredValueCard {
  id: number
  /** Number of the card. */
  code: string
  card?: { name: string }
  remaining_amount: Amount
  /** 1: can pay for this order. */
  is_effective: 0 | 1
}

/** An order as a payment for several of them lists it. */
export interface OrderToPay {
  order_no: string
  random_reduce: Amount
  real_total_money: Amount
  /** "2026-01-31 08:05:00", local. */
  end_pay_time: string
}

export const ordersToPay = get<OrderToPay[], { orderIds: string, type: 3 }>('api/Order/complete')
export const payTypes = get<{ pay_list: PayTypeOption[], pay_default: { pay_type_id: number, is_random_reduce: Flag } }>('/api/v2/orderPayType')

/** Benefits that a payment names; left out where there is none. */
export interface PaymentBenefits { coupon_id?: number, envelope_id?: number, point_set_off?: 1 }
/** `order_no`: one number, or several joined by ",". */
interface Paying { order_no: string, order_type: 1 }

export const storedValueCardScene = { pay_way: 'MINI_PROGRAM', channel: 'WECHAT', scene: 'OFFLINE' } as const
type CardScene = typeof storedValueCardScene

export const storedValueCards = get<StoredValueCard[], Paying & CardScene & { pay_type: 14 }>('/api/store_card_user/get_store_card')
export const payPointsGoods = post<WxPayParams, Paying & PaymentBenefits & { code: string, pay_type: 1 }>('/api/v2/pointsGoodsPay')
export const payWechatH5 = post<{ mweb_url: string }, Paying & { pay_type: 2 }>('/api/h5WxPay')
export const payUnion = post<{ tn: string }, Paying & PaymentBenefits & { pay_type: 3 }>('/api/v2/unionPay')
/** `pay_password`: the MD5 of the six digits. */
export const payBalance = post<null, Paying & PaymentBenefits & { pay_type: 4, pay_password: string }>('/api/v2/balancePay')
export const payStoredValueCard = post<null, Paying & PaymentBenefits & CardScene & { pay_type: 14, card_id: Id }>('/api/v2/balancePay')
/** Answers a whole HTML page of the payment provider: only for a view of its own. */
export const payCrossBorder = post<string, Paying & PaymentBenefits & { pay_type: 6, callback_url: string, vendor: 'wechatpay' }>('/api/v2/nihaopay_h5')
export const payAlipay = post<{ trade_no: string }, Paying>('api/aliPayMini')
/** What became of a payment that went on outside the app. */
export const queryPayment = post<{ trade_state: string } | null, { order_no: string }>('/api/queryOrder')

/** Counts a purchase for the points lottery; the answer is not used. */
export const shoppingTask = get<unknown>('/api/v2/LuckyDraw/shoppingTask')

/** What the shop adds to a paid order. */
export interface PaymentGift {
  amount: Amount
  pay_type: number
  promotion_type: PromotionType
  promotion_id: Id
  payGift?: {
    /** 0: no coupon is offered. */
    coupon_id: number
    /** 0: not taken yet. */
    is_receive: 0 | 1
    /** 1: the card's own background, else the picture. */
    activity_picture_type: number
    activity_picture_url: string
  }
  couponInfo?: {
    /** 1 all goods, 2 a group of goods, 3 a category, 4 one goods. */
    type: 1 | 2 | 3 | 4
    money: Amount
    threshold: number
    threshold_money: Amount
    end_time: number
    activity_group_id: number
    goods_id: number
  }
  couponGoodsData?: { goods_id: number, image_url: string, goods_price: Amount }[]
  /** Coupons for friends, with the rules. */
  share_send_voucher_config?: { couponList: { money: Amount, threshold: number, threshold_money: Amount }[], config: { description: string } } | null
}

export const paymentGift = post<PaymentGift, { order_no: string }>('/api/v2/payGift')
/** Points for the purchase; an empty list where there are none. */
export const paymentPoints = post<{ integral: number } | [], { order_no: string[] }>('/api/v2/buyForIntegral')
/** Has the shop issue its coupons for the purchase; the answer is not used. */
export const paymentCoupons = post<unknown, { order_no: string }>('/api/v2/buyForCoupon')
export const groupOfOrder = post<{ group_activity_id: number }, { order_id: Id }>('/api/v2/activityOrder')
