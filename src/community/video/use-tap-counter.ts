import { useTimers } from '@/common/composables/use-timers'

/** Returns a tap handler. `onTaps` gets the number of taps once `ms` have passed without another one. */
export function useTapCounter(ms: number, onTaps: (count: number) => unknown) {
  const timers = useTimers()
  let count = 0
  return () => {
    timers.clear()
    count++
    timers.after(ms, () => {
      const taps = count
      count = 0
      onTaps(taps)
    })
  }
}
