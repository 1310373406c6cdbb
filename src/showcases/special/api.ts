import { query } from '@/shell/endpoint'
import { amount, list, optional, text } from '@/shell/schema'
import type { BySize } from '../api'
import { ListedGoods } from '../api'

/** One row for each specification on offer. Undefined while no activity runs. */
export const specialGoods = query<BySize>('GET /api/v3/shop_special_goods', { shared: true })
  .returns(optional({ title: text, img: text, data: list({ ...ListedGoods, spec_sku: text, spec_price: amount }) }))
