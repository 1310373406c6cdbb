import type { WatchSource } from 'vue'
import { ref, watch } from 'vue'

const DOUBLE_TAP = 300

/** True for a moment after each change. What has just appeared should take no taps then: the second tap of a double tap was meant for what was there before. */
export function useJustChanged(source: WatchSource) {
  const isNew = ref(false)
  watch(source, (_, __, onCleanup) => {
    isNew.value = true
    const timer = setTimeout(() => { isNew.value = false }, DOUBLE_TAP)
    onCleanup(() => clearTimeout(timer))
  })
  return isNew
}
