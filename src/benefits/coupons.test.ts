/*
 * Tests the coupon pages in the opened app: where coupons come from, where they lead, how filters
 * and tabs are sent, and how the manage mode deletes. Most tests open an example, act as the
 * shopper would, then compare the screen with the requests that the demo shop recorded. The
 * deletion tests rely on the example's 14 unused coupons, of which a page holds 11, so a second
 * page with 3 is left to load.
 */
import { describe, expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { apiClient } from '#demo/api-client'
import examples from '#demo/features/benefits/examples'
import benefits from '#demo/features/benefits/index'
import { PayType } from '@/checkout/payment/api'
import { navigateTo } from '@/kit/stack'
import { activeToast } from '@/kit/toast'
import type { Sent } from '@/shell/schema'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import type { OwnedCoupon } from './api'
import { ownedCoupons } from './api'

const LIST = '/api/v2/personCenterCouponList'
/**
 * Counts the tickets loaded so far, which can be fewer than the number on the tab.
 */
const tickets = () => page.element().querySelectorAll('.paged-list .coupon-ticket').length

/**
 * Opens the list with a single coupon. The argument is spread last, so a test can replace any
 * default field and name just what it is about.
 */
const openWith = (coupon: Partial<Sent<typeof OwnedCoupon>>) => openExample(examples.coupons, {
  shop: shop => shop.override(ownedCoupons, () => ({ couponList: [{ id: 1, title: '测试券', money: '10.5', type: 1, ...coupon }], total: { toBeUsed: 1 } })),
})

it('a coupon from a code or from the package is listed, offered at checkout, and then listed as used', async () => {
  const { shop } = await openExample(examples.package)
  await page.tapElement('.coupon-ticket button')
  navigateTo('/pages_user/my_env/coupon')
  await page.wait(2000)
  await page.tap('兑换优惠券')
  await page.fill('请输入16位兑换码', 'lanqiao')
  await page.tap('立即兑换')
  expect(page.toast()).toBe('兑换成功')
  expect(page.text()).toMatch(/未使用 2.*兑换码专享券.*礼包专享券/)

  const { xin } = shop.people
  // Gives this shopper a copy of another's default address before the two orders are placed.
  shop.addresses.add(xin, { ...shop.addresses.defaultOf(shop.people.lin)! })
  const { id, sku } = shop.seeds.goods.tea
  // The purchase names no coupon, so the checkout applies one by itself: the code's coupon first,
  // then the package's, as the first is used up by its paid order.
  for (const title of ['兑换码专享券', '礼包专享券']) {
    const { orders, paying } = await apiClient(shop, xin).checkOut({ buy: { goods_id: id, goods_sku: sku, spec_sku: '', buy_num: 1 } })
    expect(orders[0].purchase.coupon?.title).toBe(title)
    shop.payments.report(shop.payments.openFor(orders, PayType.wechat, paying))
  }
  await page.tap('已使用')
  expect(page.text()).toMatch(/未使用 0.*已使用 2.*兑换码专享券.*礼包专享券/)
  expect(page.has('去使用')).toBe(false)
})

// One goods id leads straight to the goods, several to a list filtered by the joined ids, and a
// category to a list filtered by id and level.
it.each([
  [{ type: 1 }, '/pages/index/index', {}],
  [{ type: 2, goods_id: [1001] }, '/pages_user/goods_detail/goods_detail', { goods_id: '1001' }],
  [{ type: 2, goods_id: [1001, 1002] }, '/pages/everyday/everyday', { goods_ids: '1001,1002', title: '商品优惠券', fromGoodsCoupon: '1' }],
  [{ type: 3, goods_category: { goods_category_id: 7, goods_category_level: 2 } }, '/pages/everyday/everyday', { goods_category_id: '7', goods_category_level: '2', title: '限购优惠券', fromCoupon: '1' }],
] as const)('a coupon %j leads to its goods, except in the manage mode', async (coupon, path, query) => {
  await openWith(coupon)
  // The first tap on the use button happens in the manage mode. Had it navigated, the button that
  // ends the mode would be gone and the next tap would fail.
  await page.tap('管理')
  await page.tap('去使用')
  await page.tap('完成')
  await page.tap('去使用')
  // Entries are compared as an array, so the order of the query parameters counts too.
  expect([page.path(), Object.entries(page.query())]).toEqual([path, Object.entries(query)])
})

// The threshold only tells whether there is a minimum; the amount is taken from the sentence.
// Threshold 1 with "订单满100减10" therefore reads as 100, not 1.
it.each([
  [1, '订单满100减10', '订单满100元可用'],
  [1, '订单满100.00减10.50', '订单满100.00元可用'],
  [0, '订单满0减10', '无使用门槛'],
])('reads the condition from threshold %i and "%s"', async (threshold, threshold_money, text) => {
  await openWith({ threshold, threshold_money })
  expect(page.text()).toContain(`￥10.5${text}`)
})

it('sends the filters, and drops them after a visit to another tab', async () => {
  const { shop } = await openExample(examples.coupons)
  // The labels come in pairs: the first opens a filter, the second picks its option.
  for (const label of ['类型', '限制分类', '状态', '即将过期', '优惠力度', '从高到低']) await page.tap(label)
  expect(sentTo(shop, LIST).at(-1)).toEqual({ status: 0, page: 1, limit: 11, type: 3, time_state: 'overdue', order: 'desc' })
  expect(tickets()).toBe(1)
  await page.tap('已使用')
  expect(page.has('优惠力度')).toBe(false)
  await page.tap('未使用')
  // Leaving for the used tab cleared the filters, and they stay cleared on the return.
  expect(sentTo(shop, LIST).at(-1)).toEqual({ status: 0, page: 1, limit: 11, type: '', time_state: '', order: '' })
})

describe('deleting', () => {
  const checkboxes = () => [...page.element().querySelectorAll<HTMLInputElement>('.paged-list [type=checkbox]')]

  // Of 14 coupons 11 are loaded and 2 deleted, which leaves 9 on the screen and 12 on the server.
  // Asking for page 2 alone would then skip the two coupons that moved up into page 1, so all 12
  // must appear in the end.
  it('lowers the count, and the next page skips no coupon', async () => {
    const { shop } = await openExample(examples.coupons)
    await page.tap('管理')
    await page.tap('删除')
    // With nothing ticked the tap sends no request.
    expect(sentTo(shop, '/api/v2/deleteCoupon')).toEqual([])
    for (const index of [0, 1]) await page.tapElement('.paged-list [type=checkbox]', index)
    shop.fail('/api/v2/deleteCoupon', { reply: { msg: '请稍后再试' } })
    await page.tap('删除')
    expect([page.toast(), tickets()]).toEqual(['请稍后再试', 11])
    await page.tap('删除')
    expect([page.has('未使用 12'), tickets()]).toEqual([true, 9])
    await page.reachBottom()
    await page.reachBottom()
    expect(tickets()).toBe(12)
  })

  // Ticking all is a standing choice while pages load: 11 ticked rows become 14. Once the deletion
  // has used it up, the 3 coupons that take the place of the deleted ones come in unticked.
  it('with "all" takes in later pages, but not those that move up after the deletion', async () => {
    await openExample(examples.coupons)
    await page.tap('管理')
    await page.tapElement('[aria-label=全选]')
    await page.reachBottom()
    expect(checkboxes().map(box => box.checked)).toEqual(Array.from({ length: 14 }).fill(true))

    await openExample(examples.coupons)
    await page.tap('管理')
    await page.tapElement('[aria-label=全选]')
    await page.tap('删除')
    await page.reachBottom()
    expect(checkboxes().map(box => box.checked)).toEqual([false, false, false])
  })

  it('ticks nothing on the next tab, whatever was ticked before', async () => {
    const { shop } = await openExample(examples.coupons)
    await page.tap('管理')
    // Covers both ways of ticking: one by one on the expired tab, by the "all" box on the used
    // tab. Each must leave the 11 rows of the next tab unticked.
    for (const [from, to] of [['已失效', '未使用'], ['已使用', '未使用']]) {
      await page.tap(from)
      if (from === '已失效') {
        for (const index of [0, 1, 2]) await page.tapElement('.paged-list [type=checkbox]', index)
      }
      else {
        await page.tapElement('[aria-label=全选]')
      }
      expect(checkboxes().every(box => box.checked)).toBe(true)
      await page.tap(to)
      expect([tickets(), checkboxes().some(box => box.checked)]).toEqual([11, false])
    }
    await page.tap('删除')
    expect(sentTo(shop, '/api/v2/deleteCoupon')).toEqual([])
  })

  // The server did delete the 11 coupons, although the page never hears of it. The reload brings
  // the 3 that are left, and these were never ticked by the shopper, so a second tap must send
  // nothing.
  it('never ticks or deletes a coupon that a reload brings after a lost reply', async () => {
    const { shop } = await openExample(examples.coupons)
    await page.tap('管理')
    await page.tapElement('[aria-label=全选]')
    shop.fail('/api/v2/deleteCoupon', { replyLost: true })
    const spinner = vi.fn()
    // The synchronous flush reports each change of the toast, even one that is replaced before the
    // next render.
    watch(activeToast, toast => spinner(toast?.text), { flush: 'sync' })
    await page.tap('删除')
    await page.wait(3000)
    expect([checkboxes().map(box => box.checked), page.has('未使用 3')]).toEqual([[false, false, false], true])
    expect(spinner).not.toHaveBeenCalledWith('加载中')
    await page.tap('删除')
    expect(sentTo(shop, '/api/v2/deleteCoupon')).toHaveLength(1)
  })

  // Here the request itself is lost and nothing is deleted, so the reload returns the same rows. A
  // tick made in the meantime, at index 4, has to survive beside the earlier one at index 2.
  it('keeps the ticks, and "全选" too, while a reload brings nothing new', async () => {
    const { shop } = await openExample(examples.coupons)
    await page.tap('管理')
    await page.tapElement('.paged-list [type=checkbox]', 2)
    shop.fail('/api/v2/deleteCoupon', { lost: true }, { lost: true })
    await page.tap('删除')
    await page.tapElement('.paged-list [type=checkbox]', 4)
    await page.wait(3000)
    expect(checkboxes().flatMap((box, i) => box.checked ? [i] : [])).toEqual([2, 4])
    await page.tap('删除')
    await page.tapElement('[aria-label=全选]')
    await page.wait(3000)
    await page.reachBottom()
    expect(checkboxes().map(box => box.checked)).toEqual(Array.from({ length: 14 }).fill(true))
  })

  // By the time of the reply the expired tab is open and a new reading has begun. Lowering the
  // current tab's count would turn its 3 into 2; the unused tab's 13 comes from the server
  // instead.
  it('leaves the count of another tab alone when its reply comes late', async () => {
    await openExample(examples.coupons)
    await page.tap('管理')
    await page.tapElement('.paged-list [type=checkbox]')
    const release = stallRequest('/deleteCoupon')
    await page.tap('删除')
    await page.tap('已失效')
    await release()
    expect(page.text()).toMatch(/未使用 13\s*已使用 3\s*已失效 3/)
  })
})

// An empty code has its own message. A space inside is refused like any other sign and not
// stripped.
it.each([['', '请输入兑换码'], ['AB_12', '兑换码仅可包含字母和数字'], ['AB 12', '兑换码仅可包含字母和数字']])('does not send the code "%s"', async (code, text) => {
  const { shop } = await openExample(examples.noCoupons)
  await page.tap('兑换优惠券')
  await page.fill('请输入16位兑换码', code)
  await page.wait(2000)
  await page.tap('立即兑换')
  expect([page.toast(), sentTo(shop, '/api/v2/exchangeCoupon')]).toEqual([text, []])
})

describe('the QR code', () => {
  it('is drawn on the phone, outlasts a tap on the backdrop, and reloads the list when it is closed', async () => {
    // The code holds an ampersand and a space, which must reach the screen unchanged.
    const { shop } = await openWith({ coupon: { is_offline_use: 1 }, write_off_code: 'A&B 1', status: 2 })
    await page.tap('核销码')
    await page.tapElement('.backdrop')
    expect(page.text()).toMatch(/已核销.*A&B 1/)
    expect(page.element().querySelector('[role=dialog] svg[aria-label=二维码]')).not.toBeNull()
    await page.tap('关闭')
    // One request from opening the page and one from closing the dialog; the tap on the backdrop
    // causes none.
    expect(sentTo(shop, LIST)).toHaveLength(2)
  })

  it('does not open without a code', async () => {
    // Without a code the details show a dash, and the tap opens no dialog.
    await openWith({ coupon: { is_offline_use: 1 }, write_off_code: null })
    await page.tap('详细信息')
    await page.tap('核销码')
    expect([page.has('券编号:-'), page.has('请向核销人员出示')]).toEqual([true, false])
  })
})

it.each(['my_env', 'myRedEnv', 'coupon'])('going back from %s opens the user tab', async (name) => {
  for (const back of [page.back, () => page.tap('返回')]) {
    // Another page lies below on purpose: plain going back would land there, so reaching the user
    // tab shows that the page's own handler took over, for the system's way back and for the
    // button alike.
    await openApp('/pages_user/my_env/subsideEnv', { as: shop => shop.use(benefits).collector })
    navigateTo(`/pages_user/my_env/${name}`)
    await page.settle()
    await back()
    expect(page.path()).toBe('/pages/user/user')
  }
})
