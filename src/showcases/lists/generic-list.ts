/*
 * Maps the query of the generic goods list to a title, a source of goods and the way to load and
 * price them. The checks run in a fixed order and return at the first match, so moving one changes
 * what a query with several flags shows.
 */
import type { Amount } from '@/common/utils/money'
import type { Query } from '@/kit/route'
import type { ListedGoods } from '../api'
import type { GoodsSource } from '../sources'
import { byLimit, bySize, categorySource, componentSource } from '../sources'
import { allFlashSaleGoods, allGroupBuyGoods, chosenGoods, iconEntryGoods } from './api'

type Row = ListedGoods & { pro_goods_price?: Amount }

interface GenericList {
  title?: string
  /** Undefined: the query names no goods. */
  source?: GoodsSource<Row>
  price?: (goods: Row) => Amount
  /** Loads without the blocking spinner. */
  isQuiet?: boolean
}

/** What the generic goods list shows for a query. The first flag that is set decides. */
export function genericListOf(query: Query): GenericList {
  const { title } = query
  // A flag is set by any text that isn't empty, so `fromCoupon=` is passed over.
  if (query.fromsnapup) return { title: '限时抢购', source: bySize(allFlashSaleGoods, {}), price: goods => goods.pro_goods_price }
  if (query.fromgroup) return { title, source: byLimit(allGroupBuyGoods, {}) }
  if (query.fromicon) return { title, source: bySize(iconEntryGoods, { id: query.iconid, assembly_id: query.assembly_id }) }
  if (query.fromCoupon) return { title, source: categorySource(query.goods_category_id, query.goods_category_level) }
  // Ids that aren't numbers, and 0, are dropped: "12,x,15" becomes [12, 15]. A query without ids
  // sends an empty list.
  if (query.fromGoodsCoupon) return { title, source: byLimit(chosenGoods, { goods_ids: query.goods_ids?.split(',').map(Number).filter(Boolean) ?? [] }), isQuiet: true }
  return [1, 2].includes(Number(query.type)) ? { title, source: componentSource(query.type, query.id) } : { isQuiet: true }
}
