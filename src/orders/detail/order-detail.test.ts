/*
 * Drives the order detail pages in the demo app: countdown, amounts, progress, delivery, and the
 * way into after-sales. Most tests open a seeded order, some with overridden fields, then read the
 * page's text or the query of the page reached.
 */
import { expect, it } from 'vitest'
import { now } from '#demo/core/clock'
import ordersFeature from '#demo/features/orders/index'
import type { Demo } from '#demo/index'
import { orderRecord } from '#demo/records/order'
import { seedOrder } from '#demo/seeds/orders'
import { cents } from '@/common/utils/money'
import { openApp, page } from '@/testing/open-app'
import { orderDetail } from '../api'

/**
 * A function of the shop, because the order's id is known only from the seeds of the shop that the
 * test opens.
 */
const detailOf = (name: keyof Demo['seeds']['orders'], more = '') => (shop: Demo) => `/pages_user/order_detail/order_detail?order_id=${shop.seeds.orders[name].id}${more}`
/**
 * Replaces the named fields in the reply and keeps the rest of the demo record.
 */
const withFields = (name: keyof Demo['seeds']['orders'], fields: object) => (shop: Demo) =>
  shop.override(orderDetail, () => ({ ...orderRecord(shop, shop.seeds.orders[name]), ...fields }))

it('counts an unpaid order down from the time that the server states, and then shows it as cancelled', async () => {
  await openApp(detailOf('unpaid'), { as: 'lin', shop: (shop) => { shop.seeds.orders.unpaid.payUntil = now() + 3 } })
  expect(page.text()).toContain('剩余0小时0分2秒自动关闭')
  await page.wait(1000)
  expect(page.text()).toContain('剩余0小时0分1秒自动关闭')
  // When the countdown is over, `useOrder` gives the order out as cancelled, so the pay button has
  // to go along with the countdown.
  await page.wait(1000)
  expect(page.text()).toContain('已取消')
  expect(page.text()).not.toMatch(/立即付款|自动关闭/)
})

it('shows in the pay bar the sum of the lines above it, which the payment page then asks for', async () => {
  // The reductions that count are 10.00 + 2.00 + 20.10 + 3.00 = 35.10. The random 0.35 is left out
  // while the order is unpaid; subtracting it would give 122.55 instead of 122.90.
  const fields = { coupon_money: '10.00', envelope_money: '2.00', reduced_amount: '20.10', first_reduced_amount: '3.00', random_reduce: '0.35', goods_type: '海外直邮', group_activity_id: 35 }
  const { shop } = await openApp(detailOf('unpaid'), { as: 'lin', shop: withFields('unpaid', fields) })
  // Keeps the sign in front of ￥, so that freight adds and reductions subtract in the sum below.
  const lines = page.text().match(/商品总价.*(?=实付金额)/)![0].match(/[+-]?￥[\d.]+/g)!
  expect(lines.reduce((sum, line) => sum + cents(line.replace('￥', '')), 0)).toBe(12_290)
  expect(page.text()).toMatch(/￥122\.90 ?立即付款/)
  await page.tap('立即付款')
  expect(page.query()).toEqual({ address_type: '2', order_id: String(shop.seeds.orders.unpaid.id), collage: '1', direct_purchase: '2' })
  expect(page.text()).toContain('￥122.90')
})

it('follows a paid order through customs and shipping at each return', async () => {
  await openApp(shop => `/pages_user/order_detail/order_detail?order_id=${seedOrder(shop, shop.people.lin, shop.seeds.goods.cream).id}`, { as: 'lin' })
  async function stepAfter(seconds: number) {
    // Leaving the page and coming back makes it show again, which loads the order anew. The time
    // passes while the page is away.
    await page.tap('联系客服')
    await page.wait(seconds * 1000)
    await page.back()
    return page.element().querySelector('[aria-current=step]')!.textContent!.trim()
  }
  // The awaits run from left to right on one page, so the steps are read after about 0, 60 and 120
  // seconds in total.
  expect([await stepAfter(0), await stepAfter(60), await stepAfter(60)]).toEqual(['付款成功', '分拣打包中', '等待收货'])
  expect(page.text()).toContain('快件已到达【上海市转运中心】')
})

// The second phone has twelve digits and is shown unmasked. In the last row the order number
// proves that the page has loaded, so the missing address means something.
it.each([
  [{}, '138****8000', '核销码'],
  [{ phone: '013800138000' }, '013800138000', '****'],
  [{ self_delivery_order: null }, '订单编号', '世纪大道'],
])('shows the delivery of %o', async (fields, shown, hidden) => {
  await openApp(detailOf('shipped'), { as: 'lin', shop: withFields('shipped', fields) })
  expect(page.text()).toContain(shown)
  expect(page.text()).not.toContain(hidden)
})

it('leads to the user tab when it was opened from the pay result', async () => {
  await openApp(detailOf('toShip', '&fromSuccess=1'), { as: 'lin' })
  await page.tap('返回')
  expect(page.path()).toBe('/pages/user/user')
})

it('starts after-sales on the tapped row, also among rows of the same goods', async () => {
  const line = { id: 1, goods_id: 5, goods_name: '同款' }
  // Both rows have goods 5 and differ only in `id`, so the goods id cannot tell which was tapped;
  // `current` carries the position, 1 for the second row.
  const { shop } = await openApp(detailOf('shipped'), { as: 'lin', shop: shop => shop.fail('/api/OrderGoodsSaleList', { reply: { code: 200, data: [line, { ...line, id: 2 }] } }) })
  await page.tap('申请售后')
  await page.tapElement('[role=radio]', 1)
  await page.tap('确认')
  const { id, lines } = shop.seeds.orders.shipped
  expect(page.query()).toEqual({ order_id: String(id), type: '1', current: '1', order_status: '1', goods_type: lines[0].goods.trade })
})

it('starts after-sales for one sub-order of a package, with the trade type', async () => {
  const bought = (shop: Demo) => shop.use(ordersFeature).orders.package
  // Signs in as the shopper of the package, who is read from the order itself.
  const { shop } = await openApp(shop => `/pages_microPage/buyItNow/buyItNowOrderDetail?order_id=${bought(shop).id}`, { as: shop => bought(shop).shopper })
  await page.tapElement('.goods-row .app-button', 1)
  await page.tap('确认')
  const { lines } = bought(shop)
  // `order_id` is that of the tapped sub-order, not of the package, and status 0 is a paid order
  // still to ship.
  expect(page.query()).toEqual({ order_id: String(lines[1].id), type: '1', current: '0', order_status: '0', goods_type: lines[0].goods.trade })
})
