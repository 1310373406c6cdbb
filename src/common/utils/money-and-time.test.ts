/*
 * Pins down the number handling behind prices and countdowns: what counts as zero, where digits
 * are rounded or cut, and that dates follow China's time.
 */
import { describe, expect, it, vi } from 'vitest'
import { md5Hex } from './md5'
import { accAdd, accSub, splitPrice, sum } from './money'
import { endOfToday, formatDate, getTime, timeLeft } from './time'

describe('amounts', () => {
  // Thousands separators are ignored, and a price range counts by its first price: 1253 +
  // 1000000.5 = 1001253.5. Empty text and null count as 0.
  it.each([
    [0.1, 0.2, 0.3],
    ['9.95', 0.05, 10],
    [4.35, 0.01, 4.36],
    ['12.50', 3, 15.5],
    ['1,253.00', '1,000,000.50-2,000,000.00', 1_001_253.5],
    ['', null, 0],
  ])('%s and %s make %s', (a, b, total) => expect(accAdd(a, b)).toBe(total))

  it('are subtracted, summed and split without losing a cent', () => {
    expect(accSub(10, '0.25')).toBe(9.75)
    // The sum is in cents: 10 + 20 + 129900, with 0 for the text that is no number.
    expect(sum(['0.10', 0.2, '1299', 'x'])).toBe(129_930)
    expect([1299, '12.5', '99.00-129.00', null].map(amount => splitPrice(amount))).toEqual([['1299', '.00'], ['12', '.50'], ['99.00-129.00', ''], ['', '']])
  })

  // The bar separates the whole part from the fraction. For 9.999, "padded" rounds up to 10.00,
  // "sent" keeps the digits, "short" cuts them to .99 and "plain" doesn't split.
  it.each([
    ['padded', '12|.00 12|.50 12|.50 10|.00'],
    ['sent', '12|.00 12|.5 12|.50 9|.999'],
    ['short', '12| 12|.5 12|.50 9|.99'],
    ['plain', '12| 12.5| 12.50| 9.999|'],
  ] as const)('are split in the %s format', (format, parts) => {
    expect([12, 12.5, '12.50', 9.999].map(amount => splitPrice(amount, format).join('|')).join(' ')).toBe(parts)
  })
})

describe('times', () => {
  // Part seconds are dropped and a negative time gives zeros. Hours run past 24 without carrying
  // into the field before them, which stays 00.
  it.each([
    [999, '00:00:00'],
    [1000, '00:00:01'],
    [3_599_999, '00:59:59'],
    [360_005_000, '100:00:05'],
    [-125_000, '00:00:00'],
  ])('%i ms are %s', (ms, text) => expect(Object.values(timeLeft(ms)).join(':')).toBe(`00:${text}`))

  it('are formatted alike from a number or a string, and as "" when absent', () => {
    expect([1_780_279_200, '1780279200.9'].map(getTime)).toEqual(['2026-06-01 10:00:00', '2026-06-01 10:00:00'])
    expect([undefined, null, '', 'x'].map(getTime)).toEqual(['', '', '', ''])
  })

  it('follow a pattern, padded or not', () => {
    const seconds = Date.parse('2026-01-05T08:03:09+08:00') / 1000
    expect(['YYYY.M.D', 'MM-DD', 'M月D日 H:m', 'HH:mm:ss'].map(pattern => formatDate(seconds, pattern))).toEqual(['2026.1.5', '01-05', '1月5日 8:3', '08:03:09'])
  })

  // The first two times still fall on the previous day in UTC, so a day reckoned in UTC would end
  // too early.
  it.each(['00:00:00', '07:59:59', '23:59:59'])('end today at midnight in China, at %s', (time) => {
    vi.setSystemTime(`2026-06-01T${time}+08:00`)
    expect(endOfToday()).toBe(Date.parse('2026-06-01T23:59:59.999+08:00'))
  })
})

it('hashes the UTF-8 bytes of a text', () => {
  expect(md5Hex('密码')).toBe('a8105204604a0b11e916f3879aae3b0b')
})
