import { mkdirSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { afterAll, expect, inject, onTestFinished } from 'vitest'
import { createDemo } from '#demo/index'
import { serveShop } from '#demo/vite'
import { resolveRoute } from '@/kit/route'

type Demo = ReturnType<typeof createDemo>
type Words = string | RegExp

/** The shop behind the road that is being walked: each road has its own, so what one buys the next still finds. */
let demo: Demo

const server = await preview({
  configFile: false,
  logLevel: 'error',
  preview: { port: 0 },
  plugins: [{ name: 'shop', configurePreviewServer: ({ middlewares }) => void middlewares.use(serveShop(() => demo)) }],
})
const browser = await chromium.connect(inject('browser'))
afterAll(async () => {
  await browser.close()
  await server.close()
})
const origin = `http://localhost:${(server.httpServer.address() as AddressInfo).port}`

interface Options {
  /** Signs one of the demo's shoppers in before the start. */
  as?: keyof Demo['people']
  /** What earlier visits left in the storage. */
  storage?: Record<string, unknown>
  /** Changes the shop before the app asks for anything. */
  shop?: (shop: Demo) => void
}

/**
 * Opens the production build at a route, on a phone-sized screen, and gives a shopper's hands and eyes.
 * Every step waits until it can be done. A road on which the browser reports an error fails, whatever else it saw.
 */
export async function openApp(route = '', { as, storage = {}, shop }: Options = {}) {
  const said: string[] = []
  demo = createDemo({ say: text => said.push(text) })
  shop?.(demo)
  if (as) {
    const session = demo.shoppers.signIn(demo.people[as])
    storage = { userInfo: session, token: session.token, homeAuthKey: session.token, ...storage }
  }

  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
    storageState: { cookies: [], origins: [{ origin, localStorage: Object.entries(storage).map(([name, value]) => ({ name, value: JSON.stringify(value) })) }] },
  })
  context.setDefaultTimeout(8000)
  const tab = await context.newPage()
  const errors: string[] = []
  tab.on('console', message => message.type() === 'error' && errors.push(message.text()))
  tab.on('pageerror', error => errors.push(error.stack ?? error.message))

  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') {
      mkdirSync('shots', { recursive: true })
      const path = `shots/${task.name.replace(/[^\p{L}\d]+/gu, '-')}.png`
      await tab.screenshot({ path })
      console.error(`${tab.url()} looked like ${path}`)
    }
    await context.close()
    expect(errors, 'errors in the browser').toEqual([])
  })

  /** What a finger reaches: a question on screen comes before the page. */
  const ground = tab.locator('.page.top, [role=alertdialog]').last()
  const one = (found: ReturnType<typeof tab.locator>) => found.filter({ visible: true }).last()
  const find = (words: Words) => one(ground.getByRole('button', { name: words, exact: true }).or(ground.getByText(words, { exact: true })))
  const field = (name: Words) => one(ground.getByPlaceholder(name, { exact: true }).or(ground.getByLabel(name, { exact: true })))

  const page = {
    /** Playwright's own page, for what has no word here. */
    tab,
    /** Types an address, as after a scan or from a message. */
    open: (route: string) => tab.goto(`${origin}/${route && `#${route}`}`),
    /** The whole text of a button or a line; a pattern for a part of it. */
    tap: (words: Words) => find(words).tap(),
    fill: (name: Words, value: string) => field(name).fill(value),
    value: (name: Words) => field(name).inputValue(),
    sees: (words: Words) => one(tab.getByText(words)).waitFor(),
    /** Waits until the address names this page, with this query. */
    arrives: (route: string) => expect.poll(() => resolveRoute(new URL(tab.url()).hash.slice(1)), { timeout: 8000 }).toEqual(resolveRoute(route)),
    /** The browser's back, which is also the phone's. */
    back: () => tab.goBack(),
    forward: () => tab.goForward(),
    reload: () => tab.reload(),
  }
  await page.open(route)
  return { page, shop: demo, said, errors }
}
