import type { Page } from '@/kit/page'

/** Opens a link from server content: a page of the app, a web page inside the app, or the dialler. */
export function openLink(page: Page, href: string) {
  if (/^https?:\/\/|^\/\//i.test(href)) page.navigateTo('/pages_cart/externalLinks/externalLinks', { url: href })
  else if (/^(?:tel|mailto|sms):/i.test(href)) location.href = href
  else page.followLink(href)
}
