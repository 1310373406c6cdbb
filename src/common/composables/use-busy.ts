import { computed, shallowRef, watch } from 'vue'
import { dialogs } from '@/kit/dialog'
import { isPaused } from '@/kit/stack'
import { REQUEST_TIMEOUT, SLOW_NETWORK, toast } from '@/kit/toast'

/**
 * Disables a control while its task runs; a second tap meanwhile does nothing.
 * After 15 s without an answer the control is enabled again. The task goes on, so a late answer still counts.
 * What must not happen twice needs `useSendOnce` instead.
 */
export function useBusy() {
  const current = shallowRef<symbol>()

  async function run<T>(task: () => Promise<T>): Promise<T | undefined> {
    if (current.value) return undefined
    const id = current.value = Symbol('task')
    try { return await task() }
    finally { if (current.value === id) current.value = undefined }
  }

  // Time that the shopper spends in a dialog or in another app is not the network's.
  watch(() => !dialogs.value.length && !isPaused.value && current.value, (isWaiting, _, onCleanup) => {
    if (!isWaiting) return
    const timer = setTimeout(() => {
      current.value = undefined
      toast(SLOW_NETWORK)
    }, REQUEST_TIMEOUT)
    onCleanup(() => clearTimeout(timer))
  }, { flush: 'sync' })

  return { busy: computed(() => Boolean(current.value)), run }
}
