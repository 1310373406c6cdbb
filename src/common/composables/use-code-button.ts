import { computed, reactive, ref } from 'vue'
import { useBusy } from './use-busy'
import { useTimers } from './use-timers'

export interface CodeButtonTexts {
  idle?: string
  counting?: (seconds: number) => string
  /** The last number of the countdown. */
  last?: 0 | 1
}

const PAUSE = 60

/**
 * The button that requests an SMS code: disabled during the request and for a minute after.
 * `send` does its own checks and toasts, and returns whether a code was sent.
 */
export function useCodeButton(send: () => Promise<boolean>, { idle = '获取验证码', counting = seconds => `已发送(${seconds})`, last = 1 }: CodeButtonTexts = {}) {
  const { every, clear } = useTimers()
  const { busy, run } = useBusy()
  const seconds = ref<number>()

  async function press() {
    if (seconds.value === undefined) await run(async () => { if (await send()) count() })
  }

  function count() {
    clear()
    const start = Date.now()
    seconds.value = PAUSE
    every(1000, () => {
      // Read from the clock, since timers stop while a phone sleeps.
      const left = PAUSE - Math.round((Date.now() - start) / 1000)
      seconds.value = left < last ? undefined : left
      if (left < last) clear()
    })
  }

  return reactive({
    press,
    disabled: computed(() => busy.value || seconds.value !== undefined),
    label: computed(() => seconds.value === undefined ? idle : counting(seconds.value)),
  })
}
