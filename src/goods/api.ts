import type { Amount } from '@/common/utils/money'
import type { Flag, Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'
import { oneOf } from '@/shell/schema'

/** What makes a goods special at the moment, as its record names it (`promotional_goods_title`). */
export type GoodsActivityKind
  = | 'low_price_explosive' | 'official_subsidy' | 'user_level' | 'rights_goods' | 'overseas_direct_mail' | 'half_price'
    | 'group_purchase_rebate' | 'pre_sale' | 'watermark' | 'shop_procurement' | 'shop_special' | 'two_plus_one_link'
    | 'new_user_only' | 'equity_card_goods' | 'join_group' | 'flash_sale'

/** The ways to buy that a request can name (`promotion_type`). */
export const PromotionType = { normal: 0, newUser: 1, groupChain: 2, packagePrice: 3, groupRebate: 4, preSale: 5 } as const
export type PromotionType = typeof PromotionType[keyof typeof PromotionType]

/** `trade_type_id`, and the names that lines and orders carry instead. */
export const TRADE_TYPES = { 1: '保税直供', 2: '完税进口', 3: '国内贸易', 4: '香港直邮', 5: '海外直邮' } as const
export type TradeType = keyof typeof TRADE_TYPES
export const TradeType = oneOf([1, 2, 3, 4, 5])
export type TradeTypeName = typeof TRADE_TYPES[TradeType]
export const TradeTypeName = oneOf(TRADE_TYPES)

export interface SpecItem { id: number, spec_item_name: string, spec_item_image: string }
/** One thing to choose: a colour, a size. `is_upload_image` 1: its items have pictures. */
export interface SpecGroup { spec_name: string, is_upload_image: Flag, list: SpecItem[] }

export interface WholesaleTier { number: number, price: Amount }

export interface PreSale {
  goods: { pre_sale_price: Amount, deposit: Amount, deposit_deduction: Amount }
  event: {
    id: number
    /** Seconds: the deposit is taken until here. */
    end_time: number
    /** Seconds: from here on the rest can be paid. */
    remaining_start_time: number
    description: string
    /** How often this shopper may still book; -1: no limit. */
    remainingNumberOfTimes: number
  }
}

export interface GroupRebate {
  group_info: { user_id: number, group_id: number, order_id: number }[] | null
  event: {
    number_of_people: number
    /** 1 cash, 2 coupon, 3 points. */
    rebate_type: 1 | 2 | 3
    rebate_value: Amount
    voucher?: { money: Amount }
    /** 0: no limit. */
    limit_quantity: number
  }
}

/** The activity of a goods. Fields beyond the prices belong to single kinds. */
export interface PromotionalData {
  promotional_goods_title: GoodsActivityKind
  promotional_goods_price: Amount
  promotional_spec_price: Amount
  promotional_total_price: Amount
  marketing_goods_stock?: number
  /** "equity_card_goods": 0 while the shopper has not bought enough this month. */
  is_reach_monthly_consume_amount?: 0 | 1
  number_price_message?: WholesaleTier[]
  flash_sale?: {
    start_time: number
    end_time: number
    /** 0: the time until the start is shown. */
    preheat_setting: number
    /** 0 and 1 with a countdown, 3 on sale without one. */
    state: 0 | 1 | 3
  }
  group_data?: {
    group_num: number
    prize_num: number
    subsidy: Amount
    /** 2: the winners are drawn. */
    type: number
  }
  group_purchase_rebate?: GroupRebate
  pre_sale?: PreSale
  water?: { img: string, is_label: Flag, font_sizes: number }
}

export interface Bargain {
  is_haggle_goods: 0 | 1
  haggle_id: number
  haggle_total_price: Amount
  join_num: number
  record_count: number
  people_number: number
  /** The shopper's own: 1 running, 2 finished, 3 counts as none. */
  haggle_activity: { status: 1 | 2 | 3, end_time: number } | null
}

export interface OpenGroup { group_activity_id: number, group_num: number, record: { user_id: number, img: string, avatar: string }[] }

export interface GoodsDetail {
  goods_id: number
  goods_sku: string
  goods_name: string
  brand_name: string
  supplier_sku: string
  barcode: string
  origin_cn_name: string
  unit_name: string | null
  trade_type_id: TradeType
  trade_type_name: TradeTypeName
  /** May be a range: "59.90-99.00". */
  spec_price: Amount
  spec_total_price: Amount
  spec_stock: number
  sales_volume: number
  /** 1 marks goods whose freight is NOT free. */
  free_shipping: 0 | 1
  labels: { id: number, label_name: string, label_content: string }[]
  goodsComment: [] | { goods_comment_count: number, goods_rate: number, key_words_array: ReviewKeyword[] }
  goods_desc: string
  getGoodsImages: { image_url: string }
  getSubgraphGoodsImages: { image_url: string }[]
  video_url: string
  goods_spec_sku: SpecGroup[]
  favorites: boolean | Flag
  share_money: Amount
  /** 1: the commission hint is shown. */
  is_show: number
  /** Shares after which the sharer gets a coupon; 0: none. */
  shareCoupon: number
  self_support: 0 | 1
  exchange_rate: { target_code: string, rate: number } | null
  goods_poster: { component_id?: number } | null
  min_max?: { min: Amount }
  user_equity_card: { user_equity_card: 0 | 1, save_money: Amount }
  promotional_data: PromotionalData | null
  haggle_goods: Bargain
  join_group: {
    qualifications: { grouping: boolean | Flag, limit: 0 | 1, user_attribute: 'new' | 'old' }
    userInfo: { count: number, group_record: OpenGroup[] }
  }
}

export interface ReviewKeyword { keywords: string, keywords_count: number }

/** The price of one choice, for the quantity that was asked about. */
export interface SkuPrice {
  spec_total_price: Amount
  spec_price: Amount
  spec_sku: string
  spec_stock: number
  spec_img: string
  promotional_goods_title?: GoodsActivityKind
  promotional_total_price?: Amount
  promotional_spec_price?: Amount
  /** New-user goods: how many one shopper may buy. */
  promotional_spec_limit_sale_quantity?: number
  promotional_data?: Partial<PromotionalData>
}

/** Header and footer of all descriptions. `status` 1 and 2 restrict them to goods of merchants and of the shop itself. */
export interface DetailHeaderFooter {
  status: 0 | 1 | 2
  header_type: number
  footer_type: number
  header_text: string
  footer_text: string
  footer_status: number
}

interface Promotion { promotion_type?: PromotionType, promotion_id?: Id }

export const goodsDetail = get<GoodsDetail, { id: Id, spec_sku?: string } & Promotion>('/api/v3/goodsDetail')
/** The same record by the address that buying again uses. */
export const goodsToBuyAgain = get<GoodsDetail, { id: Id }>('/api/v3/GoodsDetail')
export const headerAndFooter = get<DetailHeaderFooter | null>('/api/v3/hfooterDetail')

/** Items of the other group that go together with one item; `type` is that group's position, 0 or 1. */
export const matchingItems = post<{ id: number }[], { goods_id: Id, spec_sku: Id, type: 0 | 1 }>('/api/v2/GoodsChildSpec')
export const lowestPrice = get<SkuPrice, { goods_id: Id, goods_num: number } & Promotion>('api/v3/goodsMinSpecPrice')
export const skuPrice = post<SkuPrice, { goods_id: Id, goods_model_spec_item_arr: Id[], goods_num: number } & Promotion>('api/v3/goodsSpecArrPrice')

/** Counts a share for the points lottery; the answer is not used. */
export const shareTask = get<unknown>('/api/v2/LuckyDraw/shareTask')
