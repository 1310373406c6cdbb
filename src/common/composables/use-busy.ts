import { computed, shallowRef } from 'vue'
import { REQUEST_TIMEOUT, toast } from '@/kit/toast'
import { useTimers } from './use-timers'

/**
 * Holds a button while what it sends is on its way, and frees it however that ends.
 * A second tap meanwhile does nothing.
 * `again`: for what may be sent twice. Where no answer comes the button is free after a while, and a late answer still counts.
 */
export function useBusy({ again = false } = {}) {
  const { after, clear } = useTimers()
  const held = shallowRef<symbol>()
  async function hold<T>(work: () => Promise<T>): Promise<T | undefined> {
    if (held.value) return undefined
    const mine = held.value = Symbol('held')
    const free = () => { if (held.value === mine) held.value = undefined }
    const timer = again && after(REQUEST_TIMEOUT, () => {
      free()
      toast('网络有点慢，请稍后再试')
    })
    try { return await work() }
    finally {
      if (timer) clear(timer)
      free()
    }
  }
  return { busy: computed(() => Boolean(held.value)), hold }
}
