import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import type { Reply } from '@/shell/api'
import type { ListState } from './paged-list'

const SLOW = 15_000

/**
 * What a page shows that comes in one piece. It starts by itself, or with `load` where the page says when; `ListEnd` says how it goes and offers another try.
 * What was there stays while it is loaded again, and the answer to an older question is dropped.
 */
export function useLoad<Data>(ask: () => Promise<Reply<Data>>, { start = true } = {}) {
  const data = shallowRef<Data>()
  const state = ref<ListState>('loading')
  let round = 0
  let slow: ReturnType<typeof setTimeout> | undefined

  async function load() {
    const mine = ++round
    state.value = 'loading'
    clearTimeout(slow)
    slow = setTimeout(() => { state.value = 'slow' }, SLOW)
    const reply = await ask()
    if (mine !== round) return
    clearTimeout(slow)
    if (reply.ok) data.value = reply.data
    state.value = reply.ok ? 'ended' : 'failed'
  }

  onScopeDispose(() => { round++; clearTimeout(slow) })
  if (start) void load()

  const isEmpty = computed(() => state.value === 'ended' && (Array.isArray(data.value) ? !data.value.length : !data.value))
  return reactive({ data, state, isEmpty, load, retry: load })
}
