/**
 * Where this edition's shop is reached. A build names it with VITE_API_HOST; while developing it is the demo shop.
 * (Which reads endpoints from files that import this one, and has no address itself.)
 */
const host = import.meta.env.VITE_API_HOST || new URL('/demo/', globalThis.location?.origin ?? 'http://localhost').href

export const config = {
  apiHost: host.replace(/\/*$/, '/'),
  /** The web pages of outside payment channels. */
  payUrl: (import.meta.env.VITE_PAY_URL || host).replace(/\/*$/, '/'),
  /** This edition on the web: where shared links lead, and payment services back to. */
  webUrl: (import.meta.env.VITE_WEB_URL || (globalThis.location ? new URL(import.meta.env.BASE_URL, location.origin).href : host)).replace(/\/*$/, '/'),
  /** The merchant's WeChat public account. */
  wxAppid: import.meta.env.VITE_WX_APPID || '',
}

/** No answer for this long counts as no connection. A late answer is still taken, so pages must stay usable meanwhile. */
export const NETWORK_TIMEOUT = 3_000_000

/** What the app tells the server of itself: the version of the interface it speaks, not the app's own. */
export const API_VERSION = '3.5.8'
