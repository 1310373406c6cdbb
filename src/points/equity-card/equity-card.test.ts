/*
 * Plays through buying, renewing and using the equity card in a simulated shop, along with its
 * savings, shop and welfare pages. Tests open an example, act through the page and compare the
 * screen with what the shop has received or stored. Requests are stalled, lost or refused to show
 * that a card isn't sold twice and that a failed reload takes nothing off the page. Expected dates
 * rest on the demo clock, which stands at 2026-06-01.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { DAY, now } from '#demo/core/clock'
import points from '#demo/features/points'
import examples from '#demo/features/points/examples'
import { simulateHost } from '#demo/host'
import type { Demo } from '#demo/index'
import { seedOrder } from '#demo/seeds/orders'
import { host } from '@/kit/services/host'
import { success } from '@/kit/services/result'
import { navigateTo } from '@/kit/stack'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { equityCard } from './api'

const OPEN = '/api/v3/openEquityCard'
const USER_TAB = '/pages/user/user'

async function answerWechat(button: '确认支付' | '取消') {
  await page.wait(400)
  await page.tap(button)
}

beforeEach(simulateHost)

describe('the equity card', () => {
  it('is bought once per tap; then its prices apply and count as savings', async () => {
    const { shop } = await openExample(examples['card-offer'])
    const { lin } = shop.people
    await page.tap('去使用')
    await page.tap('确认支付')
    expect(page.toast()).toBe('请先阅读协议')
    await page.tap('《开通协议》')
    expect(page.text()).toContain('服务内容')
    await page.back()
    await page.tap('我已阅读并同意')
    await page.tap('月卡')
    const release = stallRequest(OPEN)
    await page.tap('确认支付 12.9元')
    await page.tap('确认支付 12.9元')
    await release()
    // Longer than a request may take.
    await page.wait(20_000)
    // The time limit of a request must not cover the time that the shopper spends on the payment.
    await answerWechat('确认支付')
    await page.tap('确认支付 12.9元')
    // Three taps, one request. Type 3 is the month, so the card runs from 2026-06-01 to
    // 2026-07-01.
    expect([page.toast(), sentTo(shop, OPEN)]).toEqual(['开通成功', [{ code: 'demo', type: 3 }]])
    await page.wait(1000)
    expect(page.text()).toMatch(/^我的权益.*有效期至2026-07-01/)

    await page.tap('草饲淡味黄油')
    expect(page.text()).toMatch(/权益价 ?￥44\.10/)
    seedOrder(shop, lin, shop.use(points).card.discounted[0], { num: 2 })
    navigateTo('/pages_user/vipCard/saveMoney')
    await page.settle()
    // Two pieces save 4.90 each, which makes 9.80.
    expect(page.text()).toMatch(/累计省钱￥9\.80.*权益价立省.*9\.80/)
  })

  it('is no longer for sale below the rules page on which it was bought, nor while that is being found out', async () => {
    const { shop } = await openExample(examples['card-offer'])
    await page.tap('详情')
    await page.tap('立即开通')
    await page.tap('我已阅读')
    await page.tap('确认支付')
    await answerWechat('确认支付')
    await page.wait(1000)
    // The card page can't learn on its return that the card was bought, so its button is still
    // there. The tap must lead to the card and not to the choice of terms.
    shop.fail('/api/v3/showEquityCard', { lost: true })
    await page.back()
    await page.tap('立即开通')
    expect([page.has('选择开通方式'), page.text()]).toEqual([false, expect.stringMatching(/^我的权益/)])
  })

  it.each(['here', 'on the rules page'])('is not sold again until the shop knows of the payment made %s', async (where) => {
    const { shop } = await openExample(examples['card-offer'])
    // The payment succeeds for the page while the shop hears nothing of it, so the shop's record
    // stays without a card.
    vi.spyOn(host, 'requestPayment').mockResolvedValue(success(undefined))
    const rules = where !== 'here'
    if (rules) await page.tap('详情')
    await page.tap('立即开通')
    await page.tap('我已阅读')
    await page.tap('确认支付')
    await page.wait(1000)
    if (rules) {
      await page.tap('立即续费')
      await page.tap('确认支付')
      expect(page.toast()).toBe('已支付，请等待商家确认')
      await page.back()
      await page.back()
    }
    expect([page.text(), page.has('立即开通')]).toEqual([expect.stringMatching(/^我的权益/), false])
    await page.tap('续费权益卡')
    expect([page.toast(), page.has('选择续费方式'), sentTo(shop, OPEN).length]).toEqual(['已支付，请等待商家确认', false, 1])
    // Only now does the shop's record show the card, which opens the renewal again.
    shop.members.extend(shop.people.lin, 365)
    await page.tap('续费权益卡')
    expect(page.has('选择续费方式')).toBe(true)
  })

  it('is renewed on the rules page, after a refusal, a lost reply and a cancelled payment', async () => {
    const { shop } = await openExample(examples.card, { as: 'mei' })
    await page.tap('详情')
    await page.tap('立即续费')
    await page.tap('《续费》')
    // Used up in order: the first request is refused, the second loses its reply. The third gets
    // as far as the payment, which is cancelled, and only the fourth is paid.
    shop.fail(OPEN, { reply: { msg: '暂停销售' } }, { replyLost: true })
    await page.tap('确认支付')
    expect(page.toast()).toBe('暂停销售')
    await page.tap('确认支付')
    await page.wait(3000)
    await page.tap('确认支付')
    await answerWechat('取消')
    await page.tap('确认支付')
    await answerWechat('确认支付')
    // Precision -2 allows a difference of less than 50 seconds, for the time that passes in the
    // test.
    expect(shop.members.record(shop.people.mei)!.until - now()).toBeCloseTo(730 * DAY, -2)
  })

  // A card that ends at this very second is already over. 157,680,000 seconds are 1825 days, or
  // five years of 365: up to there the page shows a date, and one second more reads as permanent.
  it.each([
    [0, 1, /^开通权益卡.*开通权益卡享特权.*立即开通$/],
    [1, 0, /^我的权益 ?有效期至2026-06-01 ?累计已省/],
    [157_680_000, 1, /有效期至2031.*续费权益卡/],
    [157_680_001, 1, /永久有效/],
  ])('that ends in %i seconds', async (left, is_renew, expected) => {
    await openExample(examples.card, { shop: shop => shop.override(equityCard, () => ({ userEquityCardData: { end_time: now() + left }, equityCardData: { is_renew } })) })
    expect(page.text()).toMatch(expected)
    // The reply sets none of the benefit flags, so only the tile that needs none of them is left.
    expect([...page.element().querySelectorAll('.privileges b')].map(tile => tile.textContent)).toEqual(['专属客服'])
  })
})

it('the savings page keeps each tab\'s rows', async () => {
  await openExample(examples.savings)
  await page.reachBottom()
  await page.tap('累计赚积分')
  expect(page.has('购物得积分')).toBe(true)
  await page.tap('累计省钱')
  // From 1 February to 1 June 2026 it is 28 + 31 + 30 + 31 = 120 days.
  expect(page.text()).toMatch(/自2026-2-1起，超级VIP会员服务120天.*自2026年2月1日至2026年06月01日/)
  expect(page.element().querySelectorAll('.record-row')).toHaveLength(12)
})

it('the card\'s shop requests the recommended goods, then for a category', async () => {
  const { shop } = await openExample(examples['card-shop'])
  await page.tap('美妆护肤')
  // The recommended goods are requested by the flag and an empty category, not by category 0.
  expect(sentTo(shop, '/api/v3/equityCardGoods').map(({ category_id, is_recommend }) => [category_id, is_recommend])).toEqual([['', '1'], [String(shop.goods.categories[0].id), '0']])
})

describe('the welfare page', () => {
  const RECORD = '/api/v3/userCenter/getEquityCardWelfare'

  it('keeps its goods after a claim, even when the record can\'t be read again', async () => {
    const { shop } = await openExample(examples.welfare)
    await page.reachBottom()
    const cards = page.element().querySelectorAll('.goods-card').length
    shop.fail(RECORD, { lost: true })
    await page.tap('点击领取')
    expect([page.path(), page.has('已领取'), page.element().querySelectorAll('.goods-card').length]).toEqual([examples.welfare.route, true, cards])
    // One goods request asks for 15, so more cards show that a further page had been loaded and
    // was kept.
    expect(cards).toBeGreaterThan(15)
  })

  it('shows member prices to members only, from a group or a category', async () => {
    const fromGroup = (shop: Demo) => void Object.assign(shop.use(points).welfare, { goods_type: 1, goods_type_id: 901 })
    const { shop } = await openExample(examples.welfare, { shop: fromGroup })
    expect(sentTo(shop, '/api/v3/showGroupGoodsList')).toEqual([{ activity_group_id: 901, page: 1, limit: 15 }])
    // Without `fromGroup` the goods come from a category. The member mei sees 504 beside 560,
    // while lin sees only 560.
    for (const [as, expected] of [['mei', '¥504.00￥560.00'], ['lin', '¥560.00']] as const) {
      await openExample(examples.welfare, { as })
      await page.reachBottom()
      await page.reachBottom()
      expect([...page.element().querySelectorAll('.goods-card')].find(card => card.textContent.includes('山茶花丰润面霜'))!.querySelector('.price-line')!.textContent).toBe(expected)
    }
  })

  it.each([
    ['tap', () => page.tapElement('.stack > :last-child')],
    ['swipe', () => page.swipe('.stack', 100)],
  ])('brings a hot goods to the front by a %s, and then opens it', async (_, move) => {
    const { shop } = await openExample(examples.welfare)
    await move()
    // The first move only rearranges the stack; opening the goods takes another tap on the last
    // element.
    expect(page.path()).toBe(examples.welfare.route)
    await page.tapElement('.stack > :last-child')
    expect(page.query()).toEqual({ goods_id: String(shop.use(points).card.discounted[5].id) })
  })

  // Code 400 shows the shop's message and leaves for the user tab, while code 500 stays on the
  // page without a toast.
  it.each([
    [{ reply: { code: 400, msg: '仅限会员' } }, '仅限会员', USER_TAB],
    [{ lost: true } as const, '活动未开启', USER_TAB],
    [{ reply: { code: 500, msg: '系统繁忙' } }, undefined, examples.welfare.route],
  ])('requests no goods after %j', async (fault, toast, path) => {
    const { shop } = await openExample(examples.welfare, { shop: shop => shop.fail(RECORD, fault) })
    await page.wait(1)
    expect([page.toast(), page.path(), sentTo(shop, '/api/v3/showGoodsCategoryList')]).toEqual([toast, path, []])
  })
})
