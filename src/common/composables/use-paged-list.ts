import type { Ref } from 'vue'
import { computed, reactive, shallowRef } from 'vue'
import type { Call, Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { Endpoint } from '@/shell/endpoint'
import type { ListState } from './use-request'
import { useRequest } from './use-request'

interface Paging { page: number, limit?: number }

export interface PagedListOptions<Row, Data, Params> {
  limit?: number
  /** What the request carries besides page and limit; read anew for each page. */
  params?: () => Omit<Params, 'page' | 'limit'>
  /** Where the rows stand in the reply, if it is not the rows themselves. */
  rows?: (data: Data) => Row[]
  /** Whether nothing comes after this page; else a page that is not full is the last one. */
  last?: (rows: Row[], data: Data) => boolean
  /** False: the page starts the list itself, with `restart`. */
  start?: boolean
  via?: Call
  /** The first page comes with another answer; once it has, a restart asks like every other page. */
  first?: () => Promise<Reply<Data>>
}

/**
 * A list that grows page by page. A page counts only once its rows are there: a failed one is asked for again,
 * one request is in flight at a time, and answers to a list that was restarted meanwhile are dropped.
 */
export function usePagedList<Data, Params extends Paging, Row = Data extends (infer One)[] ? One : unknown>(endpoint: Endpoint<Data, Params>, options: PagedListOptions<Row, Data, Params> = {}) {
  const { limit = 10, params, start = true, via = call } = options
  const rowsOf = options.rows ?? (data => data as unknown as Row[])
  const isLast = options.last ?? (rows => rows.length < limit)

  const rows = shallowRef([]) as Ref<Row[]>
  const { state, ask, drop } = useRequest('idle')
  let page = 1
  let first = options.first

  async function load() {
    const answer = await ask(first ?? (() => via(endpoint, ...[{ ...params?.(), page, limit }] as never)))
    if (!answer) return
    first = undefined
    const found = answer.data && rowsOf(answer.data)
    const more = Array.isArray(found) ? found : []
    rows.value = page === 1 ? more : [...rows.value, ...more]
    page++
    state.value = isLast(more, answer.data) ? 'ended' : 'idle'
  }

  /** At the end of the screen: the next page, unless there is none or one is on its way. One that failed is asked for again; the first waits for `retry`. */
  const more = () => { if (state.value === 'idle' || (state.value === 'failed' && page > 1)) void load() }
  const retry = () => { if (state.value === 'failed' || state.value === 'slow') void load() }
  /** Back to before the first page. The old rows stay until new ones are there, unless they belong to something else (another tab, a filter). */
  function reset({ clear = true } = {}) {
    drop()
    page = 1
    state.value = 'idle'
    if (clear) rows.value = []
  }
  function restart(options?: { clear?: boolean }) {
    reset(options)
    return load()
  }

  if (start) void load()

  return reactive({ rows, state, more, retry, reset, restart, isEmpty: computed(() => state.value === 'ended' && !rows.value.length) })
}

export interface PagedList { state: ListState, retry: () => void, isEmpty: boolean }
