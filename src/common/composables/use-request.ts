import { onScopeDispose, ref } from 'vue'
import { REQUEST_TIMEOUT } from '@/kit/toast'
import type { Reply } from '@/shell/api'

/** 'slow': still on its way, but the shopper may try again. */
export type ListState = 'loading' | 'slow' | 'idle' | 'ended' | 'failed'

/** What a page asks the shop for and shows: how far it is, and which answer still counts. */
export function useRequest(first: ListState) {
  const state = ref<ListState>(first)
  let round = 0
  let slow: ReturnType<typeof setTimeout> | undefined

  /** Answers that are still on their way come too late. */
  function drop() {
    round++
    clearTimeout(slow)
  }

  /** The answer, unless a newer question has overtaken it or there was none. What the state is then says who asked. */
  async function ask<Data>(question: () => Promise<Reply<Data>>): Promise<{ data: Data } | undefined> {
    drop()
    const mine = round
    state.value = 'loading'
    slow = setTimeout(() => { state.value = 'slow' }, REQUEST_TIMEOUT)
    const reply = await question()
    if (mine !== round) return undefined
    clearTimeout(slow)
    if (reply.ok) return reply
    state.value = 'failed'
  }

  onScopeDispose(drop)
  return { state, ask, drop }
}
