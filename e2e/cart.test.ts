/*
 * Takes a goods from its page through the cart to order submission, and checks the quantity both
 * on the page and in the shop's own cart.
 */
import { expect, it } from 'vitest'
import { openApp } from './open-app'

it('a shopper adds goods to the cart, changes the quantity, and checks out', async () => {
  const { page, shop } = await openApp('', { as: 'xin' })
  const { redWine } = shop.seeds.goods
  await page.open(`/pages_user/goods_detail/goods_detail?goods_id=${redWine.id}`)
  await page.tap('加入购物车')
  await page.tap('单瓶')
  await page.tap('加入购物车')
  await page.tap(/^购物车 ?1$/)
  await page.waitForRoute('/pages/cart/cart')

  await page.tap('修改数量 x1')
  // The quantity starts at 1, so three taps up and one down give 1 + 3 - 1 = 3.
  for (let taps = 0; taps < 3; taps++) await page.tap('增加')
  await page.tap('减少')
  await page.tap('结算')
  await page.waitForRoute(`/pages_cart/submit_order/submit_order?cartId=${shop.carts.lines(shop.people.xin)[0].id}`)
  await page.waitForText('x3')
  expect(shop.carts.lines(shop.people.xin)).toMatchObject([{ goods: redWine, num: 3 }])
})
