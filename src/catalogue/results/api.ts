/*
 * Declares the requests behind the goods results and their filters, and brings the filter options
 * to one shape of id and name, so that one filter can serve brands and countries alike.
 */
import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { encodedName, id, list, mapped, number, required, text } from '@/shell/schema'
import type { Sort } from '../api'
import { FoundGoods } from '../api'

interface Paging { page: number, limit: number }

const Choice = { id: required(id), name: text }
export type Choice = Infer<typeof Choice>

export const tradeTypes = query('GET api/GoodsTradeType/index').returns({ list: list(Choice) })

export const categoryTree = query<{ all: 1 }>('GET api/GoodsCategory/index')
  .returns(list({ ...Choice, children: list({ ...Choice, children: list(Choice) }) }))

/**
 * `count` tells the last page without a further request: with 20 per page and 40 brands, page 2 is
 * the last.
 */
export const brandList = query<Paging>('GET api/goods_brands/getList', { shared: true })
  .returns({ list: list(mapped({ id: required(id), brand_name: encodedName }, ({ id, brand_name }) => ({ id, name: brand_name }))), count: number })

export const originList = query<Paging>('GET api/index/getOrigins', { shared: true }).returns(list(Choice))

/**
 * The goods lie one level deeper than in the shop search, beside the zone's banner.
 */
export const zoneGoods = query<Paging & { id: number, trade_type_id: Id, category_ids: Id, category_rank: number, sort: Sort }>('POST api/v2/SmallBrandZoneGoodsList', { shared: true })
  .returns({ zone: { zone_img: text }, list: { list: list(FoundGoods) } })
