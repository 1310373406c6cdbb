import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, id, list, number, required, text } from '@/shell/schema'

export const FoundGoods = {
  goods_id: required(id),
  goods_name: encodedName,
  image_url: text,
  goods_price: amount,
  trade_type_name: text,
  sale_num: number,
  origin_name: text,
}
export type FoundGoods = Infer<typeof FoundGoods>

export type Sort = '' | 'sale_num' | 'create_time'

/** 0 or "" in a filter means no filter. */
export const searchGoods = query<{
  page: number
  limit: number
  keywords?: string
  trade_type_id?: Id
  category_ids?: Id
  /** The level of `category_ids`, 1 to 3. */
  category_rank?: number
  brand_id?: Id
  origin_id?: Id
  sort?: Sort
  /** Leaves out goods that are in a promotion. */
  is_filter_promotional_goods?: 1
  /** The shop's recommendations. */
  isRecommend?: 1
}>('GET api/goodsSearch/goodsList', { shared: true }).returns({ list: list(FoundGoods) })
