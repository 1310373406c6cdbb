import { computed, reactive, shallowRef } from 'vue'
import type { Reply } from '@/shell/api'
import type { Refusal, RequestState, Steps } from './use-request'
import { useRequest } from './use-request'

export interface Load<Data> {
  /** Undefined until the first reply. Kept while reloading. */
  data: Data | undefined
  state: RequestState
  error: string
  /** The reply was an empty list or no record. */
  isEmpty: boolean
  load: () => Promise<void>
}

export interface LoadOptions {
  /** False: nothing is requested before the first `load()`, for example in `onShow`. */
  immediate?: boolean
  /** False: not repeated after a mutation, because it fills a form, changes something itself, or is the same for everyone. */
  reloads?: boolean
  onRefused?: (refusal: Refusal) => void
}

/** Data that comes in one request; show it with `LoadState`. A newer `load()` replaces a pending one. It reloads by itself, see `useReload`. */
export function useLoad<Data>(request: (steps: Steps) => Promise<Reply<Data>>, { immediate = true, reloads = true, onRefused }: LoadOptions = {}): Load<Data> {
  const data = shallowRef<Data>()
  const hasContent = () => Array.isArray(data.value) ? data.value.length > 0 : data.value !== undefined
  const { state, shownState, error, send } = useRequest({ onRefused, reload: reloads ? load : undefined, hasContent })

  function load() {
    return send(request, (reply) => {
      data.value = reply
      state.value = 'ended'
    })
  }
  if (immediate) void load()

  const isEmpty = computed(() => shownState.value === 'ended' && (Array.isArray(data.value) ? !data.value.length : !data.value))
  return reactive({ data, state, error, isEmpty, load }) as Load<Data>
}
