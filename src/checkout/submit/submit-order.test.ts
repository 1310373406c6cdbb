import { describe, expect, it, vi } from 'vitest'
import { findRegion } from '#demo/core/regions'
import { addressRecord } from '#demo/records/address'
import type { BuyGoodsInfo } from './api'
import { cents } from '@/common/utils/money'
import { navigateTo, pressBack, stack } from '@/kit/stack'
import { parse } from '@/shell/schema'
import { errors } from '@/testing/console'
import { openApp, page } from '@/testing/open-app'
import { UserAddress } from '../address/api'

type App = Awaited<ReturnType<typeof openApp>>
type Goods = keyof App['shop']['seeds']['goods']
const ROUTE = '/pages_cart/submit_order/submit_order'

/** Order submission for one goods, as the specification popup opens it. */
async function buy(name: Goods, { num = 1, as = 'lin', terms = {}, query = '', change = () => {} }: { num?: number, as?: 'lin' | 'mei' | 'xin', terms?: Partial<BuyGoodsInfo>, query?: string, change?: (shop: App['shop']) => void } = {}) {
  const buyGoodsInfo = {} as BuyGoodsInfo
  return openApp(ROUTE + query, {
    as,
    storage: { buyGoodsInfo, collage: 0 },
    shop(shop) {
      const goods = shop.seeds.goods[name]
      const variant = goods.variants.find(({ stock }) => stock > 0)!
      Object.assign(buyGoodsInfo, { goods_id: goods.id, goods_sku: goods.sku, spec_sku: variant.key, buy_num: num, promotion_type: 0, ...terms })
      change(shop)
    },
  })
}
/** An answer that stays out until the test lets it come. */
function held() {
  let come = () => {}
  const after = new Promise<void>((resolve) => { come = resolve })
  return { after, come }
}
/** Lets the page go on as far as it can without that answer. */
async function meanwhile() {
  for (let turn = 0; turn < 20; turn++) await new Promise<void>((resolve) => { setImmediate(resolve) })
}
const click = (text: string) => [...page.element().querySelectorAll('button')].find(button => button.textContent!.trim() === text)!.click()

const payableShown = () => cents(page.element().querySelector('.payable')!.textContent!.replace('￥', ''))
const newOrders = ({ shop }: App, before: number) => shop.orders.all.slice(before)
/** What the payment page is going to charge for the orders, as the shop sees it. */
function charged(app: App, before: number) {
  const { coupon_id, envelope_id, set_off_amount } = page.query()
  return app.shop.payments.charge(newOrders(app, before), 1, { coupon_id: Number(coupon_id) || undefined, envelope_id: Number(envelope_id) || undefined, point_set_off: Number(set_off_amount) ? 1 : undefined }).amount
}

describe('the amount', () => {
  it('is one figure from the page to the shop, in any mix of goods and benefits', async () => {
    let seed = 20_261_226
    const random = (below: number) => (seed = seed * 48_271 % 2_147_483_647) % below
    const names: Goods[] = ['redWine', 'butterCookies', 'handCream', 'mask', 'flashSale', 'babyBottle', 'halfPrice', 'lowPrice']

    for (let round = 0; round < 12; round++) {
      const name = names[random(names.length)]
      const app = await buy(name, { num: name === 'flashSale' ? 1 : 1 + random(6) })
      const before = app.shop.orders.all.length
      if (random(2) && page.has('积分抵扣')) await page.tap('使用积分抵扣')
      if (random(3) === 0) {
        await page.tap('优惠券')
        await page.tap('不使用优惠券')
      }
      const shown = payableShown()
      await page.tap('提交订单')
      expect(page.path(), `${name}: ${page.toast()}`).toBe('/pages_user/payment/payment')
      expect(charged(app, before), name).toBe(shown)
    }
  })

  it('is not ordered while it is reckoned for another address, nor changed by what is tapped while the order is sent', async () => {
    const app = await buy('redWine')
    const { shop, storage } = app
    const before = shop.orders.all.length
    const home = shop.addresses.of(shop.people.lin)[1]
    const [priced, sent] = [held(), held()]
    navigateTo('/pages_user/address/address_list')
    await page.settle()
    home.region = findRegion('460000_460200_460202')
    storage.setInMemory('selectAddress', parse(UserAddress, addressRecord(home, shop.people.lin)))
    shop.fail('api/v3/showOrderGoods', { after: priced.after })
    pressBack()
    await meanwhile()
    const isHeld = page.isDisabled('提交订单')
    priced.come()
    await page.settle()
    expect(isHeld).toBe(true)
    const shown = payableShown()

    shop.fail('/api/v3/BuyNow', { after: sent.after })
    await page.tap('优惠券')
    click('提交订单')
    await meanwhile()
    click('不使用优惠券')
    await meanwhile()
    sent.come()
    await page.settle()
    expect(newOrders(app, before)[0].receiver.region).toBe(home.region)
    expect(charged(app, before)).toBe(shown)
    expect(cents(page.element().querySelector('[type=submit]')!.textContent!.split('￥')[1])).toBe(shown)
  })

  it('is asked for again when the shop has changed it meanwhile', async () => {
    const app = await buy('redWine', { num: 2 })
    const before = app.shop.orders.all.length
    // The coupon has run out since the page was opened.
    for (const coupon of app.shop.coupons.of(app.shop.people.lin)) coupon.until = 0
    const old = payableShown()
    await page.tap('提交订单')
    expect(newOrders(app, before)).toHaveLength(0)
    expect(payableShown()).toBeGreaterThan(old)
    const shown = payableShown()
    await page.tap('提交订单')
    expect(charged(app, before)).toBe(shown)
  })

  it('follows goods that are taken out because they cannot be sent', async () => {
    const app = await openApp('/pages/index/index', { as: 'lin' })
    const { lin } = app.shop.people
    const lines = ['redWine', 'mask'] as const
    const cart = lines.map((name) => {
      const goods = app.shop.seeds.goods[name]
      return app.shop.carts.add(lin, { goods, variant: goods.variants[0], num: 2, terms: {} }).id
    })
    // No bottles to the far west.
    const [, farWest] = app.shop.addresses.of(lin).filter(address => address.region)
    app.shop.addresses.makeDefault(lin, app.shop.addresses.of(lin)[2].id)
    expect(farWest).toBeTruthy()
    navigateTo(ROUTE, { cartId: cart.join() })
    await page.settle()
    expect(page.text()).toContain('该商品该地区暂不发货')
    await page.tap('提交订单')
    expect(page.toast()).toBe('当前商品有不发货商品')

    await page.tap('移除')
    const before = app.shop.orders.all.length
    const shown = payableShown()
    await page.tap('提交订单')
    expect(newOrders(app, before).map(order => order.lines[0].goods)).toEqual([app.shop.seeds.goods.mask])
    expect(charged(app, before)).toBe(shown)
  })
})

describe('an order', () => {
  it('is made once, however often the button is tapped', async () => {
    const app = await buy('redWine')
    const before = app.shop.orders.all.length
    const button = page.element().querySelector<HTMLButtonElement>('.submit')!
    button.click()
    button.click()
    await page.settle()
    expect(newOrders(app, before)).toHaveLength(1)
    expect(stack).toHaveLength(1)
    expect(page.query()).not.toHaveProperty('auth_key')
  })

  it('that is made after the shopper has gone back does not call them away', async () => {
    const slow = held()
    const { shop } = await openApp('/pages/cart/cart', { as: 'lin' })
    shop.fail('api/v3/cartSaveOrder', { after: slow.after })
    await page.tap('结算')
    click('提交订单')
    await meanwhile()
    pressBack()
    slow.come()
    await page.settle()
    expect(page.path()).toBe('/pages/cart/cart')
    expect(page.toast()).toContain('订单已提交')
  })

  it.each([
    ['whose answer got lost is found again', { replyLost: true as const }, 1, '/pages_user/payment/payment'],
    ['that never arrived can be sent again', { lost: true as const }, 0, ROUTE],
  ])('%s', async (_, fault, made, path) => {
    const app = await buy('redWine', { change: shop => shop.fail('/api/v3/BuyNow', fault) })
    const before = app.shop.orders.all.length
    await page.tap('提交订单')
    expect(newOrders(app, before)).toHaveLength(made)
    expect(page.path()).toBe(path)
    if (made) return
    await page.tap('提交订单')
    expect(newOrders(app, before)).toHaveLength(1)
    expect(page.path()).toBe('/pages_user/payment/payment')
  })

  it('whose answer is slow to come is waited for and not sent twice', async () => {
    const slow = held()
    const app = await buy('redWine', { change: shop => shop.fail('/api/v3/BuyNow', { after: slow.after }) })
    const before = app.shop.orders.all.length
    click('提交订单')
    await meanwhile()
    await vi.advanceTimersByTimeAsync(15_000)
    await meanwhile()
    expect(page.isDisabled('提交订单')).toBe(false)
    click('提交订单')
    await meanwhile()
    slow.come()
    await page.settle()
    expect(newOrders(app, before)).toHaveLength(1)
    expect(page.path()).toBe('/pages_user/payment/payment')
  })

  it.each([
    { name: 'without an address', buys: 'redWine', as: 'xin', says: '请添加收货地址！' },
    { name: 'from abroad without a name for the customs', buys: 'overseas', as: 'lin', says: '请选择实名认证信息！' },
    { name: 'to fetch without a person who does', buys: 'whisky', as: 'lin', says: '请输入提货人姓名！' },
  ] as const)('$name is not sent', async ({ buys, as, says }) => {
    const app = await buy(buys, { as, change: ({ realNames, people }) => realNames.of(people.lin).splice(0) })
    const before = app.shop.orders.all.length
    await page.tap('提交订单')
    expect(page.toast()).toBe(says)
    expect(newOrders(app, before)).toHaveLength(0)
    expect(page.isDisabled('提交订单')).toBe(false)
  })

  it('of a group buy names its group and warns of its terms once', async () => {
    const app = await buy('groupBuy', { terms: { direct_purchase: 2 }, query: '?activityId=-1' })
    const before = app.shop.orders.all.length
    await page.tap('提交订单')
    expect(page.dialog()).toContain('暂不支持退换货')
    await page.tap('不再提醒')
    expect(newOrders(app, before)).toHaveLength(1)
    expect(app.shop.received.findLast(({ path }) => path === '/api/v3/BuyNow')!.params).toMatchObject({ group_activity_id: '-1' })
    expect(app.storage.get('noTip')).toBe(true)
  })
})

describe('benefits', () => {
  it('that the shop refuses take nothing off and hold nothing up', async () => {
    await buy('redWine', { change: (shop) => {
      shop.fail('/api/v2/useCoupon', { reply: { msg: '优惠券已失效' } })
      shop.fail('/api/v2/useRedEnvelope', { reply: { msg: '找不到可使用的新人红包！' } })
      shop.fail('/api/v2/fullReductionAmount', { lost: true })
    } })
    expect(payableShown()).toBe(12_800)
    await page.tap('提交订单')
    expect(page.path()).toBe('/pages_user/payment/payment')
    expect(page.query()).toMatchObject({ coupon_id: '', envelope_id: '0' })
  })

  it('that the shopper does not want stay away when the page is shown again, until a code is redeemed', async () => {
    const { storage, shop } = await buy('redWine')
    const [address] = shop.addresses.of(shop.people.lin)
    await page.tap('优惠券')
    await page.tap('不使用优惠券')
    expect(page.has('请选择优惠券')).toBe(false)
    navigateTo('/pages_user/address/address_list')
    storage.setInMemory('selectAddress', { id: address.id, area_path: '1_2_3', address: '新街 1 号', username: '林', phone: '13800138000', province: '', city: '', district: '', is_default: 0 } as never)
    await page.settle()
    await page.back()
    expect(page.text()).toContain('新街 1 号')
    expect(payableShown()).toBe(12_800 - 500)

    await page.tap('优惠券')
    await page.fill('兑换码', 'LANQIAO')
    await page.tap('兑换')
    expect(payableShown()).toBeLessThan(12_800 - 500)
  })
})

describe('an incomplete reply', () => {
  const answer = (data: unknown) => ({ reply: { code: 200, data } })

  it('about benefits takes nothing off, and the order can be sent', async () => {
    const paths = ['api/v2/useCouponList', 'api/v2/redEnvelopeList', 'api/v2/fullReductionAmount', 'api/v2/firstOrderReductionAmount', 'api/point_set_off', 'api/v2/orderList']
    const app = await buy('redWine', { change: shop => paths.forEach(path => shop.fail(path, answer(null))) })
    const before = app.shop.orders.all.length
    const shown = payableShown()
    await page.tapElement('.submit')
    expect([page.path(), charged(app, before)]).toEqual(['/pages_user/payment/payment', shown])
  })

  it('without the price shows no amount', async () => {
    await buy('redWine', { change: shop => shop.fail('api/v3/showOrderGoods', answer({ goods_info: { goods_id: 1, buy_num: 1, goods_money: null } })) })
    expect(errors.splice(0)).toHaveLength(1)
    expect([page.toast(), page.has('￥0')]).toEqual(['系统错误,请稍后重试', false])
  })

  it('to the order itself is not sent again', async () => {
    const { shop } = await buy('redWine', { change: shop => shop.fail('api/v3/BuyNow', answer([])) })
    await page.tapElement('.submit')
    await page.tapElement('.submit')
    expect(page.toast()).toBe('订单已提交，请到我的订单中支付')
    expect(shop.received.filter(({ path }) => path === '/api/v3/BuyNow')).toEqual([])
  })
})
