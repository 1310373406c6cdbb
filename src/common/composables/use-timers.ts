import { getCurrentScope, onScopeDispose } from 'vue'

type Timer = ReturnType<typeof setTimeout>

/** Timers that end with the component. One that is started later never fires: a page that slides out still gets scroll events. */
export function useTimers() {
  const running = new Set<Timer>()
  let isDisposed = false

  /** Without an argument, clears all. */
  function clear(timer?: Timer) {
    for (const one of timer ? [timer] : running) {
      clearInterval(one)
      running.delete(one)
    }
  }
  function track(timer: Timer) {
    running.add(timer)
    if (isDisposed) clear()
    return timer
  }
  if (getCurrentScope()) {
    onScopeDispose(() => {
      isDisposed = true
      clear()
    })
  }

  function after(ms: number, callback: () => void) {
    const timer = setTimeout(() => { running.delete(timer); callback() }, ms)
    return track(timer)
  }
  return { after, every: (ms: number, callback: () => void) => track(setInterval(callback, ms)), clear }
}
