import type { App } from 'vue'
import { vi } from 'vitest'
import type { Demo } from '#demo/index'
import { createDemo } from '#demo/index'
import type { Example, Scenario } from '#demo/scenario'
import { addressOf, applyScenario } from '#demo/scenario'
import { dialogs } from '@/kit/dialog'
import { pressBack, topPage } from '@/kit/stack'
import { openStorage, storage } from '@/kit/storage'
import { activeToast, clearToast } from '@/kit/toast'
import { onAppShow } from '@/shell/lifecycle'
import { startApp } from '@/start'
import { scrollIntoView } from './intersection'

const MINUTE = 60_000
const nextTurn = () => new Promise<void>((resolve) => { setImmediate(resolve) })
let running: App | undefined
let pendingRequests = 0

const hasFailedToLoad = () => Boolean(document.querySelector('.page.top .failed[role=alert]'))

/** Waits until the top page is mounted, every request is answered, and nothing changes any more. */
async function settle() {
  // The first page of a test file has its code loaded first, which takes real time.
  const deadline = performance.now() + 50_000
  for (let quiet = 0; quiet < 5 && performance.now() < deadline;) {
    await nextTurn()
    // Async components.
    if (quiet === 2) await vi.dynamicImportSettled()
    quiet = pendingRequests || !(topPage()?.ready || hasFailedToLoad()) ? 0 : quiet + 1
  }
}

interface Options extends Scenario {
  /** The shop replies with the real server's loose types. `LOOSE=1` in the environment makes this the default. */
  loose?: boolean
  /** Also runs what the shell does at every start: it loads the tab bar, theme and user-centre record. */
  launch?: boolean
}

/** Opens a route on the real page stack with a fresh demo shop. `page` then drives it as a shopper would. */
export async function openApp(route: string | ((shop: Demo) => string), options: Options = {}) {
  running?.unmount()
  document.body.innerHTML = '<div id="app"></div>'
  localStorage.clear()
  await openStorage()
  clearToast()
  dialogs.value = []

  const shop = createDemo()
  if (options.loose ?? process.env.LOOSE) shop.answerLoosely()
  for (const [key, value] of Object.entries(applyScenario(shop, options))) storage.set(key as never, value as never)

  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    pendingRequests++
    try { return await shop.request(new Request(url, init), '/demo') }
    finally { pendingRequests-- }
  })

  running = startApp(document.querySelector('#app')!, { first: () => [typeof route === 'string' ? route : route(shop)], write: () => {} })
  if (options.launch) onAppShow(topPage())
  await settle()
  return { page, shop, storage }
}

/** Opens one of a feature's examples. `options` replace the example's own. */
export const openExample = (example: Example, options?: Options) => openApp(shop => addressOf(example, shop), { launch: true, ...example, ...options })

const top = () => document.querySelector<HTMLElement>('.page.top')!
const shown = (element: Element) => !element.closest('[style*="display: none"], [hidden]')

/** An open dialog takes precedence over the page. */
const scope = () => dialogs.value.length ? document.querySelector<HTMLElement>('[role=alertdialog]')! : top()

const iconLabel = (element: Element) => element.querySelector('svg[aria-label]')?.getAttribute('aria-label') ?? ''
const label = (element: Element) => element.getAttribute('aria-label') ?? (element.textContent?.trim() || iconLabel(element))

function find(text: string): HTMLElement {
  const all = [...scope().querySelectorAll<HTMLElement>('*')].filter(element => shown(element) && label(element).includes(text))
  const exact = all.filter(element => label(element) === text)
  // The innermost element with the text, buttons first.
  const found = exact.findLast(element => element.matches('button, a, [role=button], [role=tab], [role=radio], label')) ?? exact.at(-1) ?? all.at(-1)
  if (!found) throw new Error(`"${text}" is not on the page, which says:\n${page.text()}`)
  return found
}

function field(name: string): HTMLInputElement {
  const inputs = [...scope().querySelectorAll<HTMLInputElement>('input, textarea, select')].filter(shown)
  const found = inputs.find(input => [input.placeholder, input.getAttribute('aria-label'), input.name, input.labels?.[0]?.textContent?.trim()].includes(name))
  if (!found) throw new Error(`no field "${name}" among ${inputs.map(input => input.placeholder || input.name || input.getAttribute('aria-label')).join(', ')}`)
  return found
}

export const page = {
  /** The route on screen. */
  path: () => topPage().path,
  query: () => topPage().query,
  element: top,
  text: () => [...top().querySelectorAll('*')].length ? (top().textContent ?? '').replace(/\s+/g, ' ').trim() : '',
  has: (text: string) => page.text().includes(text),
  toast: () => activeToast.value?.text,
  dialog: () => dialogs.value[0]?.text,
  value: (name: string) => field(name).value,
  isDisabled: (text: string) => Boolean(find(text).closest('button')?.matches(':disabled, [aria-busy=true]')),
  async tap(text: string) {
    const element = find(text)
    // happy-dom lets a tap on a part of a disabled button through.
    if (!element.closest('button:disabled')) element.click()
    await settle()
  },
  async tapElement(selector: string, index = 0) {
    const element = scope().querySelectorAll<HTMLElement>(selector)[index]
    if (!element) throw new Error(`no ${selector} [${index}] on the page`)
    element.click()
    await settle()
  },
  /** A sideways swipe by a finger; `end` is its last event. */
  async swipe(selector: string, distance: number, end = 'pointerup') {
    for (const [type, clientX] of [['pointerdown', 200], ['pointermove', 200 + distance], [end, 200 + distance]] as const)
      scope().querySelector(selector)!.dispatchEvent(new PointerEvent(type, { clientX, pointerType: 'touch', isPrimary: true }))
    await settle()
  },
  async fill(name: string, value: string) {
    const input = field(name)
    input.value = value
    input.dispatchEvent(new Event('input', { bubbles: true }))
    input.dispatchEvent(new Event('change', { bubbles: true }))
    input.dispatchEvent(new Event('blur'))
    await settle()
  },
  /** Taps a control that opens the file picker, and picks these files. */
  async choose(text: string, ...files: File[]) {
    const tap = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
      if (!this.isConnected) throw new Error('WebKit may delete this input while its picker is open')
      Object.defineProperty(this, 'files', { value: files })
      this.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
    })
    await page.tap(text)
    tap.mockRestore()
  },
  /** Presses the system back button. */
  async back() {
    const stayed = pressBack()
    await settle()
    return stayed
  },
  /** Simulates scrolling to the end of the lists. */
  async reachBottom() {
    for (const trigger of top().querySelectorAll('[data-load-more]')) {
      if (shown(trigger) && !trigger.closest('[inert]')) scrollIntoView(trigger)
    }
    await settle()
  },
  /** Advances the fake clock. */
  async wait(ms: number) {
    // Rendering after each tick of a countdown would make hours take seconds: all but the last minute passes in 100 strides.
    const skipped = ms > 10 * MINUTE ? ms - MINUTE : 0
    const stride = Math.ceil(skipped / 100)
    for (let left = skipped; left > 0; left -= stride) {
      vi.advanceTimersByTime(Math.min(left, stride))
      await nextTurn()
    }
    await vi.advanceTimersByTimeAsync(ms - skipped)
    await settle()
  },
  settle,
}
