import type { InjectionKey } from 'vue'
import { inject, onScopeDispose } from 'vue'
import type { Hook, PageEntry } from './stack'

export { navigateBack, navigateTo, redirectTo, reLaunch, stack, switchTab, topPage } from './stack'

export interface Page {
  path: string
  /** What the route carried, decoded once. */
  query: PageEntry['query']
  /** The title of the plain bar that the kit draws on the few pages without a bar of their own. */
  setTitle: (title: string) => void
  scrollTo: (top: number, smooth?: boolean) => void
  /** False once the page was closed: a late answer then has nobody to speak to. */
  isOpen: () => boolean
  /** False while another page lies on top of it. */
  isShown: () => boolean
}

export const entryKey: InjectionKey<PageEntry> = Symbol('page entry')
export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page that a component stands on. */
export function usePage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage() outside of a page')
  return page
}

const hook = (name: keyof PageEntry['hooks']) => (run: Hook) => {
  const entry = inject(entryKey)
  if (!entry) throw new Error(`a page's ${name} hook outside of a page`)
  const hooks = entry.hooks[name] ??= new Set()
  hooks.add(run)
  onScopeDispose(() => hooks.delete(run))
}

/** Runs after setup and again at every return to the page. */
export const onShow = hook('show')
export const onHide = hook('hide')
export const onUnload = hook('unload')
export const onPullDownRefresh = hook('pullDown')
/** Answer true to keep the phone's back from closing the page. */
export const onBackPress: (run: () => boolean) => void = hook('backPress')
export const onPageScroll: (run: (top: number) => void) => void = hook('scroll') as never

/** What a page gives when the shopper sends it to a friend or posts it: a host app with a share menu asks for it. */
export interface ShareCard { title: string, path?: string, query?: string, image?: string }
export const onShare: (give: (to: 'chat' | 'timeline') => ShareCard) => void = hook('share') as never
