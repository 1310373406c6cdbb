import { ref } from 'vue'

/**
 * Holds a button while what it sends is on its way, and frees it however that ends.
 * A second tap meanwhile does nothing.
 */
export function useBusy() {
  const busy = ref(false)
  async function hold<T>(work: () => Promise<T>): Promise<T | undefined> {
    if (busy.value) return undefined
    busy.value = true
    try { return await work() }
    finally { busy.value = false }
  }
  return { busy, hold }
}
