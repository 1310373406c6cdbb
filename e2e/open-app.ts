import type { Page } from 'playwright-core'
import type { Demo } from '#demo/index'
import { createDemo } from '#demo/index'
import type { Example, Scenario } from '#demo/scenario'
import { addressOf, applyScenario } from '#demo/scenario'
import { serveShop } from '#demo/vite'
import { openTab, serve } from './tab'

let shop: Demo
const origin = await serve({
  plugins: [{ name: 'shop', configurePreviewServer: ({ middlewares }) => void middlewares.use(serveShop(() => shop)) }],
})

/** Opens a tab on a fresh shop, without loading the app yet. */
async function prepare(scenario: Scenario) {
  shop = createDemo()
  return { page: await openTab(origin, applyScenario(shop, scenario)), shop }
}

/** Opens the production build at a route, with a fresh demo shop. */
export async function openApp(route = '', scenario: Scenario = {}) {
  const app = await prepare(scenario)
  await app.page.open(route)
  return app
}

/** The same for one of a feature's examples. `before` may set the tab up before the app loads. */
export async function openExample(example: Example, before?: (tab: Page) => Promise<void>) {
  const app = await prepare(example)
  await before?.(app.page.tab)
  await app.page.restore(addressOf(example, app.shop))
  return app
}

/** Opens a shared link or a scanned address on a second phone, in the same shop. By default as a guest. */
export async function openAsFriend(link: string, scenario: Scenario = {}) {
  const page = await openTab(origin, applyScenario(shop, scenario))
  await page.tab.goto(link)
  return page
}
