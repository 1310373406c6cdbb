import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, mapped, number, oneOf, optional, required, text } from '@/shell/schema'

/** The activity that a goods is in (`promotional_goods_title`). */
export type GoodsActivityKind
  = | 'low_price_explosive' | 'official_subsidy' | 'user_level' | 'rights_goods' | 'overseas_direct_mail' | 'half_price'
    | 'group_purchase_rebate' | 'pre_sale' | 'watermark' | 'shop_procurement' | 'shop_special' | 'two_plus_one_link'
    | 'new_user_only' | 'equity_card_goods' | 'join_group' | 'flash_sale'

/** A kind that the app doesn't know is kept, since its prices still apply. */
const activityKind = mapped(text, kind => kind as GoodsActivityKind | '')

/** The kinds of purchase that a request can name (`promotion_type`). */
export const PromotionType = { normal: 0, newUser: 1, groupChain: 2, packagePrice: 3, groupRebate: 4, preSale: 5 } as const
export type PromotionType = typeof PromotionType[keyof typeof PromotionType]

/** `trade_type_id`, and the names that lines and orders carry instead. */
export const TRADE_TYPES = { 1: '保税直供', 2: '完税进口', 3: '国内贸易', 4: '香港直邮', 5: '海外直邮' } as const
export type TradeType = keyof typeof TRADE_TYPES
export const TradeType = oneOf([1, 2, 3, 4, 5])
export type TradeTypeName = typeof TRADE_TYPES[TradeType]
export const TradeTypeName = oneOf(TRADE_TYPES)

/** What customs require of the buyer (`address_type`): 0 nothing, 1 an ID number, 2 photos of the card too. */
export function identityNeeded(trade: TradeType | string | undefined): 0 | 1 | 2 {
  const name = typeof trade === 'number' ? TRADE_TYPES[trade] : trade
  if (name === '海外直邮') return 2
  return name === '保税直供' || name === '香港直邮' ? 1 : 0
}

const SpecItem = { id: required(id), spec_item_name: text, spec_item_image: text }
export type SpecItem = Infer<typeof SpecItem>
/** One thing to choose: a colour, a size. `is_upload_image`: its items have pictures. */
const SpecGroup = { spec_name: text, is_upload_image: flag, list: list(SpecItem) }
export type SpecGroup = Infer<typeof SpecGroup>

/** The unit price from a quantity of `number` on. */
const WholesaleTier = { number: required(number), price: required(amount) }
export type WholesaleTier = Infer<typeof WholesaleTier>

const PreSale = {
  goods: { pre_sale_price: amount, deposit: required(amount), deposit_deduction: amount },
  event: {
    id: required(id),
    /** The deadline of the deposit, in seconds. */
    end_time: number,
    /** From then on the balance can be paid, in seconds. */
    remaining_start_time: number,
    description: text,
    /** How many this shopper may still book; -1: no limit. */
    remainingNumberOfTimes: optional(number, -1),
  },
}

export const RebateTerms = {
  number_of_people: required(number),
  /** 1 cash, 2 coupon, 3 points. */
  rebate_type: number,
  rebate_value: amount,
  voucher: { money: amount },
}
export type RebateTerms = Infer<typeof RebateTerms>

export const GroupRebate = {
  group_info: list({ user_id: id, group_id: id, order_id: id }),
  event: {
    ...RebateTerms,
    /** 0: no limit. */
    limit_quantity: number,
  },
}

/** The activity fields that a goods and the price of one of its specifications share. */
const ActivityTerms = {
  promotional_total_price: optional(amount),
  marketing_goods_stock: optional(number),
  number_price_message: list(WholesaleTier),
}

/** The activity of a goods. Each field after the prices belongs to one kind. */
export const PromotionalData = {
  ...ActivityTerms,
  promotional_goods_title: activityKind,
  promotional_goods_price: optional(amount),
  promotional_spec_price: optional(amount),
  /** "equity_card_goods": 0 while the shopper has not spent enough this month. */
  is_reach_monthly_consume_amount: optional(number),
  flash_sale: optional({
    start_time: number,
    end_time: number,
    /** 0: a countdown to the start is shown. */
    preheat_setting: optional(number),
    /** 0 and 1 with a countdown, 3 on sale without one. */
    state: optional(number),
  }),
  group_data: optional({
    group_num: number,
    prize_num: number,
    subsidy: amount,
    /** 2: the winners are drawn by lot. */
    type: number,
  }),
  group_purchase_rebate: optional(GroupRebate),
  pre_sale: optional(PreSale),
  water: optional({ img: text, is_label: optional(number), font_sizes: number }),
}
export type PromotionalData = Infer<typeof PromotionalData>

export const Bargain = {
  is_haggle_goods: flag,
  haggle_id: id,
  haggle_total_price: amount,
  join_num: number,
  /** A bargain can be started while `record_count` is below `people_number`. */
  record_count: number,
  people_number: optional(number, Infinity),
  /** The shopper's own bargain: `status` 1 running, 2 finished, 3 none. */
  haggle_activity: { status: optional(number, 3), end_time: number },
}

const OpenGroup = { group_activity_id: required(id), group_num: number, record: list({ user_id: id, img: text, avatar: text }) }
export type OpenGroup = Infer<typeof OpenGroup>

export const ReviewSummary = {
  /** The percentage of good reviews. */
  goods_rate: optional(number),
  key_words_array: list({ keywords: required(text), keywords_count: number }),
}

export const GoodsDetail = {
  goods_id: required(id),
  goods_sku: text,
  goods_name: encodedName,
  brand_name: encodedName,
  supplier_sku: text,
  barcode: text,
  origin_cn_name: text,
  unit_name: mapped(text, unit => unit && `${unit}装`),
  trade_type_id: TradeType,
  trade_type_name: text,
  /** May be a range: "59.90-99.00". */
  spec_price: amount,
  spec_total_price: amount,
  spec_stock: optional(number),
  sales_volume: number,
  /** Despite its name, 1 marks goods whose freight is NOT free. */
  free_shipping: flag,
  labels: list({ id, label_name: text, label_content: text }),
  goodsComment: { ...ReviewSummary, goods_comment_count: number },
  goods_desc: text,
  getGoodsImages: { image_url: text },
  getSubgraphGoodsImages: list({ image_url: required(text) }),
  video_url: text,
  goods_spec_sku: list(SpecGroup),
  favorites: flag,
  share_money: amount,
  /** The commission hint is shown. */
  is_show: flag,
  /** The number of shares after which the sharer gets a coupon; 0: none. */
  shareCoupon: number,
  self_support: flag,
  exchange_rate: optional({ target_code: required(text), rate: required(number) }),
  goods_poster: { component_id: id },
  min_max: { min: amount },
  /** `user_equity_card` 1: the shopper holds the card, 0: doesn't. */
  user_equity_card: { user_equity_card: optional(number), save_money: amount },
  promotional_data: optional(PromotionalData),
  haggle_goods: Bargain,
  join_group: {
    /** `grouping` not 0: the shopper is in a group already. `limit` with `user_attribute` "old": for new users only. */
    qualifications: { grouping: number, limit: flag, user_attribute: text },
    userInfo: { count: number, group_record: list(OpenGroup) },
  },
}
export type GoodsDetail = Infer<typeof GoodsDetail>

/** The price of one specification, for the requested quantity. */
export const SkuPrice = {
  spec_total_price: required(amount),
  spec_price: amount,
  spec_sku: text,
  spec_stock: optional(number),
  spec_img: text,
  promotional_goods_title: activityKind,
  promotional_total_price: optional(amount),
  promotional_spec_price: optional(amount),
  /** New-user goods: how many one shopper may buy. */
  promotional_spec_limit_sale_quantity: optional(number),
  promotional_data: { ...ActivityTerms, pre_sale: { goods: { pre_sale_price: amount } } },
}
export type SkuPrice = Infer<typeof SkuPrice>

/** Header and footer of all descriptions. */
const DetailHeaderFooter = {
  /** 0 for all goods, 1 for other merchants' only, 2 for the shop's own only. */
  status: number,
  /** 1: rich text. */
  header_type: number,
  footer_type: number,
  header_text: text,
  footer_text: text,
  /** Both are shown. */
  footer_status: flag,
}
export type DetailHeaderFooter = Infer<typeof DetailHeaderFooter>

interface Promotion { promotion_type?: PromotionType, promotion_id?: Id }

/** For a goods that is gone some shops answer 200 without data. */
export const goodsDetail = query<{ id: Id, spec_sku?: string } & Promotion>('GET /api/v3/goodsDetail').returns(optional(GoodsDetail))
/** The same record, under the path that buying again uses. */
export const goodsToBuyAgain = query<{ id: Id }>('GET /api/v3/GoodsDetail').returns(GoodsDetail)
export const headerAndFooter = query('GET /api/v3/hfooterDetail').returns(optional(DetailHeaderFooter))

/** The items of the other group that can be combined with one item; `type` is that group's position. */
export const matchingItems = query<{ goods_id: Id, spec_sku: Id, type: 0 | 1 }>('POST /api/v2/GoodsChildSpec').returns(list({ id }))
export const lowestPrice = query<{ goods_id: Id, goods_num: number } & Promotion>('GET api/v3/goodsMinSpecPrice', { refusalText: 'error' }).returns(SkuPrice)
export const skuPrice = query<{ goods_id: Id, goods_model_spec_item_arr: Id[], goods_num: number } & Promotion>('POST api/v3/goodsSpecArrPrice', { refusalText: 'error' }).returns(SkuPrice)

/** Counts a share for the points lottery. */
export const shareTask = mutation('GET /api/v2/LuckyDraw/shareTask', { affects: 'nothing' })
