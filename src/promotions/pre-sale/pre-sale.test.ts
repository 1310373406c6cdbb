/*
 * Tests pre-sale orders through both payments, and the moments in between when page and shop may
 * disagree. Payments run on a simulated host, which a test must install before it taps to pay. The
 * first card of the order list shows the state, and the count of booking requests shows whether a
 * deposit was asked for twice.
 */
import { expect, it, vi } from 'vitest'
import examples from '#demo/features/promotions/examples'
import promotions from '#demo/features/promotions'
import { simulateHost } from '#demo/host'
import { host } from '@/kit/services/host'
import { success } from '@/kit/services/result'
import { openAs, submitAndPay } from '@/testing/buying'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import type { PreSaleOrder } from './api'
import { actionsOf } from './order-actions'

/**
 * White space is removed so that one pattern can span several elements of the card.
 */
const firstCard = () => page.element().querySelector('.record-card')!.textContent!.replace(/\s+/g, '')

it('is paid in deposit and balance', async () => {
  const { shop, storage } = await openExample(examples['pre-sale-orders'])
  const { preSale: { depositDue: booking }, regular } = shop.use(promotions)
  const { event, variant } = booking
  await page.tap('付款')
  // Without a host that can pay, the page stops before it books anything.
  expect([page.toast(), sentTo(shop, '/api/pre_sale/pre_order')]).toEqual(['当前无法使用微信支付', []])

  simulateHost()
  // The first booking loses its reply, the second ends in a cancelled sheet, and the third is
  // paid. Neither failure may block the next try.
  shop.fail('/api/pre_sale/pre_order', { replyLost: true })
  await page.tap('付款')
  await page.tap('付款')
  await page.tap('取消')
  await page.tap('付款')
  await page.tap('确认支付')
  // The button stays disabled after the payment, so the deposit cannot be paid again before the
  // list shows the new state.
  expect([page.toast(), page.isDisabled('付款')]).toEqual(['支付成功', true])
  await page.wait(1000)
  expect(firstCard()).toMatch(/待付尾款.*实付款:￥50.00支付尾款$/)

  await page.tapElement('.record-card footer button')
  const goods = { spec_sku: variant.key, goods_id: event.goods.id, goods_sku: event.goods.sku, buy_num: 1 }
  // For the balance, `promotion_id` is the id of the booking and not that of the event.
  expect(storage.get('buyGoodsInfo')).toEqual({ ...goods, promotion_type: 5, promotion_id: booking.id })
  expect(storage.get('buyAgainGoods')).toEqual(goods)
  const [order] = await submitAndPay(shop)
  // The balance is the event price less what the deposit is worth.
  expect(order.sums.goods).toBe(event.price(variant) - event.worth)
  await openAs(shop, regular, examples['pre-sale-orders'].route)
  expect(firstCard()).toMatch(/已完成.*再次购买查看物流$/)
})

it.each(['here', 'on the goods page'])('asks for no second deposit while the shop knows nothing of the one paid %s', async (where) => {
  const { shop, storage } = await openExample(examples['pre-sale-orders'])
  const { preSale: { depositDue: { event, variant, num } }, regular } = shop.use(promotions)
  simulateHost()
  // The payment succeeds for the page only; the simulated shop is never told and still lists the
  // deposit as due.
  vi.spyOn(host, 'requestPayment').mockResolvedValue(success(undefined))
  if (where === 'here') {
    await page.tap('付款')
    await page.wait(1000)
  }
  else {
    // Stands for a deposit paid on the goods page, which leaves this note in storage. The order is
    // matched by goods, specification and quantity.
    storage.set('paidDeposit', { goods_id: event.goods.id, spec_sku: variant.key, quantity: num })
    await openAs(shop, regular, examples['pre-sale-orders'].route)
  }
  expect(firstCard()).toMatch(/待付款.*已支付，请等待商家确认$/)
  await page.tap('待付款')
  // Loading the tab again must not bring the pay button back. The single request in the first case
  // is the payment's own.
  expect([firstCard(), sentTo(shop, '/api/pre_sale/pre_order').length]).toEqual([expect.stringMatching(/请等待商家确认$/), where === 'here' ? 1 : 0])
})

it('opens no payment sheet over another page', async () => {
  await openExample(examples['pre-sale-orders'])
  simulateHost()
  // The booking is held back until the user has moved on, so its reply arrives while another page
  // is open.
  const release = stallRequest('/api/pre_sale/pre_order')
  await page.tap('付款')
  await page.tap('再次购买')
  await release()
  expect(document.body.textContent).not.toContain('确认支付')
})

// Closing outweighs a balance that is due. A wait of 0 s already allows payment, and an unknown
// status offers nothing.
it.for([
  [{ status: 1, is_closed: 1 }, 0, ['again']],
  [{ status: 1 }, 1, []],
  [{ status: 1 }, 0, ['balance']],
  [{ status: undefined }, 0, []],
] as const)('offers for %o, %s s before the balance, %o', ([order, wait, actions]) => {
  expect(actionsOf({ ...order, remaining_start_time: Date.now() / 1000 + wait } as PreSaleOrder)).toEqual(actions)
})
