import { expect, it } from 'vitest'
import { openApp } from './open-app'

it('loads the home page without layout shift, and scrolls the goods list once its tabs are docked', async () => {
  const { page: { tab, waitForText, tap } } = await openApp()
  await waitForText(/^热销指数/)
  const layoutShift = await tab.evaluate(() => new Promise<number>((resolve) => {
    let sum = 0
    new PerformanceObserver(list => list.getEntries().forEach((entry) => { sum += (entry as PerformanceEntry & { value: number }).value })).observe({ type: 'layout-shift', buffered: true })
    setTimeout(() => resolve(sum), 500)
  }))
  expect(layoutShift).toBeLessThan(0.01)

  const scrollTops = () => tab.evaluate(() => ['.top > .scroller', '.list'].map(box => document.querySelector(box)!.scrollTop))
  const wheel = async (by: number) => {
    await tab.mouse.move(195, 700)
    await tab.mouse.wheel(0, by)
  }
  await wheel(200)
  await expect.poll(scrollTops).toEqual([200, 0])
  await wheel(2000)
  await expect.poll(async () => (await scrollTops())[0]).toBeGreaterThan(350)
  expect((await scrollTops())[1]).toBe(0)
  await tab.locator('.docked').first().waitFor()
  await wheel(3000)
  await expect.poll(async () => (await scrollTops())[1]).toBeGreaterThan(700)
  await tap('回到顶部')
  await expect.poll(scrollTops).toEqual([0, 0])
})
