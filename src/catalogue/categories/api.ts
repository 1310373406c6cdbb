import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, encodedName, id, list, mapped, number, optional, parse, required, text, withOriginal } from '@/shell/schema'

const CategoryAd = withOriginal({
  id,
  ad_image: required(text),
  /** 1 and 2 a page, 3 goods, 4 a web address. */
  link_type: number,
  url: text,
  /** 1 a group of goods, 2 chosen ones. */
  goods_type: number,
  /** The group's id, or the ids of the chosen goods. */
  goods_type_id: mapped(anything, ids => parse(list(id), ids).join() || parse(id, ids)),
})
export type CategoryAd = Infer<typeof CategoryAd>

/** The server sends an advert as JSON text. A malformed one is no advert. */
function readAd(sent: unknown) {
  try { return parse(optional(CategoryAd), typeof sent === 'string' ? JSON.parse(sent) : sent) }
  catch { return undefined }
}

const TopCategory = { id: required(id), name: text, classad: mapped(anything, readAd) }
export type TopCategory = Infer<typeof TopCategory>

const LayoutChoice = { layout_category: number, layout_type: number }
export type LayoutChoice = Infer<typeof LayoutChoice>

export const topCategories = query('GET /api/v3/cateGoryList').returns({ classCate: optional(LayoutChoice), cateList: list(TopCategory) })

const SubCategory = { id, name: text, image: text }
export type SubCategory = Infer<typeof SubCategory>

/** A goods or a second-level category: the merchant's layout decides which the server sends. */
const CategoryEntry = {
  ...SubCategory,
  child: list(SubCategory),
  goods_name: encodedName,
  goods_price: amount,
  rand_num: number,
  GetGoodsImg: { goods_id: id, image_url: text },
}
export type CategoryEntry = Infer<typeof CategoryEntry>

export const categoryContent = query<{ pid: Id, page: number, size: number }>('GET /api/v3/cateGoryDetail', { shared: true }).returns(list(CategoryEntry))
