import { shallowRef } from 'vue'
import { isPhone, platform } from '../platform'
import type { Answer } from './answer'
import { done, unavailable } from './answer'
import { hasStandIns } from './stand-in'

/** Somebody else's page: its address, or the HTML that came from there. */
export type OutsidePage = { url: string } | { html: string }

interface Visit {
  title: string
  /** Where the shopper comes from, as the page is told. */
  from: string
  /** The page only hands over to another app, so it closes when the shopper comes back from there. */
  closeOnReturn?: boolean
}

/** The page that a browser shows inside the app, in a frame that can't reach it. */
export const framed = shallowRef<{ page: OutsidePage, title: string, leave: () => void }>()

/**
 * Shows a page that is no part of the app, and never in the app's own document. True: the shopper is back.
 * False: the browser has left for it, and the app starts anew or wakes up when the shopper returns.
 */
export async function visit(page: OutsidePage, options: Visit): Promise<Answer<boolean>> {
  if ('url' in page && !/^https?:\/\//i.test(page.url)) return unavailable
  if (isPhone()) return visitOnPhone(page, options)
  if ('url' in page && !hasStandIns()) {
    location.assign(page.url)
    return done(false)
  }
  return new Promise((resolve) => {
    framed.value = { page, title: options.title, leave: () => { framed.value = undefined; resolve(done(true)) } }
  })
}

/** In a separate web view. */
async function visitOnPhone(page: OutsidePage, { title, from, closeOnReturn }: Visit): Promise<Answer<boolean>> {
  const [{ App }, { InAppBrowser, ToolBarType }] = await Promise.all([import('@capacitor/app'), import('@capgo/inappbrowser')])
  return new Promise((resolve) => {
    const listeners = [InAppBrowser.addListener('closeEvent', () => end(done(true)))]
    if (closeOnReturn) listeners.push(App.addListener('resume', () => { void InAppBrowser.close().catch(() => {}); end(done(true)) }))
    const end = (answer: Answer<boolean>) => {
      for (const listener of listeners) void listener.then(one => one.remove())
      resolve(answer)
    }
    InAppBrowser.openWebView({
      url: 'url' in page ? page.url : `data:text/html;charset=utf-8,${encodeURIComponent(page.html)}`,
      title,
      toolbarType: ToolBarType.COMPACT,
      // The payment service knows the merchant by this, in the form that it expects of each system.
      headers: { Referer: platform() === 'ios' ? `${new URL(from).host}://` : `http://${new URL(from).host}` },
    }).catch(() => end(unavailable))
  })
}
