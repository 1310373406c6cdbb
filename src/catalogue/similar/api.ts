import { query } from '@/shell/endpoint'
import type { Id } from '@/shell/schema'
import { amount, encodedName, id, number, optional, text } from '@/shell/schema'

/** A goods, and what to search for to find its like: its `keywords`, or without any its category. */
export const similarSource = query<{ goods_id: Id }>('POST /api/v2/findLikeGoodsList').returns(optional({
  goods_id: id,
  goods_name: encodedName,
  image_url: text,
  spec_total_price: amount,
  total: number,
  keywords: text,
  category_id: id,
}))
