/*
 * Takes the order page through whole purchases against a demo shop and compares what the shopper
 * saw with what the shop received and charged. A case opens the page with `buy` or `buyCart`,
 * whose `change` alters the shop beforehand, then works the page by its visible texts. Records in
 * the shop are also changed while the page is open, to show that it reads them again when it is
 * shown. Amounts are in cents, and `payableShown` has to be read before the tap that leaves the
 * page.
 */
import { describe, expect, it } from 'vitest'
import { findRegion } from '#demo/core/regions'
import { addressRecord } from '#demo/records/address'
import { navigateTo, stack, switchTab } from '@/kit/stack'
import { parse } from '@/shell/schema'
import { logout } from '@/shell/store'
import { errors } from '@/testing/console'
import { openApp, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallReply, stallRequest } from '@/testing/stall'
import { addressList, UserAddress } from '../address/api'
import { buyNow } from './api'
import type { GoodsName } from '@/testing/checkout'
import { buy, BUY_NOW, buyCart, chooseOtherAddress, liveFarWest, ORDER_CART, payableShown, PAYMENT, submit } from '@/testing/checkout'

describe('the amount', () => {
  it('on the page is what the shop charges, in any mix of goods and benefits', async () => {
    // A fixed seed makes the twelve rounds the same on each run, so a failure can be repeated.
    let seed = 20_261_226
    // The product stays far below 2^53, so the arithmetic is exact. The first draw turns the seed
    // into 924580861, which is 5 modulo 8 and picks babyBottle; the next is 3 modulo 6 and makes
    // it four pieces.
    const random = (below: number) => (seed = seed * 48_271 % 2_147_483_647) % below
    const names: GoodsName[] = ['redWine', 'butterCookies', 'handCream', 'mask', 'flashSale', 'babyBottle', 'halfPrice', 'lowPrice']

    for (let round = 0; round < 12; round++) {
      const name = names[random(names.length)]
      const app = await buy(name, { num: name === 'flashSale' ? 1 : 1 + random(6) })
      // Points are not offered for every purchase, so the tap depends on what the page has.
      if (random(2) && page.has('积分抵扣')) await page.tap('使用积分抵扣')
      if (random(3) === 0) {
        await page.tap('优惠券')
        await page.tap('不使用优惠券')
      }
      const shown = payableShown()
      await page.tap('提交订单')
      // The message names the goods and the last toast, as the loop would otherwise hide which
      // round failed and why.
      expect(page.path(), `${name}: ${page.toast()}`).toBe(PAYMENT)
      expect(app.charged(), name).toBe(shown)
    }
  })

  it('has no freight once the order is picked up at a store', async () => {
    const app = await buy('handCream')
    const delivered = payableShown()
    await page.tap('到店自提')
    // The 800 cents between the two amounts are the freight. The collector's name and phone are
    // filled in next because a pick-up order is refused without them.
    expect([delivered, payableShown()]).toEqual([6200, 5400])
    await page.tap('请点击输入提货人信息')
    await page.fill('提货人', '林小满')
    await page.fill('手机号', '13800138000')
    await page.tap('确认')
    await page.tap('提交订单')
    expect([page.path(), app.charged()]).toEqual([PAYMENT, 5400])
  })

  it('is not ordered while it is recalculated for another address', async () => {
    const app = await buy('redWine')
    const { shop, storage } = app
    const home = shop.addresses.of(shop.people.lin)[1]
    navigateTo('/pages_user/address/address_list')
    await page.settle()
    // Changed before the record is built, so the stored choice and the shop's own address agree on
    // the new region.
    home.region = findRegion('460000_460200_460202')
    // Puts the address where the order page looks for a choice made on the address page.
    storage.setInMemory('selectAddress', parse(UserAddress, addressRecord(home, shop.people.lin)))
    // Holds the new preview back, so that the page can be observed between two prices. Without it
    // the disabled button would be gone before the check.
    const release = stallRequest('api/v3/showOrderGoods')
    await page.back()
    expect(page.isDisabled('提交订单')).toBe(true)
    await release()
    const shown = payableShown()
    await submit()
    expect([app.newOrders()[0].receiver.region, app.charged()]).toEqual([home.region, shown])
    expect(page.text()).toContain(`￥${(shown / 100).toFixed(2)}`)
  })

  it('is loaded again when the shop has changed it meanwhile', async () => {
    const app = await buy('redWine', { num: 2 })
    // The coupon has run out since the page was opened.
    for (const coupon of app.shop.coupons.of(app.shop.people.lin)) coupon.until = 0
    // The page hasn't been shown again since the coupon ran out, so this is still the amount with
    // the coupon.
    const old = payableShown()
    await page.tap('提交订单')
    // The shop refuses the first tap, and the refusal makes the page load its prices again. The
    // second tap then orders at the higher amount that the shopper has seen.
    expect(app.newOrders()).toHaveLength(0)
    expect(payableShown()).toBeGreaterThan(old)
    const shown = payableShown()
    await page.tap('提交订单')
    expect(app.charged()).toBe(shown)
  })

  it.each([1, undefined] as const)('shows a trial saving for a postage trial only: %s', async (pay_postage_for_trial) => {
    // The saving is in the reply both times. What decides is the `pay_postage_for_trial` term of
    // the purchase, which must be 1.
    const goods_info = { goods_id: 1, buy_num: 1, goods_money: '9.00', promotional_data: { save: '30.00' } }
    await buy('redWine', { terms: { pay_postage_for_trial }, change: shop => shop.fail('api/v3/showOrderGoods', { reply: { code: 200, data: { goods_info } } }) })
    expect(page.has('付邮试用')).toBe(Boolean(pay_postage_for_trial))
  })
})

it('shows the chosen store as it is now, and the nearest one once that is closed', async () => {
  const { shop } = await buy('handCream')
  // The second store, because the first one is what the page falls back to and would prove nothing
  // about the choice.
  const [, store] = shop.stores.all
  await page.tap('到店自提')
  await page.tap('营业时间')
  await page.tap(store.name)
  expect(page.text()).toContain(store.street)
  store.street = '新街1号'
  // Going to the store list and back without choosing shows the page again. It fetches the stores
  // anew and finds the chosen one by its id, so the new street appears.
  await page.tap('营业时间')
  await page.back()
  expect(page.text()).toContain('新街1号')
  // With its id gone from the list, the choice gives way to the first store.
  shop.stores.all.splice(1, 1)
  await page.tap('营业时间')
  await page.back()
  expect([page.has('新街1号'), page.has('营业时间')]).toEqual([false, true])
})

describe('a chosen identity', () => {
  const CORRECTED = '110101199003070011'

  it('is sent as it was last corrected, although it is not on the first page of the list', async () => {
    const { shop } = await buy('overseas', { change({ realNames, people }) {
      const all = realNames.of(people.lin)
      const complete = all.find(record => record.default)!
      // The copies get the ids 900 to 913, so number 11 is record 911, which is corrected further
      // down. They push it off the first page, hence the scroll to the bottom.
      for (let n = 0; n < 14; n++) all.push({ ...complete, id: 900 + n, default: 0, true_name: `收货人${n}号` })
    } })
    await page.tap('收货人身份证信息')
    await page.reachBottom()
    await page.tap('收货人11号')
    await page.tap('世纪大道')
    // Corrected after it was chosen, while the address page is open. The page must therefore send
    // the record as the shop has it on return and not the copy from the moment of choosing.
    shop.realNames.of(shop.people.lin).find(({ id }) => id === 911)!.id_card = CORRECTED
    await page.back()
    await submit()
    expect(sentTo(shop, BUY_NOW)).toMatchObject([{ id_card: CORRECTED }])
  })

  it('is not sent as long as it may be out of date', async () => {
    const { shop } = await buy('overseas')
    await page.tap('世纪大道')
    shop.realNames.of(shop.people.lin).find(record => record.default)!.id_card = CORRECTED
    // The price loads on return but the list of identities doesn't, and that alone is enough to
    // keep the order from being sent.
    shop.fail('/api/v2/idCardList', { lost: true })
    await page.back()
    await page.tap('重新加载')
    // The button has reloaded and nothing more: the corrected number is on screen by its last four
    // digits, and sending takes another tap.
    expect([page.has('*0011'), sentTo(shop, BUY_NOW)]).toEqual([true, []])
    await submit()
    expect(sentTo(shop, BUY_NOW)).toMatchObject([{ id_card: CORRECTED }])
  })
})

describe('a chosen address', () => {
  // A single purchase and a cart have their own preview and order requests, so both are tried.
  it.each(['redWine', 'cart'] as const)('is sent as it was last corrected: %s', async (bought) => {
    const { shop, charged } = bought === 'cart' ? await buyCart(['mask', 'tea']) : await buy(bought)
    await chooseOtherAddress()
    await page.tap('文三路')
    const address = shop.addresses.of(shop.people.lin)[1]
    // Alters the shop's record after the page has taken its choice. A new region can change the
    // freight too, which is why the amount is read again below.
    Object.assign(address, { street: '新街1号', phone: '13900001111', region: findRegion('460000_460200_460202') })
    await page.back()
    expect(page.text()).toContain('139****1111')
    const shown = payableShown()
    await submit()
    const [sent] = shop.received.filter(({ path }) => [BUY_NOW, ORDER_CART].includes(path))
    // The city is the middle part of the region: 460000_460200_460202 gives 460200.
    expect(sent.params).toMatchObject({ address: '新街1号', phone: '13900001111', city: '460200' })
    expect(charged()).toBe(shown)
  })

  it('that was deleted gives way to the default one', async () => {
    const { shop, newOrders } = await buy('redWine')
    await chooseOtherAddress()
    await page.tap('文三路')
    shop.addresses.remove(shop.people.lin, shop.addresses.of(shop.people.lin)[1].id)
    // The first return can't find out that the address is gone. The reload does, drops the choice
    // and asks for the price again, this time for the default address.
    shop.fail('/api/v2/AddressController', { lost: true })
    await page.back()
    await page.tap('重新加载')
    expect([page.has('文三路'), page.has('世纪大道'), page.has('默认')]).toEqual([false, true, true])
    await submit()
    expect(newOrders()[0].receiver.addressId).toBe(shop.addresses.defaultOf(shop.people.lin)!.id)
  })
})

describe('undeliverable goods', () => {
  const marks = () => page.element().querySelectorAll('article .undeliverable').length

  it('block the order until they are removed, and the amount follows', async () => {
    const app = await buyCart(['redWine', 'mask'], { num: 2, change: liveFarWest })
    // The cart ids in the query follow the order of the goods, so the second one belongs to the
    // mask.
    const [, maskLine] = page.query().cartId!.split(',')
    await submit()
    expect([marks(), page.toast()]).toEqual([1, '当前商品有不发货商品'])

    await page.tap('移除')
    const shown = payableShown()
    await submit()
    // The order must carry the remaining line alone; the wine's line was dropped from the ids when
    // it was removed.
    expect(sentTo(app.shop, ORDER_CART)).toMatchObject([{ cart_id: [maskLine] }])
    expect(app.charged()).toBe(shown)
  })

  it('that only a refused order names stay marked, until the address changes', async () => {
    const { shop } = await buyCart(['redWine', 'mask', 'tea'])
    const { redWine, mask } = shop.seeds.goods
    // One id is text and the other a number, and both must match their goods.
    shop.fail(ORDER_CART, { reply: { msg: '部分商品暂不发货', data: [String(redWine.id), mask.id] } })
    await submit()
    expect(marks()).toBe(2)
    await page.tap('移除')
    // Removing a line loads a new preview that knows nothing of the refusal. The other mark stays
    // because it is kept separately, together with the address it holds for.
    expect(marks()).toBe(1)
    await chooseOtherAddress()
    expect([marks(), page.has('商品总价')]).toEqual([0, true])
  })

  it('include everything at an address that takes no deliveries', async () => {
    const { shop } = await buyCart(['mask', 'tea'])
    const { lin } = shop.people
    // The shop sends the flag as text, while the page compares it with the number 0.
    shop.override(addressList, () => shop.addresses.of(lin).map(address => ({ ...addressRecord(address, lin), is_deliver: '0' as never })))
    await chooseOtherAddress()
    await submit()
    expect([page.toast(), page.has('该地区暂不发货'), sentTo(shop, ORDER_CART)]).toEqual(['当前商品有不发货商品', true, []])
  })
})

describe('an order', () => {
  it('is made once, however often the button is tapped', async () => {
    const app = await buy('redWine')
    const button = page.element().querySelector<HTMLButtonElement>('.submit')!
    // Both clicks come in the same turn, before the page has had a chance to draw the button as
    // disabled.
    button.click()
    button.click()
    await page.settle()
    expect(app.newOrders()).toHaveLength(1)
    expect(stack).toHaveLength(1)
    expect(page.query()).not.toHaveProperty('auth_key')
  })

  it('is bonded by its trade type id, whatever the name says', async () => {
    // The name here is not the one that stands for bonded goods, so the declared person in the
    // sent order can come only from the type id.
    const goods_info = { goods_id: 1, buy_num: 1, goods_money: '9.00', trade_type_id: '1', trade_type_name: '保税仓', goods_logistics_type: 1 }
    const user_address = { id: 1, address: '新街 1 号', phone: 13_800_138_000, area_path: '1_2_3' }
    const { shop } = await buy('redWine', { change(shop) {
      shop.fail('api/v3/showOrderGoods', { reply: { code: 200, data: { goods_info, user_address, no_deliver_goods: null } } })
      // An empty `orderIds` makes the page use `order_id`, and the payment is opened for that
      // single order.
      shop.override(buyNow, () => ({ order_id: shop.seeds.orders.unpaid.id, orderIds: [] }))
    } })
    expect(page.text()).toContain('138****8000')
    await submit()
    expect(sentTo(shop, BUY_NOW)).toMatchObject([{ order_person_name: '林小满', order_person_id_card: '310115199205183421', collage: '' }])
    expect(page.query()).toMatchObject({ order_id: String(shop.seeds.orders.unpaid.id), address_type: '1' })
  })

  it('that needs ID photos on its address takes them on the page', async () => {
    // The preview fails with the one message that the page answers with an offer to upload photos.
    const { shop } = await buy('redWine', { change: shop => shop.fail('api/v3/showOrderGoods', { reply: { msg: '请在地址设置中上传身份证正反面照片' } }) })
    await page.tap('去上传')
    await page.fill('身份证号', '310115199205183421')
    await page.choose('身份证正面', new File(['a'], 'a.png', { type: 'image/png' }))
    await page.tap('确定')
    // One side is not enough, and nothing is saved until the other is there too.
    expect(page.toast()).toBe('请完善身份证正反面信息！')
    await page.choose('身份证背面', new File(['b'], 'b.png', { type: 'image/png' }))
    await page.tap('确定')
    const { number, front, back } = shop.addresses.defaultOf(shop.people.lin)!.idCard!
    expect([number, shop.files.at(front).name, shop.files.at(back).name]).toEqual(['310115199205183421', 'a.png', 'b.png'])
    // Saving the card has loaded the price again, so the order goes out without leaving the page.
    await submit()
    expect(page.path()).toBe(PAYMENT)
  })

  it.each([
    { name: 'without an address', buys: 'redWine', as: 'xin', says: '请添加收货地址！' },
    { name: 'from abroad without an identity', buys: 'overseas', as: 'lin', says: '请选择实名认证信息！' },
    { name: 'for pick-up without a collector', buys: 'whisky', as: 'lin', says: '请输入提货人姓名！' },
  ] as const)('$name is not sent', async ({ buys, as, says }) => {
    // Emptying the list of identities matters to the overseas case; the other two stop at the
    // address and the collector.
    const app = await buy(buys, { as, change: ({ realNames, people }) => realNames.of(people.lin).splice(0) })
    await page.tap('提交订单')
    expect(page.toast()).toBe(says)
    expect(app.newOrders()).toHaveLength(0)
    // The button must stay usable, or the shopper couldn't try again after filling the gap.
    expect(page.isDisabled('提交订单')).toBe(false)
  })

  it('from abroad has the ID card of the chosen identity, each side in its place', async () => {
    const app = await buy('overseas')
    await page.tap('提交订单')
    const { id_card, id_card_front_img, id_card_back_img } = app.shop.realNames.of(app.shop.people.lin).find(one => one.default)!
    expect(app.newOrders()[0].idCard).toEqual({ number: id_card, front: id_card_front_img, back: id_card_back_img })
  })

  it('of a group buy names its group and warns of its terms once', async () => {
    const app = await buy('groupBuy', { terms: { direct_purchase: 2 }, query: '?activityId=-1' })
    await page.tap('提交订单')
    expect(page.dialog()).toContain('暂不支持退换货')
    // This button is the second of the dialog. It accepts the terms for this order and also stores
    // `noTip`, which skips the question from then on.
    await page.tap('不再提醒')
    expect(app.newOrders()).toHaveLength(1)
    expect(app.shop.received.findLast(({ path }) => path === '/api/v3/BuyNow')!.params).toMatchObject({ group_activity_id: '-1' })
    expect(app.storage.get('noTip')).toBe(true)
  })
})

it.each([['its shopper leaves', 1], ['the session has ended', 0]])('deletes a temporary cart line when %s: %i request', async (_, requests) => {
  const { shop } = await buyCart(['mask'], { query: '&isbsgoods=1' })
  // Logging out before the page is left means there is no session to delete the line with, so no
  // request is expected.
  if (!requests) logout()
  switchTab('/pages/user/user')
  await page.settle()
  expect([page.path(), sentTo(shop, '/api/cart/delGoods').length]).toEqual(['/pages/user/user', requests])
})

describe('benefits', () => {
  it('that the shop refuses take nothing off and block nothing', async () => {
    // These are answers, not lost connections. A refused benefit counts as none, and the full
    // price of 12800 can be ordered at once.
    await buy('redWine', { change: (shop) => {
      shop.fail('/api/v2/useCoupon', { reply: { msg: '优惠券已失效' } })
      shop.fail('/api/v2/useRedEnvelope', { reply: { msg: '找不到可使用的新人红包！' } })
      shop.fail('/api/v2/fullReductionAmount', { reply: { msg: '系统繁忙' } })
      shop.fail('/api/point_set_off', { reply: { msg: '系统繁忙' } })
    } })
    expect(payableShown()).toBe(12_800)
    await page.tap('提交订单')
    expect(page.path()).toBe(PAYMENT)
    expect(page.query()).toMatchObject({ coupon_id: '', envelope_id: '0' })
  })

  it.each(['useCouponList', 'useCoupon', 'redEnvelopeList', 'useRedEnvelope', 'fullReductionAmount', 'firstOrderReductionAmount'])('leave no total while %s is unanswered, and are loaded again', async (step) => {
    const { newOrders, charged } = await buy('redWine', { change: shop => shop.fail(`/api/v2/${step}`, { lost: true }) })
    // The pattern covers the whole footer, so an amount anywhere in it would fail the test.
    expect(page.element().querySelector('footer')!.textContent).toMatch(/^\s*合计\s*优惠加载失败\s*重新加载\s*$/)
    // The first tap loads the benefits again and sends nothing. The second one orders, at an
    // amount the shopper has seen.
    await submit()
    expect([newOrders(), payableShown()]).toEqual([[], 11_300])
    await submit()
    expect([page.path(), charged()]).toEqual([PAYMENT, 11_300])
  })

  it('from points are offered again after a lost reply, which blocks nothing', async () => {
    // Points are something the shopper may add, so unlike the other benefits they don't hold back
    // the total when their reply is lost.
    await buy('redWine', { change: shop => shop.fail('/api/point_set_off', { lost: true }) })
    expect([payableShown(), page.has('积分抵扣加载失败')]).toEqual([11_300, true])
    const release = stallRequest('/api/point_set_off')
    await page.tap('加载失败，点击重试')
    expect(page.has('积分抵扣加载中')).toBe(true)
    await release()
    await page.tap('使用积分抵扣')
    expect(payableShown()).toBeLessThan(11_300)
  })

  it('that can never be loaded are given up only knowingly', async () => {
    // Enough losses to outlast the first load and the retry that a tap starts. Only then does the
    // page ask whether to go on without the benefits.
    const { shop, charged } = await buy('redWine', { change: shop => shop.fail('/api/v2/useCouponList', ...Array.from({ length: 3 }, () => ({ lost: true as const }))) })
    await submit()
    expect(page.dialog()).toContain('不享受这些优惠')
    await page.tap('继续下单')
    // Agreeing shows the higher amount but doesn't order; that takes the next tap.
    const shown = payableShown()
    expect(shown).toBeGreaterThan(11_300)
    await submit()
    expect([page.path(), charged()]).toEqual([PAYMENT, shown])
    expect(shop.received.filter(({ path }) => path === BUY_NOW)).toHaveLength(1)
  })

  it('include a coupon whose list was reloaded during its first load', async () => {
    await openApp(({ seeds }) => `/pages_user/goods_detail/goods_detail?goods_id=${seeds.goods.redWine.id}`, { as: 'lin' })
    const collected = stallReply('/api/Favorites/add')
    await page.tap('收藏')
    await page.tap('立即购买')
    await page.tap('单瓶')
    const firstList = stallRequest('/api/v2/useCouponList')
    await page.tap('立即购买')
    // Set up once the first list request is already held, so that it catches the reload which
    // follows the reply to the favourite. Both are then released in the order they were sent.
    const secondList = stallRequest('/api/v2/useCouponList')
    await collected()
    await firstList()
    await secondList()
    expect(payableShown()).toBe(11_300)
  })

  it('that the shopper has declined stay off when the page is shown again, until a code is redeemed', async () => {
    await buy('redWine')
    await page.tap('优惠券')
    await page.tap('不使用优惠券')
    expect(page.has('请选择优惠券')).toBe(false)
    await chooseOtherAddress()
    expect(page.text()).toContain('文三路')
    // Another benefit still takes off 500. With the coupon back on, the amount would be 11300 and
    // not 12300.
    expect(payableShown()).toBe(12_800 - 500)

    await page.tap('优惠券')
    await page.fill('兑换码', 'LANQIAO')
    await page.tap('兑换')
    // Redeeming a code counts as wanting a coupon again, so the earlier refusal no longer holds.
    expect(payableShown()).toBeLessThan(12_800 - 500)
  })
})

describe('an incomplete reply', () => {
  // A reply that reports success, whatever its data is worth. It gets past the check for errors
  // and tests how the contents are read.
  const answer = (data: unknown) => ({ reply: { code: 200, data } })

  it('about benefits takes nothing off, and the order can be sent', async () => {
    const paths = ['api/v2/useCouponList', 'api/v2/redEnvelopeList', 'api/v2/fullReductionAmount', 'api/v2/firstOrderReductionAmount', 'api/point_set_off', 'api/v2/orderList']
    const app = await buy('redWine', { change: shop => paths.forEach(path => shop.fail(path, answer(null))) })
    const shown = payableShown()
    await page.tapElement('.submit')
    expect([page.path(), app.charged()]).toEqual([PAYMENT, shown])
  })

  it('without the price shows no amount', async () => {
    await buy('redWine', { change: shop => shop.fail('api/v3/showOrderGoods', answer({ goods_info: { goods_id: 1, buy_num: 1, goods_money: null } })) })
    // The unreadable price is expected to be logged once. `splice` also takes the entry out of the
    // shared list.
    expect(errors.splice(0)).toHaveLength(1)
    // A missing price must not pass for zero, or the goods would look free.
    expect([page.toast(), page.has('￥0')]).toEqual(['系统错误,请稍后重试', false])
  })
})
