/*
 * Opens what a decorated page links to: shop pages, micro pages, web addresses, goods and red
 * envelopes. The functions report whether the link counts as followed, which their callers must
 * not confuse with whether a page opened.
 */
import type { Page } from '@/kit/page'
import { resolveRoute } from '@/kit/route'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import type { UserCenter } from '@/shell/shop-api'
import { store } from '@/shell/store'
import { getRedEnvelopes } from './api'

const ADDRESSES = '/pages_user/address/address_list'

/** Restricted pages. The server checks again; this only avoids opening a page that would refuse. */
export function isClosed(path: string, userCenter: UserCenter) {
  const { shopDistributionStatus, is_distributor } = store.userInfo
  return (path === '/pages_user/shopSet/shopSet' && (shopDistributionStatus === 0 || is_distributor === 0))
    || (path === '/pages_user/write_off/write_off' && userCenter.self_delivery_person !== 1)
}

/**
 * Returns false for the gated address book although that page does open; `gated` affects no other
 * target.
 */
export function linkPage(page: Page, target: string, { gated = false, title, userCenter = store.userCenter }: { gated?: boolean, title?: string, userCenter?: UserCenter } = {}): boolean {
  if (!target) return false
  if (gated && target === ADDRESSES) {
    page.navigateTo(ADDRESSES, { addressManagename: 1, title })
    return false
  }
  // Compares the resolved path, so a query or a doubled slash, as in
  // `/pages_user//write_off/write_off?title=1`, does not get around the check.
  if (isClosed(resolveRoute(target).path, userCenter)) {
    toast('暂未开启')
    return false
  }
  return page.followLink(target, { title })
}

const MICRO_PAGE = 'micropage://xxx_micropage_url?template_view_id='

export function linkMicroOrWeb(page: Page, target: string): boolean {
  // The rest after the prefix becomes a number, so `025` opens id 25.
  return target.includes(MICRO_PAGE)
    ? page.navigateTo('/pages_microPage/microPage/microPage', { id: Number(target.replaceAll(MICRO_PAGE, '')) })
    : linkWeb(page, target)
}

export const linkWeb = (page: Page, url: string): boolean => page.navigateTo('/pages_cart/externalLinks/externalLinks', { url })

/**
 * An id of 0 or an empty string counts as missing, and nothing opens.
 */
export const linkGoods = (page: Page, goods_id?: Id): boolean => Boolean(goods_id) && page.navigateTo('/pages_user/goods_detail/goods_detail', { goods_id })

export async function linkRedEnvelope(envelope_id: Id | undefined) {
  const reply = await call(getRedEnvelopes, { envelope_id })
  toast(reply.msg)
  // Without an answer the advert stays, for another try. A guest has to sign in first.
  return reply.ok || reply.reason === 'refused'
}
