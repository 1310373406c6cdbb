import type { Page } from '@/kit/page'
import type { QueryInput } from '@/kit/route'
import { storage } from '@/kit/storage'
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

declare module '@/kit/storage' {
  interface MemoryKeys {
    /** The goods that was opened last. */
    goodsPreview: GoodsPreview
  }
}

/** Opens the goods page, which shows the list's picture, name and price while it loads. */
export function openGoods(page: Page, goods: GoodsPreview, query?: QueryInput) {
  const { goods_id, goods_name, image_url, goods_price } = goods
  storage.setInMemory('goodsPreview', { goods_id, goods_name, image_url, goods_price })
  page.navigateTo('/pages_user/goods_detail/goods_detail', { goods_id: goods.goods_id, ...query })
}

export function previewOf(id: Id | undefined) {
  const last = storage.get('goodsPreview')
  return sameId(last?.goods_id, id) ? last : undefined
}
