import { WxPayParams } from '@/checkout/payment/api'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, number, optional, required, strictNumber, text } from '@/shell/schema'

const Goods = { goods_id: required(id), goods_name: encodedName, image_url: text }
const ExclusiveGoods = { ...Goods, marketing_goods_price: amount }

export const TermType = { permanent: 1, year: 2, month: 3 } as const
const Term = { id, type: number, amount: required(amount) }
export type Term = Infer<typeof Term>

export const EquityCardRule = { equity_object: text, equity_description: text }
export type EquityCardRule = Infer<typeof EquityCardRule>

export const EquityCardInfo = {
  userEquityCardData: {
    avatar: text,
    username: text,
    /** 0 without a card. */
    end_time: number,
    accumulated_save: amount,
  },
  equityCardData: {
    /** 1 the app's own picture; 2 `equity_card_background` is a colour or gradient; 3 it is a picture. */
    background_type: number,
    equity_card_background: text,
    is_renew: flag,
    /** Members get `equityCardGoods` at their `equity_card_price`. */
    is_consumption_discount: flag,
    consumption_discount: text,
    is_order_rebate: flag,
    is_integral_feedback: flag,
    is_send_coupon: flag,
    /** 1: the coupons are given once, when the card is opened; else every month. */
    send_coupon: flag,
    renewal_description: text,
    opening_agreement: text,
  },
  goodsData: { equityCardGoods: list({ ...Goods, equity_card_price: amount }), exclusiveGoods: list(ExclusiveGoods) },
  equityCardCouponData: list({ coupon_id: id, money: amount, threshold: flag, threshold_money: amount }),
  pointsMallGoods: list({ title: encodedName, need_integral: number, images: text }),
  equityCardTermList: list(Term),
  equityCardRule: EquityCardRule,
}
export type EquityCardInfo = Infer<typeof EquityCardInfo>
export const equityCard = query('GET /api/v3/showEquityCard').returns(EquityCardInfo)

/** `code`: WeChat's login code; `type`: the term's. */
export const openEquityCard = mutation<{ code: string, type: number }>('POST /api/v3/openEquityCard').returns(WxPayParams)

const SavingRecords = list({ id, desc: text, create_time: text, order_no: text, amount: text })
export const memberRecord = query<{ page: number, limit: number }>('GET /api/v2/memberRecord').returns({
  avatar: text,
  username: text,
  moneySum: amount,
  integralSum: amount,
  /** When the membership began. */
  create_time: number,
  moneyList: SavingRecords,
  integralList: SavingRecords,
})

/** The category with the id 0 holds the recommended goods. */
export const equityCardShop = query('GET /api/v3/equityCardShop').returns({ exclusiveGoods: list(ExclusiveGoods), goodsCategory: list({ id, name: text }) })
export const equityCardGoods = query<{ page: number, limit: number, category_id: Id, is_recommend: 0 | 1 }>('GET /api/v3/equityCardGoods', { shared: true })
  .returns(list({ ...Goods, equity_card_price: amount, goods_price: amount }))

export const weeklyNewGoods = query<{ page: number, size: number }>('GET api/v2/GoodsWeeklyNew', { shared: true })
  .returns(list({ goods_id: required(id), goods_name: encodedName, GetGoodsImg: { image_url_small: text }, rand_num: number, goods_price: amount }))

const WelfareCoupon = {
  id: required(id),
  money: amount,
  /** 0: for any order; 1: from `threshold_money`. */
  threshold: number,
  threshold_money: amount,
  /** Absent until the shopper has claimed it. */
  status: optional(number),
}
export type WelfareCoupon = Infer<typeof WelfareCoupon>

const HotGoods = { ...Goods, spec_price: amount, title: text, sub_title: text }
export type HotGoods = Infer<typeof HotGoods>

const Welfare = {
  title: text,
  background_color: text,
  advertise_image: text,
  coupon_list: list(WelfareCoupon),
  hot_goods_list: list(HotGoods),
  /** 1: `goods_type_id` is a goods group; else it is the path of a category. */
  goods_type: strictNumber,
  goods_type_id: id,
}
export type Welfare = Infer<typeof Welfare>
export const cardWelfare = query<{ component_id: Id }>('GET /api/v3/userCenter/getEquityCardWelfare').returns(optional(Welfare))
export const claimWelfareCoupon = mutation<{ id: Id }>('POST /api/v2/getWelfareCoupon')
