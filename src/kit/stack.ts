import type { Component } from 'vue'
import { shallowReactive, shallowRef } from 'vue'
import type { AddressBar } from './address-bar'
import { cancelDialogs, dialogs } from './dialog'
import { closePreview, preview } from './preview'
import type { QueryInput, Route } from './route'
import { formatRoute, HOME, resolveRoute } from './route'

export interface PageSettings {
  /** A page of the tab bar: one instance, kept alive, opened by `switchTab` or `reLaunch` only. */
  tab?: boolean
  /**
   * The page acts on its query or presents it as fact. The app's own pages and a reload open it; a launch link, a typed address
   * or a link from the server leads to the home page instead. A list limits this to links that carry one of these query keys.
   */
  internal?: true | string[]
  /** The merchant's links open the page, but no launch link or typed address. */
  merchantOnly?: true
  /** A guest signs in or registers here. What is typed outlives the end of a session, so the page is neither closed nor loaded anew. */
  signIn?: true
  /** 'system': the kit draws a plain title bar. Otherwise the page draws its own. */
  bar?: 'system'
  barColor?: string
  barText?: string
  /** False: the page scrolls inner areas itself. */
  scroll?: boolean
  /** False: no overscroll bounce. */
  bounce?: boolean
  pullDown?: boolean
}

export interface Pages {
  settings: (path: string) => PageSettings | undefined
  load: (path: string) => Promise<Component>
}

type HookName = 'show' | 'hide' | 'unload' | 'scroll' | 'pullDown' | 'backPress'
export type Hook = (value?: number | string) => unknown

export interface PageEntry extends Route {
  key: number
  address: string
  settings: PageSettings
  hooks: Partial<Record<HookName, Set<Hook>>>
  /** See `useWayBack`. */
  wayBack?: { run: () => boolean, alone: boolean }
  /** Its component is mounted; no hook runs before that. */
  ready: boolean
  shown: boolean
  title: string
  /** Reloads for what is still on screen but may be out of date, because the last attempt failed. */
  outdated: Set<() => unknown>
}

let lastKey = 0
let pages: Pages
let bar: AddressBar | undefined
const tabs = new Map<string, PageEntry>()

/** The open pages, lowest first. The last one is on screen. */
export const stack = shallowReactive<PageEntry[]>([])
/** All mounted pages: the stack, and the tab pages that are not in it. */
export const alivePages = shallowRef<PageEntry[]>([])
/** The direction of the last navigation, for the slide between pages. */
export const motion = shallowRef<'forward' | 'back' | 'none'>('none')

export const topPage = () => stack[stack.length - 1]

/** Opens the pages that the address bar names, or `fallback` if it names no known page. */
export function startStack(options: Pages, fallback: string[], addressBar?: AddressBar) {
  pages = options
  bar = addressBar
  tabs.clear()
  stack.splice(0)
  alivePages.value = []
  restoreStack(bar?.first() ?? [])
  if (!stack.length) restoreStack(fallback)
}

export const loadPage = (path: string) => pages.load(path)

export function runHooks(page: PageEntry, name: HookName, value?: number | string) {
  return [...page.hooks[name] ?? []].reverse().map(hook => hook(value))
}

// The primitives behind `Navigation`, which documents them. They refuse an unknown path or the wrong kind of page by returning false.

export function navigateTo(target: string, query?: QueryInput) {
  const page = createEntry(target, query)
  if (!page || page.settings.tab) return false
  commit([...stack, page], 'forward')
  return true
}

export function redirectTo(target: string, query?: QueryInput) {
  const page = createEntry(target, query)
  if (!page || page.settings.tab) return false
  commit([...stack.slice(0, -1), page], 'none')
  return true
}

export function reLaunch(target: string, query?: QueryInput) {
  const page = createEntry(target, query)
  if (!page) return false
  const closing = new Set([...stack, ...tabs.values()])
  tabs.clear()
  if (page.settings.tab) tabs.set(page.path, page)
  commit([page], 'none', closing)
  return true
}

export function switchTab(target: string) {
  const { path } = resolveRoute(target, topPage()?.path)
  const page = tabs.get(path) ?? createEntry(path)
  if (!page?.settings.tab) return false
  tabs.set(path, page)
  commit([page], 'none')
  return true
}

/** These pages load anew when they are next shown, because someone else uses the app now. The page on screen stays until it is left. */
export function renewPages(which: 'tabs' | 'all') {
  const top = topPage()
  if (!top) return
  const isRenewed = ({ settings }: PageEntry) => settings.tab || (which === 'all' && !settings.signIn)
  const next = stack.map(page => page !== top && isRenewed(page) ? createEntry(page.address)! : page)
  tabs.clear()
  if (next[0] !== top && next[0].settings.tab) tabs.set(next[0].path, next[0])
  commit(next, 'none', alivePages.value)
}

export function navigateBack(delta = 1) {
  if (stack.length < 2) return false
  commit(stack.slice(0, Math.max(1, stack.length - delta)), 'back')
  return true
}

/** A stranger could put words and pictures of their own onto the shop's pages with these keys. */
const SHOWN_KEYS = ['title', 'logo']

/**
 * The address that a link may open, or the home page in its place. The app's own pages open any page without this. The `merchant`
 * writes the links that come from the server; anybody may have written one from `outside`: a launch link or a typed address.
 */
export function linkTarget(link: string, origin: 'merchant' | 'outside', query?: QueryInput): string {
  const route = resolveRoute(link, topPage()?.path, query)
  const { internal, merchantOnly } = pages.settings(route.path) ?? {}
  if (internal === true || internal?.some(key => key in route.query)) return HOME
  if (origin === 'outside') {
    if (merchantOnly) return HOME
    for (const key of SHOWN_KEYS) delete route.query[key]
  }
  return formatRoute(route)
}

/** Opens a link that has brought the running app to the front. */
export function openLaunchLink(link: string) {
  if (reLaunch(linkTarget(link, 'outside'))) closeOverlays()
}

/** A dialog must not outlive its page: its question would be answered on another one. */
export function closeOverlays() {
  cancelDialogs()
  closePreview()
}

/** The phone's back key. False: nothing was there to close, so the app may exit. */
export function pressBack(): boolean {
  const top = topPage()
  return (top && handleBack(top)) || navigateBack()
}

/** Makes the stack match these addresses, after a reload or a move in the browser's history. Open pages are reused. */
export function restoreStack(addresses: string[], isAnimated = false) {
  const top = topPage()
  const isBack = addresses.length < stack.length && addresses.every((address, i) => stack[i]?.address === address)
  // The address bar keeps the home page under a stack that has replaced it.
  const isBackHome = top && stack[0].path !== HOME && addresses.join() === HOME
  if ((isBack || isBackHome) && handleBack(top)) return bar?.write(stack.map(page => page.address))
  if (isBackHome && switchTab(HOME)) return
  const next: PageEntry[] = []
  const closing = stack.filter(page => !page.settings.tab)
  for (const address of addresses) {
    const page = [stack[next.length], ...tabs.values()].find(open => open?.address === address) ?? createEntry(address)
    if (!page) continue
    if (page.settings.tab) {
      // A tab page is always the lowest, and replaces its earlier instance.
      next.length = 0
      const other = tabs.get(page.path)
      if (other && other !== page) closing.push(other)
      tabs.set(page.path, page)
    }
    next.push(page)
  }
  if (!next.length) return
  commit(next, isBack && !isAnimated ? 'back' : 'none', closing)
  closeOverlays()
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

/** Runs the top page's hide and show hooks, as if the shopper had been on another page, and `between` meanwhile. */
export function showAgain(between: () => void) {
  const top = topPage()
  const isShown = Boolean(top?.shown)
  if (isShown) {
    top.shown = false
    runHooks(top, 'hide')
  }
  between()
  if (isShown) {
    top.shown = true
    runHooks(top, 'show')
  }
}

let resolveFirstPage = () => {}
/** Resolves once the first page is mounted. */
export const firstPageReady = new Promise<void>((resolve) => { resolveFirstPage = resolve })

/** The page's component is mounted: its hooks run from now on. */
export function markReady(page: PageEntry) {
  page.ready = true
  resolveFirstPage()
  runShowAndHideHooks()
}

function runShowAndHideHooks() {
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

/** True if a dialog, the picture preview or the page itself consumed the back key. */
function handleBack(page: PageEntry) {
  if (dialogs.value[0]) {
    dialogs.value[0].answer(false)
    return true
  }
  if (preview.value) {
    closePreview()
    return true
  }
  // The latest listener comes first: a dialog on a popup closes before the popup.
  return [...page.hooks.backPress ?? []].reverse().some(hook => hook() === true)
}

function createEntry(target: string, query?: QueryInput): PageEntry | undefined {
  const route = resolveRoute(target, topPage()?.path, query)
  const settings = pages.settings(route.path)
  return settings && {
    ...route,
    settings,
    key: ++lastKey,
    address: formatRoute(route),
    hooks: {},
    ready: false,
    shown: false,
    title: settings.barText ?? '',
    outdated: shallowReactive(new Set()),
  }
}

function commit(next: PageEntry[], direction: typeof motion.value, closing: Iterable<PageEntry> = stack.filter(page => tabs.get(page.path) !== page)) {
  const gone = [...closing].filter(page => !next.includes(page))
  // A tab page that was left has acted on its link. Left in the address, the link could not be opened again, and a reload would repeat it.
  for (const page of tabs.values()) {
    if (page !== next[next.length - 1]) page.address = page.path
  }
  motion.value = direction
  stack.splice(0, stack.length, ...next)
  alivePages.value = [...new Set([...tabs.values(), ...next])]
  for (const page of gone.reverse()) {
    if (page.shown) runHooks(page, 'hide')
    if (page.ready) runHooks(page, 'unload')
    page.shown = page.ready = false
  }
  runShowAndHideHooks()
  bar?.write(next.map(page => page.address))
}
