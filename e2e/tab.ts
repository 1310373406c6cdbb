import { mkdirSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import type { Locator } from 'playwright-core'
import { chromium } from 'playwright-core'
import type { InlineConfig } from 'vite'
import { preview } from 'vite'
import { afterAll, expect, inject, onTestFinished } from 'vitest'
import { resolveRoute } from '@/kit/route'

const browser = await chromium.connect(inject('browser'))
afterAll(() => browser.close())

/** Serves what was built, for as long as this file's tests run; gives its address. */
export async function serve(config: InlineConfig = {}) {
  const server = await preview({ configFile: false, logLevel: 'error', preview: { port: 0 }, ...config })
  afterAll(() => server.close())
  return `http://localhost:${(server.httpServer.address() as AddressInfo).port}`
}

type Text = string | RegExp
/** A step may take this long on a machine that many share. */
const STEP_TIMEOUT = 20_000

/**
 * A tab on a phone-sized screen, and a shopper's hands and eyes. Every step waits until it can be done.
 * A road on which the browser reports an error fails, whatever else it saw.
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
  // Before the app's first start only: a reload finds what the app has made of it. Frames in it are others' pages.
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
      console.error(`The road ended at ${tab.url()}, which looked like ${path}`)
    }
    await context.close()
    expect(errors, 'errors in the browser').toEqual([])
  })

  // A question on screen comes before the page.
  const scope = tab.locator('.page.top, [role=alertdialog]').last()
  const shown = (found: Locator) => found.filter({ visible: true }).last()
  const find = (words: Text) => shown(scope.getByRole('button', { name: words, exact: true }).or(scope.getByText(words, { exact: true })))
  const field = (name: Text) => shown(scope.getByPlaceholder(name, { exact: true }).or(scope.getByLabel(name, { exact: true })))

  return {
    /** Playwright's own page, for what has no word here. */
    tab,
    /** What the browser complained of. A road that means to cause errors empties it: `errors.length = 0`. */
    errors,
    /** Opens an address, as from a message or a scanned code. */
    open: (route: string) => tab.goto(`${origin}/${route && `#${route}`}`),
    /** Starts the app at an address as a reload does, which also opens `internal` routes. */
    restore: (route: string) => tab.goto(`${origin}/?restore#${route}`),
    /** The whole text of a button or a line; a pattern for a part of it. */
    tap: (words: Text) => find(words).tap(),
    fill: (name: Text, value: string) => field(name).fill(value),
    value: (name: Text) => field(name).inputValue(),
    /** Waits for words anywhere on the screen, a toast's among them. */
    waitForText: (words: Text) => shown(tab.getByText(words)).waitFor(),
    /** Waits until the address names this page, with this query. */
    waitForRoute: (route: string) => expect.poll(() => resolveRoute(new URL(tab.url()).hash.slice(1)), { timeout: STEP_TIMEOUT }).toEqual(resolveRoute(route)),
    back: () => tab.goBack(),
    forward: () => tab.goForward(),
    reload: () => tab.reload(),
  }
}
