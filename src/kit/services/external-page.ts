import { shallowRef } from 'vue'
import { isPhone, platform } from '../platform'
import { linkedRoute, parseAppLink } from '../route'
import type { ServiceResult } from './result'
import { refused, success, unavailable } from './result'
import { simulatesServices } from './simulation'

/** A third party's page, as an address or as HTML. */
export type ExternalPage = { url: string } | { html: string }

interface Options {
  title: string
  /** The shop's web address, sent as the referrer. */
  from: string
  /** The page only hands over to another app, so it closes when the shopper comes back from there. */
  closeOnReturn?: boolean
  /** Where the page returns to the shop, so it closes there. In a browser, index.html reports that. */
  returnUrl?: string
}

/** In a browser, the page that is open in a sandboxed frame. */
export const framedPage = shallowRef<{ url: string, title: string, leave: () => void }>()

/** HTML gets an origin of its own, and with it no access to the app's storage. */
const urlOf = (page: ExternalPage) => 'url' in page ? page.url : `data:text/html;charset=utf-8,${encodeURIComponent(page.html)}`

/** Without the query, and with the two slashes of a payment's return address merged into one, as some servers do. */
const placeOf = (url: string) => url.split('?')[0].replace(/([^:])\/\//, '$1/')

/**
 * Opens a third party's page, isolated from the app's document. The value is true once the shopper has closed it,
 * and false if the browser has navigated away: the app then restarts or resumes on return.
 */
export async function openExternalPage(page: ExternalPage, options: Options): Promise<ServiceResult<boolean>> {
  if ('url' in page && !/^https?:\/\//i.test(page.url)) return unavailable
  if (isPhone()) return openInWebView(page, options)
  if ('url' in page && !simulatesServices()) {
    location.assign(page.url)
    return success(false)
  }
  return new Promise((resolve) => {
    framedPage.value = { url: urlOf(page), title: options.title, leave: () => { framedPage.value = undefined; resolve(success(true)) } }
  })
}

/**
 * A web page in the phone's separate web view, until the shopper closes it; `refused` if that takes no such address. A browser has
 * none: only there may the caller frame the page, since on a phone any frame can call the native plugins.
 */
export async function openWebView(url: string, title: string): Promise<ServiceResult<boolean>> {
  if (!isPhone()) return unavailable
  const shown = await openInWebView({ url }, { title })
  return shown.ok ? shown : refused
}

/** In a separate web view. */
async function openInWebView(page: ExternalPage, { title, from, closeOnReturn, returnUrl }: Partial<Options>): Promise<ServiceResult<boolean>> {
  const [{ App }, { InAppBrowser, ToolBarType }] = await Promise.all([import('@capacitor/app'), import('@capgo/inappbrowser')])
  return new Promise((resolve) => {
    const close = () => { void InAppBrowser.close().catch(() => {}); end(success(true)) }
    const listeners = [
      InAppBrowser.addListener('closeEvent', () => end(success(true))),
      // The page that a link opens would lie behind the web view.
      App.addListener('appUrlOpen', ({ url }) => { if (linkedRoute(parseAppLink(url))) close() }),
    ]
    if (closeOnReturn) listeners.push(App.addListener('resume', close))
    if (returnUrl) listeners.push(InAppBrowser.addListener('urlChangeEvent', ({ url }) => { if (placeOf(url) === placeOf(returnUrl)) close() }))
    const end = (result: ServiceResult<boolean>) => {
      for (const listener of listeners) void listener.then(one => one.remove())
      resolve(result)
    }
    InAppBrowser.openWebView({
      url: urlOf(page),
      title,
      toolbarType: ToolBarType.COMPACT,
      // Otherwise the page ends under the system's navigation bar.
      enabledSafeBottomMargin: true,
      // The payment service identifies the merchant by this, and expects a different form on each platform.
      headers: from ? { Referer: platform() === 'ios' ? `${new URL(from).hostname}://` : `http://${new URL(from).host}` } : {},
    }).catch(() => end(unavailable))
  })
}
