/*
 * Runs the payment page in the whole app against a demo shop, and compares what the shopper sees
 * with what the shop received and charged. Orders are placed through the API client or taken from
 * the shop's seeds, then opened with the query that order submission or the order pages would
 * give. Faults are injected as lost requests, lost replies and stalled requests, to check that an
 * order is neither charged twice nor rewarded twice. Fixed waits let delayed navigation, timeouts
 * and repeated claims happen, so their lengths depend on the delays in the app.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { apiClient } from '#demo/api-client'
import type { Goods } from '#demo/core/goods'
import type { Order } from '#demo/core/orders'
import { simulateHost } from '#demo/host'
import { orderRecord } from '#demo/records/order'
import { seedOrder } from '#demo/seeds/orders'
import { yuan } from '@/common/utils/money'
import type { QueryInput } from '@/kit/route'
import { framedPage } from '@/kit/services/external-page'
import { pauseStack, reLaunch } from '@/kit/stack'
import { orderDetail } from '@/orders/api'
import { openApp } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { PayType, queryPayment } from './api'
import { keepVouchers } from './order-vouchers'
import { allowedPayTypes } from './pay-types'

const PAYMENT = '/pages_user/payment/payment'
const RESULT = '/pages_user/pay_result/success'

type App = Awaited<ReturnType<typeof openApp>>
type Bought = Awaited<ReturnType<ReturnType<typeof apiClient>['checkOut']>>

beforeEach(() => {
  simulateHost()
  // Keeps frames from loading.
  vi.spyOn(HTMLIFrameElement.prototype, 'getAttribute').mockReturnValue('')
})

const line = (goods: Goods, buy_num = 1) => ({ goods_id: goods.id, goods_sku: goods.sku, spec_sku: goods.variants[0].key, buy_num, promotion_type: 0 as const })
/**
 * Works in cents, like the orders' `sums`; `yuan` turns the result into the text that the page
 * shows.
 */
const total = (orders: Order[], of: (order: Order) => number) => orders.reduce((sum, order) => sum + of(order), 0)

/** The query from order submission. */
function checkoutQuery({ orders, paying }: Bought): QueryInput {
  // One payment can cover several orders, so each amount in the query is the sum over all of them.
  const sum = (key: keyof Order['sums']) => yuan(total(orders, order => order.sums[key]))
  const ids = orders.map(order => order.id).join()
  // An `address_type` of 1 makes the page drop balance, Alipay and stored-value card. A single
  // order goes into `order_id` and several into `order_ids`, the two forms that the page has to
  // accept.
  return {
    address_type: orders.some(order => order.lines[0].goods.trade !== '完税进口') ? 1 : 0,
    coupon_id: paying.coupon_id ?? '',
    coupon_money: sum('coupon'),
    envelope_id: paying.envelope_id ?? 0,
    envelope_money: sum('envelope'),
    fullMinsMoney: sum('full'),
    first_order_reduction: sum('first'),
    set_off_amount: paying.point_set_off ? sum('points') : 0,
    ...orders.length > 1 ? { order_ids: ids } : { order_id: ids },
  }
}
/** The query from the order pages. */
const orderPageQuery = (bought: Bought): QueryInput => ({ address_type: checkoutQuery(bought).address_type, order_id: bought.orders[0].id })

/**
 * A relaunch starts a new page but keeps the storage, so opening an order twice shows what the
 * phone remembers from the first time.
 */
async function open({ page }: App, query: QueryInput) {
  reLaunch(PAYMENT, query)
  await page.settle()
}
const NAMES: Record<number, string> = { 1: '微信支付', 3: '云闪付', 4: '余额支付', 6: '跨境支付', 8: '支付宝支付', 14: '储值卡支付' }
/**
 * Recognizes the buttons by their labels and keeps their order on screen, because `choose` taps by
 * position. A label that is missing from `NAMES` would come out as NaN.
 */
const payTypesShown = ({ page }: App) => [...page.element().querySelectorAll('.pay-types > button')].map(payType => Number(Object.keys(NAMES).find(type => payType.textContent!.includes(NAMES[Number(type)]))) as PayType)
const choose = (app: App, type: PayType) => app.page.tapElement('.pay-types > button', payTypesShown(app).indexOf(type))
/**
 * Takes the text behind the currency sign on the submit button, so "￥113.00" gives "113.00", ready
 * to compare with `yuan`.
 */
const shown = ({ page }: App) => page.element().querySelector('[type=submit]')!.textContent!.split('￥')[1].trim()
const tapPay = ({ page }: App) => page.tapElement('[type=submit]')

/**
 * The pad ends with 0, so the digit 1 has position 0 and the digit 0 has position 9. The default
 * digits are the demo shopper's password.
 */
async function enterPassword({ page }: App, digits = '135790') {
  for (const digit of digits) await page.tapElement('.pad button', '1234567890'.indexOf(digit))
}

/** Pays with this type, to the end. */
async function pay(app: App, by: PayType) {
  const { page } = app
  await choose(app, by)
  await tapPay(app)
  if (by === PayType.balance) await enterPassword(app)
  if (by === PayType.alipay || by === PayType.unionPay) await page.tap('确认支付')
  // Frames don't load in these tests, so the payment is made by posting to the provider's address
  // directly. A page given as HTML has that address in its form's `action`; otherwise the frame's
  // own URL is used. Then the shopper closes the frame and reports having paid, which makes the
  // app ask the shop.
  if (framedPage.value) {
    const { url } = framedPage.value
    await fetch(decodeURIComponent(url).match(/action="([^"]+)"/)?.[1] ?? url, { method: 'POST' })
    await page.tap('返回')
    await page.tap('已支付')
  }
  await page.wait(1000)
}
/**
 * An order without a payment counts as 0, so a charge that never happened shows up as a
 * difference.
 */
const charged = (orders: Order[]) => yuan(total(orders, order => order.payment?.amount ?? 0))

describe('the amount', () => {
  it('is what the shop charges, for any order and pay type', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { lin } = app.shop.people
    const { send, checkOut } = apiClient(app.shop, lin)
    const { addToCart } = await import('@/cart/api')
    // A generator with a fixed seed, so a failing round can be repeated. It returns whole numbers
    // from 0 to `below` - 1. The product stays under about 1.04e14, well within the exact integers
    // of a double. Adding or removing a call shifts all later draws.
    let seed = 20_260_601
    const random = (below: number) => (seed = seed * 48_271 % 2_147_483_647) % below
    // Goods in a promotion are left out, because `line` sends `promotion_type` 0.
    const buyable = app.shop.goods.all.filter(goods => goods.delivery.includes(1) && goods.variants[0].stock && !app.shop.activities.promotionOf(goods))

    for (let round = 0; round < 40; round++) {
      // The same shopper pays in all 40 rounds. Without the refill a later round could fail for
      // lack of money, or have no points to use.
      Object.assign(lin, { money: 9_000_000, points: 5000 })
      app.shop.wallets.cards(lin)[0].balance = 9_000_000
      const cart = []
      // The limit is drawn anew at each check. The first line is certain, a second needs a draw of
      // 1 or 2, a third needs a 2, and a fourth can't occur. The cart has one to three lines.
      for (let i = 0; i <= random(3); i++) {
        const goods = buyable[random(buyable.length)]
        goods.variants[0].stock = 100
        cart.push((await send(addToCart, { ...line(goods), num: 1 + random(4), not_merge_sku: 1 })).data!.cart_id)
      }
      const bought = await checkOut({ cart, points: random(2) === 0, benefits: random(3) > 0 })
      // The query from the order pages names one order, so only a purchase of one order can be
      // reopened that way.
      const isLater = bought.orders.length === 1 && random(2) === 0
      // In half of the later payments the phone still knows the vouchers. In the others it acts
      // like a phone that didn't place the order, and the amount shown must match the charge in
      // both cases.
      if (isLater && random(2) === 0) keepVouchers(checkoutQuery(bought))
      await open(app, isLater ? orderPageQuery(bought) : checkoutQuery(bought))
      const payTypes = payTypesShown(app)
      const payType = payTypes[random(payTypes.length)]
      await choose(app, payType)
      // Read before paying, since the page is gone afterwards.
      const amount = shown(app)
      await pay(app, payType)
      expect([charged(bought.orders), app.page.path()], `round ${round}, type ${payType}`).toEqual([amount, RESULT])
    }
  })

  // The amounts build on 113.00. Points cover half of it where they can be named: 56.50. The
  // random reduction of 93 cents gives 112.07. A claim paid with Alipay costs 15.00 more, as that
  // request names no benefits. A coupon of 20,000 cents exceeds the price, which leaves the
  // minimum of 0.01.
  it.each([
    { name: 'less coupon and envelope', by: PayType.wechat, amount: '113.00' },
    { name: 'with points where they can be named', points: true, by: PayType.balance, amount: '56.50' },
    { name: 'without them elsewhere', points: true, by: PayType.wechat, amount: '113.00' },
    { name: 'less the random reduction of some pay types', by: PayType.unionPay, amount: '112.07' },
    { name: 'without the coupon of a claim where it can\'t be named', by: PayType.alipay, claim: true, amount: '128.00' },
    { name: 'one cent at least', by: PayType.balance, coupon: 20_000, amount: '0.01' },
  ])('is $amount: $name', async ({ by, claim, points, coupon, amount }) => {
    const app = await openApp(PAYMENT, { as: 'lin', shop: ({ people }) => { people.lin.points = 100_000 } })
    const bought = await apiClient(app.shop, app.shop.people.lin).checkOut({ buy: line(app.shop.seeds.goods.redWine), points })
    // Set for each case, though just the UnionPay row expects it to lower the amount. The other
    // rows thus check that the reduction isn't applied to every pay type.
    bought.orders[0].sums.random = 93
    if (coupon) bought.orders[0].sums.coupon = coupon
    await open(app, { ...checkoutQuery(bought), fromPoint: claim })
    await choose(app, by)
    expect(shown(app)).toBe(amount)
  })
})

describe('the vouchers of an order', () => {
  const { wechat, alipay, unionPay, balance, storedValueCard, crossBorder } = PayType
  const BOTH = ['coupon', 'envelope'] as const
  // Balance and stored-value card are missing here because both charge through
  // `/api/v2/balancePay`, the fallback used further down.
  const PATHS: Partial<Record<PayType, string>> = { [wechat]: '/api/h5WxPay', [alipay]: '/api/aliPayMini', [unionPay]: '/api/v2/unionPay', [crossBorder]: '/api/v2/nihaopay_h5' }

  // `named` lists the vouchers whose ids the request carries, `elsewhere` those deducted when the
  // paying phone doesn't know them. WeChat and Alipay name nothing, yet both vouchers count there.
  // The other four must name them, so on another phone the full price is due.
  it.each([
    { type: wechat, named: [], elsewhere: BOTH },
    { type: alipay, named: [], elsewhere: BOTH },
    { type: unionPay, named: BOTH, elsewhere: [] },
    { type: balance, named: BOTH, elsewhere: [] },
    { type: storedValueCard, named: BOTH, elsewhere: [] },
    { type: crossBorder, named: BOTH, elsewhere: [] },
  ])('are shown, named and charged alike by pay type $type: at once, later, on another phone, and after the shop took one back', async ({ type, named, elsewhere }) => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { lin } = app.shop.people
    const { checkOut } = apiClient(app.shop, lin)

    // "later" opens the page from checkout first, so the phone remembers the vouchers, and then
    // again from the order pages. "elsewhere" skips the first opening and has nothing to remember.
    // "withdrawn" removes the coupon at the shop while the page is open.
    for (const when of ['at once', 'later', 'elsewhere', 'withdrawn']) {
      lin.money = app.shop.wallets.cards(lin)[0].balance = 900_000
      const bought = await checkOut({ buy: line(app.shop.seeds.goods.redWine) })
      const { sums, purchase } = bought.orders[0]
      // Without this the pay types with a random reduction would charge less than `whole` minus
      // the vouchers.
      sums.random = 0
      const { coupon_id, envelope_id } = bought.paying
      const amounts = { coupon: sums.coupon, envelope: sums.envelope }
      const whole = sums.goods + sums.freight - sums.full - sums.first
      // If either voucher were worth nothing, the amounts with and without it would be equal and
      // the test would prove nothing.
      expect(Math.min(...Object.values(amounts))).toBeGreaterThan(0)
      const less = (vouchers: readonly (typeof BOTH)[number][]) => yuan(whole - vouchers.reduce((sum, voucher) => sum + amounts[voucher], 0))

      if (when !== 'elsewhere') await open(app, checkoutQuery(bought))
      if (when === 'later' || when === 'elsewhere') await open(app, orderPageQuery(bought))
      await choose(app, type)
      let expected = less(when === 'elsewhere' ? elsewhere : BOTH)
      let ids = when === 'elsewhere' ? [] : named.map(kind => kind === 'coupon' ? coupon_id : envelope_id)
      // The note about unusable benefits belongs to just one situation: another phone, with a pay
      // type that would have to name the vouchers.
      expect([shown(app), app.page.element().querySelector('[aria-checked=true]')!.textContent!.includes('不可用优惠')], when).toEqual([expected, when === 'elsewhere' && !elsewhere.length])

      if (when === 'withdrawn') {
        sums.coupon = 0
        purchase.coupon = undefined
        // A request that still names the coupon is refused and nothing is charged; for balance,
        // the password sheet must be closed afterwards. Pay types that name nothing send no id
        // that could disagree, so the page is reopened to read the order again.
        if (named.length) {
          await tapPay(app)
          if (type === balance) await enterPassword(app)
          expect([app.page.toast(), bought.orders[0].payment]).toEqual(['优惠券与订单不符，请核对金额后重新支付', undefined])
          if (type === balance) await app.page.back()
        }
        else {
          await open(app, orderPageQuery(bought))
          await choose(app, type)
        }
        expected = less(['envelope'])
        // The coupon's id comes first, in the order of `BOTH`, so this leaves the envelope's. For
        // pay types that name nothing, the list stays empty.
        ids = ids.slice(1)
        expect(shown(app), when).toBe(expected)
      }

      await pay(app, type)
      // Each round sends to the same path, so the last request is the one that belongs to this
      // payment.
      const { params } = app.shop.received.findLast(({ path }) => path === (PATHS[type] ?? '/api/v2/balancePay'))!
      expect([[params.coupon_id, params.envelope_id].filter(Boolean), charged(bought.orders), app.page.path()], when).toEqual([ids, expected, RESULT])
      // For the next round.
      for (const voucher of [app.shop.coupons.of(lin), app.shop.envelopes.of(lin)].flat()) voucher.heldBy = voucher.spent = undefined
    }
  })

  it('are shared by the orders of one cart, which can also be paid one by one', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { send, checkOut } = apiClient(app.shop, app.shop.people.lin)
    const { addToCart } = await import('@/cart/api')
    const { redWine, tea } = app.shop.seeds.goods
    const cart = await Promise.all([redWine, tea].map(async goods => (await send(addToCart, { ...line(goods), num: 1, not_merge_sku: 1 })).data!.cart_id))
    const bought = await checkOut({ cart })
    expect(bought.orders.map(order => order.sums.coupon > 0)).toEqual([true, true])
    // Opening the page with the checkout query also lets the phone remember the vouchers. The
    // single orders below are opened without them and still have to show the right amount.
    await open(app, checkoutQuery(bought))
    await choose(app, PayType.storedValueCard)
    expect(shown(app)).toBe(yuan(bought.payable))
    let paid = 0
    for (const order of bought.orders) {
      await open(app, { address_type: 0, order_id: order.id })
      await choose(app, PayType.storedValueCard)
      const amount = shown(app)
      await pay(app, PayType.storedValueCard)
      expect(charged([order])).toBe(amount)
      paid += order.payment!.amount
    }
    // The parts must add up to the joint amount to the cent, so no share of the coupon may be lost
    // or counted twice.
    expect(paid).toBe(bought.payable)
  })
})

/** An unpaid order of the demo shopper, on its payment page. */
async function unpaid(options: Parameters<typeof openApp>[1] = {}) {
  // The app is opened first because the order's id comes from its demo shop.
  const app = await openApp(PAYMENT, { as: 'lin', ...options })
  const order = app.shop.seeds.orders.unpaid
  await open(app, { address_type: 0, order_id: order.id })
  // `sent` looks at the shop's side: a request that was lost, or is still stalled, is not in it,
  // while one whose reply was lost is. It reads the list at each call, so it covers everything up
  // to that moment.
  return { ...app, order, sent: (path: string) => app.shop.received.filter(request => request.path === path).map(request => request.params) }
}

describe('each pay type', () => {
  // Further defined fields would fail the comparison, so the rows of WeChat and Alipay also prove
  // that no coupon or points are sent. The envelope id 0 of the query means none and must not be
  // sent either. The password goes out as a digest, not as the digits typed.
  it.each([
    [PayType.wechat, '/api/h5WxPay', { pay_type: 2 }],
    [PayType.alipay, '/api/aliPayMini', {}],
    [PayType.unionPay, '/api/v2/unionPay', { pay_type: 3, coupon_id: 3001, point_set_off: 1 }],
    [PayType.balance, '/api/v2/balancePay', { pay_type: 4, coupon_id: 3001, point_set_off: 1, pay_password: 'e10adc3949ba59abbe56e057f20f883e' }],
    [PayType.storedValueCard, '/api/v2/balancePay', { pay_type: 14, coupon_id: 3001, point_set_off: 1, card_id: 41, pay_way: 'MINI_PROGRAM', channel: 'WECHAT', scene: 'OFFLINE' }],
    [PayType.crossBorder, '/api/v2/nihaopay_h5', { pay_type: 6, coupon_id: 3001, point_set_off: 1, vendor: 'wechatpay', callback_url: expect.stringMatching(/\/\/pages_user\/pay_result\/success\?order_id=\d+&/) }],
  ])('%i sends its parameters', async (payType, path, params) => {
    const app = await unpaid()
    // Makes the shop's coupon of 1000 cents agree with the 10.00 in the query below.
    app.order.sums.coupon = 1000
    await open(app, { order_id: app.order.id, coupon_id: 3001, coupon_money: '10.00', envelope_id: 0, envelope_money: '0.00', set_off_amount: '5.00' })
    await choose(app, payType)
    await tapPay(app)
    if (payType === PayType.balance) await enterPassword(app, '123456')
    expect(app.sent(path)).toEqual([{ order_no: app.order.no, order_type: 1, ...params }])
  })

  it('is offered where the rules allow it', () => {
    const all = [1, 3, 4, 6, 8, 14].map(type => ({ id: type, pay_type_id: type, pay_name: '', icon: '', is_random_reduce: 0 as const }))
    const left = (query: Parameters<typeof allowedPayTypes>[1], isChannels = false) => allowedPayTypes(all, query, isChannels).map(option => option.pay_type_id)
    expect(left({ address_type: '0' })).toEqual([1, 3, 4, 6, 8, 14])
    expect(left({ address_type: '2' })).toEqual([1, 3, 6])
    expect(left({ address_type: '0', collage: '1', direct_purchase: '2' })).toEqual([1, 3, 6, 14])
    // With `direct_purchase` 1 this is no group buy, so balance and Alipay are dropped because of
    // WeChat Channels alone.
    expect(left({ collage: '1', direct_purchase: '1' }, true)).toEqual([1, 3, 6, 14])
  })

  it('of a points order goes through WeChat\'s own sheet', async () => {
    const app = await unpaid()
    // `fromPoint` makes `methodOf` replace the usual WeChat method by the one with a login code
    // and the host's sheet. The empty coupon fields must not appear in the request.
    await open(app, { order_id: app.order.id, coupon_id: '', coupon_money: 0, fromPoint: 'true' })
    await tapPay(app)
    expect(app.sent('/api/v2/pointsGoodsPay')).toEqual([{ code: 'demo', order_no: app.order.no, order_type: 1, pay_type: 1 }])
    await app.page.tap('确认支付')
    await app.page.wait(1000)
    expect(app.page.path()).toBe(RESULT)
  })

  it('that the app doesn\'t support shows a toast', async () => {
    // Put first, this type is selected without a tap. `methodOf` finds no method for it, which
    // doesn't count as unavailable, so the toast has to come from the pay button.
    const app = await unpaid({ shop: shop => shop.payments.types.unshift({ type: PayType.yeepay, name: '易宝支付' }) })
    await tapPay(app)
    expect(app.page.toast()).toContain('请选择其他方式')
  })
})

describe('the payment password', () => {
  it('is cleared after a refusal, and sent once for six digits', async () => {
    const app = await unpaid()
    await choose(app, PayType.balance)
    await tapPay(app)
    await enterPassword(app, '000000')
    expect(app.page.toast()).toBe('支付密码错误')
    expect(app.page.element().querySelectorAll('.typed')).toHaveLength(0)
    // Faster than the reply.
    for (const digit of '1357901') [...app.page.element().querySelectorAll<HTMLElement>('.pad button')].find(key => key.textContent!.trim() === digit)!.click()
    // Seven keys were clicked without waiting. The sixth completes the password and the seventh
    // must be ignored, so together with the refused attempt the shop has received two charges.
    await app.page.settle()
    expect(app.sent('/api/v2/balancePay')).toHaveLength(2)
    await app.page.wait(300)
    expect(app.page.path()).toBe(RESULT)
  })

  it('is set first where there is none, and counts on return', async () => {
    const app = await unpaid({ shop: (shop) => {
      shop.people.lin.payPassword = ''
      // After a failure the flag is requested again, not guessed.
      shop.fail('/api/User/info', { lost: true }, { lost: true })
    } })
    await choose(app, PayType.balance)
    await tapPay(app)
    expect(app.page.toast()).toBe('请先设置支付密码')
    await app.page.wait(300)
    expect(app.page.path()).toBe('/pages_user/edit_msg/props/edit_passWord')
    app.shop.people.lin.payPassword = '135790'
    // Returning shows the page again, which makes `usePayPassword` reload the flag. The next tap
    // therefore opens the password sheet.
    await app.page.back()
    await tapPay(app)
    await enterPassword(app)
    await app.page.wait(300)
    expect(app.page.path()).toBe(RESULT)
  })
})

describe('an order is paid once', () => {
  const CHARGE = '/api/v2/balancePay'
  const UNKNOWN = '支付结果尚未确认，请勿重复支付'

  it.each([PayType.balance, PayType.storedValueCard])('when the reply to type %i is lost and the shop can\'t be asked at once', async (payType) => {
    const app = await unpaid()
    app.shop.fail(CHARGE, { replyLost: true })
    app.shop.fail('/api/queryOrder', { lost: true })
    // The charge has gone through, but the inquiries about it fail too, so the app can only say
    // that the result is unknown. By the second inquiry the queued faults are used up, and it
    // finds the order paid.
    app.shop.fail('/api/v2/orderDetail', { lost: true }, { lost: true })
    await pay(app, payType)
    expect(app.page.dialog()).toBe(UNKNOWN)
    await app.page.tap('重新查询')
    await app.page.wait(1000)
    expect([app.page.path(), app.sent(CHARGE).length]).toEqual([RESULT, 1])
  })

  it.each([1, 2])('when the request for %i orders was lost: nothing is sent while one of them can\'t be read', async (count) => {
    const app = await unpaid()
    const [other] = (await apiClient(app.shop, app.shop.people.lin).checkOut({ buy: line(app.shop.seeds.goods.redWine) })).orders
    if (count === 2) await open(app, { order_ids: `${app.order.id},${other.id}` })
    // Unlike a lost reply, this request never reaches the shop. After the wait the app has found
    // the orders unpaid and allows another try.
    app.shop.fail(CHARGE, { lost: true })
    await choose(app, PayType.storedValueCard)
    await tapPay(app)
    await app.page.wait(3000)
    expect(app.page.toast()).toBe('支付失败，请重新支付')
    // One order that can't be read is enough to stop the next charge: it might have been paid
    // meanwhile. The third tap reads them all and sends the single charge.
    app.shop.fail('/api/v2/orderDetail', { lost: true })
    await tapPay(app)
    expect([app.page.dialog(), app.sent(CHARGE).length]).toEqual([UNKNOWN, 0])
    await app.page.back()
    await tapPay(app)
    await app.page.wait(1000)
    expect([app.page.path(), app.sent(CHARGE).length]).toEqual([RESULT, 1])
  })

  it('by the chosen card, also while the cards are being read again after a lost charge', async () => {
    const app = await unpaid()
    app.shop.fail(CHARGE, { lost: true })
    await choose(app, PayType.storedValueCard)
    await tapPay(app)
    // Holds back the list of cards that is read again after the lost charge. The tap during that
    // time must still use the card chosen before, not fail for want of one.
    const release = stallRequest('/api/store_card_user/get_store_card')
    await app.page.wait(3000)
    await tapPay(app)
    await release()
    await app.page.wait(1000)
    expect([app.page.path(), app.sent(CHARGE).length]).toEqual([RESULT, 1])
  })

  it.each([false, true])('while a charge is in flight, by any pay type, and its late reply counts (page reopened: %s)', async (isReopened) => {
    const app = await unpaid()
    const release = stallRequest(CHARGE)
    await choose(app, PayType.storedValueCard)
    await tapPay(app)
    if (isReopened) {
      await open(app, { order_id: app.order.id })
      // The new page must know of the charge that the previous one sent, or the shopper could pay
      // again from here.
      expect(app.page.isDisabled('微信支付 ￥')).toBe(true)
    }
    await app.page.wait(15_000)
    // Whether a dialog is open by now depends on whether the page was reopened, so it is closed
    // only if there is one.
    if (app.page.dialog()) await app.page.back()
    expect(app.page.text()).toContain('支付结果尚未确认')
    for (const payType of [PayType.storedValueCard, PayType.wechat]) {
      await choose(app, payType)
      await tapPay(app)
      expect(app.page.dialog()).toBe(UNKNOWN)
      await app.page.back()
    }
    // The stalled charge hasn't reached the shop yet, so both lists are empty. This shows that
    // neither tap sent a WeChat request. The list of charges is checked again after the release,
    // where a second one would show.
    expect([app.sent(CHARGE), app.sent('/api/h5WxPay')]).toEqual([[], []])
    await release()
    await app.page.wait(1000)
    expect([app.page.path(), app.sent(CHARGE).length]).toEqual([RESULT, 1])
  })

  /** After one that went on outside the app, of which the shop learns later. */
  async function withPendingPayment() {
    const app = await unpaid()
    // The override returns this same object each time, so `succeed` changes the answer to all
    // later inquiries.
    const state = { trade_state: 'NOTPAY' }
    app.shop.override(queryPayment, () => state)
    await tapPay(app)
    await app.page.tap('返回')
    await app.page.tap('未支付')
    return { ...app, succeed: () => { state.trade_state = 'SUCCESS' } }
  }

  it('when an earlier payment outside the app succeeds after a second one could not begin', async () => {
    const app = await withPendingPayment()
    // The second attempt fails before a provider's page opens. It must not replace the record of
    // the first payment, which may still succeed and is what the next inquiry has to find.
    app.shop.fail('/api/h5WxPay', { lost: true })
    await tapPay(app)
    app.succeed()
    await pay(app, PayType.storedValueCard)
    expect([app.page.path(), app.sent(CHARGE)]).toEqual([RESULT, []])
  })

  it('when a payment outside the app succeeds while the password is asked', async () => {
    const app = await withPendingPayment()
    await choose(app, PayType.balance)
    await tapPay(app)
    // The shop said "not paid" when the sheet was opened. Only another inquiry after the last
    // digit can find the payment and hold back the charge.
    app.succeed()
    await enterPassword(app)
    await app.page.wait(1000)
    expect([app.page.path(), app.sent(CHARGE)]).toEqual([RESULT, []])
  })

  it.each([PayType.wechat, PayType.balance, PayType.storedValueCard])('when a payment outside the app is confirmed after the shopper has opened its page anew, by type %i', async (payType) => {
    const app = await withPendingPayment()
    await tapPay(app)
    // The inquiry of the old page stays open while the shopper opens a new one. For balance the
    // password sheet is open before the answer arrives, so the check after the password is covered
    // as well.
    const release = stallRequest('/api/queryOrder')
    await app.page.tap('返回')
    await app.page.tap('已支付')
    await open(app, { order_id: app.order.id })
    await choose(app, payType)
    if (payType === PayType.balance) await tapPay(app)
    app.succeed()
    await release()
    // The answer belongs to the page that was left, so it must not carry the shopper away from the
    // new one. The next attempt to pay then leads to the result.
    expect(app.page.path()).toBe(PAYMENT)
    if (payType === PayType.balance) await enterPassword(app)
    else await tapPay(app)
    await app.page.wait(1000)
    // The two WeChat requests are those from before the page was reopened. The last tap adds
    // neither a third nor a charge.
    expect([app.page.path(), app.sent(CHARGE), app.sent('/api/h5WxPay').length]).toEqual([RESULT, [], 2])
  })

  it('until the shopper takes the risk, a minute after the shop could first not be asked about a payment outside the app', async () => {
    const app = await withPendingPayment()
    await choose(app, PayType.balance)
    app.shop.fail('/api/queryOrder', ...Array.from({ length: 4 }, () => ({ lost: true as const })))
    await tapPay(app)
    // The minute starts with the first failed inquiry, not with the payment. After 59 seconds
    // there is just a toast, and one second later the dialog that lets the shopper go on.
    await app.page.wait(59_000)
    await tapPay(app)
    expect([app.page.toast(), app.page.dialog()]).toEqual(['支付结果尚未确认，请稍后再试', undefined])
    await app.page.wait(1000)
    await tapPay(app)
    await app.page.tap('我明白可能会重复支付')
    await app.page.tap('仍要再次支付')
    await enterPassword(app)
    await app.page.wait(300)
    expect([app.page.path(), app.sent(CHARGE).length]).toEqual([RESULT, 1])
  })

  it('until the shopper takes the risk anew after each payment outside the app, whatever the phone\'s clock says', async () => {
    const app = await withPendingPayment()
    app.shop.fail('/api/queryOrder', ...Array.from({ length: 100 }, () => ({ lost: true as const })))
    await tapPay(app)
    // Sets the clock back an hour. If the minute were measured with the time of day, it would last
    // more than an hour from here.
    vi.setSystemTime(Date.now() - 3600_000)
    await app.page.wait(60_000)
    await tapPay(app)
    await app.page.tap('我明白可能会重复支付')
    await app.page.tap('仍要再次支付')
    expect(app.sent('/api/h5WxPay')).toHaveLength(2)
    await app.page.tap('返回')
    await app.page.tap('已支付')
    await choose(app, PayType.storedValueCard)
    // Accepting the risk covered one payment. The second external payment starts a new minute, so
    // after 2 seconds the shopper is turned away again, and after 60 more the risk has to be
    // accepted anew.
    await app.page.wait(2000)
    await tapPay(app)
    expect([app.page.toast(), app.sent(CHARGE)]).toEqual(['支付结果尚未确认，请稍后再试', []])
    await app.page.wait(60_000)
    await tapPay(app)
    expect(app.page.dialog()).toContain('再次支付可能会重复')
  })

  it('when the shop answers a request for an external payment after the shopper has left', async () => {
    const app = await unpaid()
    let answer = () => {}
    const { fetch } = globalThis
    // The shop handles the request at once and only its reply is held back, whereas `stallRequest`
    // keeps the request itself from the shop. The payment thus exists there while the app still
    // waits.
    vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
      const reply = await fetch(url, init)
      if (url.includes('/api/h5WxPay')) await new Promise<void>((resolve) => { answer = resolve })
      return reply
    })
    await tapPay(app)
    await open(app, { order_id: app.order.id })
    await pay(app, PayType.storedValueCard)
    // By now the order is paid by card. `onLeaving` has to return false, so that `prepare` ends
    // without opening the provider's page or leaving `isPay` in the storage.
    answer()
    await app.page.settle()
    expect([app.page.path(), framedPage.value, app.storage.get('isPay')]).toEqual([RESULT, undefined, undefined])
  })

  it('when the shopper comes back to its page', async () => {
    const app = await unpaid()
    await pay(app, PayType.storedValueCard)
    await open(app, { order_id: app.order.id })
    expect(app.page.text()).toContain('订单已支付')
    expect(app.page.element().querySelector('[type=submit]')).toBeNull()
  })

  it('when the app restarts after an external payment page: the result opens without a question', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { id, no } = app.shop.seeds.orders.toShip
    // These two entries are what an external payment leaves behind when the app closes. As the
    // shop lists the order as paid, there is nothing to ask the shopper.
    app.storage.set('isPay', true)
    app.storage.set('orderNo', no)
    await open(app, { order_id: id })
    expect(app.page.dialog()).toBeUndefined()
    await app.page.wait(1000)
    expect(app.page.path()).toBe(RESULT)
  })

  describe('that was paid together with others', () => {
    /** Several unpaid orders. The shop lists them as unpaid even after it has confirmed a payment of them. */
    async function three({ paid }: { paid?: number[] } = {}) {
      const app = await unpaid()
      const { people, seeds } = app.shop
      const orders = [seeds.goods.redWine, seeds.goods.tea, seeds.goods.candle].map(goods => seedOrder(app.shop, people.lin, goods, { paid: false }))
      const numbers = (of: number[]) => of.map(index => orders[index].no).join()
      // The shop confirms the payment only when asked with exactly the numbers that were paid
      // together, in the same order. An inquiry about one of them gives "not paid", so the app has
      // to remember the joint payment.
      app.shop.override(queryPayment, ({ order_no }) => ({ trade_state: paid && order_no === numbers(paid) ? 'SUCCESS' : 'NOTPAY' }))
      const openOrders = (...of: number[]) => open(app, of.length > 1 ? { order_ids: of.map(index => orders[index].id).join() } : { order_id: orders[of[0]].id })
      const charges = () => ['/api/h5WxPay', CHARGE].flatMap(app.sent).length
      return { ...app, orders, numbers, openOrders, charges }
    }

    it('outside the app, which was then closed', async () => {
      const app = await three({ paid: [0, 1, 2] })
      app.storage.set('isPay', true)
      app.storage.set('orderNo', app.numbers([0, 1, 2]))
      await app.openOrders(1)
      // The shopper's answer doesn't decide: the shop is asked all the same and reports success.
      await app.page.tap('未支付')
      await app.page.wait(1000)
      expect([app.page.path(), app.page.query().order_no]).toEqual([RESULT, app.numbers([1])])
      await app.openOrders(0)
      expect([app.page.has('订单已支付'), app.charges()]).toEqual([true, 0])
      // The claim names all three orders, and opening a second one of them adds no other claim.
      // Each order is recognized as paid although the shop still lists it as unpaid.
      expect(app.sent('/api/v2/buyForIntegral')).toEqual([{ order_no: app.numbers([0, 1, 2]).split(',') }])
    })

    it('before another payment that is pending too', async () => {
      const app = await three({ paid: [0, 1] })
      app.storage.set('orderNo', app.numbers([0, 1]))
      await app.openOrders(2)
      // Starts a second external payment, for the third order. It must be remembered beside the
      // first one, or order 1 could be charged again below.
      await tapPay(app)
      await app.page.tap('返回')
      await app.page.tap('未支付')
      await app.openOrders(1)
      await choose(app, PayType.storedValueCard)
      await tapPay(app)
      await app.page.wait(1000)
      expect([app.page.path(), app.sent(CHARGE)]).toEqual([RESULT, []])
    })

    it('if only some of them were: the others are left to be paid singly', async () => {
      const app = await three({ paid: [1] })
      app.storage.set('orderNo', app.numbers([1]))
      await app.openOrders(0, 1, 2)
      await tapPay(app)
      // A joint payment would include the order that is already paid, so the page closes it
      // without sending anything.
      expect([app.page.has('部分订单已支付或取消'), app.charges()]).toEqual([true, 0])
    })

    it('by a slow charge that ends on the page of one of them', async () => {
      const app = await three()
      await app.openOrders(0, 1, 2)
      const release = stallRequest(CHARGE)
      await choose(app, PayType.storedValueCard)
      await tapPay(app)
      await app.openOrders(1)
      // The charge under way covers this order as well, so the tap must not send another. Its late
      // success then opens the result for this order alone.
      await tapPay(app)
      await release()
      await app.page.wait(1000)
      expect([app.page.path(), app.page.query().order_no, app.charges()]).toEqual([RESULT, app.numbers([1]), 1])
    })
  })

  it('when another order\'s payment was left open', async () => {
    const paid = { value: '' }
    const app = await unpaid({ shop: (shop) => { paid.value = shop.seeds.orders.toShip.no } })
    app.storage.set('isPay', true)
    app.storage.set('orderNo', paid.value)
    await open(app, { order_id: app.order.id })
    expect(app.page.dialog()).toBe('支付是否已经完成？')
    await app.page.tap('已支付')
    await app.page.wait(1000)
    // The confirmed payment belongs to the other order, so the page stays and this order remains
    // unpaid.
    expect([app.page.path(), app.page.dialog(), app.order.payment]).toEqual([PAYMENT, undefined, undefined])
  })
})

describe('a confirmed payment earns its points and coupons once', () => {
  const REWARDS = ['/api/v2/buyForIntegral', '/api/v2/buyForCoupon', '/api/v2/LuckyDraw/shoppingTask']

  it.each<[string, (app: App) => Promise<unknown>]>([
    ['when the result page opens', async ({ page }) => {
      await page.wait(1000)
      expect(page.text()).toMatch(/恭喜您获得支付奖励\d+积分/)
    }],
    ['when the shopper leaves before that', async ({ page }) => {
      // Leaves before the result page could open. The rewards must be claimed on confirmation and
      // not by that page.
      reLaunch('/pages/index/index')
      await page.wait(1000)
    }],
  ])('%s', async (_, go) => {
    const app = await unpaid()
    await choose(app, PayType.storedValueCard)
    await tapPay(app)
    await go(app)
    // The expected values follow the order of `REWARDS`. The points request takes the numbers as a
    // list, the coupon request as joined text, and the last one takes nothing.
    expect(REWARDS.map(path => app.sent(path))).toEqual([[{ order_no: [app.order.no] }], [{ order_no: app.order.no }], [{}]])
  })

  it.each([
    ['the charge', '/api/v2/balancePay', PayType.storedValueCard],
    ['the question after an external payment', '/api/queryOrder', PayType.wechat],
  ])('when the reply to %s comes after the shopper has left', async (_, path, payType) => {
    const app = await unpaid()
    // The reply is held until the shopper is on the home page. The success must then be announced
    // there, and the rewards claimed from there.
    const release = stallRequest(path)
    await pay(app, payType)
    reLaunch('/pages/index/index')
    await app.page.settle()
    await release()
    expect([app.page.toast(), ...REWARDS.map(path => app.sent(path).length)]).toEqual(['支付成功', 1, 1, 1])
  })

  it('when the claims are lost at first, which doesn\'t disturb the shopper', async () => {
    const app = await unpaid()
    // Each claim is lost twice and repeated after 3 and then 9 seconds, so the third try comes
    // after about 12 of the 20 seconds waited below. The shopping task is left out because
    // `rememberPaid` sends it once, without repeating it.
    for (const path of REWARDS.slice(0, 2)) app.shop.fail(path, { lost: true }, { lost: true })
    await choose(app, PayType.storedValueCard)
    await tapPay(app)
    expect(app.page.toast()).toBe('支付成功')
    await app.page.wait(20_000)
    expect([app.page.has('恭喜您获得支付奖励'), ...REWARDS.map(path => app.sent(path).length)]).toEqual([true, 1, 1, 1])
  })

  it('when another tab of the browser has claimed them', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { id, no } = app.shop.seeds.orders.toShip
    // Written directly to the browser's storage after the app has started, as another tab would
    // do. The app finds it only by reading that storage again.
    localStorage.setItem('paidOrders', JSON.stringify([no]))
    await open(app, { order_id: id })
    await app.page.tap('查看支付结果')
    expect([app.page.path(), app.shop.received.filter(({ path }) => REWARDS.includes(path))]).toEqual([RESULT, []])
  })
})

describe('an order whose payment is confirmed late', () => {
  it('is expected only once its payment was sent', async () => {
    const app = await unpaid()
    await choose(app, PayType.balance)
    await tapPay(app)
    expect(app.storage.get('startedPayments')).toBeUndefined()
    await enterPassword(app, '000000')
    // The refused password still counts as a payment that was sent: it is noted when the charge
    // goes out, not when it succeeds.
    expect(app.storage.get('startedPayments')).toHaveLength(1)
  })

  // Lists the orders of all claims without removing repeats, so an order rewarded twice would
  // appear twice.
  const rewarded = ({ shop }: App) => shop.received.filter(({ path }) => path === '/api/v2/buyForIntegral').flatMap(({ params }) => params.order_no)
  async function visit(app: App, ...paths: string[]) {
    for (const path of paths) {
      reLaunch(path)
      await app.page.settle()
    }
  }

  it('is rewarded once, wherever the shopper is by then', async () => {
    const app = await unpaid()
    await tapPay(app)
    const { url } = framedPage.value!
    await app.page.tap('返回')
    await app.page.tap('未支付')
    await visit(app, '/pages/index/index', '/pages_user/order_list/order_list')
    expect(rewarded(app)).toEqual([])
    // The payment completes after its page was closed, which is why the address was taken from the
    // frame beforehand. The next pages visited have to notice it.
    await fetch(url, { method: 'POST' })
    await visit(app, '/pages/user/user', '/pages/index/index')
    expect([rewarded(app), app.storage.get('startedPayments')]).toEqual([[app.order.no], undefined])
    await open(app, { order_id: app.order.id })
    await app.page.tap('查看支付结果')
    expect([app.page.path(), rewarded(app)]).toEqual([RESULT, [app.order.no]])
  })

  it('on another phone is rewarded at the first look at its result', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { id, no } = app.shop.seeds.orders.toShip
    // The second look must still show the points earned, while the list of claims stays at one.
    for (let i = 0; i < 2; i++) {
      await open(app, { order_id: id })
      await app.page.tap('查看支付结果')
      expect([app.page.has('恭喜您获得支付奖励'), rewarded(app)]).toEqual([true, [no]])
    }
  })

  it('together with others is rewarded like them, also when only one of them is looked at', async () => {
    const app = await unpaid()
    const orders = [app.shop.seeds.goods.redWine, app.shop.seeds.goods.tea].map(goods => seedOrder(app.shop, app.shop.people.lin, goods, { paid: false }))
    // It knows external payments only.
    app.shop.override(queryPayment, () => ({ trade_state: 'NOTPAY' }))
    await open(app, { order_ids: orders.map(order => order.id).join() })
    app.shop.fail('/api/v2/balancePay', { replyLost: true })
    app.shop.fail('/api/v2/orderDetail', { lost: true })
    await choose(app, PayType.storedValueCard)
    await tapPay(app)
    // Only the first order is opened. The phone has to remember that it was charged together with
    // the second, so that both are rewarded.
    await open(app, { order_id: orders[0].id })
    await app.page.tap('查看支付结果')
    await app.page.settle()
    expect(rewarded(app).toSorted()).toEqual(orders.map(order => order.no).toSorted())
  })
})

describe('an external payment page', () => {
  it('runs in a frame without access to the app, until the provider returns to the shop, which is then asked', async () => {
    const app = await unpaid()
    await choose(app, PayType.crossBorder)
    await tapPay(app)
    const frame = app.page.element().querySelector('iframe')!
    // As `srcdoc` it would have the app's origin, and with it the session.
    expect(frame.outerHTML).toMatch(/ src="data:text\/html(?!.* srcdoc=)/)
    // Switching apps does not count as returning from the payment.
    pauseStack(true)
    pauseStack(false)
    // Nor does a message from another window.
    for (const source of [window, frame.contentWindow]) {
      // Also checks the message of the pass before: after the one from the app's own window there
      // is still no dialog. The one from the frame comes last and opens the dialog answered below.
      expect(app.page.dialog()).toBeUndefined()
      dispatchEvent(new MessageEvent('message', { data: 'payment-returned', source }))
      await app.page.settle()
    }
    await app.page.tap('已支付')
    expect([app.page.toast(), app.page.path()]).toEqual(['支付失败，请重新支付', PAYMENT])
    expect(app.page.isDisabled('跨境支付 ￥')).toBe(false)
  })

  it('that could not be prepared blocks no other payment, even if the shop can\'t be asked', async () => {
    const app = await unpaid({ shop: shop => shop.fail('/api/h5WxPay', { lost: true }) })
    await tapPay(app)
    // The lost request never led to a provider's page, so there is no external payment in doubt.
    // If one had been recorded, this failed inquiry would block the card payment.
    app.shop.fail('/api/queryOrder', { lost: true })
    await pay(app, PayType.storedValueCard)
    expect(app.page.path()).toBe(RESULT)
  })

  it('opens for web addresses only', async () => {
    const app = await unpaid()
    // `openExternalPage` doesn't accept this address, so `outcomeOf` shows the toast and reports
    // "unpaid". No question about the outcome may follow, as nothing was opened.
    app.shop.fail('/api/h5WxPay', { reply: { code: 200, data: { mweb_url: 'javascript:alert(1)' } } })
    await tapPay(app)
    expect([framedPage.value, app.page.dialog(), app.page.toast()]).toEqual([undefined, undefined, '当前无法使用该支付页面，请选择其他支付方式'])
  })
})

describe('an order', () => {
  it('that can\'t be loaded offers a retry', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    app.shop.fail('/api/v2/orderDetail', { lost: true })
    await open(app, { order_id: app.shop.seeds.orders.unpaid.id })
    expect(app.page.text()).toContain('支付确认')
    await app.page.tap('重新加载')
    expect(shown(app)).toBe('158.00')
  })

  it('doesn\'t call an unknown balance 0', async () => {
    const app = await openApp(PAYMENT, { as: 'lin', shop: shop => shop.fail('/api/v2/userCenter', { lost: true }, { lost: true }) })
    const query = { order_id: app.shop.seeds.orders.unpaid.id }
    await open(app, query)
    expect(app.page.text()).toContain('(余额:--)')
    // The queued losses are used up by now, so the same query shows a real balance. The failure
    // must not have been kept as a value.
    await open(app, query)
    expect(app.page.text()).toMatch(/\(余额:[1-9]/)
  })

  it.each([1, 2])('counts down from the time that the server states, whatever the phone\'s clock says (orders: %i)', async (count) => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { unpaid } = app.shop.seeds.orders
    const other = seedOrder(app.shop, app.shop.people.lin, app.shop.seeds.goods.tea, { paid: false })
    app.shop.override(orderDetail, ({ order_id }) => Number(order_id) === unpaid.id
      ? { ...orderRecord(app.shop, unpaid), surplus_pay_pime: '0小时10分钟0秒' }
      : orderRecord(app.shop, other))
    // With two orders, the ten minutes of the first must win over the other order's own deadline.
    // One second has passed when the text is read.
    await open(app, count > 1 ? { order_ids: `${unpaid.id},${other.id}` } : { order_id: unpaid.id })
    expect(app.page.text()).toContain('00:09:59')
  })

  it('is shown as closed when its deadline passes', async () => {
    const app = await unpaid()
    expect(app.page.text()).toContain('00:29:59')
    // The 30 minutes of the order and 3 seconds more, so the page has time to notice that the
    // deadline is over.
    await app.page.wait(30 * 60_000 + 3000)
    expect(app.page.text()).toContain('订单已取消')
  })

  it('of several that was paid separately blocks paying them together', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { unpaid, toShip } = app.shop.seeds.orders
    await open(app, { order_ids: `${unpaid.id},${toShip.id}` })
    expect(app.page.text()).toContain('部分订单已支付或取消')
  })

  it('of several that can\'t be read leaves their state open', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    const { toShip, shipped } = app.shop.seeds.orders
    // A reply without a code counts as a failure. Both orders are paid, but while one is unread
    // the page offers to load again instead of stating a common result.
    app.shop.fail('/api/v2/orderDetail', { reply: { msg: '系统繁忙' } })
    await open(app, { order_ids: `${toShip.id},${shipped.id}` })
    await app.page.tap('重新加载')
    expect(app.page.text()).toContain('订单已支付')
  })

  it('that is abnormal counts as neither paid nor payable', async () => {
    const app = await openApp(PAYMENT, { as: 'lin' })
    await open(app, { order_id: app.shop.seeds.orders.abnormal.id })
    expect([app.page.has('异常订单'), app.page.has('已支付'), app.page.element().querySelector('[type=submit]')]).toEqual([true, false, null])
  })

  it('without a deadline can be paid', async () => {
    const app = await unpaid()
    // Answers just the next reading of the order, with neither of the two deadline fields. A
    // missing deadline must not be taken for one that has passed.
    app.shop.fail('/api/v2/orderDetail', { reply: { code: 200, data: { ...orderRecord(app.shop, app.order), surplus_pay_pime: undefined, end_pay_time: undefined } } })
    await open(app, { order_id: app.order.id })
    expect(app.page.text()).not.toContain('剩余时间')
    await pay(app, PayType.balance)
    expect(app.page.path()).toBe(RESULT)
  })

  it('that was just placed is left only after a confirmation', async () => {
    const app = await unpaid()
    await app.page.back()
    await app.page.tap('继续支付')
    expect(app.page.path()).toBe(PAYMENT)
    await app.page.tap('返回')
    await app.page.tap('放弃支付')
    expect(app.page.path()).toBe('/pages_user/order_list/order_list')
  })
})
