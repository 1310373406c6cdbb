import type { InjectionKey } from 'vue'
import { inject, onScopeDispose } from 'vue'
import type { Navigation } from './navigation'
import type { Hook, PageEntry } from './stack'

export { stack } from './stack'

/** The navigation methods work only while this page is on top, so a double tap or a late reply can't move the stack. */
export interface Page extends Navigation {
  path: string
  query: PageEntry['query']
  /** Sets the title of the system bar, on the few pages that have one. */
  setTitle: (title: string) => void
  scrollTo: (top: number, smooth?: boolean) => void
  /** False once the page is closed. */
  isOpen: () => boolean
  /** False while another page covers it, and once it is closed. */
  isTop: () => boolean
  /** On top, mounted, and the app is in the foreground. */
  isShown: () => boolean
}

export const entryKey: InjectionKey<PageEntry> = Symbol('page entry')
export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page that the calling component is part of. A plain function that navigates takes it as its first argument. */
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
/** Return true to keep the back key from closing the page. */
export const onBackPress: (run: () => boolean) => void = hook('backPress')
export const onPageScroll: (run: (top: number) => void) => void = hook('scroll') as never

/**
 * What going back does in place of closing this page, by the back key as by the navigation bar's arrow. `run` may return false to
 * close it after all. With no page below, the arrow is a home button: `alone: false` leaves that as it is.
 */
export function useWayBack(run: () => unknown, { alone = true } = {}) {
  const wayBack = { run: () => run() !== false, alone }
  inject(entryKey)!.wayBack = wayBack
  onBackPress(wayBack.run)
}
