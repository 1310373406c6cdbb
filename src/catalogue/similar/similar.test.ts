/*
 * Checks on the similar goods page which search follows from a goods' keywords or category, and
 * that the chosen layout is stored.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/catalogue/examples'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { similarSource } from './api'

it.each([
  ['面霜', { keywords: '面霜', category_ids: '' }],
  [null, { keywords: '', category_ids: '11' }],
])('a goods with the keywords %s searches %j, in either order', async (keywords, search) => {
  // Null keywords must become "", and the category is searched in their place. When there are
  // keywords, the category is left out.
  const { shop } = await openExample(examples.similar, { shop: shop => shop.override(similarSource, () => ({ goods_id: 1001, keywords, category_id: 11 })) })
  await page.tap('默认排序')
  await page.reachBottom()
  await page.tap('销量排序')
  // Scrolling asks for page 2 of the same order, while a new order starts again at page 1.
  expect(sentTo(shop, '/api/goodsSearch/goodsList')).toEqual([['1', ''], ['2', ''], ['1', 'sale_num']].map(([page, sort]) => ({ ...search, page, limit: '10', sort })))
})

it('remembers the layout', async () => {
  const { storage } = await openExample(examples['similar-list'])
  expect(page.has('热销指数')).toBe(false)
  await page.tap('切换为宫格')
  expect([page.has('热销指数'), storage.get('similarTemplate')]).toEqual([true, true])
})
