import { vi } from 'vitest'
import { page } from './open-app'

/** Holds up the next request to this path, while taps and time go on. The returned function lets it reach the shop. */
export function stallRequest(path: string) {
  const { fetch } = globalThis
  let release = () => {}
  let stall: Promise<void> | undefined = new Promise((resolve) => { release = resolve })
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    if (stall && new URL(url).pathname.endsWith(path)) {
      const released = stall
      stall = undefined
      await released
    }
    return fetch(url, init)
  })
  return () => {
    release()
    return page.settle()
  }
}
