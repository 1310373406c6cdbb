import type { Page } from '@/kit/page'
import type { QueryInput } from '@/kit/route'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { Amount } from './money'

/** What a list knows of a goods. */
export interface GoodsPreview {
  goods_id: Id
  goods_name?: string
  image_url?: string | null
  goods_price?: Amount
}

let last: GoodsPreview | undefined

/** Opens a goods. What its list knows of it shows at once, until the rest is there. */
export function openGoods(page: Page, goods: GoodsPreview, query?: QueryInput) {
  last = goods
  page.navigateTo('/pages_user/goods_detail/goods_detail', { goods_id: goods.goods_id, ...query })
}

export const previewOf = (id: Id | undefined) => sameId(last?.goods_id, id) ? last : undefined
