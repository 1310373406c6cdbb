import { expect, it } from 'vitest'
import decoration from '#demo/features/decoration'
import { openApp } from './open-app'

// Page tests have no layout, so only a browser shows whether the trigger is where it should be.
it.each([
  { name: 'the page', route: '/pages/cart/cart', scroller: '.scroller', list: '.list-rows', row: '> *', path: '/api/v3/recommendedGoods' },
  { name: 'an inner box', route: '/pages/index/index', scroller: '.scroller, .list', list: '.list', row: '.card', path: '/api/v3/getGoodsOptionGoodsList' },
])('a list that scrolls in $name loads its next page near its end, and not before', async ({ route, scroller, list, row, path }) => {
  const { page, shop } = await openApp(route, { shop: shop => shop.use(decoration).usePlainHome() })
  const top = page.tab.locator('.page.top')
  // Placeholders have no price.
  const rows = top.locator(list).first().locator(row).filter({ hasText: '￥' })
  // A late request of the tab before may be among them.
  const furtherPages = () => shop.received.filter(request => request.path === path && Number(request.params.page) > 1)

  await expect.poll(() => rows.count(), { timeout: 20_000 }).toBe(10)
  // The trigger reports on the next frame.
  await page.tab.evaluate(() => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve, 50))))
  expect(furtherPages()).toEqual([])

  await expect.poll(async () => {
    await top.locator(scroller).evaluateAll(boxes => boxes.forEach(box => box.scrollTo({ top: box.scrollHeight })))
    return rows.count()
  }, { timeout: 20_000 }).toBeGreaterThan(10)
  expect(furtherPages()).not.toEqual([])
})
