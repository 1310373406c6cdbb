/*
 * Tests rebate groups in the demo shop, mostly through the rendered pages: one shopper starts a
 * group, a friend joins it through the copied link, and both get the rebate. Further tests cover a
 * group without members, the states and actions from `describeOrder`, and the order list around a
 * confirmed receipt. Steps within a test build on the state that earlier ones left, so their order
 * matters.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/promotions/examples'
import promotions from '#demo/features/promotions'
import { copiedRoute, openAs, submitAndPay } from '@/testing/buying'
import { openExample, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import type { RebateOrderRow } from './api'
import { describeOrder } from './rebate'

it('is opened from the list, joined through its link, and pays the rebate to both', async () => {
  const { shop } = await openExample(examples['rebate-goods'], { as: 'lin' })
  const { lin } = shop.people
  const { leader: friend, goods } = shop.use(promotions)
  // A goods without specifications and without a running group, so that the purchase below starts
  // a new group.
  const name = goods.rebates.find(one => !one.specs.length && !shop.promotions.groupRebates.running(one).length)!.name
  // Read before either purchase; the comparison near the end expects 1000 more for each of the
  // two.
  const before = [lin.money, friend.money]
  await page.tap(name)
  await page.tap('不成团自动退款')
  await page.tap('立即购买')
  await submitAndPay(shop)

  await openAs(shop, lin, '/pages_microPage/groupRebate/orderList')
  await page.tap('再邀2人拼单')
  const link = await copiedRoute()
  await openAs(shop, lin, link)
  expect(page.text()).toMatch(/还差1人成团 ?23:59:\d\d内未成团将自动退款 邀请好友拼单/)
  // Without a shopper the link opens for a guest, who can see the group but has to sign in to
  // join.
  await openAs(shop, undefined, link)
  await page.tap('点击参加好友的团')
  expect(page.dialog()).toBe('购买之前需要登录')
  await page.tap('取消')

  await openAs(shop, friend, link)
  const shown = page.element().querySelector('.price')!.textContent
  await page.tap('点击参加好友的团')
  await page.tap('立即购买')
  const [order] = await submitAndPay(shop)
  // The order's sums are in cents: 9900 would be shown as `￥99.00`.
  expect(`￥${(order.sums.goods / 100).toFixed(2)}`).toBe(shown)
  expect([lin.money, friend.money]).toEqual(before.map(money => money + 1000))
  await openAs(shop, friend, link)
  expect(page.text()).toContain('本团已完结')
})

it('shows the seats of a group without members, and no countdown', async () => {
  // A group's closing time is its first member's `close_at`, so without members there is nothing
  // to count down to.
  await openExample(examples['rebate-group'], { shop: (shop) => { shop.use(promotions).rebateGroups.ofThree.members = [] } })
  expect(page.text()).toMatch(/3人团返500积分.*\+ +\+ +\+ ?还差3人成团 ?点击参加好友的团/)
})

// While a group runs (1), the two flags decide and the order's status is ignored. Once it is
// complete (4), only the order's status counts.
it.for([
  [{ status: 1, is_closed: 1, is_shared: 0 }, undefined, '拼团失败', ['again']],
  [{ status: 1, is_closed: 0, is_shared: 0 }, 0, '待分享', ['invite']],
  [{ status: 1, is_closed: 0, is_shared: 1 }, 0, '', []],
  [{ status: 4 }, 0, '待发货', []],
  [{ status: 4 }, 1, '待收货', ['track', 'receive']],
  [{ status: 4 }, 3, '海关审核中', []],
  [{ status: 4 }, undefined, '', []],
] as const)('describes the order %o with status %s', ([group, order_status, state, actions]) => {
  expect(describeOrder({ ...group, order_info: { order_status } } as RebateOrderRow)).toMatchObject({ state, actions })
})

it('takes an order off the list once its receipt is confirmed, but not after a refusal', async () => {
  const { shop } = await openExample(examples['rebate-orders'])
  const count = () => page.element().querySelectorAll('.record-card').length
  await page.tapElement('[role=tab]', 2)
  // The fault is used up by the first confirmation, so the loop sees a refusal that leaves both
  // cards, then a success that leaves one.
  shop.fail('/api/ConfirmReceiptOrder', { reply: { msg: '操作失败', error: '订单售后中' } })
  for (const [toast, left] of [['订单售后中', 2], ['操作成功', 1]]) {
    await page.tap('确认收货')
    await page.tap('确认')
    expect([page.toast(), count()]).toEqual([toast, left])
  }

  await page.tap('全部')
  // Holds the reply back while the tab changes: the confirmed order must also leave the list that
  // was opened in the meantime.
  const release = stallRequest('/api/ConfirmReceiptOrder')
  await page.tap('确认收货')
  await page.tap('确认')
  await page.tapElement('[role=tab]', 2)
  expect(count()).toBe(1)
  await release()
  expect(count()).toBe(0)

  await page.tap('全部')
  await page.reachBottom()
  // The start time stands in for a row's identity, so a row that paging loaded twice would show up
  // as a duplicate.
  const times = page.text().match(/发起时间: \S+ \S+/g)!
  expect(times).toEqual([...new Set(times)])
})
