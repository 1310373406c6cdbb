import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, id, list, number, required, text } from '@/shell/schema'

/** A goods in a list. A price of 0 means sold out: such a card does not open. */
export const GoodsSummary = {
  goods_id: required(id),
  goods_name: encodedName,
  image_url: text,
  goods_price: amount,
  sales_volume: number,
  /** Name of the trade type, such as "保税直供". */
  goods_trade_name: text,
  origin_name: text,
}
export type GoodsSummary = Infer<typeof GoodsSummary>

export const recommendedGoods = query<{ page: number, limit: number }>('GET /api/v3/recommendedGoods', { ignoreCode: true, shared: true }).returns(list(GoodsSummary))

export const addFavourite = mutation<{ user_id?: Id, favorite_type: '1', target_id: Id, target_sku: string }>('POST api/Favorites/add', { refusalText: 'error' })
export const dropFavourite = mutation<{ user_id?: Id, goods_id: Id }>('POST api/Favorites/unfollow', { refusalText: 'error' })
