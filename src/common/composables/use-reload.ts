import { useEventListener } from '@vueuse/core'
import { hasInjectionContext, inject, onScopeDispose } from 'vue'
import { entryKey, onShow } from '@/kit/page'
import { quietly } from '@/shell/api'
import { nextMoment, onChange } from '@/shell/changes'

/**
 * Keeps what a page shows true. After a mutation that may have changed it, `reload` runs at once, or at the page's next show.
 * If that fails, the page says that it may be out of date, and tries again at each show and when the connection is back.
 */
export function useReload(reload: () => unknown) {
  // Absent in a composable's own tests.
  const entry = hasInjectionContext() ? inject(entryKey, undefined) : undefined
  let isDue = false
  let isRunning = false
  /** Infinite while the content is being read. */
  let readAt = 0
  function run() {
    if (!isDue || !entry?.shown) return
    isDue = false
    isRunning = true
    quietly(reload)
    isRunning = false
  }

  if (entry) {
    onShow(run)
    useEventListener(window, 'online', run)
    onScopeDispose(onChange((concerns) => {
      if (!concerns(entry, readAt)) return
      isDue = true
      run()
    }))
    onScopeDispose(() => entry.outdated.delete(reload))
  }

  return {
    /** True while `reload` starts its requests because of a change: nobody asked for them. */
    isRunning: () => isRunning,
    /** Call it when the content is being read again: changes from now on are not in the reply. */
    started() {
      isDue = false
      readAt = Infinity
    },
    /** Call it with true when old content stays on screen in place of the reply. */
    ended(isOutdated: boolean) {
      readAt = nextMoment()
      isDue ||= isOutdated
      if (isOutdated) entry?.outdated.add(reload)
      else entry?.outdated.delete(reload)
    },
  }
}
