import { onScopeDispose, ref } from 'vue'
import { REQUEST_TIMEOUT, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { useReload } from './use-reload'

/** `slow`: still pending, but the shopper may retry. `idle`: a list has more pages. `ended`: everything is loaded. */
export type RequestState = 'loading' | 'slow' | 'idle' | 'ended' | 'failed'

export type Refusal = Extract<Reply<unknown>, { reason: 'refused' }>

/** An `onRefused` that shows the server's text in a toast. */
export const toastRefusal = (ms?: number) => ({ msg }: Refusal) => toast(msg, { ms })

interface RequestOptions {
  onRefused?: (refusal: Refusal) => void
  /** Requests the whole content again, once it may have changed. By default it is never read again by itself. */
  reload?: () => unknown
  /** Content from an earlier reply is on screen. */
  hasContent?: () => boolean
}

/** The state of one replaceable request. The base of `useLoad` and `usePagedList`. */
export function useRequest({ onRefused, reload, hasContent }: RequestOptions = {}) {
  const state = ref<RequestState>('loading')
  /** The server's text after a refusal; empty after a network failure. */
  const error = ref('')
  let latest = 0
  let slowTimer: ReturnType<typeof setTimeout> | undefined
  const content = reload && useReload(() => latest && reload())

  /** Ignores the reply to the pending request. */
  function cancel() {
    latest++
    clearTimeout(slowTimer)
  }

  /** Replaces the pending request. `onData` runs on success and sets the next state. With `isPart` the rest of the content stays. */
  async function send<Data>(request: () => Promise<Reply<Data>>, onData: (data: Data) => void, { isPart = false } = {}) {
    cancel()
    const id = latest
    const isUnasked = content?.isRunning()
    const fail = (how: 'slow' | 'failed') => {
      state.value = how
      if (!isPart) content?.ended(Boolean(hasContent?.()))
    }
    state.value = 'loading'
    error.value = ''
    if (!isPart) content?.started()
    slowTimer = setTimeout(fail, REQUEST_TIMEOUT, 'slow')
    const reply = await request()
    if (id !== latest) return
    clearTimeout(slowTimer)
    if (reply.ok) {
      if (!isPart) content?.ended(false)
      return onData(reply.data)
    }
    fail('failed')
    error.value = reply.msg
    // What is on screen was allowed, so a reload that nobody asked for closes no page and shows no toast.
    if (reply.reason === 'refused' && !(isUnasked && hasContent?.())) onRefused?.(reply)
  }

  onScopeDispose(cancel)
  return { state, error, send, cancel }
}
