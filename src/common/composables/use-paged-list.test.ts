import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { Call, Reply } from '@/shell/api'
import { get } from '@/shell/endpoint'
import { usePagedList } from './use-paged-list'

/** A shop whose answers come when the test says so. */
function slowList() {
  const asked: { page: number, answer: (reply: Partial<Reply<string[]>>) => Promise<void> }[] = []
  const via = ((_: unknown, params: { page: number }) => new Promise((resolve) => {
    asked.push({ page: params.page, answer: async (reply) => { resolve(reply); await vi.advanceTimersByTimeAsync(0) } })
  })) as unknown as Call
  const scope = effectScope()
  return { asked, scope, list: scope.run(() => usePagedList(get<string[], { page: number, limit: number }>('/list'), { limit: 2, via }))! }
}
const ok = (...data: string[]) => ({ ok: true, data, msg: '' }) as const
const lost = { ok: false, reason: 'offline', msg: '' } as const

it('asks for one page at a time, and again for one that failed', async () => {
  const { asked, list } = slowList()
  list.more()
  await asked[0].answer(ok('a', 'b'))
  list.more()
  list.more()
  await asked[1].answer(lost)
  expect(list).toMatchObject({ rows: ['a', 'b'], state: 'failed' })
  list.more()
  await asked[2].answer(ok('c'))
  list.more()
  expect(asked.map(({ page }) => page)).toEqual([1, 2, 2])
  expect(list).toMatchObject({ rows: ['a', 'b', 'c'], state: 'ended', isEmpty: false })
})

it('drops the late answer to a list that was started anew', async () => {
  const { asked, list } = slowList()
  void list.restart()
  await asked[1].answer(ok('new', 'two'))
  await asked[0].answer(ok('old'))
  expect(list).toMatchObject({ rows: ['new', 'two'], state: 'idle' })
})

it('offers to try again when the shop takes long, still takes the late answer, and leaves nothing running', async () => {
  const { asked, list, scope } = slowList()
  await vi.advanceTimersByTimeAsync(15_000)
  expect(list.state).toBe('slow')
  await asked[0].answer({ ok: true, data: { message: 'odd' } as unknown as string[], msg: '' })
  expect(list).toMatchObject({ rows: [], isEmpty: true })
  void list.restart()
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})
