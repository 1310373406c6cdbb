import { expect, it } from 'vitest'
import { openApp } from './open-app'

it('a new shopper buys a lipstick from abroad: address, identity, order, payment', async () => {
  const { page, shop } = await openApp('', { as: 'xin' })
  await page.open(`/pages_user/goods_detail/goods_detail?goods_id=${shop.seeds.goods.lipstick.id}`)
  await page.tap('立即购买')
  await page.tap('05 复古正红')
  await page.tap('立即购买')
  await page.waitForRoute('/pages_cart/submit_order/submit_order')

  await page.tap('+ 请添加收货地址')
  await page.tap('+ 新建收货地址')
  await page.fill('粘贴地址', '上海市浦东新区世纪大道 1 号 陈新 13700137000')
  await page.tap('识别')
  await page.waitForText('上海市-上海市-浦东新区')
  await page.tap('确认')
  await page.tap(/陈新 13700137000$/)
  await page.waitForRoute('/pages_cart/submit_order/submit_order')

  await page.tap(/^收货人身份证信息/)
  await page.tap('添加实名认证')
  await page.fill('姓名', '陈新')
  await page.fill('身份证号', '310115199205183421')
  await page.fill('手机号', '13700137000')
  await page.tab.getByRole('checkbox', { name: '同意协议' }).tap()
  await page.tap('确定')
  await page.waitForText(/310\*+3421/)
  await page.tap('确认')
  await page.tap('提交订单')

  await page.tap('微信支付 ￥152.90')
  await page.tab.frameLocator('iframe').getByRole('button', { name: '确认支付' }).click()
  await page.tab.frameLocator('iframe').getByText('支付成功').waitFor()
  await page.tap('返回')
  await page.tap('已支付')
  await page.waitForText('支付方式:微信支付')
  const [order] = shop.orders.of(shop.people.xin)
  expect(order).toMatchObject({ receiver: { username: '陈新' }, idCard: { number: '310115199205183421' }, payment: { amount: 15_290 } })

  await page.tap('订单详情')
  await page.waitForText('实付金额:￥152.90')
})
