import { expect, it } from 'vitest'
import decorated from '#demo/features/decoration/examples'
import type { Example } from '#demo/scenario'
import routes from '@/routes'
import { scrollIntoView } from '@/testing/intersection'
import { openExample, page } from '@/testing/open-app'

async function openWithAllBlocks(example: Example) {
  await openExample(example, { as: 'xin' })
  for (const element of page.element().querySelectorAll('div')) scrollIntoView(element)
  await page.settle()
  // Carousels render their further slides late.
  await page.wait(2000)
  return page.element()
}

/** Taps every button of a decorated page. Returns the landing pages that opened, and fails on one without goods. */
async function landingsOf(example: Example) {
  const reached = new Set<string>()
  const buttons = () => [...page.element().querySelectorAll<HTMLElement>('button, [role=button]')].filter(button => !button.textContent?.match(/[￥¥]/))
  let start = await openWithAllBlocks(example)
  for (let i = 0; i < buttons().length; i++) {
    buttons()[i].click()
    await page.settle()
    if (routes[page.path()][0].startsWith('showcases/')) {
      expect(page.element().querySelector('.goods-row, .goods-card'), `${page.path()} ${JSON.stringify(page.query())}: ${page.text()}`).not.toBeNull()
      reached.add(page.path())
    }
    if (page.element() !== start || page.dialog()) await page.back()
    // There is no way back from another tab.
    if (page.element() !== start) start = await openWithAllBlocks(example)
  }
  return reached
}

it('the demo merchant\'s pages lead to every landing page, and each has goods', { timeout: 300_000 }, async () => {
  const reached = new Set<string>()
  for (const name of ['home', 'micro-beauty', 'micro-gourmet', 'micro-outdoors', 'micro-campaigns'] as const) {
    for (const path of await landingsOf(decorated[name])) reached.add(path)
  }
  // These are opened from a themed area or from the category tab.
  expect(Object.keys(routes).filter(path => routes[path][0].startsWith('showcases/') && !reached.has(path)).sort()).toEqual([
    '/pages_cart/OverseasDirectMail/TimeSpecial',
    '/pages_cart/OverseasDirectMail/TopPublicity',
    '/pages_cart/OverseasDirectMail/VajraDistrict',
    '/pages_cart/flashPages/swiperInfo',
    '/pages_cart/product_List/classifybannerlist',
    '/pages_cart/subsidy/subsidyContent',
  ])
})
