import { useLoadingIndicator } from '@/common/composables/use-loading-indicator'
import type { PagedList } from '@/common/composables/use-paged-list'
import { openGoods } from '@/common/utils/open-goods'
import type { Page } from '@/kit/page'
import { activeToast } from '@/kit/toast'
import type { Id } from '@/shell/schema'
import type { OwnedCoupon, OwnedRedEnvelope } from './api'

/** The tabs of coupons and red envelopes. The index is the status that is sent. */
export const STATUS_TABS = ['未使用', '已使用', '已失效']

/** The stamp on the tickets of a tab: none on unused ones. */
export const stampOf = (tab: number) => tab ? STATUS_TABS[tab] : undefined

/** Blocks the screen while a page loads, but does not cut short the toast of the action that caused the load. */
export function useListIndicator(list: Pick<PagedList, 'state'>) {
  useLoadingIndicator('加载中', () => list.state === 'loading' && (activeToast.value?.kind ?? 'loading') === 'loading')
}

const GOODS_LIST = '/pages/everyday/everyday'

const openCategory = (page: Page, goods_category_id: Id | undefined, goods_category_level: number, title: string) =>
  page.navigateTo(GOODS_LIST, { goods_category_id, goods_category_level, title, fromCoupon: 1 })

export function openGoodsOfEnvelope(page: Page, { envelope_type, promotional_data }: OwnedRedEnvelope) {
  if (envelope_type === 1) return page.switchTab('/pages/index/index')
  if (envelope_type === 3) return page.navigateTo(GOODS_LIST, { type: 1, id: promotional_data, title: '限购分组红包' })
  // A path is filled up with zeros.
  const ids = promotional_data.split('_').map(Number).filter(Boolean)
  return openCategory(page, ids.at(-1), ids.length, '限购分类红包')
}

export function openGoodsOfCoupon(page: Page, { type, goods_id: ids, goods_category }: OwnedCoupon) {
  if (type === 1) return page.switchTab('/pages/index/index')
  if (type === 3) return openCategory(page, goods_category.goods_category_id, goods_category.goods_category_level, '限购优惠券')
  return ids.length === 1 ? openGoods(page, { goods_id: ids[0] }) : page.navigateTo(GOODS_LIST, { goods_ids: ids.join(), title: '商品优惠券', fromGoodsCoupon: 1 })
}
