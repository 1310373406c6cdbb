/*
 * Drives the withdrawal form and the records page through the opened app against the demo shop,
 * and compares what the shopper sees with what the server was sent. The form's tests centre on
 * money going out once: after a refusal, during a slow reply, after a lost one and from a reopened
 * page. The others cover the choice of a payout account and how the records follow their tabs.
 */
import { describe, expect, it, vi } from 'vitest'
import examples from '#demo/features/affiliate/examples'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { withdrawalConfig, withdrawalList } from './api'

const SUBMIT = '/index/UserCashSubmit'

/**
 * The form's link opens the picker; the label then picks the method. This goes through `choose` of
 * usePayoutChoice, so a dialog may follow.
 */
async function choose(way: string) {
  await page.tapElement('form .link')
  await page.tap(way)
}
async function fillIn(amount: string) {
  await choose('银行卡')
  await page.fill('请输入提现金额', amount)
}

describe('a withdrawal', () => {
  // The missing method is reported before the missing amount, so the first toast appears while
  // both are absent. The refused 99999 must stay in the field, since the shopper will want to
  // correct it.
  it('keeps the form after a refusal, is sent once, and goes back', async () => {
    const { shop } = await openExample(examples.centre)
    await page.tap('立即提现')
    await page.tap('确认提现')
    expect(page.toast()).toBe('请选择提现方式！')
    await fillIn('')
    await page.tap('确认提现')
    expect(page.toast()).toBe('请输入提现金额！')
    expect(page.text()).toContain('银行卡号：**** 4567')

    await page.fill('请输入提现金额', '99999')
    await page.tap('确认提现')
    expect([page.toast(), page.value('请输入提现金额')]).toEqual(['可提现金额不足', '99999'])

    await page.fill('请输入提现金额', '10.1')
    // Holds the reply back, so that the second tap falls while the first request is still under
    // way; the third comes after the success.
    const release = stallRequest(SUBMIT)
    await page.tap('确认提现')
    await page.tap('确认提现')
    await release()
    await page.tap('确认提现')
    expect(page.toast()).toBe('提现成功！')
    await page.wait(2000)
    // `slice(1)` skips the refused attempt with 99999. The amount is sent as typed, "10.1" and not
    // "10.10".
    expect(sentTo(shop, SUBMIT).slice(1)).toEqual([{ cash_money: '10.1', pay_type: 3 }])
    expect(page.text()).toContain('98.10提现中(元)')
  })

  // A lost reply leaves open whether the money went out. The first round closes the dialog and
  // leaves the page; the second enters everything again on a fresh page and must meet the same
  // dialog without a second request.
  it('is not repeated after a lost reply, not from a reopened page either, and leads to the records', async () => {
    const { shop } = await openExample(examples.centre, { shop: shop => shop.fail(SUBMIT, { replyLost: true }) })
    for (const answer of ['我知道了', '查看记录']) {
      await page.tap('立即提现')
      await fillIn('12.34')
      await page.tap('确认提现')
      expect([page.dialog(), page.has('上一笔提现的结果尚未确认')]).toEqual(['提现结果尚未确认，请勿重复提现', true])
      expect(page.toast()).toBeUndefined()
      await page.tap(answer)
      if (answer === '我知道了') await page.back()
    }
    expect(page.text()).toMatch(/申请中[^¥]+¥ 12\.34/)
    expect(sentTo(shop, SUBMIT)).toHaveLength(1)
  })

  it('offers the shop\'s payout methods in its order, and keeps the choice when an account is not bound', async () => {
    // Code 4 is no known method and must vanish without disturbing the order of the other three.
    await openExample(examples.withdraw, { as: 'lin', shop: shop => shop.override(withdrawalConfig, () => ({ pay_types: [2, 4 as never, 3, 1] })) })
    await page.tap('选择提现方式')
    expect(page.text()).toMatch(/微信\s*银行卡\s*支付宝$/)
    await page.tap('微信')
    for (const [way, account] of [['支付宝', '提现账户'], ['银行卡', '银行卡']]) {
      await choose(way)
      expect(page.dialog()).toBe(`当前账号未绑定${account}，无法提现`)
      await page.tap('取消')
    }
    expect(page.element().querySelector('form .link')!.textContent).toBe('微信')
  })

  // The amount typed before the detour has to survive it, and the new account must be found
  // without reopening the form, because the page loads the details again when it is shown.
  it('goes on with an account that was bound on the way', async () => {
    const phone = '13900001111'
    const { shop } = await openExample(examples.withdraw, { as: 'lin' })
    await page.fill('请输入提现金额', '5')
    await choose('支付宝')
    await page.tap('去绑定')
    await page.fill('支付宝账号:', phone)
    await page.fill('真实姓名:', '林小满')
    await page.tap('获取验证码')
    await page.fill('code', shop.shoppers.sentCode(phone)!)
    await page.tap('绑定')
    await page.wait(2000)
    await page.back()
    expect(page.value('code')).toBe('')
    await page.back()
    await choose('支付宝')
    expect(page.has(`支付宝账号：${phone}`)).toBe(true)
    await page.tap('确认提现')
    expect(sentTo(shop, SUBMIT)).toEqual([{ cash_money: '5', pay_type: 1 }])
  })

  it('keeps the accounts out of the browser\'s cache', async () => {
    await openExample(examples.centre)
    // Spied on only after the centre has opened, so the calls counted are those of the withdrawal
    // page: one for the details, one for the bank registration.
    const fetch = vi.spyOn(globalThis, 'fetch')
    await page.tap('立即提现')
    expect(fetch.mock.calls.filter(([url]) => /UserCashDetail|yeepay/.test(String(url))).map(([, init]) => init?.cache)).toEqual(['no-store', 'no-store'])
  })

  it('does not take a lost connection for an unbound card', async () => {
    // Two losses are needed: one hits the load on show, the other the load that the pick itself
    // starts. The second pick then gets through and finds the card.
    await openExample(examples.withdraw, { shop: shop => shop.fail('/api/yeepay_register_saas_micro', { lost: true }, { lost: true }) })
    await choose('银行卡')
    expect([page.dialog(), page.has('选择提现方式')]).toEqual([undefined, true])
    await choose('银行卡')
    expect(page.has('4567')).toBe(true)
  })
})

describe('the withdrawal records', () => {
  // With both flags set, `ised` wins. The state arrives as text because it travels in the query
  // string.
  it.each([[{}, '3'], [{ ising: 1 }, '0'], [{ ising: 1, ised: 1 }, '1']])('start with %o on state %s', async (query, state) => {
    const { shop } = await openExample({ ...examples.withdrawals, query })
    expect(sentTo(shop, '/index/UserCashList')).toEqual([{ state }])
  })

  it('drop the late reply of the tab before, and load again on a tap on the same tab', async () => {
    const { shop } = await openExample(examples.withdrawals)
    // The reply for the tab at index 2 is let go only after the tab at index 1 was tapped, so it
    // must not replace or join the rows of the latter.
    const release = stallRequest('/UserCashList')
    await page.tapElement('[role=tab]', 2)
    await page.tapElement('[role=tab]', 1)
    await release()
    expect(page.text().match(/¥ \S+/g)).toEqual(['¥ 88.00'])
    shop.override(withdrawalList, () => [])
    await page.tapElement('[role=tab]', 1)
    expect(page.has('¥')).toBe(false)
  })

  // The two times differ, so the text proves which one is shown: a pending withdrawal takes
  // `create_time`, a paid one `update_time`, both without year and seconds.
  it.each([['pending-withdrawals', '申请提现时间03月05日 14:07'], ['paid-withdrawals', '提现到账时间04月06日 09:30']] as const)('%s show %s', async (example, text) => {
    await openExample(examples[example], { shop: shop => shop.override(withdrawalList, () => [{ create_time: '2026-03-05 14:07:09', update_time: '2026-04-06 09:30:00', cash_money: '1.00' }]) })
    expect(page.text()).toContain(text)
  })
})
