import { mkdirSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import type { Locator, Page } from 'playwright-core'
import { chromium } from 'playwright-core'
import type { InlineConfig } from 'vite'
import { preview } from 'vite'
import { afterAll, expect, inject, onTestFinished } from 'vitest'
import { resolveRoute } from '@/kit/route'

const browser = await chromium.connect(inject('browser'))
afterAll(() => browser.close())

/** Serves a build until this file's tests end, and returns its origin. */
export async function serve(config: InlineConfig = {}) {
  const server = await preview({ configFile: false, logLevel: 'error', preview: { port: 0 }, ...config })
  afterAll(() => server.close())
  return `http://localhost:${(server.httpServer.address() as AddressInfo).port}`
}

type Text = string | RegExp
/** Generous, for busy CI machines. */
const STEP_TIMEOUT = 20_000

/** A shopper sees what has changed before tapping the same spot again: the app drops a quicker tap. Waits by the page's own timers, which may be slow. */
export const waitForNextTap = (tab: Page) => tab.evaluate(async () => {
  for (let i = 0; i < 5; i++) await new Promise(resolve => setTimeout(resolve, 100))
})

/**
 * Opens a phone-sized tab and returns helpers to drive it. Every step waits until it can be done.
 * Any console error or uncaught exception fails the test.
 */
export async function openTab(origin: string, storage: Record<string, unknown> = {}) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
  })
  context.setDefaultTimeout(STEP_TIMEOUT)
  // Only on the first load and in the top frame: a reload must find what the app has stored since.
  await context.addInitScript((records) => {
    if (window !== top || sessionStorage.getItem('storage-seeded')) return
    sessionStorage.setItem('storage-seeded', 'true')
    for (const [key, value] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(value))
  }, storage)
  await context.addInitScript(() => {
    if (location.search === '?restore') history.replaceState({ pages: [location.hash.slice(1)] }, '', `/${location.hash}`)
  })
  const tab = await context.newPage()
  const errors: string[] = []
  tab.on('console', message => message.type() === 'error' && errors.push(`${message.text()} (${message.location().url})`))
  tab.on('pageerror', error => errors.push(error.stack ?? error.message))

  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') {
      mkdirSync('shots', { recursive: true })
      const path = `shots/${task.name.replace(/[^\p{L}\d]+/gu, '-')}.png`
      await tab.screenshot({ path })
      console.error(`The test failed at ${tab.url()}; screenshot: ${path}`)
    }
    await context.close()
    expect(errors, 'errors in the browser').toEqual([])
  })

  // An open dialog takes precedence over the page.
  const scope = tab.locator('.page.top, [role=alertdialog]').last()
  const shown = (found: Locator) => found.filter({ visible: true }).last()
  const find = (text: Text) => shown(scope.getByRole('button', { name: text, exact: true }).or(scope.getByText(text, { exact: true })))
  const field = (name: Text) => shown(scope.getByPlaceholder(name, { exact: true }).or(scope.getByLabel(name, { exact: true })))

  let last = { x: 0, y: 0 }
  async function tap(target: Locator) {
    // Until nothing covers it, such as a closing sheet: the app counts a pause between taps only from then.
    await target.tap({ trial: true })
    let box = null
    // The page may replace what it has just found.
    while (!box) box = await target.boundingBox()
    const spot = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
    if (Math.hypot(spot.x - last.x, spot.y - last.y) < 40) await waitForNextTap(tab)
    await target.tap()
    last = spot
  }

  return {
    /** The Playwright page, for anything that these helpers lack. */
    tab,
    /** The browser's errors. A test that causes some on purpose clears them: `errors.length = 0`. */
    errors,
    /** Opens an address as a link from outside would. */
    open: (route: string) => tab.goto(`${origin}/${route && `#${route}`}`),
    /** Starts the app at an address as a reload does, which also opens `internal` routes. */
    restore: (route: string) => tab.goto(`${origin}/?restore#${route}`),
    /** Taps by the whole text of a button or line, by a pattern, or whatever a locator finds. */
    tap: (target: Text | Locator) => tap(typeof target === 'string' || target instanceof RegExp ? find(target) : target),
    fill: (name: Text, value: string) => field(name).fill(value),
    value: (name: Text) => field(name).inputValue(),
    /** Waits for a text anywhere on screen, including toasts. */
    waitForText: (text: Text) => shown(tab.getByText(text)).waitFor(),
    /** Waits until the address names this page, with this query. */
    waitForRoute: (route: string) => expect.poll(() => resolveRoute(new URL(tab.url()).hash.slice(1)), { timeout: STEP_TIMEOUT }).toEqual(resolveRoute(route)),
    back: () => tab.goBack(),
    forward: () => tab.goForward(),
    reload: () => tab.reload(),
  }
}

export type Tab = Awaited<ReturnType<typeof openTab>>
