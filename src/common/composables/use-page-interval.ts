import { useIntervalFn } from '@vueuse/core'
import type { MaybeRefOrGetter } from 'vue'
import { ref, toValue, watch } from 'vue'
import { onHide, onShow, usePage } from '@/kit/page'
import { REQUEST_TIMEOUT } from '@/kit/toast'

/**
 * Runs `task` every `ms` while the page is on screen and the app is in front; 0 pauses it.
 * For polling, return the request: ticks are skipped while it is pending, up to the request timeout.
 * `usePageInterval(checkStatus, () => isWaiting.value ? 1000 : 0)`
 */
export function usePageInterval(task: () => unknown, ms: MaybeRefOrGetter<number>) {
  const isShown = ref(usePage().isShown())
  onShow(() => { isShown.value = true })
  onHide(() => { isShown.value = false })

  let pendingUntil = 0
  function tick() {
    if (Date.now() < pendingUntil) return
    const result = task()
    if (!(result instanceof Promise)) return
    const until = pendingUntil = Date.now() + REQUEST_TIMEOUT
    void result.finally(() => { if (pendingUntil === until) pendingUntil = 0 })
  }

  const { pause, resume } = useIntervalFn(tick, () => toValue(ms), { immediate: false })
  watch(() => isShown.value && toValue(ms) > 0, isActive => isActive ? resume() : pause(), { immediate: true })
}
