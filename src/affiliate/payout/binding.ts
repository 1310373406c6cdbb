import { confirm } from '@/kit/dialog'
import type { Page } from '@/kit/page'

export const openBinding = (page: Page) => page.navigateTo('/pages_distribution/distribution/props/bind_alipay')

/** Says that a payout account is missing, and offers to bind one. */
export async function offerBinding(page: Page, text: string) {
  if (page.isTop() && await confirm({ title: '未绑定', text, confirmText: '去绑定' })) openBinding(page)
}
