/*
 * Plays the external platform on which a shopper authorizes the shop. The shop issues a
 * short-lived ticket inside a QR code, the page behind it asks for confirmation, and confirming
 * extends the binding of the shopper who requested the code. Other features only need `isBound`.
 */
import { kttAuthCode, kttAuthStatus } from '@/promotions/republish/api'
import { query } from '@/shell/endpoint'
import { DAY, MINUTE, now } from '#demo/core/clock'
import { perShopper } from '#demo/core/per-shopper'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { qrCode } from '#demo/media/pictures'
import { externalPage } from '#demo/pay-page'
import type { Cast } from './cast'

/** The external platform's own page, which the QR code opens. */
const authorize = query<{ ticket: string, confirmed?: string }>('GET /platform/authorize')

/** The shoppers' accounts on the external group-buying platform. */
export function setUpPlatformAccounts(shop: Shop, { leader, regular }: Cast) {
  // Only the expiry is stored, and the status is derived from it, so a binding lapses without any
  // cleanup.
  const binding = perShopper<{ until?: number }>(() => ({}))
  binding(leader).until = now() + 60 * DAY
  binding(regular).until = now() - DAY
  // -1 means never bound, 1 currently bound and -2 expired, which is the state `regular` starts
  // in.
  const statusOf = (shopper: Shopper) => binding(shopper).until === undefined ? -1 : binding(shopper).until! > now() ? 1 : -2
  const tickets = new Map<string, { shopper: Shopper, until: number, landingPage: string }>()

  shop.on(kttAuthStatus, (_, { shopper }) => statusOf(shopper))
  shop.on(kttAuthCode, ({ success_redirect_url }, { shopper, baseUrl }) => {
    // The ticket stands for the shopper, since the page may be opened on a device where nobody is
    // signed in.
    const ticket = crypto.randomUUID().slice(0, 8)
    tickets.set(ticket, { shopper, until: now() + MINUTE, landingPage: success_redirect_url })
    const url = `${baseUrl}${authorize.path}?ticket=${ticket}`
    shop.log(`授权二维码的地址：${url}`)
    return qrCode(url)
  })

  // Serves both steps at one address: the form has no action, so it submits the ticket back to the
  // same page, now with `confirmed`. The expiry is tested again on that second request.
  function platformPage(ticket: string, isConfirmed: boolean) {
    const found = tickets.get(ticket)
    if (!found || found.until <= now()) return '<b>二维码已失效</b><p>请回到商城刷新二维码</p>'
    if (!isConfirmed) return `<b>授权岚桥商城</b><p>演示页面：允许商城为你的账号开团</p><form><input type="hidden" name="ticket" value="${ticket}"><button name="confirmed" value="1">确认授权</button></form>`
    // Counts from now and replaces the old expiry, rather than adding to the time left.
    binding(found.shopper).until = now() + 90 * DAY
    return `<meta http-equiv="refresh" content="1;url=${encodeURI(found.landingPage)}"><b>授权成功</b>`
  }
  shop.on(authorize, ({ ticket, confirmed }) => new Blob([externalPage('授权', platformPage(ticket, Boolean(confirmed)))], { type: 'text/html' }))

  return { isBound: (shopper: Shopper) => statusOf(shopper) === 1 }
}
