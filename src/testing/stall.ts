import { vi } from 'vitest'
import { page } from './open-app'

function stall(path: string, isAnswered: boolean) {
  const { fetch } = globalThis
  let release = () => {}
  let stall: Promise<void> | undefined = new Promise((resolve) => { release = resolve })
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    if (!stall || !new URL(url).pathname.endsWith(path)) return fetch(url, init)
    const released = stall
    stall = undefined
    const reply = isAnswered ? await fetch(url, init) : undefined
    await released
    return reply ?? fetch(url, init)
  })
  return () => {
    release()
    return page.settle()
  }
}

/** Holds up the next request to this path, while taps and time go on. The returned function lets it reach the shop. */
export const stallRequest = (path: string) => stall(path, false)
/** The same, but the shop has handled it at once, and only the reply is late. */
export const stallReply = (path: string) => stall(path, true)
