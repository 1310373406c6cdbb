import type { Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'
import type { Amount } from '../utils/money'

/** A goods as lists show it. A price of 0 means sold out: such a card does not open. */
export interface GoodsSummary {
  goods_id: number
  goods_name: string
  image_url: string
  goods_price: Amount
  sales_volume: number
  /** Name of the trade type, such as "保税直供". */
  goods_trade_name: string
  origin_name: string
}

export const recommendedGoods = get<GoodsSummary[], { page: number, limit: number }>('/api/v3/recommendedGoods')

export const addFavourite = post<null, { user_id?: Id, favorite_type: '1', target_id: Id, target_sku: string }>('api/Favorites/add')
export const dropFavourite = post<null, { user_id?: Id, goods_id: Id }>('api/Favorites/unfollow')
