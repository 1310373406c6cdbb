/*
 * Checks two ways to get coupons, the package and the offer attached to a shared order, by tapping
 * through their pages in the demo shop. The tests change the shop's state or override a reply
 * before the page opens, then compare labels, messages and the page the visitor ends on.
 */
import { describe, expect, it, vi } from 'vitest'
import examples from '#demo/features/benefits/examples'
import benefits from '#demo/features/benefits/index'
import { shareLink } from '@/kit/services/share'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { sharedOrderOffer } from './api'

vi.mock('@/kit/services/share', () => ({ shareLink: vi.fn(async () => ({ ok: true })) }))

describe('the coupon package', () => {
  const buttons = () => [...page.element().querySelectorAll('.coupon-ticket button')].map(button => button.textContent!.trim())

  it('is claimed one by one and all at once; a negative stock counts as none', async () => {
    const { shop } = await openExample(examples.package, { shop: shop => shop.use(benefits).couponPackage.offers[3].left = -1 })
    // Holds the claim of the first ticket, so the second tap on it comes while that claim is
    // pending and must send nothing. The shop gets the held claim after that of the next ticket,
    // hence the order `[1, 0]` below.
    const release = stallRequest('/claim')
    for (const index of [0, 0, 1]) await page.tapElement('.coupon-ticket button', index)
    await release()
    expect(buttons()).toEqual(['已领取', '已领取', '点击领取', '已抢完'])
    await page.tap('一键领取')
    expect(buttons()).toEqual(['已领取', '已领取', '已抢完', '已抢完'])
    expect(page.has('一键领取')).toBe(false)
    expect(sentTo(shop, '/api/coupon_package/claim'))
      .toEqual([...[1, 0].map(i => ({ voucher_ids: [shop.use(benefits).couponPackage.offers[i].id], claim_all: 0 })), { voucher_ids: [], claim_all: 1 }])
  })

  it('asks a guest to sign in at every tap, and shares a link without ids', async () => {
    await openExample(examples.package, { as: undefined })
    await page.tap('分享')
    expect(vi.mocked(shareLink).mock.lastCall![0]).toMatchObject({ title: '岚桥宠粉券包', url: expect.stringMatching(/#\/pages\/index\/index\?isCouponGift=1$/) })
    // Twice, because coming back from the login page without signing in must not use up the
    // question.
    for (let i = 0; i < 2; i++) {
      await page.tap('一键领取')
      expect(page.dialog()).toBe('领取之前需要登录')
      await page.wait(500)
      await page.tap('登录')
      await page.tap('返回')
    }
  })

  it('offers no share where the merchant forbids it', async () => {
    await openExample(examples.package, { shop: shop => shop.use(benefits).couponPackage.canBeShared = false })
    expect(page.element().querySelector('[aria-label=分享]')).toBeNull()
  })

  it('leaves when it has ended', async () => {
    await openExample(examples.package, { shop: shop => shop.use(benefits).couponPackage.isRunning = false })
    expect(page.toast()).toBe('活动失效')
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })
})

describe('the coupons of a shared order', () => {
  it('go to the visitor, who is then sent home', async () => {
    const { shop } = await openExample(examples.sharedOrder)
    await page.tap('立即领取')
    // The second tap must not claim again: the visitor ends up with 2 coupons.
    await page.tap('立即领取')
    expect(page.toast()).toBe('领取成功')
    await page.wait(800)
    expect([page.path(), shop.coupons.left(shop.people.xin).length]).toEqual(['/pages/index/index', 2])
  })

  // Only state 0 can be claimed, so only there is a guest asked to sign in. The other two answer
  // with a toast, and state 1 also leads home.
  it.each([
    [-1, '不可领取', '你不能领取此券', undefined, examples.sharedOrder.route],
    [1, '已领取', '你已经领取过此券', undefined, '/pages/index/index'],
    [0, '立即领取', undefined, '领券之前需要登录', examples.sharedOrder.route],
  ] as const)('in state %i are not requested for a guest', async (status, label, toast, dialog, path) => {
    // The amount of 10.5 is shown as ￥10, and a threshold of 0 as no threshold.
    await openExample(examples.sharedOrder, { as: undefined, shop: shop => shop.override(sharedOrderOffer, () => ({ status, list: { couponList: [{ money: 10.5, threshold: 0 }] } })) })
    expect(page.text()).toMatch(/￥10福利券无使用门槛/)
    await page.tap(label)
    expect([page.toast(), page.dialog()]).toEqual([toast, dialog])
    await page.wait(800)
    expect(page.path()).toBe(path)
  })
})
