import { expect, it } from 'vitest'
import examples from '#demo/features/benefits/examples'
import { openAsFriend, openExample } from './open-app'
import { shareLink } from './steps'

it('a gift card is bought and shared, and the friend who claims it gets an order', async () => {
  const { page: giver, shop } = await openExample({ ...examples.buyGiftCard, as: 'lin' })
  await giver.fill('贺语:', '生日快乐')
  await giver.tap(giver.tab.getByRole('button', { name: '提交订单' }))
  await giver.tap('确认支付')
  await giver.waitForText('未送出')

  const page = await openAsFriend(await shareLink(giver, '分享'), { as: 'xin' })
  await page.waitForText('生日快乐')
  await page.tap('拆礼物')
  await page.waitForText(shop.seeds.goods.cream.name)
  await page.tap('关闭')

  await page.fill('收货人姓名', '陈新')
  await page.fill('手机号码', '13700137000')
  await page.tap(/所在地区/)
  await page.tap('确定')
  await page.fill('详细地址', '长安街1号')
  await page.fill('身份证号码', '310115199205183421')
  await page.tap('立即领取')
  await page.waitForText('已领取')
  expect(shop.orders.of(shop.people.xin)).toMatchObject([{ lines: [{ goods: { id: shop.seeds.goods.cream.id } }], receiver: { username: '陈新' } }])

  await giver.reload()
  await giver.waitForText('领取人：陈新')
})
