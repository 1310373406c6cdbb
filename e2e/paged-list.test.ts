import { expect, it } from 'vitest'
import decoration from '#demo/features/decoration'
import { openApp } from './open-app'

// Page tests have no layout, so only a browser shows whether the trigger is where it should be.
it.each([
  { name: 'the page', route: '/pages/cart/cart', scroller: '.scroller', rows: '.list-rows > *' },
  { name: 'an inner box', route: '/pages/index/index', scroller: '.scroller, .list', rows: '.list .card' },
])('a list that scrolls in $name loads its next page near its end, and not before', async ({ route, scroller, rows }) => {
  const { page } = await openApp(route, { shop: shop => shop.use(decoration).usePlainHome() })
  const top = page.tab.locator('.page.top')
  await expect.poll(() => top.locator(rows).count(), { timeout: 20_000 }).toBe(10)
  await expect.poll(async () => {
    await top.locator(scroller).evaluateAll(boxes => boxes.forEach(box => box.scrollTo({ top: box.scrollHeight })))
    return top.locator(rows).count()
  }, { timeout: 20_000 }).toBeGreaterThan(20)
})
