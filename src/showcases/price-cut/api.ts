import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, anything, id, list, number, optional, required, text } from '@/shell/schema'
import type { ByLimit } from '../api'
import { ListedGoods } from '../api'

/** All but the title is only sent back, with the requests for its goods. */
const Column = { id: required(id), title: text, goods_type: anything, goods_data: anything, reduction_ratio: anything }
export type PriceCutColumn = Infer<typeof Column>

const Detail = {
  explosive_name: text,
  bg_color: text,
  publicity_map_url: text,
  /** The heading of the strip. */
  selected_area_icon: text,
  /** 1: `selected_area_data` is a goods group, otherwise a category path. */
  selected_area_type: number,
  selected_area_data: id,
}
const PriceCuts = { explosiveDetail: required(Detail), explosiveColumn: list(Column) }

export const priceCuts = query('GET /api/v2/showExplosive').returns(optional(PriceCuts))

/** `low_price` is the amount taken off `goods_price`. */
export const priceCutGoods = query<ByLimit & Omit<PriceCutColumn, 'title'>>('POST /api/v2/explosiveColumnGoods').returns(list({ ...ListedGoods, low_price: amount }))
