import { describe, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { useCountdown } from '../composables/use-countdown'
import { md5Hex } from './md5'
import { accAdd, accSub, splitPrice, sum } from './money'
import { getTime, timeLeft } from './time'

describe('amounts', () => {
  it.each([
    [0.1, 0.2, 0.3],
    ['9.95', 0.05, 10],
    [4.35, 0.01, 4.36],
    ['12.50', 3, 15.5],
    ['', null, 0],
  ])('%s and %s make %s', (a, b, total) => expect(accAdd(a, b)).toBe(total))

  it('are taken off, summed and split without losing a cent', () => {
    expect(accSub(10, '0.25')).toBe(9.75)
    expect(sum(['0.10', 0.2, '1299', 'x'])).toBe(129_930)
    expect([1299, '12.5', '99.00-129.00', null].map(splitPrice)).toEqual([['1299', '.00'], ['12', '.50'], ['99.00-129.00', ''], ['', '']])
  })
})

describe('times', () => {
  it.each([
    [999, '00:00:00'],
    [1000, '00:00:01'],
    [3_599_999, '00:59:59'],
    [360_005_000, '100:00:05'],
    [-125_000, '00:00:00'],
  ])('%i ms are %s', (ms, text) => expect(Object.values(timeLeft(ms)).join(':')).toBe(text))

  it('are written the same from a number or a text, and not at all when absent', () => {
    const text = getTime(1_780_279_200)
    expect(text).toMatch(/^2026-\d\d-\d\d \d\d:00:00$/)
    expect(getTime('1780279200.9')).toBe(text)
    expect([undefined, null, '', 'x'].map(getTime)).toEqual(['', '', '', ''])
  })

  it('run down by the clock, end once, and stop with their page', async () => {
    const scope = effectScope()
    const end = ref<number>()
    const ended = vi.fn()
    const count = scope.run(() => useCountdown(end, ended))!
    end.value = Date.now() + 90_000
    await vi.advanceTimersByTimeAsync(1000)
    expect(`${count.minute}:${count.second}`).toBe('01:29')
    // The phone slept past the end.
    vi.setSystemTime(Date.now() + 600_000)
    await vi.advanceTimersByTimeAsync(3000)
    expect(count).toMatchObject({ over: true, hour: '00', minute: '00', second: '00' })
    expect(ended).toHaveBeenCalledOnce()
    scope.stop()
    expect(vi.getTimerCount()).toBe(0)
  })
})

it('digests a text by its UTF-8 bytes', async () => {
  expect(await md5Hex('密码')).toBe('a8105204604a0b11e916f3879aae3b0b')
})
