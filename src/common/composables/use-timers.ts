import { getCurrentScope, onScopeDispose } from 'vue'

/** Timers that end with the page or component that started them. Called in setup; the answers can be used at any time. */
export function useTimers() {
  const running = new Set<ReturnType<typeof setTimeout>>()
  const clear = (timer?: ReturnType<typeof setTimeout>) => {
    for (const one of timer ? [timer] : running) {
      clearInterval(one)
      running.delete(one)
    }
  }
  if (getCurrentScope()) onScopeDispose(() => clear())
  return {
    after(ms: number, run: () => void) {
      const timer = setTimeout(() => { running.delete(timer); run() }, ms)
      running.add(timer)
      return timer
    },
    every(ms: number, run: () => void) {
      const timer = setInterval(run, ms)
      running.add(timer)
      return timer
    },
    clear,
  }
}
