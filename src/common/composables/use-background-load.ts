import { reactive, shallowRef, watch } from 'vue'
import type { Reply } from '@/shell/api'
import type { Load } from './use-load'
import { useReload } from './use-reload'

export interface BackgroundLoad<Data> {
  /** Undefined until the first reply. Kept while reloading. */
  data: Data | undefined
  load: () => Promise<void>
}

/**
 * Data without a state of its own on the page: a balance in a header, a switch that shows a block. It reloads by itself like `useLoad`.
 * After a lost reply the page says that it may be out of date, also if nothing has arrived yet.
 * `main` is what the page can't do without. While that is missing, its retry is enough; once it is there, the rest is requested again.
 */
export function useBackgroundLoad<Data>(request: () => Promise<Reply<Data>>, main?: Load<unknown>): BackgroundLoad<Data> {
  const data = shallowRef<Data>()
  let latest = 0
  let isLost = false
  const content = useReload(() => latest && load())

  async function load() {
    const id = ++latest
    content.started()
    const reply = await request()
    if (id !== latest) return
    if (reply.ok) data.value = reply.data
    // A refusal is an answer too: there is nothing to show.
    isLost = !reply.ok && reply.reason === 'offline'
    content.ended(isLost && (!main || main.data !== undefined))
  }
  if (main) watch(() => main.data !== undefined, isThere => isThere && isLost && load())

  return reactive({ data, load }) as BackgroundLoad<Data>
}
