import { computed, onScopeDispose, ref } from 'vue'
import { REQUEST_TIMEOUT, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { isEndedBySignIn, quietly } from '@/shell/api'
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

/** For a request that takes several steps. */
export interface Steps {
  /** False once a newer request has replaced this one. */
  isLatest: () => boolean
  /** Takes a further step, without a toast if nobody asked for the first. */
  next: <Result>(step: () => Result) => Result
}

/** The state of one replaceable request. The base of `useLoad` and `usePagedList`. */
export function useRequest({ onRefused, reload, hasContent }: RequestOptions = {}) {
  const state = ref<RequestState>('loading')
  /** Set during a reload that nobody asked for, and after its failure, as long as there is something to show. */
  const stateBefore = ref<RequestState>()
  /** The server's text after a refusal; empty after a network failure. */
  const error = ref('')
  /** The state to show: a reload that nobody asked for leaves it alone. */
  const shownState = computed(() => stateBefore.value ?? state.value)
  let latest = 0
  let slowTimer: ReturnType<typeof setTimeout> | undefined
  const content = reload && useReload(() => latest && reload())

  /** Ignores the reply to the pending request. */
  function cancel() {
    latest++
    clearTimeout(slowTimer)
  }

  /** Replaces the pending request. `onData` runs on success and sets the next state. With `isPart` the rest of the content stays. */
  async function send<Data>(request: (steps: Steps) => Promise<Reply<Data>>, onData: (data: Data) => void, { isPart = false } = {}): Promise<void> {
    cancel()
    const id = latest
    const isUnasked = content?.isRunning() ?? false
    const fail = (how: 'slow' | 'failed') => {
      state.value = how
      if (!hasContent?.()) stateBefore.value = undefined
      if (!isPart) content?.ended(Boolean(hasContent?.()))
    }
    stateBefore.value = isUnasked && (shownState.value === 'idle' || shownState.value === 'ended') ? shownState.value : undefined
    state.value = 'loading'
    error.value = ''
    if (!isPart) content?.started()
    slowTimer = setTimeout(fail, REQUEST_TIMEOUT, 'slow')
    const reply = await request({ isLatest: () => id === latest, next: step => isUnasked ? quietly(step) : step() })
    if (id !== latest) return
    clearTimeout(slowTimer)
    if (isEndedBySignIn(reply)) return send(request, onData, { isPart })
    if (reply.ok) {
      if (!isPart) content?.ended(false)
      onData(reply.data)
      stateBefore.value = undefined
      return
    }
    fail('failed')
    error.value = reply.msg
    // What is on screen was allowed, so a reload that nobody asked for closes no page and shows no toast.
    if (reply.reason === 'refused' && !(isUnasked && hasContent?.())) onRefused?.(reply)
  }

  /** Shows the real state again: the shopper waits now for the reload that nobody had asked for. */
  function reveal() { stateBefore.value = undefined }

  onScopeDispose(cancel)
  return { state, shownState, error, send, cancel, reveal }
}
