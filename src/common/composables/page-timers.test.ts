/*
 * Runs page-bound timers on a fake clock and pauses the page stack to imitate the background.
 * Polling, countdown and new day share one concern: a paused page does no work, and on its return
 * it goes by the clock instead of by missed ticks.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { pauseStack } from '@/kit/stack'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import Countdown from '../components/Countdown.vue'
import { useNewDay } from './use-new-day'
import { usePageInterval } from './use-page-interval'

it('polls one request at a time, survives one that hangs, and rests while paused or hidden', async () => {
  const ms = ref(1000)
  const poll = vi.fn(async () => {})
  await openComponent(defineComponent(() => { usePageInterval(poll, ms); return () => h('p') }))
  const pollsIn = async (time: number) => {
    // Lets a change of `ms` or of the pause take effect first, so that the count covers just the
    // time waited here.
    await page.settle()
    poll.mockClear()
    await page.wait(time)
    return poll.mock.calls.length
  }
  expect(await pollsIn(3000)).toBe(3)
  poll.mockReturnValueOnce(new Promise(() => {}))
  // The hanging request blocks further polls for these 15 s; after that, polling resumes although
  // it never settles.
  expect(await pollsIn(15_000)).toBe(1)
  expect(await pollsIn(2000)).toBe(2)
  ms.value = 0
  expect(await pollsIn(3000)).toBe(0)
  pauseStack(true)
  ms.value = 500
  // The new interval must not start a timer while the stack is paused.
  expect(await pollsIn(3000)).toBe(0)
  pauseStack(false)
  expect(await pollsIn(1000)).toBe(2)
})

it('counts down by the clock, and ends once, also when the time ran out in the background', async () => {
  const end = ref<number>()
  const onEnded = vi.fn()
  await openComponent(defineComponent(() => () => h(Countdown, { end: end.value, days: true, onEnded })))
  // Without an `end` the time is over from the start, which must not count as ending.
  await page.wait(5000)
  end.value = Date.now() + 25 * 3_600_000
  await page.settle()
  await page.wait(1000)
  // 25 hours less one second is one day and 00:59:59.
  expect(page.text()).toBe('01天00:59:59')
  pauseStack(true)
  // Jumps 30 hours ahead, beyond the end. The return must report it, and the 3 s after that must
  // not repeat it.
  vi.setSystemTime(Date.now() + 30 * 3_600_000)
  pauseStack(false)
  await page.wait(3000)
  expect(page.text()).toBe('00天00:00:00')
  expect(onEnded).toHaveBeenCalledOnce()
})

it('starts a new day a minute after midnight in China, or at the return after that', async () => {
  vi.setSystemTime('2026-06-01T23:59:30+08:00')
  const onNewDay = vi.fn()
  await openComponent(defineComponent(() => { const day = useNewDay(onNewDay); return () => h('p', day.value) }))
  // This reaches 00:00:55, still within the first minute of the new day; ten seconds more lead to
  // 00:01:05.
  await page.wait(85_000)
  expect([page.text(), onNewDay.mock.calls.length]).toEqual(['2026-06-01', 0])
  await page.wait(10_000)
  expect([page.text(), onNewDay.mock.calls.length]).toEqual(['2026-06-02', 1])
  pauseStack(true)
  // In UTC this is still 4 June, so the expected date holds only if the day is taken in China's
  // time. Several skipped days give one call.
  vi.setSystemTime('2026-06-05T07:00:00+08:00')
  pauseStack(false)
  await page.settle()
  expect([page.text(), onNewDay.mock.calls.length]).toEqual(['2026-06-05', 2])
})
