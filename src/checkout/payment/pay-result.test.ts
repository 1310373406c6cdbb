/*
 * Drives the success page and the gift card page in the running app against a demo shop, through
 * taps and what is then shown. `result` opens the success page of order A1 with a prepared gift
 * record, and most cases differ just in its query, that record or the storage. Replies queued with
 * `shop.fail` are used up one request at a time, so a first tap can fail and the same tap then
 * succeed. Those for the page's own loading must therefore be queued before it opens, which is
 * what the `shop` hook is for.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import examples from '#demo/features/checkout/examples'
import { simulateHost } from '#demo/host'
import type { createDemo } from '#demo/index'
import { reLaunch } from '@/kit/stack'
import { openApp, openExample } from '@/testing/open-app'
import { keepGiftCardPayment } from '../wechat-pay'
import type { PaymentGift } from './api'

const RESULT = '/pages_user/pay_result/success'
type Demo = ReturnType<typeof createDemo>

/** Opens the result page with this gift record. */
const result = (query = '', gift?: Partial<PaymentGift>, prepare?: (shop: Demo) => void, storage?: Record<string, unknown>) => openApp(`${RESULT}?order_id=7&order_no=A1&${query}`, {
  as: 'lin',
  storage,
  shop(shop) {
    // The spread comes last, so a test's own fields replace these defaults. With `promotion_type`
    // 0 the order belongs to no rebate group.
    shop.fail('/api/v2/payGift', { reply: { code: 200, data: { amount: '20.00', pay_type: 4, promotion_type: 0, promotion_id: 0, ...gift } } })
    prepare?.(shop)
  },
})

describe('the link to a paid order', () => {
  // The rows also fix the precedence in `toOrder`: a rebate group wins over `isBuyItNow`, which
  // wins over `fromcart`. The text "undefined" becomes NaN in `Number()` and so counts as absent.
  // `direct_purchase=1` is no group buy, as that takes 2.
  it.each([
    ['', {}, '/pages_user/order_detail/order_detail', { order_id: '7', order_no: 'A1', fromSuccess: '1' }],
    ['fromcart=1', {}, '/pages_user/order_list/order_list', { fromSuccess: '1' }],
    ['isBuyItNow=12&fromcart=1', {}, '/pages_microPage/buyItNow/buyItNowOrderDetail', { order_id: '7', order_no: 'A1', fromSuccess: '1' }],
    ['isBuyItNow=undefined', {}, '/pages_user/order_detail/order_detail', { order_id: '7', order_no: 'A1', fromSuccess: '1' }],
    ['fromcart=1&isBuyItNow=12', { promotion_type: 4 as const, promotion_id: 51 }, '/pages_microPage/groupRebate/groupRebateInfo', { group_id: '51' }],
    ['collage=1&direct_purchase=1', {}, '/pages_user/order_detail/order_detail', { order_id: '7', order_no: 'A1', fromSuccess: '1' }],
  ])('"%s"', async (query, gift, path, expected) => {
    const { page } = await result(query, gift)
    await page.tap('订单详情')
    expect([page.path(), page.query()]).toEqual([path, expected])
  })

  it.each([[33, '/pages_user/pages_collage/collage_detail'], [0, '/pages_user/order_detail/order_detail']])('of a group buy: team %i', async (group_activity_id, path) => {
    const { page } = await result('collage=1&direct_purchase=2', {}, shop => shop.fail('/api/v2/activityOrder', { reply: { code: 200, data: { group_activity_id } } }))
    await page.back()
    expect([page.path(), page.query().fromSuccess]).toEqual([path, '1'])
    // `toOrder` replaces the result page for all but rebate groups, so this second step back must
    // land on the user tab and not on the result again.
    await page.back()
    expect(page.path()).toBe('/pages/user/user')
  })

  it('of a rebate group: going back does not lead in a circle', async () => {
    const { page } = await result('', { promotion_type: 4, promotion_id: 51 })
    await page.back()
    expect(page.path()).toBe('/pages_microPage/groupRebate/groupRebateInfo')
    // The group's page was put on top of the result page, so this step returns to the result. The
    // next one must leave for the user tab, or the group would open again without end.
    await page.back()
    await page.back()
    expect(page.path()).toBe('/pages/user/user')
  })
})

describe('a coupon for the purchase', () => {
  // The coupon ends in 90,061 seconds: 86,400 + 3,600 + 60 + 1, shown as 1 day, 1 hour and 1
  // minute. The extra second gives the page time to open before the minutes drop to 0.
  const gift = (type: 1 | 2 | 3 | 4, is_receive: 0 | 1 = 0): Partial<PaymentGift> => ({
    payGift: { coupon_id: 606, is_receive, activity_picture_type: 1, activity_picture_url: '' },
    couponInfo: { type, money: '8.00', threshold: 1, threshold_money: '79.00', end_time: Date.now() / 1000 + 90_061, activity_group_id: 902, goods_id: 1001 },
  })

  it('is claimed, then used', async () => {
    // The kind arrives as the text '2' here although its type is a number, and must still lead to
    // the goods of group 902.
    const { page, shop } = await result('', gift('2' as never))
    expect(page.text()).toContain('仅剩01天01时01分')
    shop.fail('/api/v2/receiveCoupon', { reply: { code: 200, msg: '优惠券活动已关闭！' } })
    await page.tap('立即领取')
    expect([page.toast(), page.has('立即领取')]).toEqual(['优惠券活动已关闭！', true])
    await page.tap('立即领取')
    await page.tap('立即使用')
    expect([page.path(), page.query()]).toEqual(['/pages/everyday/everyday', { type: '1', id: '902', title: '限购优惠券' }])
  })

  it('reads as claimed after a lost reply', async () => {
    const { page, shop } = await result('', gift(1))
    // The record queued by `result` was used up on opening. This one answers the next reading,
    // which follows the lost reply and finds the coupon claimed.
    shop.fail('/api/v2/payGift', { reply: { code: 200, data: gift(1, 1) } })
    shop.fail('/api/v2/receiveCoupon', { replyLost: true })
    await page.tap('立即领取')
    expect(page.has('立即使用')).toBe(true)
  })

  it.each([[1, '/pages/index/index'], [3, '/pages/classify/classify'], [4, '/pages_user/goods_detail/goods_detail']] as const)('of kind %i leads to its goods', async (type, path) => {
    const { page } = await result('', gift(type, 1))
    await page.tap('立即使用')
    expect(page.path()).toBe(path)
  })
})

it('offers no gift and no points where there are none', async () => {
  // An empty array is truthy, so it passes the check for missing data in `rememberPaid`, but its
  // `integral` is undefined. The `$` in the pattern makes any gift or points text after the last
  // words fail the test.
  const { page } = await result('', {}, shop => shop.fail('/api/v2/buyForIntegral', { reply: { code: 200, data: [] } }))
  expect(page.text()).toMatch(/￥20.00 支付方式:余额支付 支付成功，您可去 订单详情 里查看详情$/)
})

it.each([
  ['lost', true, { lost: true }],
  ['refused', false, { reply: { code: 400, msg: '系统繁忙' } }],
] as const)('when the request for the amount is %s, a retry is offered: %s', async (_, offers, fault) => {
  const { page } = await openExample(examples['pay-result'], { shop: shop => shop.fail('/api/v2/payGift', fault) })
  expect([page.has('支付成功'), page.has('加载失败，点击重试')]).toEqual([true, offers])
  if (offers) await page.tap('加载失败，点击重试')
  expect([page.has('支付方式:微信支付'), page.has('立即领取')]).toEqual([offers, offers])
})

describe('buying the same again', () => {
  const records = { buyAgainGoods: { goods_id: 1005, spec_sku: '1', goods_sku: 'S', buy_num: 2 }, buyAgainGoodsId: 1005, buyAgainGoodsName: '面膜', buyAgainGoodsImg: '' }

  it('opens order submission, or the goods where it is in an activity by now', async () => {
    const { page, shop, storage } = await result('', {}, undefined, records)
    // The first tap gets the reply with an activity and opens the goods page; the second gets null
    // and goes on to order submission with the stored goods.
    shop.fail('/api/v3/GoodsDetail', { reply: { code: 200, data: { goods_id: 1005, promotional_data: { promotional_goods_title: 'half_price' } } } }, { reply: { code: 200, data: { goods_id: 1005, promotional_data: null } } })
    await page.tap('再来一单')
    expect(page.path()).toBe('/pages_user/goods_detail/goods_detail')
    await page.back()
    await page.tap('再来一单')
    expect([page.path(), storage.get('buyGoodsInfo')]).toEqual(['/pages_cart/submit_order/submit_order', records.buyAgainGoods])
  })

  it('adds the lines to the cart again before opening it', async () => {
    const line = { goods_id: 1005, goods_sku: '', spec_sku: '', num: 3 }
    const { page, shop } = await result('fromcart=1', {}, ({ seeds: { goods: { redWine } } }) => {
      // The ids exist only once the demo shop does. Changing `line` in place also fills in the
      // entry of `buyGoodsCart`, which holds the same object.
      Object.assign(line, { goods_id: redWine.id, goods_sku: redWine.sku, spec_sku: redWine.variants[0].key })
    }, { buyGoodsCart: [line] })
    // With one line, one lost request means that nothing was added. `fillCart` then returns before
    // `forgetPurchase`, so the second tap still has the line to add.
    shop.fail('/api/cart/addGoods', { lost: true })
    await page.tap('再来一单')
    expect(page.path()).toBe(RESULT)
    await page.tap('再来一单')
    expect(page.path()).toBe('/pages/cart/cart')
    expect(shop.carts.of(shop.people.lin)).toContainEqual(expect.objectContaining({ goods: shop.seeds.goods.redWine, num: 3 }))
  })
})

describe('a gift card', () => {
  const PAGE = '/pages_user/payment/paymentCard'
  beforeEach(simulateHost)

  it.each(['status=3', 'expire_time=1700000000&status=-2'])('whose time has run out says so, and the button stays enabled: %s', async (query) => {
    const { page } = await openApp(`${PAGE}?id=5&money=29.9&${query}`, { as: 'lin' })
    await page.tap('微信支付￥29.90')
    expect([page.toast(), page.isDisabled('微信支付￥29.90')]).toEqual(['该订单已经超过付款时间，请重新下单！', false])
  })

  it('that was ordered on another phone says so on opening, and offers no payment', async () => {
    const { page } = await openApp(`${PAGE}?id=5&money=29.9`, { as: 'lin' })
    expect([page.has('只能在下单的手机上支付'), page.has('微信支付￥29.90')]).toEqual([true, false])
  })

  it('is not offered for ￥0.00 when the server sent no amount', async () => {
    const { page } = await openApp(`${PAGE}?id=5&money=`, { as: 'lin' })
    expect([page.has('订单加载失败'), page.has('￥')]).toEqual([true, false])
  })

  it('is paid with the parameters that came with its order', async () => {
    const { page, shop } = await openApp(`${PAGE}?id=6&money=88`, { as: 'lin' })
    let isPaid = false
    // The trade is 8800 cents, the ￥88.00 of the query. The parameters are kept under id 6 before
    // the page is launched again, since a page without them offers no payment.
    keepGiftCardPayment(6, shop.payments.wechatParams(shop.payments.openTrade(8800, () => isPaid = true)))
    reLaunch(`${PAGE}?id=6&money=88`)
    await page.settle()
    await page.tap('微信支付￥88.00')
    await page.tap('确认支付')
    await page.wait(1000)
    expect([isPaid, page.path()]).toEqual([true, '/pages_distribution/distribution/props/gift_card'])
  })
})
