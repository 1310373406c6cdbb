/*
 * Checks the points mall from the shopper's side: opening items, paging the categories, exchanging
 * points with and without cash, the records and the ledger. The cases open a page against a demo
 * shop, tap through it and compare its text with the requests and balances that the shop holds.
 * Only the table for `recordState` calls a function directly.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import points from '#demo/features/points'
import examples from '#demo/features/points/examples'
import { simulateHost } from '#demo/host'
import type { Demo } from '#demo/index'
import { host } from '@/kit/services/host'
import { navigateTo } from '@/kit/stack'
import { reportChange } from '@/shell/changes'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { pointsCategories, pointsLedger, pointsMallHome } from './api'
import { recordState } from './exchange'

const MALL = '/pages_cart/pointShop'
const EXCHANGE = '/api/v2/pointsExchange'
/**
 * A function rather than a string, because the id of the item is known only once the demo shop
 * exists.
 */
const couponItem = (shop: Demo) => `${MALL}/getPointGood?id=${shop.use(points).mall.couponItems[0].id}`

beforeEach(simulateHost)

describe('the mall', () => {
  // Just enough points are enough: `openItem` refuses only when the need exceeds the balance, so
  // 200 opens the item and 199 stays on the mall with a toast.
  it.each([[200, `${MALL}/getPointGood`, undefined], [199, `${MALL}/pointShop`, '积分不足']])('opens a coupon of 200 points for a shopper with %i', async (has, path, toast) => {
    await openApp(`${MALL}/pointShop`, { as: 'xin', shop: ({ people }) => { people.xin.points = has } })
    await page.tap('无门槛')
    expect([page.path(), page.toast()]).toEqual([path, toast])
  })

  it('says so when the merchant has not set it up, and recovers whole from a lost connection', async () => {
    // The reply leaves out `pointsMallSetting`, and a setting without an id means that the mall is
    // not set up.
    await openApp(`${MALL}/pointShop?title=福利社`, { shop: shop => shop.override(pointsMallHome, () => ({ userIntegral: 5 })) })
    expect(page.text()).toBe('福利社积分商城暂未开放')

    // Every request fails until `failEvery(undefined)` lifts this, so a single retry has to bring
    // back all the sections, not just the first that failed.
    const { shop } = await openApp(`${MALL}/pointShop`, { shop: shop => shop.failEvery(() => ({ lost: true })) })
    shop.failEvery(undefined)
    await page.tap('重新加载')
    expect(page.text()).toMatch(/累计签到.*积分抽奖.*精选好物/)

    // Only the status of the lottery is lost here. The rest of the mall must stay usable without
    // the lottery entry, and a notice offers to load again.
    await openApp(`${MALL}/pointShop`, { shop: shop => shop.fail('/api/v2/LuckyDraw/getStatus', { lost: true }, { lost: true }) })
    expect(page.text()).toMatch(/累计签到.*精选好物/)
    await page.tap('内容可能不是最新，点击刷新')
    expect(page.text()).toMatch(/累计签到.*积分抽奖.*精选好物/)
  })

  it('pages each category by itself, and retries a page that failed', async () => {
    const { shop } = await openExample(examples['mall-goods'])
    await page.tap('礼券')
    shop.fail('/api/v2/pointsMallCategoryGoods', { reply: { msg: '系统繁忙' } })
    await page.tap('全部')
    await page.tap('系统繁忙')
    // Page 1 is requested twice, once for each of the two categories. Going back to a category
    // keeps its rows and continues with page 2.
    expect(sentTo(shop, '/api/v2/pointsMallCategoryGoods').map(({ page }) => page)).toEqual([1, 1, 2])
    expect(page.element().querySelectorAll('[role=tabpanel]:first-child article')).toHaveLength(shop.use(points).mall.items.length)

    // The merchant adds a category while the shopper looks at an item.
    shop.override(pointsCategories, () => ({ pointsMallCategory: ['新品', '全部', '礼券'].map((title, id) => ({ id: id + 90, title })), user_integral: 5 }))
    await page.tap('礼券')
    navigateTo('/pages_cart/pointShop/pointContent')
    await page.settle()
    reportChange()
    await page.back()
    await page.tapElement('[role=tab]', 2)
    // The open page keeps the tabs it had, though the server now lists a new category in front, so
    // the shopper's place among them doesn't shift.
    expect(page.has('新品')).toBe(false)
  })
})

describe('an exchange', () => {
  it('takes the points once and gives the coupon, also when its reply is lost', async () => {
    const { shop } = await openApp(couponItem, { as: 'mei' })
    // The shop carries out the exchange but the page never hears of it, so it may claim neither
    // success nor failure and points to the records instead.
    shop.fail(EXCHANGE, { replyLost: true })
    await page.tap('立即兑换')
    expect(page.dialog()).toBe('兑换结果尚未确认，请勿重复兑换')
    await page.wait(400)
    await page.tap('查看记录')
    expect(page.text()).toMatch(/5元无门槛优惠券.*200积分\| 兑换时间：2026\.6\.1/)
    await page.back()
    await page.tap('立即兑换')
    // The second tap after the lost reply must not cost another 200 points or give a second
    // coupon.
    expect([shop.people.mei.points, shop.coupons.left(shop.people.mei).length]).toEqual([600, 1])
  })

  it('ignores a second tap, and shows a refusal', async () => {
    const { shop } = await openApp(couponItem, { as: 'xin' })
    const release = stallRequest(EXCHANGE)
    await page.tap('立即兑换')
    await page.tap('立即兑换')
    await release()
    // Opening the item by its path skips the check in `openItem`, so the request is sent and the
    // refusal comes from the server.
    expect([sentTo(shop, EXCHANGE).length, page.toast(), page.has('恭喜')]).toEqual([1, '积分不足', false])
  })

  it('waits for the item, whose price the shopper has to see first', async () => {
    await openExample(examples.exchange, { shop: shop => shop.fail('/api/v2/showPointsExchange', { lost: true }) })
    expect(page.isDisabled('立即兑换')).toBe(true)
    await page.tap('重新加载')
    expect([page.isDisabled('立即兑换'), page.has('消耗500积分')]).toEqual([false, true])
  })

  it('with cash on top counts only once that is paid', async () => {
    const { shop } = await openExample(examples.exchange)
    const { member } = shop.use(points)
    const before = member.points
    // Only the first call answers false. The empty list of requests below proves that the ability
    // to pay is checked before the exchange is sent.
    const canPay = vi.spyOn(host, 'canPay').mockReturnValueOnce(false)
    await page.tap('立即兑换')
    expect([page.toast(), sentTo(shop, EXCHANGE)]).toEqual(['当前无法使用微信支付', []])
    canPay.mockRestore()

    await page.tap('立即兑换')
    await page.wait(400)
    await page.tap('取消')
    // A cancelled payment leaves the balance as it was and the item open for another try. The 500
    // points go only with the attempt that is paid.
    expect([member.points, page.has('恭喜')]).toEqual([before, false])
    await page.tap('立即兑换')
    await page.wait(400)
    await page.tap('确认支付')
    expect([member.points, page.toast()]).toEqual([before - 500, '兑换成功'])
    await page.tap('查看奖品')
    await page.tap('查看详情>')
    expect([page.has('兑换条件'), page.has('立即兑换')]).toEqual([true, false])
  })
})

describe('the exchange records', () => {
  // For goods (1) and coupons (2) the status decides what is left to do. Balance (4) is spent
  // whatever its status, so even status 1 gives a finished record.
  it.each([
    [1, 1, { canCopy: true, canClaim: true }],
    [1, 2, { isSpent: true, canCopy: true, label: '已失效' }],
    [1, 3, { isSpent: true, label: '已领取' }],
    [2, 2, { isSpent: true, canCopy: true, label: '' }],
    [4, 1, { isSpent: true, label: '兑换成功' }],
  ])('of type %i and status %i', (type, status, expected) => {
    // The cast is enough because `recordState` reads no field but these two.
    expect(recordState({ type, status } as never)).toEqual(expected)
  })

  it('are searched from page 1 once typing pauses', async () => {
    const { shop } = await openExample(examples.exchanges)
    await page.reachBottom()
    await page.fill('请输入权益名称搜索', '红')
    // One millisecond short of the pause that starts a search, so the first text is replaced
    // before it is sent and '红' never appears among the requests.
    await page.wait(299)
    await page.fill('请输入权益名称搜索', '红包')
    await page.wait(300)
    expect(sentTo(shop, '/api/v2/exchangeRecord').map(({ title, page }) => [title, page])).toEqual([['', 1], ['', 2], ['红包', 1]])
    expect(page.element().querySelectorAll('article')).toHaveLength(2)
  })
})

describe('the ledger', () => {
  it('adds up to the balance', async () => {
    const { shop } = await openExample(examples.ledger)
    while (!page.has('已加载完毕')) await page.reachBottom()
    // The rows show signed amounts, so spent points are subtracted by the sum. It holds only with
    // every page loaded, hence the loop before it.
    const total = [...page.element().querySelectorAll('.record-row b')].reduce((all, amount) => all + Number(amount.textContent), 0)
    expect(total).toBe(shop.use(points).member.points)
  })

  it('is filtered by kind and month, and leads back to the user tab after a payment', async () => {
    // The balance arrives as text with a fraction and is shown as 120, and an entry of 0 is worded
    // as a decrease.
    const { shop } = await openApp(`${MALL}/myPoint?urlType=4`, { as: 'lin', shop: shop => shop.override(pointsLedger, () => ({ user_integral: '120.8', integral_record: [{ description: '调整', integral: 0 }] })) })
    expect(page.text()).toMatch(/我的积分120 ?全部.*调整减少 ?0/)
    await page.tap('兑换')
    await page.tapElement('.chip')
    await page.tap('确定')
    expect(page.text()).toContain('2026年06月')
    // The month is sent in whole seconds, from its first to its last second at UTC+8, and type 2
    // stands for points spent.
    expect(sentTo(shop, '/api/v2/userIntegralRecord').at(-1)).toEqual({ page: 1, limit: 10, type: 2, start_time: Date.parse('2026-06-01T00:00:00+08:00') / 1000, end_time: Date.parse('2026-06-30T23:59:59+08:00') / 1000 })
    await page.back()
    expect(page.path()).toBe('/pages/user/user')
  })
})
