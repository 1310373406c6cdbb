/*
 * Plays the purchase of a gift card, and the showcase that leads to it, against the demo shop, and
 * checks what the screen shows as well as what the shop received. `open` starts the purchase page
 * as `lin` and adds `newestCard`, which looks the card up at each call and so can be read after
 * the order. Spies on `host` stand in for WeChat, and the shared `isPaying` decides whether its
 * payment sheet ends paid or cancelled. Failures and stalls have to be set up before the tap that
 * runs into them.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import examples from '#demo/features/benefits/examples'
import benefits from '#demo/features/benefits/index'
import type { Demo } from '#demo/index'
import { cancelled, success } from '@/kit/services/result'
import { host } from '@/kit/services/host'
import { reLaunch, stack } from '@/kit/stack'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { applyGiftEnvelope, giftEnvelopes, giftShowcase, levelGoods } from './api'

const RECORDS = '/pages_distribution/distribution/props/gift_card'
const orders = (shop: Demo) => sentTo(shop, '/api/v2/buyGiftCard')
const payable = () => page.element().querySelector('footer .price')!.textContent

/**
 * The payment spy reads this at each call, so a test can cancel one payment and let the next
 * through.
 */
let isPaying = true
/**
 * `options` is spread last, so an explicit `as: undefined` makes the visitor a guest. The spy
 * reports the trade to the shop before it answers with success; a cancelled sheet reports nothing,
 * and the card stays unpaid.
 */
async function open(options?: Parameters<typeof openExample>[1]) {
  const app = await openExample(examples.buyGiftCard, { as: 'lin', ...options })
  vi.spyOn(host, 'requestPayment').mockImplementation(async (payment) => {
    if (!isPaying) return cancelled
    app.shop.payments.report(app.shop.payments.trade(payment.package.replace('prepay_id=', '')))
    return success(undefined)
  })
  return { ...app, newestCard: () => app.shop.use(benefits).giftCards.of(app.shop.people.lin)[0] }
}
/**
 * The coupon needs 确定, an envelope is taken at the tap. Together they are worth 15.00: 10.00 for
 * the coupon, 5.00 for the envelope.
 */
async function chooseBenefits() {
  for (const label of ['优惠券', '全场通用券', '确定', '红包', '全店通用红包券']) await page.tap(label)
}
/**
 * Opens the choice by its current value, so it works only while 50g is on screen. The large jar
 * costs 379.00 instead of 239.00.
 */
async function chooseLargeJar(shop: Demo) {
  await page.tap('容量:50g')
  await page.tap(shop.seeds.goods.cream.variants[1].items[0].name)
  await page.tap('确定')
}

beforeEach(() => {
  isPaying = true
  vi.spyOn(host, 'canPay').mockReturnValue(true)
  vi.spyOn(host, 'loginCode').mockResolvedValue(success('wx-code'))
})
afterEach(() => { vi.restoreAllMocks() })

describe('buying a gift card', () => {
  // Two cards at 239.00 make 478.00, less 15.00 of benefits: 463.00, or 46,300 cents. 减少 does
  // nothing at a quantity of 1, so one 增加 gives 2. A stored `pid` makes the page drop both `pid`
  // and `sid` as it opens.
  it('charges what is shown for skin, quantity and benefits, and makes one order only', async () => {
    const { shop, storage, newestCard } = await open({ storage: { pid: '7', sid: '1' } })
    expect([storage.get('pid'), storage.get('sid')]).toEqual([undefined, undefined])
    for (const label of ['主题3', 'x1', '减少', '增加']) await page.tap(label)
    await page.fill('贺语:', '生日快乐')
    await chooseBenefits()
    expect(payable()).toBe('￥463.00')
    // The two requests name the price differently, hence the `??`. Both must carry the unit price,
    // not the 478.00 of two cards.
    expect(shop.received.filter(({ path }) => /useCoupon$|useEnvelope$/.test(path)).map(({ params }) => params.goods_money ?? params.goodsMoney)).toEqual(['239.00', '239.00'])

    await page.tap('提交订单')
    expect(page.toast()).toBe('礼品卡购买成功')
    await page.wait(300)
    expect([page.path(), page.has('未送出')]).toEqual([RECORDS, true])
    expect(newestCard()).toMatchObject({ num: 2, congratulations: '生日快乐', skin: expect.stringContaining('THANK'), sums: { due: 46_300 } })
    // Back on the page that has made its order, a second tap must send nothing; `toMatchObject`
    // compares array lengths too.
    await page.tap('返回')
    await page.tap('提交订单')
    expect(orders(shop)).toMatchObject([{ pay_type: 1, code: 'wx-code' }])
  })

  // A coupon of 300.00 exceeds the 239.00, and the price stops at zero. On the large jar it leaves
  // 379.00 - 300.00 = 79.00.
  it('applies the benefits again for a new specification, even a late one, and holds the order until they are known', async () => {
    const { shop, newestCard } = await open({ shop: (shop) => { shop.coupons.left(shop.people.lin).find(({ title }) => title === '全场通用券')!.amount = 30_000 } })
    for (const label of ['主题2', '优惠券', '全场通用券', '确定']) await page.tap(label)
    expect(payable()).toBe('￥0.00')
    shop.fail('/api/v2/showGiftCard', { lost: true })
    await chooseLargeJar(shop)
    // Has to come before the refresh: the new price makes the page apply the coupon again at once,
    // and the button must stay disabled until the answer is in.
    const release = stallRequest('/useCoupon')
    await page.tap('点击刷新')
    expect(page.isDisabled('提交订单')).toBe(true)
    await release()
    expect(payable()).toBe('￥79.00')
    await page.tap('提交订单')
    // A new specification sets `active` back to 0, so the card gets the first skin and not the 主题2
    // chosen before.
    expect(newestCard()).toMatchObject({ skin: expect.stringContaining('LOVE'), sums: { due: 7900 } })
  })

  // A failed load leaves the old offer in place, along with the `spec_sku` it was loaded for.
  // `submit` takes the key from there, not from `wantedSpec`, which already names the large jar.
  it('orders the specification on screen when a new one failed to load', async () => {
    const { shop, newestCard } = await open()
    shop.fail('/api/v2/showGiftCard', { reply: { msg: '该规格已下架' } })
    await chooseLargeJar(shop)
    expect([page.toast(), payable()]).toEqual(['该规格已下架', '￥239.00'])
    await page.tap('提交订单')
    expect(newestCard().sums.due).toBe(23_900)
  })

  // `submit` sets `wantedSpec` back to the ordered key. Without that, a reload while waiting could
  // put the large jar's 379.00 on screen.
  it('keeps the ordered specification on screen after a lost order', async () => {
    const { shop } = await open()
    shop.fail('/api/v2/showGiftCard', { lost: true })
    await chooseLargeJar(shop)
    shop.fail('/api/v2/buyGiftCard', { replyLost: true })
    await page.tap('提交订单')
    await page.wait(5000)
    expect(payable()).toBe('￥239.00')
  })

  it('says which benefits got no answer, and offers them again', async () => {
    await open({ shop(shop) {
      for (const path of ['/api/v2/useCouponList', '/api/Envelope/useEnvelopeList']) shop.fail(path, { lost: true })
    } })
    expect(page.text()).toMatch(/优惠券 ?加载失败 ?红包 ?加载失败/)
    for (const label of ['优惠券', '重新加载', '全场通用券', '确定', '红包', '重新加载', '全店通用红包券']) await page.tap(label)
    expect(payable()).toBe('￥224.00')
  })

  it('shows no price, and makes no order, while a chosen benefit got no answer', async () => {
    const { shop, newestCard } = await open()
    await chooseBenefits()
    shop.fail('/api/v2/useCoupon', { lost: true })
    // Lost twice, the coupon only once: on the retry the coupon is granted and the envelope fails
    // again. `drop` then gives up the envelope alone, which leaves 379.00 - 10.00 = 369.00.
    shop.fail('/api/Envelope/useEnvelope', { lost: true }, { lost: true })
    await chooseLargeJar(shop)
    expect([page.has('优惠加载失败'), page.has('提交订单'), page.element().querySelector('.total')]).toEqual([true, false, null])
    await page.tap('重新加载')
    expect([page.dialog(), page.toast()]).toEqual([expect.stringContaining('继续下单将不享受这些优惠'), undefined])
    await page.wait(500)
    await page.tap('继续下单')
    expect(payable()).toBe('￥369.00')
    await page.tap('提交订单')
    expect(newestCard().sums.due).toBe(36_900)
  })

  // `fits` wants a denomination below what the coupon leaves, here the full 239.00, so the
  // envelope of 239 is refused without a request. The one of 5 fits, but its reply grants 239.01,
  // one cent above the price, and it is dropped then.
  it('takes no red envelope that is worth the whole price, and sends no id of what is not chosen', async () => {
    const { shop } = await open({ shop(shop) {
      shop.override(giftEnvelopes, () => ({ data: [{ id: 1, denomination: 239, type: 2 }, { id: 2, denomination: 5, type: 1 }] }))
      shop.override(applyGiftEnvelope, () => ({ envelope_money: '239.01' }))
    } })
    for (const label of ['优惠券', '全场通用券', '不使用优惠券', '红包', '限购品类红包券']) await page.tap(label)
    expect(shop.received.some(({ path }) => path.endsWith('/useEnvelope'))).toBe(false)
    await page.tap('全店通用红包券')
    expect(page.toast()).toBe('该红包不可用')
    await page.tap('提交订单')
    // An id that is not chosen is an empty string, which `submit` turns into undefined, so neither
    // `coupon_id` nor `envelope_id` is sent.
    expect(Object.keys(orders(shop)[0]).sort()).toEqual(['buy_num', 'code', 'congratulations', 'goods_id', 'pay_type', 'remark', 'skin', 'spec_sku'])
  })

  it.each(['继续支付', '放弃支付'])('can be paid later after "%s"', async (answer) => {
    const { newestCard } = await open()
    isPaying = false
    await page.tap('提交订单')
    expect(page.dialog()).toBe('是否放弃支付？')
    await page.wait(500)
    await page.tap(answer)
    if (answer === '放弃支付') await page.tap('去支付>')
    isPaying = true
    await page.tap('微信支付￥239.00')
    await page.wait(1000)
    expect([newestCard().status, page.path(), page.has('去支付')]).toEqual([0, RECORDS, false])
    expect(stack.filter(({ path }) => path === RECORDS)).toHaveLength(1)
  })

  it('can be paid after the app was closed while WeChat was open', async () => {
    const { storage } = await open()
    // The promise never settles, like a sheet still open when the app is closed. It serves one
    // call; the next gets the spy from `open`.
    const sheet = vi.mocked(host.requestPayment).mockReturnValueOnce(new Promise(() => {}))
    await page.tap('提交订单')
    const [{ id }] = storage.get('unpaidGiftCards')!

    await openApp(`/pages_user/payment/paymentCard?id=${id}&money=239`, { as: 'lin', storage: { unpaidGiftCards: JSON.parse(localStorage.unpaidGiftCards) } })
    await page.tap('微信支付￥239.00')
    expect(sheet.mock.calls[1][0].paySign).toBe(sheet.mock.calls[0][0].paySign)
    expect([page.toast(), storage.get('unpaidGiftCards')]).toEqual(['支付成功', []])
  })

  // The first copy orders two cards for 478.00, and its reply is held until a new copy shows one
  // card at 239.00. A sheet opened then would ask for an amount that is not on screen.
  it('that is ordered late opens no payment on a newer copy of the page, which shows another amount', async () => {
    const { newestCard } = await open()
    await page.tap('x1')
    await page.tap('增加')
    const release = stallRequest('/api/v2/buyGiftCard')
    await page.tap('提交订单')
    reLaunch(examples.buyGiftCard.route, page.query())
    await page.settle()
    expect(payable()).toBe('￥239.00')
    await release()
    expect([page.toast(), page.dialog(), page.path()]).toEqual(['订单已提交，尚未支付', undefined, examples.buyGiftCard.route])
    expect(newestCard().sums.due).toBe(47_800)
    expect(host.requestPayment).not.toHaveBeenCalled()
  })

  it('can be sent again after a refusal, but not after a lost reply', async () => {
    const { shop } = await open()
    shop.fail('/api/v2/buyGiftCard', { reply: { msg: '库存不足' } }, { replyLost: true })
    await page.tap('提交订单')
    expect(page.toast()).toBe('库存不足')
    // The first round sends the order whose reply gets lost. The second must send nothing, because
    // the shop may already have made that order.
    for (let i = 0; i < 2; i++) {
      await page.tap('提交订单')
      await page.wait(500)
      await page.tap('我知道了')
    }
    expect(orders(shop)).toHaveLength(1)
  })

  it('sends nothing for a guest, or where WeChat cannot pay', async () => {
    await open({ as: undefined })
    await page.wait(1000)
    await page.tap('提交订单')
    expect(page.dialog()).toBe('购买之前需要登录')

    const { shop } = await open()
    vi.mocked(host.canPay).mockReturnValue(false)
    await page.tap('提交订单')
    expect([page.toast(), orders(shop), page.isDisabled('提交订单')]).toEqual(['当前无法使用微信支付', [], false])
  })
})

describe('the showcase', () => {
  it.each(['.display button', '.level button'])('leads from %s to the purchase of a card', async (selector) => {
    await openExample(examples.showcase)
    await page.tapElement(selector)
    expect([page.path(), page.has('商品信息')]).toEqual([examples.buyGiftCard.route, true])
  })

  it('in cart mode adds a level\'s goods to the cart, and opens a window\'s goods', async () => {
    const { shop } = await openExample(examples.cartShowcase)
    await page.tapElement('.level button')
    expect([page.toast(), shop.carts.lines(shop.people.xin).length]).toEqual(['添加成功', 1])
    await page.tapElement('.display button')
    expect(page.path()).toBe('/pages_user/goods_detail/goods_detail')
  })

  // The brand has no id, so its name travels as `keywords`. It contains `&` and `%`, which would
  // split or break the query if they were not encoded.
  it('shows 20 goods of a level at most, no window of an unknown setting, and finds a brand without id by name', async () => {
    await openExample(examples.showcase, { shop(shop) {
      shop.override(giftShowcase, () => ({ status: 1, title: '礼', window_setting: 3, window_info: [{ goods_id: 1 }], level_list: [{ id: 1 }], brand_list: [{ name: 'A&B 100%' }] }))
      shop.override(levelGoods, () => ({ data: Array.from({ length: 25 }, (_, i) => ({ goods_id: i + 1 })) }))
    } })
    expect(['.level button', '.display'].map(selector => page.element().querySelectorAll(selector).length)).toEqual([20, 0])
    await page.tap('A&B 100%')
    expect(page.query()).toEqual({ keywords: 'A&B 100%' })
  })

  it.each([
    [{ code: 400, msg: '未开启' }, '活动暂未开启', examples.showcase.route],
    [{ code: 200, data: { status: 1 } }, '暂无数据', '/pages/index/index'],
  ])('answered with %j says so', async (reply, text, path) => {
    await openExample(examples.showcase, { shop: shop => shop.fail('/api/v2/Gift/index', { reply }) })
    expect(page.toast()).toBe(text)
    await page.wait(800)
    expect(page.path()).toBe(path)
  })
})
