import { navigateTo, switchTab } from '@/kit/page'
import { isTab } from '@/shell/tabbar'

/** Opens what a text links to: a page of the app, a web page inside it, or the phone for a number. */
export function openLink(href: string) {
  if (/^https?:\/\/|^\/\//i.test(href)) navigateTo('/pages_cart/externalLinks/externalLinks', { url: href })
  else if (/^(?:tel|mailto|sms):/i.test(href)) location.href = href
  else if (isTab(href)) switchTab(href)
  else navigateTo(href)
}
