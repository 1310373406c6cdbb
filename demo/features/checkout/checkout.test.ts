/*
 * Runs whole purchases through the demo shop's endpoints and checks that the amount shown, the
 * amount charged and the shopper's holdings agree. Each test builds its own shop with createDemo
 * and drives it through apiClient, then reads stock, money and orders straight from the shop's
 * objects. The usual path is checkOut, then charge or a payment, then a comparison with payable.
 * Amounts are whole hundredths of a yuan, so 8700 is 87 yuan, except in request fields such as
 * coupon_money, which hold yuan as text.
 */
import { md5 } from 'js-md5'
import { expect, it, vi } from 'vitest'
import { addToCart } from '@/cart/api'
import { payAlipay, payBalance, PayType, payUnion, payWechatH5, queryPayment } from '@/checkout/payment/api'
import { reportPaid } from '#demo/payment-callback'
import { createDemo } from '#demo/index'
import { apiClient } from '#demo/api-client'
import { total } from '#demo/core/checkout'
import type { Goods, Variant } from '#demo/core/goods'
import type { Order } from '#demo/core/orders'

/**
 * Builds the request fields for one kind of goods, in its first variant unless another is given.
 * Cases that need another way of buying lay their own fields over this result.
 */
const purchase = (goods: Goods, num = 1, variant = goods.variants[0]) => ({ goods_id: goods.id, goods_sku: goods.sku, spec_sku: variant.key, buy_num: num, promotion_type: 0 as const })
/**
 * Payment requests name all orders of a purchase in one comma-separated order_no.
 */
const numbers = (orders: Order[]) => orders.map(order => order.no).join(',')
/**
 * Call this only once the orders are paid: an order without a payment makes it throw.
 */
const paid = (orders: Order[]) => orders.reduce((all, order) => all + order.payment!.amount, 0)

/** Stock, money, points and vouchers: cancelling an order must restore all of them. */
function holdings({ goods, people, coupons, envelopes }: ReturnType<typeof createDemo>) {
  // The snapshot holds plain numbers and booleans, so later changes to the shop can't alter it. A
  // voucher counts as used whether an order merely holds it or has spent it.
  return {
    stock: goods.all.map(goods => goods.variants.map(variant => variant.stock)),
    money: people.lin.money,
    points: people.lin.points,
    vouchers: [...coupons.of(people.lin), ...envelopes.of(people.lin)].map(voucher => Boolean(voucher.heldBy || voucher.spent)),
  }
}

it('charges the displayed amount for random baskets and benefits, and cancelling restores everything', async () => {
  // A seeded Park-Miller generator, so every run has the same baskets.
  let seed = 20_260_601
  // Gives 0 to below - 1. The product stays under 2^53, so it is exact, and the seed never reaches
  // 0 because the modulus is prime. The first call turns the seed into 894,411,486, so random(2)
  // gives 0. Adding, removing or moving a call changes every basket after it.
  const random = (below: number) => (seed = seed * 48_271 % 2_147_483_647) % below

  for (let round = 0; round < 60; round++) {
    const shop = createDemo()
    const { lin } = shop.people
    // The spread passes a separate array, so removing entries can't disturb the list being read.
    shop.carts.remove(lin, [...shop.carts.of(lin)])
    // Half of them are a first order.
    if (random(2)) shop.orders.all.splice(0)
    const { get, checkOut } = apiClient(shop, lin)
    // Taken before anything is put in the cart, and after the order history may have been cleared,
    // so it is the state that cancelling has to bring back.
    const before = holdings(shop)

    const isPickUp = random(4) === 0
    const { preSale, memberGoods } = shop.seeds.goods
    // The Set drops goods that are seeded under more than one name. Goods must offer the chosen
    // delivery, 2 for pick-up or 1 for shipping. Pre-sale and members' goods are left out because
    // an ordinary order for them is refused, as the cases further down show.
    const candidates = [...new Set(Object.values(shop.seeds.goods))].filter(goods => goods.delivery.includes(isPickUp ? 2 : 1) && goods !== preSale && goods !== memberGoods)
    const cart = []
    const picked = new Set<Variant>()
    // The limit is drawn again before each pass. The first pass is certain, the second has a
    // chance of 3 in 4, the third 2 in 4 and the fourth 1 in 4, and a fifth can't happen because
    // random(4) is at most 3.
    for (let i = 0; i <= random(4); i++) {
      const goods = candidates[random(candidates.length)]
      const variant = goods.variants[random(goods.variants.length)]
      // A variant is tried once per basket, so two draws can't add up to more pieces than the
      // limits below allow.
      if (picked.has(variant) || !variant.stock) continue
      picked.add(variant)
      const kind = shop.activities.promotionOf(goods)?.promotional_goods_title ?? ''
      // These three promotions get a single piece. A group purchase rebate gets one or two, and
      // other goods one to four.
      const num = ['flash_sale', 'official_subsidy', 'join_group'].includes(kind) ? 1 : 1 + random(kind === 'group_purchase_rebate' ? 2 : 4)
      cart.push((await get(addToCart, { ...purchase(goods, num, variant), num })).cart_id)
    }
    // Every draw may have hit a variant without stock, which leaves nothing to order.
    if (!cart.length) continue

    const points = random(2) === 0
    const { reply, payable, orders, paying, lines } = await checkOut({ cart, points, pickUp: isPickUp ? 21 : undefined, benefits: random(3) > 0, address: shop.addresses.of(lin)[random(2)].id })
    // Serves as the message of the assertions, so a failure names the goods, numbers and unit
    // prices that caused it.
    const basket = lines.map(line => `${line.goods_name} ${line.num}×${line.unit}`).join(' + ')
    expect(reply.msg, basket).toBe('操作成功')

    // The charge is worked out before paying and must equal what checkout displayed. After the
    // report, the payments spread over the orders must add up to the same figure, so splitting a
    // purchase can't gain or lose a cent.
    const charged = shop.payments.charge(orders, PayType.wechat, paying)
    expect(charged.amount, basket).toBe(payable)
    shop.payments.report(shop.payments.openFor(orders, PayType.wechat, paying))
    expect(paid(orders), basket).toBe(payable)
    expect(total(orders.flatMap(order => order.lines)), basket).toBe(orders.reduce((all, order) => all + order.sums.goods, 0))

    // One purchase may have become several paid orders. All of them have to be cancelled before
    // stock, money, points and vouchers can match the snapshot.
    for (const order of orders) shop.orders.cancel(order)
    expect(holdings(shop), basket).toEqual(before)
  }
})

/** Freight to Shanghai is 8 yuan below 99. The coupon takes 10 off 99; the reductions 30 off 399 and 80 off 799. Points pay up to half. */
it.each([
  { name: 'a small order pays freight', buy: 'butterCookies', payable: 8700 },
  { name: 'a pick-up order pays no freight', buy: 'redWine', pickUp: 21, payable: 12_800 },
  { name: 'an envelope and a coupon together', buy: 'redWine', benefits: true, payable: 12_800 - 1000 - 500 },
  { name: 'enough for the full reduction', buy: 'redWine', num: 4, payable: 51_200 - 3000 },
  { name: 'the full reduction counts the total after the coupon', buy: 'handCream', num: 7, benefits: true, payable: 41_300 - 3000 - 500 },
  { name: 'a second piece at half price', buy: 'halfPrice', num: 2, payable: 8900 + 4450 },
  { name: 'an uneven unit price is rounded down', buy: 'halfPrice', num: 3, payable: 22_248 },
  { name: 'points for half of the order at most', buy: 'butterCookies', points: true, payable: 4350 },
  { name: 'freight to Xinjiang by weight', buy: 'babyBottle', num: 8, address: 2, payable: 95_200 + 600 + 2 * 400 - 8000 },
  { name: 'no heavy goods to Xinjiang', buy: 'redWine', address: 2, refused: '暂不支持配送至该地区' },
  { name: 'a flash sale', buy: 'flashSale', payable: 15_790 },
  { name: 'a trial costs the postage', buy: 'trial', as: { pay_postage_for_trial: 1 }, payable: 800 },
  { name: 'a trial is one piece', buy: 'trial', num: 2, as: { pay_postage_for_trial: 1 }, refused: '试用商品限领一件' },
  { name: 'group goods bought alone', buy: 'groupBuy', as: { direct_purchase: 1 }, payable: 29_900 },
  { name: 'group goods with friends', buy: 'groupBuy', as: { direct_purchase: 2 }, payable: 21_490 },
  { name: 'new-user goods for an old customer', buy: 'newUser', as: { direct_purchase: 2 }, refused: '该商品仅限新用户购买' },
  { name: 'the same at the normal price', buy: 'newUser', as: { direct_purchase: 1 }, payable: 9800 + 800 },
  { name: 'goods for members only', buy: 'memberGoods', refused: '此商品为权益用户专享商品' },
  { name: 'pre-sale goods without a deposit', buy: 'preSale', refused: '预售商品请先支付定金' },
  { name: 'a bargain that has not begun', buy: 'bargain', as: { haggle_goods: 1 }, refused: '砍价尚未完成' },
  { name: 'ten at the wholesale price', buy: 'wholesale', num: 10, payable: 74_120 },
  { name: 'goods for pick-up only', buy: 'whisky', refused: '该商品仅支持到店自提' },
] as const)('$name', async ({ buy, num = 1, as = {}, payable, refused, address = 0, ...rest }: Case) => {
  const shop = createDemo()
  const { lin } = shop.people
  // One point is worth one cent, so these cover 1000 yuan. The limit of half the order then
  // decides the result, not the number of points held: 8700 gives 4350.
  lin.points = 100_000
  const { checkOut } = apiClient(shop, lin)
  // The spreads come last on purpose: `as` replaces fields of the plain purchase, and `rest` can
  // switch benefits back on or add points and a pick-up store. Three half-price pieces show the
  // rounding: 8900 + 4450 + 8900 is 22,250, a third of it rounds down to 7416, and 3 × 7416 is
  // 22,248.
  const bought = await checkOut({ buy: { ...purchase(shop.seeds.goods[buy], num), ...as }, address: shop.addresses.of(lin)[address].id, benefits: false, ...rest })
  // A refused case has no amounts to compare, so it ends here.
  if (refused) return expect(bought.reply.msg).toContain(refused)
  expect(bought).toMatchObject({ payable, reply: { code: 200 } })
  expect(shop.payments.charge(bought.orders, PayType.wechat, bought.paying).amount).toBe(payable)
  // UnionPay takes the order's random reduction off, while WeChat charges the full amount. Reading
  // orders[0] is enough because one kind of goods makes one order.
  expect(shop.payments.charge(bought.orders, PayType.unionPay, bought.paying).amount).toBe(payable! - bought.orders[0].sums.random)
})
/**
 * A case sets either payable or refused, and refused ends the test before payable is read.
 */
interface Case {
  buy: keyof ReturnType<typeof createDemo>['seeds']['goods']
  num?: number
  /**
   * Request fields laid over the plain purchase, such as direct_purchase.
   */
  as?: object
  payable?: number
  refused?: string
  /** Which of the shopper's addresses. */
  address?: number
  /**
   * The id of the store where the goods are collected. Leaving it out means shipping.
   */
  pickUp?: number
  benefits?: boolean
  points?: boolean
}

it('refuses an order with wrong amounts, and changes nothing', async () => {
  const shop = createDemo()
  const { checkOut } = apiClient(shop, shop.people.lin)
  const before = holdings(shop)
  // The wrong amounts mostly still add up, so checking the sum alone would not catch them. With
  // the real 10.00 coupon and 5.00 envelope, a false coupon of 30.00 comes with a total of 35.00,
  // and a false full reduction of 30.00 with 45.00.
  for (const change of [
    { coupon_money: '30.00', preferential_amount: '35.00' },
    { red_envelope_money: '500.00' },
    { full_reduction_amount: '30.00', preferential_amount: '45.00' },
    { first_order_reduction: '5.00', preferential_amount: '20.00' },
    { preferential_amount: '99.00' },
    { coupon_money: '-10.00' },
    { buy_num: 0 },
    { buy_num: 1.5 },
    { buy_num: 100_000 },
    { spec_sku: '1_2' },
  ]) {
    const { reply } = await checkOut({ buy: purchase(shop.seeds.goods.redWine), change })
    expect(reply.code, JSON.stringify(change)).toBe(400)
  }
  // All the attempts share one shop, so a piece of stock or a voucher taken by any of them would
  // show here.
  expect(holdings(shop)).toEqual(before)
})

it('accepts only one payment for an order', async () => {
  const shop = createDemo()
  const { lin } = shop.people
  const { send, get, checkOut } = apiClient(shop, lin)
  const { orders, payable } = await checkOut({ buy: purchase(shop.seeds.goods.redWine), benefits: false })
  const paying = { order_no: numbers(orders), order_type: 1 } as const

  // Three external payments are opened for the same orders and left unfinished. Opening one must
  // neither pay the order nor block another way of paying.
  const { mweb_url } = await get(payWechatH5, { ...paying, pay_type: 2 })
  // GET shows the payment page and POST completes the payment.
  const page = async (method: string) => (await shop.request(new Request(mweb_url, { method }))).text()
  expect(await page('GET')).toContain(`¥${(payable / 100).toFixed(2)}`)
  const { trade_no } = await get(payAlipay, paying)
  const { tn } = await get(payUnion, { ...paying, pay_type: 3 })
  expect(await get(queryPayment, { order_no: paying.order_no })).toEqual({ trade_state: 'NOTPAY' })
  const pay = () => send(payBalance, { ...paying, pay_type: 4, pay_password: md5('135790') })
  // The wrong password is tried while the order is still unpaid, so the refusal can only come from
  // the password. The balance must stay whole.
  expect(await send(payBalance, { ...paying, pay_type: 4, pay_password: md5('000000') })).toMatchObject({ msg: '支付密码错误' })
  expect(lin.money).toBe(500_000)
  expect(await pay()).toMatchObject({ code: 200 })
  expect(await pay()).toMatchObject({ msg: '订单已支付，请勿重复支付' })
  // The balance goes down once: 500,000 - 12,800 leaves 487,200, although pay ran twice.
  expect(lin.money).toBe(500_000 - payable)

  // The shopper completes the other two payments as well, and they are refunded.
  for (const trade of [trade_no, tn]) expect(await send(reportPaid, { trade })).toMatchObject({ msg: '订单已关闭，款项已原路退回' })
  expect(await page('POST')).toContain('款项已原路退回')
  // The late payments were refunded, so the orders still carry the balance payment alone.
  expect(paid(orders)).toBe(payable)
  expect(await get(queryPayment, { order_no: paying.order_no })).toEqual({ trade_state: 'SUCCESS' })
})

it('reserves a coupon for one order, and releases it when the order expires', async () => {
  const shop = createDemo()
  const { checkOut } = apiClient(shop, shop.people.lin)
  const first = await checkOut({ buy: purchase(shop.seeds.goods.redWine) })
  const coupon_money = '10.00'
  // Benefits are off, so the client picks no coupon itself. The request claims the 10.00 coupon
  // directly, and the shop has to notice that the first order holds it.
  const again = { buy: purchase(shop.seeds.goods.redWine), benefits: false, change: { coupon_money, preferential_amount: coupon_money } }
  expect((await checkOut(again)).reply.msg).toBe('优惠券已失效或金额有变，请重新选择')
  // Moves the clock past the time an unpaid order may stay open. Nothing here cancels the first
  // order, yet its status must end at -1.
  vi.setSystemTime(Date.now() + 31 * 60_000)
  expect((await checkOut(again)).reply.code).toBe(200)
  expect(first.orders[0].status).toBe(-1)
})

it('sells the last piece once', async () => {
  const shop = createDemo()
  const { lin, mei } = shop.people
  const { redWine } = shop.seeds.goods
  redWine.variants[0].stock = 1
  // Gives the second shopper a usable address, so a missing one can't be the reason for the
  // refusal.
  shop.addresses.add(mei, { ...shop.addresses.of(lin)[0], isDefault: true })
  const buy = { buy: purchase(redWine) }
  // allSettled keeps both results even if one checkout rejects. A rejection becomes false in the
  // next line and fails the test, because the loser must get a proper reply with code 400. Sorting
  // lets either shopper win.
  const both = await Promise.allSettled([apiClient(shop, lin).checkOut(buy), apiClient(shop, mei).checkOut(buy)])
  expect(both.map(one => one.status === 'fulfilled' && one.value.reply.code).sort()).toEqual([200, 400])
  expect(redWine.variants[0].stock).toBe(0)
})
