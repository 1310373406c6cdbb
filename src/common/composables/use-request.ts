import { onScopeDispose, ref } from 'vue'
import { REQUEST_TIMEOUT, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'

/** `slow`: still pending, but the shopper may retry. `idle`: a list has more pages. `ended`: everything is loaded. */
export type RequestState = 'loading' | 'slow' | 'idle' | 'ended' | 'failed'

export type Refusal = Extract<Reply<unknown>, { reason: 'refused' }>

/** An `onRefused` that shows the server's text in a toast. */
export const toastRefusal = (ms?: number) => ({ msg }: Refusal) => toast(msg, { ms })

/** The state of one replaceable request. The base of `useLoad` and `usePagedList`. */
export function useRequest(onRefused?: (refusal: Refusal) => void) {
  const state = ref<RequestState>('loading')
  /** The server's text after a refusal; empty after a network failure. */
  const error = ref('')
  let latest = 0
  let slowTimer: ReturnType<typeof setTimeout> | undefined

  /** Ignores the reply to the pending request. */
  function cancel() {
    latest++
    clearTimeout(slowTimer)
  }

  /** Replaces the pending request. `onData` runs on success and sets the next state. */
  async function send<Data>(request: () => Promise<Reply<Data>>, onData: (data: Data) => void) {
    cancel()
    const id = latest
    state.value = 'loading'
    error.value = ''
    slowTimer = setTimeout(() => { state.value = 'slow' }, REQUEST_TIMEOUT)
    const reply = await request()
    if (id !== latest) return
    clearTimeout(slowTimer)
    if (reply.ok) return onData(reply.data)
    state.value = 'failed'
    error.value = reply.msg
    if (reply.reason === 'refused') onRefused?.(reply)
  }

  onScopeDispose(cancel)
  return { state, error, send, cancel }
}
