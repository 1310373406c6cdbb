import { computed, onScopeDispose, reactive, ref, toValue, watch } from 'vue'
import type { MaybeRefOrGetter } from 'vue'
import { timeLeft } from '../utils/time'

const now = ref(Date.now())
let watchers = 0
let beat: ReturnType<typeof setInterval> | undefined

/** One beat for all countdowns of the app, and none while nobody counts. */
function useNow() {
  now.value = Date.now()
  if (!watchers++) beat = setInterval(() => { now.value = Date.now() }, 1000)
  onScopeDispose(() => { if (!--watchers) clearInterval(beat) })
  return now
}

/**
 * Counts down to a time (milliseconds since the epoch), read from the clock at each beat, so a phone that slept is right again at once.
 * `ended` runs once when the time is reached while the page is there, not for a time that was over from the start.
 */
export function useCountdown(end: MaybeRefOrGetter<number | undefined>, ended?: () => void) {
  const clock = useNow()
  const left = computed(() => Math.max(0, (toValue(end) ?? 0) - clock.value))
  const over = computed(() => left.value < 1000)
  if (ended) watch([over, () => toValue(end)], ([is, at], [was, before]) => { if (is && !was && at === before) ended() })
  return reactive({
    left,
    over,
    hour: computed(() => timeLeft(left.value).hour),
    minute: computed(() => timeLeft(left.value).minute),
    second: computed(() => timeLeft(left.value).second),
  })
}
