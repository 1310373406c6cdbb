import type { Component } from 'vue'
import { shallowReactive, shallowRef } from 'vue'
import type { AddressBar } from './address-bar'
import { dialogs } from './dialog'
import { closePreview, preview } from './preview'
import type { QueryInput, Route } from './route'
import { formatRoute, resolveRoute } from './route'

export interface PageSettings {
  /** One of the four pages of the tab bar: one instance each, reached by switching only. */
  tab?: boolean
  /** 'system': the kit draws a plain title bar, with the page's title. Otherwise the page draws its own. */
  bar?: 'system'
  barColor?: string
  barText?: string
  /** False: the page scrolls inner areas itself. */
  scroll?: boolean
  /** False: the page does not give at its edges. */
  bounce?: boolean
  pullDown?: boolean
}

export interface Pages {
  settings: (path: string) => PageSettings | undefined
  load: (path: string) => Promise<Component>
}

type HookName = 'show' | 'hide' | 'unload' | 'scroll' | 'pullDown' | 'backPress' | 'share'
export type Hook = (value?: number | string) => unknown

export interface PageEntry extends Route {
  key: number
  address: string
  settings: PageSettings
  hooks: Partial<Record<HookName, Set<Hook>>>
  /** Its component stands; before that no hook runs. */
  ready: boolean
  shown: boolean
  title: string
}

let keys = 0
let pages: Pages
let bar: AddressBar | undefined
const tabs = new Map<string, PageEntry>()

/** The open pages, lowest first. The last one is on screen. */
export const stack = shallowReactive<PageEntry[]>([])
/** Everything that is alive: the stack, and tab pages that wait for their next turn. */
export const alivePages = shallowRef<PageEntry[]>([])
/** Which way the last step went, for the slide between pages. */
export const motion = shallowRef<'forward' | 'back' | 'none'>('none')

export const topPage = () => stack[stack.length - 1]

export function startStack(options: Pages, first: string[], addressBar?: AddressBar) {
  pages = options
  bar = addressBar
  tabs.clear()
  stack.splice(0)
  alivePages.value = []
  restoreStack(first)
}

export const loadPage = (path: string) => pages.load(path)

export function runHooks(page: PageEntry, name: HookName, value?: number | string) {
  return [...page.hooks[name] ?? []].reverse().map(hook => hook(value))
}

/** Opens a page on top of the others. Unknown paths and tab pages are refused: nothing happens. */
export function navigateTo(target: string, query?: QueryInput) {
  const page = prepare(target, query)
  if (page && !page.settings.tab) commit([...stack, page], 'forward')
}

/** Opens a page in place of the one on screen. */
export function redirectTo(target: string, query?: QueryInput) {
  const page = prepare(target, query)
  if (page && !page.settings.tab) commit([...stack.slice(0, -1), page], 'none')
}

/** Closes everything and starts again at this page. */
export function reLaunch(target: string, query?: QueryInput) {
  const page = prepare(target, query)
  if (!page) return
  const old = new Set([...stack, ...tabs.values()])
  tabs.clear()
  if (page.settings.tab) tabs.set(page.path, page)
  commit([page], 'none', old)
}

/** Shows one of the tab pages and closes all pages that are none. */
export function switchTab(target: string) {
  const { path } = resolveRoute(target, topPage()?.path)
  const page = tabs.get(path) ?? prepare(path)
  if (!page?.settings.tab) return
  tabs.set(path, page)
  commit([page], 'none')
}

/** Closes the topmost pages; the lowest one always stays. */
export function navigateBack(delta = 1) {
  if (stack.length > 1) commit(stack.slice(0, Math.max(1, stack.length - delta)), 'back')
}

/** The phone's own back: the page may answer it itself. False: there is nothing below, the app may be left. */
export function pressBack(): boolean {
  const top = topPage()
  if (top && answeredBack(top)) return true
  if (stack.length < 2) return false
  navigateBack()
  return true
}

/** Follows the browser to another of its entries, or opens again what stood there before a reload. */
export function restoreStack(addresses: string[], isDrawn = false) {
  const top = topPage()
  const isBack = addresses.length < stack.length && addresses.every((address, i) => stack[i]?.address === address)
  if (isBack && top && answeredBack(top)) return bar?.write(stack.map(page => page.address))
  const next: PageEntry[] = []
  const closing = stack.filter(page => !page.settings.tab)
  for (const address of addresses) {
    const page = [stack[next.length], ...tabs.values()].find(open => open?.address === address) ?? prepare(address)
    if (!page) continue
    if (page.settings.tab) {
      // It stands alone, and is the only one of its kind.
      next.length = 0
      const other = tabs.get(page.path)
      if (other && other !== page) closing.push(other)
      tabs.set(page.path, page)
    }
    next.push(page)
  }
  if (next.length) commit(next, isBack && !isDrawn ? 'back' : 'none', closing)
}

/** The app is in the background, or behind one of the system's own sheets. */
export const isPaused = shallowRef(false)

/** The app went to the background or came back: the top page gets its hide or show hook. */
export function pauseStack(paused: boolean) {
  isPaused.value = paused
  const top = topPage()
  if (!top?.ready || top.shown === !paused) return
  top.shown = !paused
  runHooks(top, paused ? 'hide' : 'show')
}

let begin = () => {}
/** The first page is there: what could wait for it may begin. */
export const firstPageReady = new Promise<void>((resolve) => { begin = resolve })

/** A page's component is there: from now on its hooks run. */
export function markReady(page: PageEntry) {
  page.ready = true
  begin()
  settle()
}

/** Tells pages what became of them, after each step. */
function settle() {
  const top = topPage()
  for (const page of alivePages.value) {
    if (page !== top && page.shown) {
      page.shown = false
      runHooks(page, 'hide')
    }
  }
  if (top?.ready && !top.shown) {
    top.shown = true
    runHooks(top, 'show')
  }
}

function answeredBack(page: PageEntry) {
  if (dialogs.value[0]) {
    dialogs.value[0].answer(false)
    return true
  }
  if (preview.value) {
    closePreview()
    return true
  }
  // The latest listener is asked first: a dialog on a popup closes before the popup.
  return [...page.hooks.backPress ?? []].reverse().some(hook => hook() === true)
}

function prepare(target: string, query?: QueryInput): PageEntry | undefined {
  const route = resolveRoute(target, topPage()?.path, query)
  const settings = pages.settings(route.path)
  return settings && {
    ...route,
    settings,
    key: ++keys,
    address: formatRoute(route),
    hooks: {},
    ready: false,
    shown: false,
    title: settings.barText ?? '',
  }
}

function commit(next: PageEntry[], way: typeof motion.value, closing: Iterable<PageEntry> = stack.filter(page => !page.settings.tab)) {
  const gone = [...closing].filter(page => !next.includes(page))
  motion.value = way
  stack.splice(0, stack.length, ...next)
  alivePages.value = [...new Set([...tabs.values(), ...next])]
  for (const page of gone.reverse()) {
    if (page.shown) runHooks(page, 'hide')
    if (page.ready) runHooks(page, 'unload')
    page.shown = page.ready = false
  }
  settle()
  bar?.write(next.map(page => page.address))
}
