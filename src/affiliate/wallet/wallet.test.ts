/*
 * Checks the wallet, its bill and the top-up page on a demo shop, along with `assetTexts` on its
 * own. Money is counted in cents inside the shop and shown as yuan on the pages, so 650 there is
 * 6.50 here. The conversion cases look at both sides, since a lost reply and a lost request look
 * alike to the app but leave different balances.
 */
import { describe, expect, it } from 'vitest'
import affiliate from '#demo/features/affiliate'
import examples from '#demo/features/affiliate/examples'
import { navigateTo } from '@/kit/stack'
import { reportChange } from '@/shell/changes'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { parse } from '@/shell/schema'
import { UserCenter } from '@/shell/shop-api'
import { stallRequest } from '@/testing/stall'
import { balanceBill, rechargeSetting } from './api'
import { assetTexts } from './assets'

const CONVERT = '/api/v2/conversionBalance'

/**
 * The second tap answers the confirmation; no conversion is requested before it.
 */
async function convert() {
  await page.tap('转换余额')
  await page.tap('确定')
}

describe('the wallet', () => {
  it('converts the subsidy once, even with an empty balance', async () => {
    const { shop } = await openExample(examples['empty-wallet'], { shop: shop => shop.subsidies.grant(shop.people.xin, 650, '拼团') })
    const release = stallRequest(CONVERT)
    await convert()
    // The button is locked while the request is under way, which keeps a second tap from
    // converting again.
    expect(page.isDisabled('转换余额')).toBe(true)
    await release()
    expect(page.text()).toMatch(/余额￥6\.50.*津贴红包￥0\.00.*\+6\.50余额 6\.50/)
    await page.tap('转换余额')
    // With the subsidy at 0 the tap ends in a toast. No dialog opens, and the count of requests
    // stays at 1.
    expect([page.toast(), page.dialog(), sentTo(shop, CONVERT).length]).toEqual(['暂无可转换的红包', undefined, 1])
  })

  // With `replyLost` the shop has converted and only its answer is gone, so the app must find that
  // out and report success. With `lost` nothing has happened, and the subsidy of 6.50 is still
  // there.
  it.each([
    [{ replyLost: true }, '转换成功', '0.00'],
    [{ lost: true }, '转换失败，请重新转换', '6.50'],
    [{ reply: { msg: '暂停转换' } }, '暂停转换', '6.50'],
  ] as const)('tells what became of a conversion after %o', async (fault, toast, left) => {
    const { shop } = await openExample(examples.wallet, { shop: shop => shop.fail(CONVERT, fault) })
    const before = shop.use(affiliate).distributor.money
    await convert()
    if ('lost' in fault) await page.wait(3000)
    expect([page.toast(), page.has(`津贴红包￥${left}`), page.isDisabled('转换余额')]).toEqual([toast, true, false])
    // The distributor's money grows by the full 650 cents or not at all.
    expect(shop.use(affiliate).distributor.money - before).toBe(left === '0.00' ? 650 : 0)
  })

  it('counts a coupon that was just taken, and keeps the account on screen through a reload', async () => {
    await openExample(examples.wallet)
    const count = () => Number(page.text().match(/(\d+) 张/)![1])
    const before = count()
    await page.tap('领取优惠券')
    await page.tapElement('.coupons .app-button')
    expect(count()).toBe(before + 1)

    navigateTo('/pages_cart/pointShop/pointContent')
    await page.settle()
    // Marks the loaded data as out of date, so going back starts a reload, which the stall then
    // holds open. Until it ends, the bound account must not turn into the offer to bind one.
    reportChange()
    const release = stallRequest('/index/DistributionCenter')
    await page.back()
    expect([page.has('去换绑'), page.has('去绑定')]).toEqual([true, false])
    await release()
  })

  it('hides the figures but not the account, and remembers that', async () => {
    const { storage } = await openExample(examples.wallet, { storage: { propertyBool: false } })
    // Six matches for the six figures of `assetTexts`. The account's state is not a figure and
    // stays readable.
    expect([page.text().match(/\*{3}/g)?.length, page.has('已绑定')]).toEqual([6, true])
    await page.tap('显示金额')
    expect([page.has('***'), storage.get('propertyBool')]).toEqual([false, true])
  })

  it('signs the bill\'s amounts', async () => {
    // The first dash is the default for a missing `create_time`, the second the minus sign. An
    // amount of zero counts as incoming and gets a plus.
    await openExample(examples.wallet, { shop: shop => shop.override(balanceBill, () => ['-5.00', '0.00'].map(money => ({ description: '调整', money, last_money: '1.00' }))) })
    expect(page.text()).toMatch(/调整\s*-\s*-5\.00余额 1\.00.*\+0\.00/)
  })

  it('caps counts and cuts the points\' fraction', () => {
    expect(assetTexts(parse(UserCenter, { baseInfo: { user_integral: '12.80' }, envelope: 100, giftCard: 100, coupon: 100 }))).toMatchObject({ points: '12', envelopes: '99+', giftCards: '99+张', coupons: '100 张' })
    // A record without a balance reads ￥0.00, unlike the ￥0 for no record at all.
    expect(assetTexts(parse(UserCenter, { envelope: 99 }))).toMatchObject({ balance: '￥0.00', envelopes: '99 张' })
  })
})

describe('the top-up', () => {
  it('checks the amount and never claims a payment', async () => {
    const { shop } = await openExample(examples['top-up'])
    const requests = shop.received.length
    // 9.999 must not be rounded up to the minimum of 10, nor 9,9 be read as 99. Text with letters
    // counts as no amount, as does a negative one.
    for (const [typed, toast] of [['', '请输入金额'], ['9.999', '至少充值10元'], ['9,9', '至少充值10元'], ['12abc', '请输入金额'], ['10', '在线充值暂未开通'], ['-20', '请输入金额']]) {
      await page.fill('请输入金额', typed)
      await page.tap('充值')
      expect(page.toast(), typed).toBe(toast)
    }
    // `payTopUp` only shows a toast, so even the valid 10 sends nothing.
    expect(shop.received).toHaveLength(requests)
  })

  it('tells the ninth rule from "其他"', async () => {
    // The ninth rule has id 8, the amount 900 and the reward 8. A page that knew 其他 by its place
    // after eight rules would mix the two up.
    const recharge_rule = Array.from({ length: 9 }, (_, i) => ({ id: i, amount: (i + 1) * 100, recharge_reward_amount: i }))
    await openExample(examples['top-up'], { shop: shop => shop.override(rechargeSetting, () => ({ recharge_rule })) })
    await page.tap('900元')
    expect(page.text()).toMatch(/充值金额 ￥900\.00 赠送金额 ￥8\.00/)
    expect(page.has('其他充值金额')).toBe(false)
    await page.tap('其他')
    expect(page.text()).toMatch(/充值金额 ￥0 充值$/)
  })

  it('asks before leaving, for the back key too', async () => {
    await openExample(examples['top-up'])
    await page.back()
    // The first answer stays on the page, so the second way of leaving must ask again before the
    // wallet opens.
    await page.tap('继续支付')
    await page.tap('返回')
    await page.tap('放弃支付')
    expect(page.path()).toBe(examples.wallet.route)
  })
})
