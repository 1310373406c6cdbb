/*
 * Checks the route table against the files and the examples, then opens selected examples twice to
 * prove that a page draws the same text whether its endpoint answers with code 200 or code 0.
 */
import { existsSync } from 'node:fs'
import { expect, it } from 'vitest'
import routes from '@/routes'
import { openExample, page } from '@/testing/open-app'
import { examples } from './examples'

it('every route names an existing file', () => {
  expect(Object.values(routes).map(([file]) => `src/${file}.vue`).filter(file => !existsSync(file))).toEqual([])
})

it('every page has an example in demo/features/<feature>/examples.ts', () => {
  const covered = new Set<string>(Object.values(examples).map(example => example.route))
  expect(Object.keys(routes).filter(path => !covered.has(path))).toEqual([])
})

it.each([
  ['orders/list', '/api/v2/orderList'],
  ['orders/detail', '/api/v2/orderDetail'],
  ['checkout/payment', '/api/v2/orderDetail'],
  ['benefits/giftCard', '/api/v2/Gift/getGiftInfo'],
  ['catalogue/favourites-by-category', '/api/v2/queryGoodsCategory'],
  ['catalogue/no-favourites', '/api/v3/recommendedGoods'],
  ['promotions/group-home', '/api/v2/groupList?type=1'],
  ['showcases/floor', '/api/v3/showGroupGoodsList'],
  ['showcases/floor', '/api/v3/showGoodsCategoryList'],
  ['community/edit', '/api/sns/categories/list'],
])('%s shows the data of %s whatever the code', async (id, path) => {
  const texts = []
  for (const code of [200, 0]) {
    await openExample(examples[id], { shop(shop) {
      // The unwrapped `request` is kept because the replacement calls it; reading `shop.request`
      // in there would make it call itself for ever.
      const { request } = shop
      shop.request = async (incoming, base) => {
        const response = await request(incoming, base)
        // Only `code` is replaced; the other fields of the reply, and replies from other
        // addresses, stay as they were.
        return incoming.url.includes(path) ? Response.json({ ...await response.json() as object, code }) : response
      }
      examples[id].shop?.(shop)
    } })
    texts.push(page.text())
  }
  expect(texts[1]).toBe(texts[0])
})
