import type { Page } from '@/kit/page'
import type { QueryInput } from '@/kit/route'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { Amount } from './money'

/** The fields of a goods that a list already has. */
export interface GoodsPreview {
  goods_id: Id
  goods_name?: string
  image_url?: string | null
  goods_price?: Amount
}

let last: GoodsPreview | undefined

/** Opens the goods page, which shows the list's picture, name and price while it loads. */
export function openGoods(page: Page, goods: GoodsPreview, query?: QueryInput) {
  last = goods
  page.navigateTo('/pages_user/goods_detail/goods_detail', { goods_id: goods.goods_id, ...query })
}

export const previewOf = (id: Id | undefined) => sameId(last?.goods_id, id) ? last : undefined
