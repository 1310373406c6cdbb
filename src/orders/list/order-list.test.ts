/*
 * Drives the order list against the demo shop and checks both what the shopper sees and which
 * requests the shop received. Small helpers find a card by its order number, press one of its
 * buttons and let the page settle. Several tests stall or fail a request to fix the moment of its
 * reply, so that a tab change, a reload or a second tap falls in between. The rest cover paging,
 * filters, sign-in, payment, buying again and the way back.
 */
import { expect, it } from 'vitest'
import ordersFeature from '#demo/features/orders/index'
import type { Demo } from '#demo/index'
import { listedOrders } from '#demo/records/order'
import { seedOrder } from '#demo/seeds/orders'
import { cents } from '@/common/utils/money'
import { navigateTo } from '@/kit/stack'
import { openApp, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'

const LIST = '/pages_user/order_list/order_list'
const buyer = (shop: Demo) => shop.use(ordersFeature).buyer
const requests = (shop: Demo) => sentTo(shop, '/api/v2/orderList')
const cards = () => [...page.element().querySelectorAll('article.order')]
/**
 * Keeps the order of `cards()`, so an index found here also picks the card there. A card without
 * such a number makes this throw.
 */
const numbers = () => cards().map(card => card.textContent!.match(/LQ\d+/)![0])

/**
 * The order must be on screen, or the lookup yields no card and throws. The text has to match
 * exactly, and of two buttons with the same text the left one is pressed.
 */
async function press(no: string, text: string) {
  const buttons = cards()[numbers().indexOf(no)].querySelectorAll('button')
  ;[...buttons].find(button => button.textContent!.trim() === text)!.click()
  await page.settle()
}
/**
 * Each round waits out the delay with which a further page appears; without the wait, the next
 * call would come while a page is still pending.
 */
async function scrollToEnd() {
  for (let i = 0; i < 5; i++) {
    await page.reachBottom()
    await page.wait(1000)
  }
}

it('filters by query, tab and search, and pages after a delay', async () => {
  const { shop } = await openApp(`${LIST}?status=0`, { as: buyer })
  await page.tap('全部')
  await page.reachBottom()
  // This second call comes while page 2 is still pending. The requests checked below contain page
  // 2 once and no page 3, so it must have no effect.
  await page.reachBottom()
  expect(cards()).toHaveLength(10)
  await page.wait(1000)
  expect(cards()).toHaveLength(20)
  await page.fill('搜索我的订单(订单号/商品名/收件人手机号)', '奶粉')
  await page.wait(300)
  await page.tap('已完成')
  // Each tuple holds status, page, keywords and group. Only the first tab sends group 1. A search
  // and a tab change both start again at page 1, and the tab change keeps the keywords.
  expect(requests(shop)).toEqual([['0', 1, '', 1], ['', 1, '', ''], ['', 2, '', ''], ['', 1, '奶粉', ''], ['2', 1, '奶粉', '']]
    .map(([order_status, page, keywords, group]) => ({ order_status, page, keywords, group, limit: 10 })))
  expect(cards()).toHaveLength(2)
  expect(page.text()).toContain('已加载完毕')
})

it('as the package-price list sends pid and opens the package detail; refund mode has no tabs', async () => {
  const { shop } = await openApp('/pages_microPage/buyItNow/buyItNowOrderList?status=10', { as: buyer })
  expect(requests(shop)).toEqual([{ order_status: '10', page: 1, keywords: '', group: '', limit: 10, pid: 0 }])
  expect(page.has('待付款')).toBe(false)
  await page.tapElement('.goods-row')
  const { order } = shop.use(ordersFeature).workOrders.waiting
  expect([page.path(), page.query()]).toEqual(['/pages_microPage/buyItNow/buyItNowOrderDetail', { order_id: String(order.id), spec_sku: order.lines[0].variant.key }])
})

it('lists each goods of a package with its own price, and opens it as an order that can be refunded', async () => {
  const { shop } = await openApp(LIST, { as: buyer })
  const { no, lines } = shop.use(ordersFeature).orders.package
  // A package appears as several cards with the same order number, so all matches are collected
  // instead of looking up one index.
  const found = cards().filter(card => card.textContent!.includes(no))
  expect(found.map(card => card.textContent)).toEqual(lines.map(({ goods }) => expect.stringContaining(goods.name)))
  // Stripping all but digits and the point turns a text such as ￥12.50 into 12.50. The sum is then
  // made in cents, so it can be compared exactly with the amount of the one payment.
  expect(found.reduce((sum, card) => sum + cents(card.querySelector('.paid')!.textContent!.replace(/[^\d.]/g, '')), 0)).toBe(shop.orders.byNo(buyer(shop), no)[0].payment!.amount)
  found[1].querySelector<HTMLElement>('.goods-row')!.click()
  await page.settle()
  await page.tap('申请售后')
  expect(page.text()).toContain(lines[1].goods.name)
  await page.tap('确认')
  expect(page.path()).toBe('/pages_afterSales/afterSalesType/afterSalesType')
})

it('asks a guest to sign in, and loads nothing', async () => {
  const { shop } = await openApp(LIST)
  expect(page.dialog()).toBe('购买之前需要登录')
  await page.tap('登录')
  expect(page.path()).toBe('/pages_user/login_phone/login_phone')
  expect(requests(shop)).toEqual([])
})

// The columns are the name for the title, the tab's status, the button, the answer that accepts
// the dialog, and whether the card stays. Only cancellation keeps it, because it updates the row
// where the others remove it.
it.each([
  ['deletion', '2', '删除订单', '删除', false],
  ['confirmation of receipt', '', '确认收货', '确认', false],
  ['cancellation', '-2', '取消订单', '确认', true],
])('does nothing if %s is declined, and else neither skips nor repeats an order', async (_, status, button, answer, stays) => {
  const { shop } = await openApp(`${LIST}?status=${status}`, { as: buyer, shop(shop) {
    // Twelve more unpaid orders fill over one page of ten, so the list still has to load a page
    // after the cancellation. The loop does not run for the other rows.
    for (let i = status === '-2' ? 12 : 0; i > 0; i--) seedOrder(shop, buyer(shop), shop.seeds.goods.tea, { paid: false })
  } })
  // Read before anything is pressed, since the action changes what the shop would list. `flatMap`
  // is needed because one order can give several rows.
  const all = shop.orders.of(buyer(shop)).flatMap(listedOrders).filter(order => !status || order.status === Number(status)).map(order => order.no)
  const no = numbers()[cards().findIndex(card => card.textContent!.includes(button))]
  const requested = shop.received.length
  await press(no, button)
  await page.back()
  // Going back closes the dialog, and an unchanged request count proves that declining sent
  // nothing.
  expect([page.dialog(), shop.received.length]).toEqual([undefined, requested])
  await press(no, button)
  await page.tap(answer)
  await scrollToEnd()
  // Once an order leaves the shop's own result, the eleventh order moves up to tenth place. Asking
  // for page 2 as before would then skip it, which this comparison of the whole sequence would
  // show.
  expect(numbers()).toEqual(all.filter(other => stays || other !== no))
})

it('marks an order as received, not removed, on a tab that was opened before the reply', async () => {
  const { shop } = await openApp(`${LIST}?status=1`, { as: 'lin' })
  const { no } = shop.seeds.orders.shipped
  // Has to be set up before the press, so that the reply is held until `release` and the tab
  // changes first.
  const release = stallRequest('/api/ConfirmReceiptOrder')
  await press(no, '确认收货')
  await page.tap('确认')
  await page.tap('全部')
  await release()
  // The row shown now belongs to the second tab's list. It is found by order id and gets the new
  // status instead of being taken away.
  expect(cards()[numbers().indexOf(no)].textContent).toContain('已收货')
})

it('takes a received order off its tab, also if the list was read again before the reply', async () => {
  const { shop } = await openApp(`${LIST}?status=1`, { as: 'lin' })
  const { no } = shop.seeds.orders.shipped
  shop.fail('/api/ConfirmReceiptOrder', { lost: true })
  await press(no, '确认收货')
  await page.tap('确认')
  const release = stallRequest('/api/ConfirmReceiptOrder')
  await press(no, '确认收货')
  await page.tap('确认')
  // Leaves time for the list to be read again while the second confirmation is still without a
  // reply.
  await page.wait(3000)
  await release()
  expect(numbers()).not.toContain(no)
})

it('keeps its orders when the session check is refused on return', async () => {
  const { shop } = await openApp(LIST, { as: 'lin' })
  const before = numbers()
  navigateTo('/pages_user/service/service')
  await page.settle()
  // Set only after the list has opened, so that the refusal meets the check made on return and not
  // an earlier one.
  shop.fail('/api/checkToken', { reply: { code: 500 } })
  await page.back()
  expect([page.dialog(), numbers()]).toEqual(['购买之前需要登录', before])
})

it('cancels a paid order once, and keeps the card when the shop refuses', async () => {
  // The refusal covers a single request: the first cancellation gets it, and the later one goes
  // through.
  const { shop } = await openApp(`${LIST}?status=0`, { as: 'lin', shop: shop => shop.fail('/api/v3/cancelOrder', { reply: { msg: '正在出库' } }) })
  const { no } = shop.seeds.orders.toShip
  await press(no, '取消订单')
  await page.tap('确认')
  expect([page.toast(), cards()[0].textContent]).toEqual(['正在出库', expect.stringContaining('待发货')])

  const release = stallRequest('/api/v3/cancelOrder')
  await press(no, '取消订单')
  await page.tap('确认')
  await press(no, '取消订单')
  // While the first request hangs, another tap must not even ask again, so no dialog may appear.
  expect(page.dialog()).toBeUndefined()
  await release()
  // The pattern is anchored at the end, so no cancel button may follow 删除订单. That holds because
  // the row's cancel flag was cleared with its status.
  expect(cards()[0].textContent).toMatch(/已取消.*再次购买\s*删除订单$/)
})

it('pays at once, and never offers an earlier purchase for buying again', async () => {
  const { shop, storage } = await openApp(LIST, { as: 'lin', storage: { buyAgainGoodsId: 999, buyAgainGoods: { goods_id: 999, goods_sku: 'old', spec_sku: '', buy_num: 1 } } })
  const { no, id, lines: [{ goods }] } = shop.seeds.orders.unpaid
  // Holding back the goods detail shows that the payment page opens without waiting for it, and
  // that the old purchase is already forgotten by then.
  const release = stallRequest('/api/v3/GoodsDetail')
  await press(no, '付款')
  expect([page.path(), page.query()]).toEqual(['/pages_user/payment/payment', { address_type: '0', order_id: String(id) }])
  expect(storage.get('buyAgainGoods')).toBeUndefined()
  await release()
  // The record is written only now, since the payment page of this very order is still open when
  // the reply arrives.
  expect(storage.get('buyAgainGoods')).toMatchObject({ goods_id: goods.id, goods_sku: goods.sku, buy_num: 2 })
  expect(storage.get('buyAgainGoodsName')).toBe(goods.name)
})

it('buys again at the normal price, but shows goods in a promotion first', async () => {
  const { shop, storage } = await openApp(LIST, { as: buyer })
  const { domestic, halfPrice } = shop.use(ordersFeature).orders
  const [{ goods, variant }] = domestic.lines
  await press(domestic.no, '再次购买')
  expect(page.path()).toBe('/pages_cart/submit_order/submit_order')
  // Goods without a promotion go straight to the order form with the earlier variant and quantity.
  // The half-price goods below open their own page instead, with nothing but the goods id.
  expect(storage.get('buyGoodsInfo')).toEqual({ goods_id: goods.id, goods_sku: goods.sku, spec_sku: variant.key, buy_num: 3 })
  await page.back()
  await press(halfPrice.no, '再次购买')
  expect(page.query()).toEqual({ goods_id: String(halfPrice.lines[0].goods.id) })
})

// The service page lies beneath the list here, so merely closing the list would show that page.
// Both ways must lead to the user tab all the same.
it.each([['the back key', () => page.back()], ['the bar', () => page.tap('返回')]])('goes to the user tab by %s', async (_, goBack) => {
  await openApp('/pages_user/service/service', { as: 'lin' })
  navigateTo(LIST)
  await page.settle()
  await goBack()
  expect(page.path()).toBe('/pages/user/user')
})
