import { computed, reactive, shallowReactive, shallowRef, toValue } from 'vue'
import type { Call, Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { Endpoint } from '@/shell/endpoint'
import type { Id } from '@/shell/schema'
import { sentLength } from '@/shell/schema'
import type { Refusal, RequestState } from './use-request'
import { useRequest } from './use-request'
import { useTimers } from './use-timers'

type Which<Row> = Row | ((row: Row) => boolean)

export interface PagedList<Row = unknown, Data = unknown> {
  rows: readonly Row[]
  /** A render key for each row. Ids won't do: the server may repeat a row. */
  keys: readonly number[]
  /** The latest reply, for its other fields: a total, a banner. Undefined once a restart has failed. */
  data: Data | undefined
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

/** A function is read when the list (re)starts. */
type Size = number | (() => number)

/** The page size, under the name that the endpoint gives it. */
type SizeOption<Params> = 'size' extends keyof Params
  ? { size: Size, limit?: never }
  : 'limit' extends keyof Params ? { limit: Size, size?: never } : never

type Filters<Params> = Omit<Params, 'page' | 'limit' | 'size'>
/** The other parameters. Read when the list (re)starts, so all pages belong to the same search. */
type ParamsOption<Params> = Record<never, never> extends Filters<Params> ? { params?: () => Filters<Params> } : { params: () => Filters<Params> }

/** Where the rows are in the reply. Required unless the reply is the array itself. */
type RowsOption<Data, Row> = {
  rows?: (data: Data) => Row[]
  /** A first page that is at hand already, of any length: the list starts by requesting page 2. */
  initial?: NoInfer<Row>[]
} & ([Data] extends [unknown[]] ? unknown : { rows: unknown })

interface IdOption<Row> {
  /**
   * For rows that may or may not leave the server's list when they are updated or removed.
   * Both then load on from one row earlier, and rows that were shown before are left out.
   */
  idOf?: (row: Row) => Id
}

interface OtherOptions<Data> {
  /** By default a page that is not full is the last. */
  isLast?: (data: Data, page: number) => boolean
  /** False: nothing is requested before `start`, `restart` or `refresh`. */
  immediate?: boolean
  /** Milliseconds to wait before each further page. */
  delay?: number
  onRefused?: (refusal: Refusal) => void
  via?: Call
  /** Replaces the very first request, where the first page comes inside another reply. */
  first?: () => Promise<Reply<Data>>
}

/**
 * A list that grows page by page; show it with `PagedList`. One request is pending at a time,
 * a failed page is requested again, and replies from before a restart are ignored.
 */
export function usePagedList<Data, Params extends { page?: number }, Row = Data extends (infer Item)[] ? Item : never>(
  endpoint: Endpoint<Data, Params>,
  options: NoInfer<SizeOption<Params> & ParamsOption<Params> & OtherOptions<Data>> & RowsOption<NoInfer<Data>, Row> & NoInfer<IdOption<Row>>,
): PagedList<Row, Data> {
  const { size, limit, params } = options as { size?: Size, limit?: Size, params?: () => object }
  const { rows: rowsOf = (data: Data) => data as Row[], isLast, immediate = true, via = call, delay, idOf } = options

  const entries = shallowRef<{ key: number, row: Row }[]>([])
  const data = shallowRef<Data>()
  const { state, error, send, cancel } = useRequest({
    onRefused: options.onRefused,
    reload: endpoint.shared ? undefined : reload,
    hasContent: () => entries.value.length > 0,
  })
  let first = options.first
  /** Undefined until the list has started. */
  let filters: object | undefined
  /** How many of the server's rows have been loaded and still exist. */
  let offset = 0
  let pageSize = toValue(size ?? limit!)
  let nextKey = 0
  let isReloading = false
  const seen = new Set<string>()
  const timers = useTimers()

  function newRows(found: Row[]) {
    if (idOf) return found.filter(row => !seen.has(String(idOf(row))) && seen.add(String(idOf(row))))
    // After a removal the page begins with rows that are on screen already. Unreadable ones may be among those.
    return found.slice(Math.max(0, offset % pageSize - (sentLength(found) - found.length)))
  }

  const request = (page: number) => via(endpoint, ...[{ ...filters, page, [size ? 'size' : 'limit']: pageSize }] as never)
  const isLastPage = (reply: Data, page: number, found: Row[]) => !sentLength(found) || (isLast ? isLast(reply, page) : sentLength(found) < pageSize)
  const foundIn = (reply: Data) => (reply && rowsOf(reply)) || []

  function show(reply: Data, page: number) {
    const found = foundIn(reply)
    if (!offset) {
      nextKey = 0
      seen.clear()
    }
    const added = newRows(found).map(row => ({ key: nextKey++, row: typeof row === 'object' && row ? shallowReactive(row) : row }))
    entries.value = offset ? [...entries.value, ...added] : added
    data.value = reply
    first = undefined
    offset = page * pageSize
    state.value = isLastPage(reply, page, found) ? 'ended' : 'idle'
  }

  function load() {
    isReloading = false
    timers.clear()
    const page = Math.floor(offset / pageSize) + 1
    const delayed = () => new Promise<void>(resolve => timers.after(delay!, resolve)).then(() => request(page))
    return send(first ?? (delay && offset ? delayed : () => request(page)), reply => show(reply, page), { isPart: offset > 0 })
  }

  async function reload() {
    const pages = Math.ceil(offset / pageSize)
    if (!filters) return
    if (pages < 2) {
      offset = 0
      return load()
    }
    isReloading = true
    timers.clear()
    await send(async (): Promise<Reply<Data[]>> => {
      const replies: Data[] = []
      for (let page = 1; page <= pages; page++) {
        const reply = await request(page)
        if (!reply.ok) return reply
        replies.push(reply.data)
        if (isLastPage(reply.data, page, foundIn(reply.data))) break
      }
      return { ok: true, data: replies, msg: '' }
    }, (replies) => {
      offset = 0
      replies.forEach((reply, index) => show(reply, index + 1))
    })
  }

  function refresh() {
    filters = { ...params?.() }
    pageSize = toValue(size ?? limit!)
    offset = 0
    if (options.initial) {
      entries.value = options.initial.map(row => ({ key: nextKey++, row }))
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
  }

  const matches = (which: Which<Row>, row: Row) => typeof which === 'function' ? (which as (row: Row) => boolean)(row) : which === row

  function update(which: Which<Row>, changes: Partial<Row>) {
    const changed = entries.value.map(({ row }) => row).filter(row => matches(which, row))
    for (const row of changed) Object.assign(row as object, changes)
    mayHaveLeft(row => changed.includes(row))
  }

  function mayHaveLeft(which: Which<Row>) {
    const rows = entries.value.filter(({ row }) => matches(which, row)).length
    if (idOf && rows) stepBack(rows)
  }

  function remove(which: Which<Row>) {
    const before = entries.value.length
    entries.value = entries.value.filter(({ row }) => !matches(which, row))
    stepBack(before - entries.value.length)
  }

  function stepBack(rows: number) {
    // An offset of 0 starts afresh, which would bring back removed rows that the server still lists.
    offset = Math.max(idOf && offset ? 1 : 0, offset - rows)
    // A pending page may have been cut before or after the deletion.
    if (filters && (state.value === 'loading' || state.value === 'slow')) void (isReloading ? reload() : load())
  }

  if (immediate) void refresh()

  const list = reactive({
    rows: computed(() => entries.value.map(({ row }) => row)),
    keys: computed(() => entries.value.map(({ key }) => key)),
    data: computed(() => !entries.value.length && (state.value === 'failed' || state.value === 'slow') ? undefined : data.value),
    state,
    error,
    isEmpty: computed(() => state.value === 'ended' && !entries.value.length),
    start() { if (!filters) void refresh() },
    restart() {
      reset()
      return refresh()
    },
    refresh,
    reload: () => filters ? reload() : refresh(),
    reset,
    more() { if (state.value === 'idle' || (state.value === 'failed' && offset)) void load() },
    retry() { if (state.value === 'failed' || state.value === 'slow') void load() },
    update,
    mayHaveLeft,
    remove,
  })
  return list as PagedList<Row, Data>
}
