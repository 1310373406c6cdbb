/*
 * Follows a gift from the points shop to an order, with a buyer who cannot afford it until the
 * daily sign-in. The gift's price sets the buyer's starting points, and the buyer's phone number
 * finds the resulting order in the shop.
 */
import { expect, it } from 'vitest'
import points from '#demo/features/points'
import type { Demo } from '#demo/index'
import { addBuyer } from '#demo/seeds/people'
import { OrderStatus } from '@/orders/api'
import { openApp } from './open-app'

const PHONE = '13900001111'
const giftOf = (shop: Demo) => shop.use(points).mall.goodsItems[0]

it('a sign-in earns the last points for a gift, which is exchanged and claimed', async () => {
  // One point short: for a gift of 100 points the buyer starts with 99, so the exchange depends on
  // the sign-in.
  const { page, shop } = await openApp('/pages_cart/pointShop/pointShop', { as: shop => addBuyer(shop, { username: '顾分', user_phone: PHONE, points: giftOf(shop).points - 1 }) })
  const gift = giftOf(shop)
  await page.tap('立即签到')
  await page.waitForText('签到成功')
  await page.tap('去兑换')
  await page.tab.waitForURL(/pointGoodsList/)
  await page.tap(page.tab.locator('.page.top .goods-row', { hasText: gift.title }).first())
  await page.tap(/^立即兑换.*消耗/)
  await page.tap('查看奖品')
  await page.tap('立即领取')
  await page.waitForText('单件装')
  await page.waitForText('南京西路')
  await page.tap(page.tab.getByRole('button', { name: '提交订单' }))
  await page.waitForRoute('/pages_user/order_list/order_list')
  await page.waitForText(gift.title)
  expect(shop.orders.of(shop.shoppers.byPhone(PHONE)!)).toMatchObject([{ status: OrderStatus.toShip, receiver: { phone: PHONE } }])
})
