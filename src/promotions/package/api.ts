import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, encodedName, id, list, number, optional, required, text } from '@/shell/schema'

/** Any `num` of its goods cost `package_price` together. */
const PackagePriceEvent = { id: required(id), name: text, package_price: required(amount), num: required(number), start_time: number, end_time: number }
export type PackagePriceEvent = Infer<typeof PackagePriceEvent>

export const packageEvent = query('GET /api/package_price_event/event').returns(optional(PackagePriceEvent))

const PackagePriceGoods = {
  goods_id: required(id),
  goods_name: encodedName,
  image_url: text,
  goods_sku: text,
  /** The one specification that is in the event. */
  spec_sku: text,
  /** The last entry holds the price. */
  sale_price: list({ spec_price: amount }),
}
export type PackagePriceGoods = Infer<typeof PackagePriceGoods>

export const packageGoodsList = query<{ page: number, size: number }>('GET /api/package_price_event/goods', { shared: true }).returns({ data: list(PackagePriceGoods) })
