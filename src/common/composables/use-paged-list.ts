import { computed, reactive, ref, shallowRef, toValue } from 'vue'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { Endpoint } from '@/shell/endpoint'
import { sentLength } from '@/shell/schema'
import type { PagedListOptions, Size } from './paged-list-options'
import type { RequestState } from './use-request'
import { useRequest } from './use-request'
import { useRows } from './use-rows'
import { useTimers } from './use-timers'

type Which<Row> = Row | ((row: Row) => boolean)

export interface PagedList<Row = unknown, Data = unknown> {
  rows: readonly Row[]
  /** A render key for each row. Ids won't do: the server may repeat a row. */
  keys: readonly number[]
  /** Counts how often the rows were read anew. Those that scrolling adds belong to the same reading. */
  reading: number
  /** The latest reply, for its other fields: a total, a banner. Undefined once a restart has failed. */
  data: Data | undefined
  /** A reload that nobody asked for leaves it alone. */
  state: RequestState
  error: string
  isEmpty: boolean
  /** Loads the first page, unless that has been done. */
  start: () => void
  /** Clears the rows and loads the first page: after a change of tab, filter or search. */
  restart: () => Promise<void>
  /** Loads the first page again and keeps the old rows until it arrives. */
  refresh: () => Promise<void>
  /** Loads all pages that are on screen again, so the list keeps its place. The old rows stay until then. Starts a new list too, so it suits `onShow`. */
  reload: () => Promise<void>
  /** Back to the state before `start`. */
  reset: () => void
  more: () => void
  retry: () => void
  update: (which: Which<Row>, changes: Partial<Row>) => void
  /** With `idOf`: the rows stay, but may have left the server's list. The next page starts earlier, so none is skipped. */
  mayHaveLeft: (which: Which<Row>) => void
  /** Call it once the server has deleted the rows: the next page is requested from their place, so none is skipped. */
  remove: (which: Which<Row>) => void
}

/**
 * A list that grows page by page; show it with `PagedList`. One request is pending at a time,
 * a failed page is requested again, and replies from before a restart are ignored.
 */
export function usePagedList<Data, Params extends { page?: number }, Row = Data extends (infer Item)[] ? Item : never>(
  endpoint: Endpoint<Data, Params>,
  options: PagedListOptions<Data, Params, Row>,
): PagedList<Row, Data> {
  const { size, limit, params } = options as { size?: Size, limit?: Size, params?: () => object }
  const { rows: rowsOf = (data: Data) => data as Row[], isLast, immediate = true, via = call, delay, idOf } = options

  const { entries, replace, append, remove: removeRows } = useRows(idOf)
  const data = shallowRef<Data>()
  const { state, shownState, error, send, cancel, reveal } = useRequest({
    onRefused: options.onRefused,
    reload: endpoint.shared ? undefined : reload,
    hasContent: () => entries.value.length > 0,
  })
  let first = options.first
  /** Undefined until the list has started. */
  let filters: object | undefined
  /** How many of the server's rows have been loaded and still exist. */
  let offset = 0
  /** The last page that was loaded, also if rows were removed since. */
  let lastPage = 0
  let pageSize = toValue(size ?? limit!)
  const reading = ref(0)
  /** The latest request is a reload. */
  let isReload = false
  const timers = useTimers()

  const request = (page: number) => via(endpoint, ...[{ ...filters, page, [size ? 'size' : 'limit']: pageSize }] as never)
  const isLastPage = (reply: Data, page: number, found: Row[]) => !sentLength(found) || (isLast ? isLast(reply, page) : sentLength(found) < pageSize)
  const foundIn = (reply: Data) => (reply && rowsOf(reply)) || []

  function finish(reply: Data, page: number, isEnd = false) {
    data.value = reply
    first = undefined
    offset = page * pageSize
    lastPage = Math.max(lastPage, page)
    state.value = isEnd || isLastPage(reply, page, foundIn(reply)) ? 'ended' : 'idle'
  }

  function showAnew(replies: Data[]) {
    reading.value++
    lastPage = 0
    replace(replies.flatMap(foundIn))
    finish(replies[replies.length - 1], replies.length)
  }

  function showNext(reply: Data, page: number) {
    const found = foundIn(reply)
    // After a removal the page begins with rows that are on screen already. Unreadable ones may be among those.
    const repeated = idOf ? 0 : Math.max(0, offset % pageSize - (sentLength(found) - found.length))
    const isNew = append(found.slice(repeated))
    // A server that repeats its last page would be asked without end.
    finish(reply, page, Boolean(idOf && found.length && !isNew && page > lastPage))
  }

  function load() {
    isReload = false
    timers.clear()
    const page = Math.floor(offset / pageSize) + 1
    const isPart = offset > 0
    const delayed = () => new Promise<void>(resolve => timers.after(delay!, resolve)).then(() => request(page))
    return send(first ?? (delay && isPart ? delayed : () => request(page)), reply => isPart ? showNext(reply, page) : showAnew([reply]), { isPart })
  }

  async function reload() {
    if (!filters) return
    if (!offset) return load()
    isReload = true
    timers.clear()
    const pages = Math.ceil(offset / pageSize)
    await send(async (steps): Promise<Reply<Data[]>> => {
      const replies: Data[] = []
      for (let page = 1; page <= pages && steps.isLatest(); page++) {
        const reply = await steps.next(() => request(page))
        if (!reply.ok) return reply
        replies.push(reply.data)
        if (isLastPage(reply.data, page, foundIn(reply.data))) break
      }
      return { ok: true, data: replies, msg: '' }
    }, showAnew)
  }

  function refresh() {
    filters = { ...params?.() }
    pageSize = toValue(size ?? limit!)
    offset = 0
    if (options.initial) {
      replace(options.initial)
      offset = pageSize
    }
    return load()
  }

  function reset() {
    cancel()
    timers.clear()
    filters = undefined
    entries.value = []
    state.value = 'loading'
    reveal()
  }

  const matches = (which: Which<Row>, row: Row) => typeof which === 'function' ? (which as (row: Row) => boolean)(row) : which === row

  function update(which: Which<Row>, changes: Partial<Row>) {
    const changed = entries.value.map(({ row }) => row).filter(row => matches(which, row))
    for (const row of changed) Object.assign(row as object, changes)
    mayHaveLeft(row => changed.includes(row))
  }

  function mayHaveLeft(which: Which<Row>) {
    const rows = entries.value.filter(({ row }) => matches(which, row)).length
    if (idOf) stepBack(rows)
  }

  function remove(which: Which<Row>) {
    const before = entries.value.length
    removeRows(row => matches(which, row))
    stepBack(before - entries.value.length)
  }

  function stepBack(rows: number) {
    if (!rows) return
    // An offset of 0 starts afresh, which would bring back removed rows that the server still lists.
    offset = Math.max(idOf && offset ? 1 : 0, offset - rows)
    // A pending page may have been cut before or after the deletion. A reload sees to that itself.
    if (filters && !isReload && (state.value === 'loading' || state.value === 'slow')) void load()
  }

  if (immediate) void refresh()

  const list = reactive({
    rows: computed(() => entries.value.map(({ row }) => row)),
    keys: computed(() => entries.value.map(({ key }) => key)),
    reading,
    data: computed(() => !entries.value.length && (state.value === 'failed' || state.value === 'slow') ? undefined : data.value),
    state: shownState,
    error,
    isEmpty: computed(() => shownState.value === 'ended' && !entries.value.length),
    start() { if (!filters) void refresh() },
    restart() {
      reset()
      return refresh()
    },
    refresh,
    reload: () => filters ? reload() : refresh(),
    reset,
    more() {
      if (shownState.value !== 'idle' && !(shownState.value === 'failed' && offset)) return
      if (state.value === 'loading') reveal()
      else void load()
    },
    retry() { if (shownState.value === 'failed' || shownState.value === 'slow') void (isReload ? reload() : load()) },
    update,
    mayHaveLeft,
    remove,
  })
  return list as PagedList<Row, Data>
}
