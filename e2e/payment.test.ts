/*
 * Walks the payments of one seeded unpaid order through the browser, using the texts on screen as
 * checkpoints between steps. The first leaves an external payment and pays from the balance; the
 * second completes a cross-border payment in a frame.
 */
import { expect, it } from 'vitest'
import { openApp } from './open-app'

it('an unpaid order is paid from the balance, after an abandoned external payment', async () => {
  const { page, shop } = await openApp('', { as: 'lin' })
  const { unpaid } = shop.seeds.orders
  await page.restore(`/pages_user/payment/payment?address_type=0&order_id=${unpaid.id}`)

  await page.tap('微信支付 ￥158.00')
  await page.tab.frameLocator('iframe').getByText('¥158.00').waitFor()
  await page.tap('返回')
  await page.tap('未支付')
  await page.waitForText('支付失败，请重新支付')

  await page.tap(/^余额支付/)
  await page.tap('余额支付 ￥158.00')
  await page.waitForText('请输入支付密码')
  for (const digit of '135790') await page.tap(digit)
  await page.waitForText('支付方式:余额支付')
  // The stored amount is in cents: ￥158.00 becomes 15,800.
  expect(unpaid.payment).toMatchObject({ amount: 15_800 })

  // Neither the payment nor its result comes back.
  await page.back()
  await page.waitForText('订单编号:')
  await page.back()
  await page.waitForRoute('/pages/user/user')
})

it('the page of a cross-border payment has no access to the app, and closes once the provider is back at the shop', async () => {
  const { page, shop } = await openApp('', { as: 'lin' })
  await page.restore(`/pages_user/payment/payment?address_type=0&order_id=${shop.seeds.orders.unpaid.id}`)
  await page.tap(/^跨境支付/)
  await page.tap('跨境支付 ￥158.00')
  const pay = page.tab.frameLocator('iframe').getByText('确认支付')
  // This is evaluated inside the frame, where an opaque origin reads as the string 'null' and so
  // matches no origin of the app.
  expect(await pay.evaluate(() => origin)).toBe('null')
  await pay.tap()
  await page.tap('已支付')
  await page.waitForText('支付方式:跨境')
})
