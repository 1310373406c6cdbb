/*
 * Checks when `useBusy` frees its control: on the timeout, and not through a task that has been
 * replaced. The fake clock is moved up to the limit of 15 s.
 */
import { expect, it, vi } from 'vitest'
import { confirm, dialogs } from '@/kit/dialog'
import { useBusy } from './use-busy'

it('frees its control after 15 s; the late task still ends, without freeing a newer one', async () => {
  const { busy, run } = useBusy()
  let finish = (_: string) => {}
  const late = run(() => new Promise<string>((resolve) => { finish = resolve }))
  expect(await run(async () => 'second tap')).toBeUndefined()
  await vi.advanceTimersByTimeAsync(15_000)
  expect(busy.value).toBe(false)

  void run(() => new Promise(() => {}))
  finish('late')
  // The late task still returns its value, but the control now belongs to the newer task and stays
  // busy.
  expect([await late, busy.value]).toEqual(['late', true])
})

it('does not count the time spent in a dialog', async () => {
  const { busy, run } = useBusy()
  void run(() => confirm('确定删除？').then(() => new Promise(() => {})))
  // The open dialog holds the timer back for this minute; the full 15 s start with the answer.
  await vi.advanceTimersByTimeAsync(60_000)
  dialogs.value[0].answer(true)
  await vi.advanceTimersByTimeAsync(14_999)
  expect(busy.value).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(busy.value).toBe(false)
})
