import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import decoration from '#demo/features/decoration'
import { openApp } from './open-app'

const layoutShift = (tab: Page) => tab.evaluate(() => new Promise<number>((resolve) => {
  let sum = 0
  new PerformanceObserver(list => list.getEntries().forEach((entry) => { sum += (entry as PerformanceEntry & { value: number }).value })).observe({ type: 'layout-shift', buffered: true })
  setTimeout(() => resolve(sum), 500)
}))

it('loads the home page without layout shift, and scrolls the goods list once its tabs are docked', async () => {
  const { page: { tab, waitForText, tap } } = await openApp('', { shop: shop => shop.use(decoration).usePlainHome() })
  await waitForText(/^热销指数/)
  expect(await layoutShift(tab)).toBeLessThan(0.01)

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

it('draws the front page without layout shift, and fetches a far block\'s code only when it comes near', async () => {
  const { page: { tab, waitForText } } = await openApp()
  await waitForText('限时抢购')
  await waitForText('正品保障')
  expect(await layoutShift(tab)).toBeLessThan(0.01)
  const hasBrandCode = () => tab.evaluate(() => performance.getEntriesByType('resource').some(({ name }) => name.includes('BrandTemplate')))
  expect(await hasBrandCode()).toBe(false)
  await tab.evaluate(() => { document.querySelector('.top > .scroller')!.scrollTop = 2400 })
  await waitForText('品牌专区')
  expect(await hasBrandCode()).toBe(true)
})

it('shows a linked web page in a frame that cannot read the app\'s storage', async () => {
  const { page } = await openApp('', { as: 'lin' })
  await page.waitForText('正品保障')
  // Same origin as the app, which is the worst case.
  const url = `${new URL(page.tab.url()).origin}/demo/pages/cross-border?a=1&b=2`
  await page.restore(`/pages_cart/externalLinks/externalLinks?url=${encodeURIComponent(url)}`)
  const heading = page.tab.frameLocator('iframe').getByRole('heading', { name: '购买额度' })
  expect(await heading.evaluate(() => location.href)).toBe(url)
  await expect(heading.evaluate(() => localStorage.getItem('token'))).rejects.toThrow('SecurityError')
  await expect(heading.evaluate(() => parent.localStorage.getItem('token'))).rejects.toThrow('SecurityError')
})

it('drags the service ball to the other edge, where it tucks itself away', async () => {
  const { page: { tab } } = await openApp('', { shop: shop => shop.use(decoration).useSaleDayHome() })
  const ball = tab.getByRole('button', { name: '联系客服' })
  const place = async () => {
    const { x, y } = (await ball.boundingBox())!
    return [Math.round(x), Math.round(y)]
  }
  await expect.poll(place).toEqual([372, 300])
  await tab.mouse.move(382, 317)
  await tab.mouse.down()
  await tab.mouse.move(100, 5, { steps: 4 })
  await tab.mouse.up()
  await expect.poll(place, { timeout: 20_000 }).toEqual([-18, 45])
  expect(tab.url()).toContain('/pages/index/index')
})
