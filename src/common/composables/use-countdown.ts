import type { MaybeRefOrGetter } from 'vue'
import { computed, reactive, ref, toValue, watch } from 'vue'
import { onShow } from '@/kit/page'
import { usePageInterval } from './use-page-interval'

/**
 * Counts down to `end` (milliseconds since the epoch) by the clock, so it is right after the phone slept or the page was hidden.
 * `onEnded` runs once when the time runs out, not for a time that was over from the start. To show it, use `Countdown`.
 */
export function useCountdown(end: MaybeRefOrGetter<number | undefined>, onEnded?: () => void) {
  const now = ref(Date.now())
  const readClock = () => { now.value = Date.now() }
  const left = computed(() => Math.max(0, (toValue(end) ?? 0) - now.value))
  const over = computed(() => left.value < 1000)

  usePageInterval(readClock, () => over.value ? 0 : 1000)
  onShow(readClock)
  watch(() => toValue(end), readClock, { flush: 'sync' })
  watch([over, () => toValue(end)], ([isOver, target], [wasOver, previousTarget]) => {
    if (isOver && !wasOver && target === previousTarget) onEnded?.()
  })

  return reactive({ left, over })
}
