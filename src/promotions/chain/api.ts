import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, id, list, number, optional, required, text } from '@/shell/schema'

export const RelayApplyState = { waiting: 1, approved: 2, mayApplyAgain: 3 } as const

const LiveRelayEvent = {
  id: required(id),
  live_title: text,
  live_img: text,
  /** The rules, as HTML. */
  live_content: text,
  /** 1: closed. */
  live_type: number,
  live_end_time: number,
  /** The shopper's own application. */
  getRelayGroupDetail: { relay_type: number },
  getShopInfoDetail: { qrcode_url: text },
}
export type LiveRelayEvent = Infer<typeof LiveRelayEvent>

/** The recruitment of chain leaders. */
export const leaderRecruitment = query('GET /api/liveRelay/detail').returns(optional(LiveRelayEvent))

export interface LeaderApplicationForm {
  relay_id?: Id
  relay_name: string
  relay_phone: string
  /** The region's three ids, joined by "_". */
  relay_area_path: string
  relay_area_path_alias: string
  relay_area_detail: string
  /** How many people the community has. */
  relay_num: string
  content: string
}
export const applyAsLeader = mutation<LeaderApplicationForm>('POST /api/liveRelay/send')

const PicturedGoods = { goods_id: required(id), getGoodsImages: { image_url: text } }
export interface ChosenGoods { goods_id: Id }

/** Each range is the lowest and the highest amount. */
const RelayPriceRange = { ...PicturedGoods, sale_price_range: list(amount), group_master_profit_range: list(amount) }

export const chainPriceRanges = query<{ good_ids: Id[] }>('POST /api/relay_group_event/price_range').returns(list(RelayPriceRange))

/** `title` is the introduction; the times are China's, as "2026-01-31 08:05:00". */
export interface ChainForm { name: string, title: string, start_at: string, end_at: string, goods_ids: Id[] }
export const createChain = mutation<ChainForm>('POST /api/relay_group_event/create')

const RelayGroupEvent = { id: required(id), name: text, title: text, start_at: number, end_at: number }
export type RelayGroupEvent = Infer<typeof RelayGroupEvent>

export const chainDetail = query<{ id: Id }>('GET /api/relay_group_event/detail').returns(optional(RelayGroupEvent))

const ListedChain = { ...RelayGroupEvent, view_num: number, orders_count: number, create_time: text, goods: list(PicturedGoods) }
export type ListedChain = Infer<typeof ListedChain>

export const chainList = query<{ page: number, limit: number, good_num: number }>('GET /api/relay_group_event/list').returns({ data: list(ListedChain) })

export const chainGoodsList = query<{ id: Id, page: number, limit: number }>('GET /api/relay_group_event/good_list').returns({
  data: list({
    ...PicturedGoods,
    goods_name: encodedName,
    /** 0 to 1. */
    progress: number,
    /** Pieces sold. */
    order_total: number,
    avatars: list(text),
    join_num: number,
    GetGoodsSpecPrice: list({ sale_price: { spec_price: amount } }),
  }),
})

export const RelayOrderRow = {
  avatar: text,
  username: text,
  user_phone: text,
  goods_name: encodedName,
  /** The order's amount. */
  order_total: amount,
  profit: amount,
  /** 3: the profit is credited. */
  status: number,
  /** 10 and 11: in after-sales; 12: refunded. */
  _status: number,
}
export type RelayOrderRow = Infer<typeof RelayOrderRow>

/** Each row of `data` is the orders of one buyer. */
export const chainOrders = query<{ id: Id, page: number, limit: number }>('POST /api/relay_group_event/order_detail')
  .returns({ profit_total: amount, user_total: number, data: list(list(RelayOrderRow)) })
