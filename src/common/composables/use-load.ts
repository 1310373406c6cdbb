import { computed, reactive, shallowRef } from 'vue'
import type { Reply } from '@/shell/api'
import { useRequest } from './use-request'

/**
 * What a page shows that comes in one piece. It starts by itself, or with `load` where the page says when; `ListEnd` says how it goes and offers another try.
 * What was there stays while it is loaded again, and the answer to an older question is dropped.
 */
export function useLoad<Data>(question: () => Promise<Reply<Data>>, { start = true } = {}) {
  const data = shallowRef<Data>()
  const { state, ask } = useRequest('loading')

  async function load() {
    const answer = await ask(question)
    if (!answer) return
    data.value = answer.data
    state.value = 'ended'
  }
  if (start) void load()

  const isEmpty = computed(() => state.value === 'ended' && (Array.isArray(data.value) ? !data.value.length : !data.value))
  return reactive({ data, state, isEmpty, load, retry: load })
}
