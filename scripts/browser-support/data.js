import { createRequire } from 'node:module'

const load = createRequire(import.meta.url)

/** The oldest systems that the app runs on. */
export const MINIMUM = /** @type {{ androidWebView: number, ios: number }} */ (load('../../package.json').minimumVersions)
export const MINIMUM_TEXT = `Android WebView ${MINIMUM.androidWebView} or iOS ${MINIMUM.ios}`

/** @typedef {import('@mdn/browser-compat-data').Identifier} Feature */

/** MDN's data on what each browser supports. It is large, so it is read at its first use. */
export const compatData = () => /** @type {import('@mdn/browser-compat-data').CompatData} */ (load('@mdn/browser-compat-data'))

/** @param {string | false | undefined} text Such as "15.4" or "≤37". */
const versionOf = text => Number.parseFloat(String(text).replace('≤', '')) || Infinity

/**
 * Whether one of the minimum versions lacks a feature. What MDN doesn't know counts as present.
 * @param {Feature | undefined} feature
 * @param {{ prefixed?: boolean, platforms?: ('android' | 'ios')[] }} options `prefixed`: a vendor prefix will do.
 */
export function isMissing(feature, { prefixed = false, platforms = ['android', 'ios'] } = {}) {
  const support = feature?.__compat?.support
  if (!support) return false
  return platforms.some((platform) => {
    const [statements, minimum] = platform === 'ios' ? [support.webview_ios, MINIMUM.ios] : [support.webview_android, MINIMUM.androidWebView]
    return ![statements ?? []].flat().some(({ version_added, version_removed, flags, prefix, alternative_name }) =>
      versionOf(version_added) <= minimum && versionOf(version_removed) > minimum && !flags && (prefixed || !(prefix ?? alternative_name)))
  })
}

/** The members of an interface or the values of a property. @type {(feature: Feature) => [string, Feature][]} */
export const children = feature => Object.keys(feature).filter(name => name !== '__compat').map(name => [name, feature[name]])
