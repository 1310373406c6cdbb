/*
 * Shows two of three winners at a time and compares the visible rows before and after the ticker
 * has moved. Rows out of view are told apart by `aria-hidden`.
 */
import { expect, it } from 'vitest'
import { h } from 'vue'
import { openComponent } from '@/testing/mount'
import { sampleWinners } from '../utils/winners'
import WinnerTicker from './WinnerTicker.vue'

it('moves on by one row, wraps around and marks the samples', async () => {
  const winners = [...sampleWinners(['甲', '乙']), { name: '林*', phone: '138****8000', prize: '丙' }]
  const { page } = await openComponent(() => h(WinnerTicker, { winners, rows: 2 }))
  const inView = () => [...page.element().querySelectorAll('li[aria-hidden=false]')].map(row => row.textContent)
  expect(inView()).toEqual(['张三示例10000000001甲', '李四示例10000000002乙'])
  await page.wait(6000)
  // The view now starts at the third winner, so its second row wraps around to the first. The real
  // winner carries no 示例 mark.
  expect(inView()).toEqual(['林*138****8000丙', '张三示例10000000001甲'])
})
