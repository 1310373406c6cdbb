/*
 * Drives `usePagedList` with pages of 3 against an array that acts as the server. Each call to
 * `via` is recorded and stays pending until the test replies, so replies can come late, out of
 * order or as failures. Tests change `server.rows` or `server.word` between steps, then compare
 * rows, state and the pages requested. The list starts by itself, so its first request is already
 * pending when `setUp` returns.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { Call, Reply } from '@/shell/api'
import type { Endpoint } from '@/shell/endpoint'
import { usePagedList } from './use-paged-list'

interface Row { id: number, note?: string }
interface Params { page: number, size: number, word: string }
const endpoint = {} as Endpoint<Row[], Params>

/** A list over a server whose replies arrive when the test says so. */
function setUp(count: number, options: { delay?: number, idOf?: (row: Row) => number } = {}) {
  const server = { rows: Array.from({ length: count }, (_, i): Row => ({ id: i + 1 })), word: '' }
  const requests: { params: Params, reply: (failure?: Reply<never>) => Promise<unknown> }[] = []
  const via = ((_: unknown, params: Params) => new Promise((resolve) => {
    // The page is cut when the request is sent, not when it is answered, so a late reply still
    // holds rows deleted in between.
    const data = server.rows.slice((params.page - 1) * params.size, params.page * params.size)
    requests.push({ params, reply: (failure) => { resolve(failure ?? { ok: true, data, msg: '' }); return vi.advanceTimersByTimeAsync(0) } })
  })) as unknown as Call
  const onRefused = vi.fn()
  const scope = effectScope()
  const list = scope.run(() => usePagedList(endpoint, { size: 3, params: () => ({ word: server.word }), via, onRefused, ...options }))!
  return { server, requests, list, scope, onRefused, ids: () => list.rows.map(row => row.id), reply: (failure?: Reply<never>) => requests[requests.length - 1].reply(failure) }
}

it('requests one page at a time with the filters of its start, and a failed page again', async () => {
  const { server, requests, list, ids, reply, onRefused } = setUp(4)
  list.more()
  await reply()
  // The filters were copied at the start, so page 2 must still go out with the old word.
  server.word = 'typed but not searched'
  list.more()
  list.more()
  await reply({ ok: false, reason: 'refused', code: 400, msg: '系统繁忙' })
  expect(list).toMatchObject({ state: 'failed', error: '系统繁忙' })
  expect(onRefused).toHaveBeenCalledOnce()
  // `more()` also repeats a failed page once rows are loaded: the offset is still 3, so it asks
  // for page 2 again.
  list.more()
  await reply()
  list.more()
  expect(requests.map(({ params }) => params)).toEqual([1, 2, 2].map(page => ({ page, size: 3, word: '' })))
  expect([ids(), list.state]).toEqual([[1, 2, 3, 4], 'ended'])
})

it('waits before a further page, and drops that wait at a restart', async () => {
  const { requests, list, reply } = setUp(9, { delay: 1000 })
  await reply()
  list.more()
  await vi.advanceTimersByTimeAsync(999)
  expect([requests.length, list.state]).toEqual([1, 'loading'])
  void list.restart()
  await reply()
  // If the first wait had survived the restart, it would add another page 2 to the requests.
  list.more()
  await vi.advanceTimersByTimeAsync(1000)
  expect(requests.map(({ params }) => params.page)).toEqual([1, 1, 2])
})

it.each([
  ['removed row that the server still lists', 'remove', false, [2, 3, 4, 5]],
  ['updated row that the server no longer lists', 'update', true, [1, 2, 3, 4, 5]],
] as const)('with ids, neither skips nor repeats after a %s', async (_, change, leaves, expected) => {
  const { server, list, ids, reply } = setUp(5, { idOf: row => row.id })
  await reply()
  if (leaves) server.rows.shift()
  // One row fewer takes the offset from 3 to 2, so the next request is page 1 again. In the update
  // case that page is 2, 3, 4 and brings row 4, which page 2, now only row 5, would miss.
  list[change](list.rows[0], {})
  while (list.state === 'idle') {
    list.more()
    await reply()
  }
  expect(ids()).toEqual(expected)
})

it('ignores a reply from before a restart', async () => {
  const { server, requests, list, ids } = setUp(3)
  server.rows = [{ id: 9 }]
  void list.restart()
  // The replies come in reverse order: the first request, with rows 1 to 3, is answered last and
  // must change nothing.
  await requests[1].reply()
  await requests[0].reply()
  expect(ids()).toEqual([9])
})

it.each([
  { removed: [2], isPending: false },
  { removed: [2], isPending: true },
  { removed: [1, 2, 4, 6], isPending: false },
  { removed: [1, 2, 3, 4, 5, 6], isPending: false },
])('neither skips nor repeats a row after a removal: %o', async ({ removed, isPending }) => {
  const { server, list, ids, reply } = setUp(11)
  await reply()
  list.more()
  await reply()
  // This page 3 is cut before the deletion, so `remove` has to replace it with a new request.
  if (isPending) list.more()
  server.rows = server.rows.filter(row => !removed.includes(row.id))
  // Removing row 2 takes the offset from 6 to 5: page 2 is read again as 5, 6, 7, and its first 5
  // % 3 = 2 rows are dropped as already on screen.
  list.remove(row => removed.includes(row.id))
  while (list.state !== 'ended') {
    list.more()
    await reply()
  }
  expect(ids()).toEqual(server.rows.map(row => row.id))
  expect(new Set(list.keys).size).toBe(list.rows.length)
})

it('reloads the pages on screen behind the old rows, and keeps those if one fails', async () => {
  const { server, requests, list, ids, reply } = setUp(7)
  await reply()
  list.more()
  await reply()
  server.rows = server.rows.slice(1)
  for (const failure of [{ ok: false, reason: 'offline', msg: '' }, undefined] as const) {
    void list.reload()
    await reply()
    expect(ids()).toEqual([1, 2, 3, 4, 5, 6])
    await reply(failure)
  }
  // The first load and both reloads take two pages each, which makes 6. The last page is full, so
  // the state is `idle` although the server has no more rows.
  expect([ids(), list.state, requests.length]).toEqual([[2, 3, 4, 5, 6, 7], 'idle', 6])
})

it('with ids, keeps each row\'s object and key when it is read again, with its new fields only', async () => {
  const { server, list, ids, reply } = setUp(3, { idOf: row => row.id })
  server.rows[2].note = 'old'
  await reply()
  const [, , third] = list.rows
  const [, , key] = list.keys
  server.rows = [{ id: 9, note: 'new' }, { id: 3 }]
  void list.reload()
  await reply()
  expect(ids()).toEqual([9, 3])
  expect(list.rows[1]).toBe(third)
  expect(third).toEqual({ id: 3 })
  // A new row needs an unused key, or Vue would take it for the row that had that key before.
  expect(list.keys).toEqual([expect.not.toBeOneOf([0, 1, 2]), key])
})

it('with ids, ends when the server repeats its last page', async () => {
  const { server, requests, list, reply } = setUp(6, { idOf: row => row.id })
  await reply()
  list.more()
  await reply()
  // Page 3 is now 4, 5, 6 again: a full page, which by its size alone would not count as the last.
  server.rows = [...server.rows, ...server.rows.slice(3)]
  list.more()
  await reply()
  expect([list.state, list.rows.length, requests.length]).toEqual(['ended', 6, 3])
})

it('ends a running reload at a restart', async () => {
  const { server, requests, list, reply } = setUp(7)
  await reply()
  list.more()
  await reply()
  void list.reload()
  server.word = 'searched'
  void list.restart()
  // The reload would go on to page 2 after this reply, but it is no longer the latest request.
  await requests[2].reply()
  await requests[3].reply()
  expect(requests.map(({ params }) => [params.page, params.word])).toEqual([[1, ''], [2, ''], [1, ''], [1, 'searched']])
})

it('offers a retry when the server is slow, still takes the late reply, and leaves no timer', async () => {
  const { list, scope, reply } = setUp(0)
  await vi.advanceTimersByTimeAsync(15_000)
  expect(list.state).toBe('slow')
  await reply()
  expect(list.isEmpty).toBe(true)
  void list.restart()
  // The restarted request is still pending here, so its timer for `slow` has to end with the
  // scope.
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})

// Checked by the compiler only.
export function mistakes(nested: Endpoint<{ data: Row[] }, { page: number, limit: number }>) {
  const params = () => ({ word: '' })
  // @ts-expect-error the endpoint wants `size`
  usePagedList(endpoint, { limit: 10, params })
  // @ts-expect-error the endpoint wants `limit`
  usePagedList(nested, { size: 10, rows: reply => reply.data })
  // @ts-expect-error the endpoint wants `word`
  usePagedList(endpoint, { size: 10 })
  // @ts-expect-error the rows are in `data.data`
  usePagedList(nested, { limit: 10 })
  // `id` is known here only because the row type is inferred from `rows`.
  return usePagedList(nested, { limit: 10, rows: reply => reply.data }).rows[0].id
}
