import editions from '../editions.json' with { type: 'json' }

/** Browsers take almost any character in a host name, so they would not notice a typing error. */
const ADDRESS = /^https?:\/\/[\w.-]+(?::\d+)?(?:\/[^\s?#]*)?$/

/**
 * Where below its server the web app lies: "/h5/" for https://shop.example.com/h5.
 * @param {string} [webUrl]
 */
export const pathOf = webUrl => webUrl && URL.canParse(webUrl) ? new URL(webUrl).pathname.replace(/\/*$/, '/') : '/'

/**
 * Says which build setting is wrong and what it may be. `.env` describes them all.
 * @param {Record<string, string | undefined>} env
 * @param {boolean} [isPhone] a phone build has no demo shop and no address of its own
 */
export function findWrongSetting(env, isPhone = false) {
  const { VITE_EDITION = '', VITE_API_HOST = '', VITE_PAY_URL = '', VITE_WEB_URL = '' } = env
  if (!Object.hasOwn(editions, VITE_EDITION)) return `VITE_EDITION is "${VITE_EDITION}". It has to be a key of editions.json: ${Object.keys(editions).join(', ')}.`
  for (const [name, value] of Object.entries({ VITE_API_HOST, VITE_PAY_URL, VITE_WEB_URL })) {
    if (value && !(ADDRESS.test(value) && URL.canParse(value))) return `${name} is "${value}". It has to be a whole address, such as https://shop.example.com.`
  }
  if (!isPhone) return
  if (!VITE_API_HOST.startsWith('https://')) return `A phone build has no demo shop. Set VITE_API_HOST to the shop's server, such as https://api.example.com; http:// is not allowed.`
  // Inside the app the origin is "localhost", which is of no use to payment services and in shared links.
  if (!VITE_WEB_URL) return `Payments and shared links need the shop's web address. Set VITE_WEB_URL, such as https://shop.example.com.`
}
