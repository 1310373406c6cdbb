/**
 * The shop server: VITE_API_HOST, or else the demo shop.
 * The demo shop imports this file in Node, where there is no `location`.
 */
const host = import.meta.env.VITE_API_HOST || new URL('/demo/', globalThis.location?.origin ?? 'http://localhost').href

export const config = {
  apiHost: host.replace(/\/*$/, '/'),
  /** Base URL of the payment providers' pages. */
  payUrl: (import.meta.env.VITE_PAY_URL || host).replace(/\/*$/, '/'),
  /** The app's web URL: the target of shared links and payment callbacks. */
  webUrl: (import.meta.env.VITE_WEB_URL || (globalThis.location ? new URL(import.meta.env.BASE_URL, location.origin).href : host)).replace(/\/*$/, '/'),
  /** The merchant's WeChat public account. */
  wxAppid: import.meta.env.VITE_WX_APPID || '',
  /** The merchant's WeChat mini-program: uploads name it where the host doesn't. */
  miniProgramAppId: import.meta.env.VITE_MINI_PROGRAM_APPID || '',
  /** Printed before order numbers. */
  projectName: 'qhj',
  /** The id of WeChat's live-player plugin. */
  livePluginId: import.meta.env.VITE_LIVE_PLUGIN_ID || '',
}

/** A request is aborted after this long. Late replies still count, so pages must stay usable meanwhile. */
export const NETWORK_TIMEOUT = 3_000_000

/** The `version` header: the version of the API, not of the app. */
export const API_VERSION = '3.5.8'
