import { ref } from 'vue'
import { quietly } from '@/shell/api'
import { startOfDay, today } from '../utils/time'
import { useCountdown } from './use-countdown'

/**
 * For what starts over every day, such as a sign-in. Runs `onNewDay` a minute after midnight in China, as the server's clock may be
 * late, or at the return to the page after that. Returns the day, "2026-01-31", which changes just before.
 */
export function useNewDay(onNewDay: () => unknown) {
  const day = ref(today())
  useCountdown(() => (startOfDay(day.value) + 86_400 + 60) * 1000, () => {
    day.value = today()
    quietly(onNewDay)
  })
  return day
}
