import type { Demo } from '#demo/index'
import { createDemo } from '#demo/index'
import { serveShop } from '#demo/vite'
import type { StoredValues } from '@/kit/storage'
import { openTab, serve } from './tab'

let shop: Demo
const origin = await serve({
  plugins: [{ name: 'shop', configurePreviewServer: ({ middlewares }) => void middlewares.use(serveShop(() => shop)) }],
})

interface Options {
  /** Signs one of the demo's shoppers in before the start. */
  as?: keyof Demo['people']
  /** What earlier visits left in the storage. */
  storage?: Partial<StoredValues>
  /** Changes the shop before the app asks for anything. */
  shop?: (shop: Demo) => void
}

/** Opens the production build at a route. Each road has a shop of its own: what one buys, the next still finds. */
export async function openApp(route = '', { as, storage, shop: prepare }: Options = {}) {
  shop = createDemo()
  prepare?.(shop)
  const session = as && shop.shoppers.signIn(shop.people[as])
  const page = await openTab(origin, { ...session && { userInfo: session, token: session.token, homeAuthKey: session.token }, ...storage })
  await page.open(route)
  return { page, shop }
}
