/*
 * Fetches the half-price activity and then its goods, page by page. The goods request needs the
 * activity's id as `half_price_id`, so the activity comes first; its reply may be empty, and then
 * there is no id to ask with.
 */
import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { id, list, number, optional, required, text } from '@/shell/schema'
import type { ByLimit } from '../api'
import { ListedGoods } from '../api'

const HalfPriceActivity = {
  id: required(id),
  title: text,
  /** 1 the app's own poster, 2 `poster_url`; otherwise none. */
  poster_type: number,
  poster_url: text,
  end_time: number,
}
export type HalfPriceActivity = Infer<typeof HalfPriceActivity>

export const halfPriceActivity = query('GET /api/showHalfPrice').returns(optional(HalfPriceActivity))

/** `order`: 1 the merchant's, 2 by sales, 3 the newest first. */
export const halfPriceGoods = query<ByLimit & { half_price_id: Id, keywords: string, order: number }>('POST /api/halfPriceGoodsList', { shared: true }).returns(list(ListedGoods))
