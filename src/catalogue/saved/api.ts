import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, encodedName, id, isRecord, list, mapped, number, parse, required, sentLength, text } from '@/shell/schema'

/** A favourite or an entry of the history. `id` is the record's own. */
const SavedGoods = { id, goods_id: required(id), goods_name: encodedName, image_url: text, goods_price: amount }
export type SavedGoods = Infer<typeof SavedGoods>

const FavouriteGoods = { ...SavedGoods, collection_num: number }

export const favouriteCategories = query('GET /api/v2/queryGoodsCategory', { ignoreCode: true }).returns(list({ category_id: required(id), category_name: text, category_image_url: text }))

/** "" or 0 in a filter means no filter. The times are in seconds. */
export const favouriteList = query<{ page: number, limit: number, category_id: Id, start_time: number | '', end_time: number | '' }>('POST /api/v2/collectionGoodsList')
  .returns({ list: list(FavouriteGoods), total: number })
export const clearFavourites = mutation('POST /api/v2/cleanUpCollectionGoods')
export const removeFavourites = mutation<{ goods_id: Id[] }>('POST /api/v2/removeCollectionGoods')

/** The server sends a record whose keys are the days' labels, in display order. The rows of one key share their `section`. */
function readHistory(days: unknown) {
  const sections = Object.entries(isRecord(days) ? days : {}).map(([time, goods]) => ({ time, goods: parse(list(SavedGoods), goods) }))
  return {
    rows: sections.flatMap(section => section.goods.map(goods => ({ ...goods, section }))),
    sentCount: sections.reduce((count, { goods }) => count + sentLength(goods), 0),
  }
}

export const historyList = query<{ page: number, limit: number }>('GET /api/v2/historyGoodsList').returns(mapped(anything, readHistory))
export const clearHistory = mutation('POST /api/v2/cleanUpHistoryGoods')
export const removeHistory = mutation<{ goods_id: Id[] }>('POST /api/v2/removeHistoryGoods')
