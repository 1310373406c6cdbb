/*
 * Opens the stored value card pages in the app against a demo shop, then compares what the page
 * shows with the requests the shop received. The exchange test carries one shop from code to card
 * to payment, so its steps depend on each other. The remaining tests each start from a freshly
 * opened app.
 */
import { expect, it } from 'vitest'
import { apiClient } from '#demo/api-client'
import examples from '#demo/features/benefits/examples'
import benefits from '#demo/features/benefits/index'
import { seedOrder } from '#demo/seeds/orders'
import { payStoredValueCard, storedValueCardScene } from '@/checkout/payment/api'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'

it('a card is exchanged by its code, once, and then pays an order', async () => {
  const { shop } = await openExample(examples.exchangeCard, { as: 'lin' })
  await page.tap('立即兑换')
  expect(page.toast()).toBe('请输入卡密')

  await page.fill('卡密', 'LANQIAOCARD00001')
  expect(page.value('卡密')).toBe('LANQ IAOC ARD0 0001')
  // The first request is lost on its way and isn't among those received. The two quick taps that
  // follow add one entry, not two, so a code can't be spent twice.
  shop.fail('/api/store_card_user/exchange_code', { lost: true })
  await page.tap('立即兑换')
  await page.wait(500)
  await page.tap('立即兑换')
  await page.tap('立即兑换')
  // The field empties 500 ms after the last taps: it's still filled at 499 and cleared one
  // millisecond later.
  await page.wait(499)
  expect(page.value('卡密')).not.toBe('')
  await page.wait(1)
  expect([page.toast(), page.value('卡密')]).toEqual(['兑换成功', ''])
  expect(sentTo(shop, '/api/store_card_user/exchange_code')).toEqual([{ code: 'LANQIAOCARD00001' }])

  const { lin } = shop.people
  const order = seedOrder(shop, lin, shop.seeds.goods.tea, { paid: false })
  // The new card is the last in the wallet. Amounts are in cents: an order of 8800 would leave
  // (30000 - 8800) / 100 = 212.00.
  await apiClient(shop, lin).get(payStoredValueCard, { order_no: order.no, order_type: 1, pay_type: 14, card_id: shop.wallets.cards(lin).at(-1)!.id, ...storedValueCardScene })
  await page.tap('全部')
  expect(page.text()).toMatch(new RegExp(`总额：300.00\\s*余额：￥${((30_000 - order.payment!.amount) / 100).toFixed(2)}\\s*CDK：LANQIAOCARD00001\\s*有效期至：\\d{4}-\\d\\d-\\d\\d`))
})

// An index out of range or not a number sends the same request as index 0.
it.each([['1', 'expired'], ['0', ''], ['9', ''], ['x', '']])('index=%s lists the cards of status "%s"', async (index, status) => {
  const { shop } = await openApp(`${examples.storedValueCards.route}?index=${index}`, { as: shop => shop.use(benefits).collector })
  expect(shop.received.find(({ path }) => path === '/api/store_value_card_user')?.params).toEqual({ page: '1', size: '10', status })
})

it('a guest is asked to sign in, and nothing is requested', async () => {
  const { shop } = await openApp(examples.storedValueCards.route)
  expect([page.dialog(), page.has('暂无数据')]).toEqual(['请先登录', true])
  await page.wait(500)
  await page.tap('取消')
  // Cancelling the dialog doesn't count as consent: the next exchange asks again, still without a
  // request.
  await page.tap('兑换')
  await page.tap('立即兑换')
  expect([page.dialog(), shop.received]).toEqual(['请先登录', []])
})

it('recharging takes positive amounts only, and says that it is not available', async () => {
  await openExample(examples.recharge)
  // "1x" is refused as a whole, not read as 1.
  for (const [typed, text] of [['', '请输入金额'], ['0.00', '请输入金额'], ['-5', '请输入金额'], ['1x', '请输入金额'], ['12.5', '储值卡充值暂未开通']]) {
    await page.fill('请输入金额', typed)
    await page.tapElement('[type=submit]')
    expect(page.toast()).toBe(text)
  }
  expect(page.isDisabled('￥12.50充值')).toBe(false)
})
