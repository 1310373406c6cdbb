import { expect, it } from 'vitest'
import { openApp } from './open-app'

it('fills the home page without a jump, and scrolls its goods once the tabs have arrived at the top', async () => {
  const { page: { tab, waitForText, tap } } = await openApp()
  await waitForText(/^热销指数/)
  const jumps = await tab.evaluate(() => new Promise<number>((resolve) => {
    let sum = 0
    new PerformanceObserver(list => list.getEntries().forEach((entry) => { sum += (entry as PerformanceEntry & { value: number }).value })).observe({ type: 'layout-shift', buffered: true })
    setTimeout(() => resolve(sum), 500)
  }))
  expect(jumps).toBeLessThan(0.01)

  const places = () => tab.evaluate(() => ['.top > .scroller', '.list'].map(box => document.querySelector(box)!.scrollTop))
  const wheel = async (by: number) => {
    await tab.mouse.move(195, 700)
    await tab.mouse.wheel(0, by)
  }
  await wheel(200)
  await expect.poll(places).toEqual([200, 0])
  await wheel(2000)
  await expect.poll(async () => (await places())[0]).toBeGreaterThan(350)
  expect((await places())[1]).toBe(0)
  await tab.locator('.docked').first().waitFor()
  await wheel(3000)
  await expect.poll(async () => (await places())[1]).toBeGreaterThan(700)
  await tap('回到顶部')
  await expect.poll(places).toEqual([0, 0])
})
