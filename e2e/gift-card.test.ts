import { expect, it } from 'vitest'
import benefits from '#demo/features/benefits/index'
import { createDemo } from '#demo/index'
import { openApp } from './open-app'

it('a gift link is unwrapped and claimed, and the receiver gets an order', async () => {
  // Every demo shop is seeded alike, so the link can be written before the app's own shop exists.
  const { id } = createDemo().use(benefits).cards.bonded
  const { page, shop } = await openApp(`/pages/index/index?gift_card_id=${id}`, { as: 'xin' })
  const card = shop.use(benefits).cards.bonded
  await page.waitForText(card.congratulations)
  await page.tap('拆礼物')
  await page.waitForText(card.goods.name)
  await page.tap('关闭')
  await page.waitForRoute(`/pages_user/openGift/getGift?id=${card.id}`)

  await page.fill('收货人姓名', '陈新')
  await page.fill('手机号码', '13700137000')
  await page.tap(/所在地区/)
  await page.tap('确定')
  await page.fill('详细地址', '长安街1号')
  await page.fill('身份证号码', '310115199205183421')
  await page.tap('立即领取')
  await page.waitForText('已领取')
  expect(shop.orders.of(shop.people.xin)).toEqual([card.order])
})
