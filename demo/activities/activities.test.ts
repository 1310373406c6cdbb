/*
 * Runs the promotions end to end against a fresh demo shop: requests go through the demo's API
 * client, payments are reported the way an outside payment service would, and the results are read
 * from the shop's own records. Most tests go through buy, which checks out and pays in one step,
 * so a refusal shows up as a reply message and not as an exception. Time limits are crossed by
 * moving the system clock, which makes the order of steps within a test matter.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { addToCart } from '@/cart/api'
import { PayType } from '@/checkout/payment/api'
import { previewCart } from '@/checkout/submit/api'
import { goodsDetail } from '@/goods/api'
import { bookPreSale } from '@/promotions/pre-sale/api'
import { reportPaid } from '../payment-callback'
import type { Goods } from '../core/goods'
import type { Shopper } from '../core/shoppers'
import { apiClient } from '../api-client'
import { createDemo } from '../index'

let shop: ReturnType<typeof createDemo>
/**
 * Moves the clock on from its present reading, so repeated calls add up. An hour is 3,600,000
 * milliseconds.
 */
const later = (hours: number) => vi.setSystemTime(Date.now() + hours * 3_600_000)

beforeEach(() => {
  shop = createDemo()
  const { lin, mei, xin } = shop.people
  // Mei and Xin place orders here too, so both get a copy of Lin's first address as their default.
  for (const one of [mei, xin]) shop.addresses.add(one, { ...shop.addresses.of(lin)[0], isDefault: true })
})

/** Places an order with the given request fields and pays it by WeChat. */
async function buy(shopper: Shopper, goods: Goods, terms: object, num = 1) {
  const [variant] = goods.variants
  const bought = await apiClient(shop, shopper).checkOut({ buy: { goods_id: goods.id, goods_sku: goods.sku, spec_sku: variant.key, buy_num: num, ...terms }, change: terms, benefits: false })
  // A refused checkout is left unpaid and returned as it is, so a test can read reply.msg. Use
  // order only after a reply with code 200.
  if (bought.reply.code === 200) shop.payments.report(shop.payments.openFor(bought.orders, PayType.wechat))
  return { ...bought, order: bought.orders[0] }
}

it('completes a group when friends join, and refunds one that expires', async () => {
  const { lin, mei, xin } = shop.people
  const { groupBuys } = shop.promotions
  const { groupBuy, luckyGroup } = shop.seeds.goods
  const [group] = groupBuys.running(groupBuy)

  // Mei already sits in this seeded group. Lin's paid order makes two members, one short of the
  // size, so the group stays open for the next checks.
  await buy(lin, groupBuy, { direct_purchase: 2, group_activity_id: group.id })
  // The id -1 asks for a new group, yet it is refused because Lin is still a member of a running
  // group for the same goods.
  expect((await buy(lin, groupBuy, { direct_purchase: 2, group_activity_id: -1 })).reply.msg).toBe('您已参加该商品的拼团，请勿重复参团')
  const { data } = await apiClient(shop, lin).send(goodsDetail, { id: groupBuy.id })
  expect(data?.join_group).toMatchObject({ qualifications: { grouping: 1 }, userInfo: { group_record: [{ group_activity_id: group.id, record: [{ user_id: mei.id }, { user_id: lin.id }] }] } })
  // Xin is the third member and fills the group, which sets its state to complete.
  await buy(xin, groupBuy, { direct_purchase: 2, group_activity_id: group.id })
  expect(group.state).toBe('complete')

  const { order } = await buy(lin, luckyGroup, { direct_purchase: 2, group_activity_id: -1 })
  expect(groupBuys.ofOrder(order)).toMatchObject({ state: 'open' })
  // Nobody joined Lin's lucky group, so after 25 hours it is past its deadline. The order then has
  // status -1, the one the activities treat as cancelled.
  later(25)
  await apiClient(shop).send(goodsDetail, { id: luckyGroup.id })
  expect(order.status).toBe(-1)
})

it('pays the rebate to every member of a complete group', async () => {
  const { lin, mei } = shop.people
  const { groupRebate } = shop.seeds.goods
  // Taken before either purchase. Both orders are paid by WeChat, so the balances should differ
  // later by the rebate alone.
  const money = [lin.money, mei.money]
  const { order } = await buy(lin, groupRebate, {})
  const group = shop.promotions.groupRebates.ofOrder(order)!
  expect((await apiClient(shop, lin).get(goodsDetail, { id: groupRebate.id })).promotional_data?.group_purchase_rebate?.group_info).toEqual([{ user_id: lin.id, group_id: group.id, order_id: order.id }])
  // The promotion_id names Lin's group, so Mei's payment joins it and fills it. Without it her
  // order would open a second group, and neither would get the 1000 cents.
  await buy(mei, groupRebate, { promotion_type: 4, promotion_id: group.id })
  expect([lin.money, mei.money]).toEqual(money.map(before => before + 1000))
})

it('sells pre-sale goods by deposit and balance, and reserves the stock', async () => {
  const { lin } = shop.people
  const { preSale } = shop.seeds.goods
  const [variant] = preSale.variants
  const { get } = apiClient(shop, lin)
  const booked = await get(bookPreSale, { goods_id: preSale.id, spec_sku: variant.key, event_id: 71, quantity: 1, code: 'login' })
  // The reply wraps the trade number as "prepay_id=...", and the payment report wants the bare
  // number. The booking counts as paid only after this call.
  await get(reportPaid, { trade: booked.package.replace('prepay_id=', '') })
  const [booking] = shop.promotions.preSales.of(lin)
  const balance = { promotion_type: 5, promotion_id: booking.id }

  expect((await buy(lin, preSale, balance)).reply.msg).toBe('尾款支付尚未开始')
  later(73)
  // The deposit has already taken Lin's piece out of the stock. Emptying the rest shows that the
  // balance order lives on that reservation and doesn't take the stock below 0.
  variant.stock = 0
  const { order, payable, reply } = await buy(lin, preSale, balance)
  expect(reply.code, reply.msg).toBe(200)
  // 1378.90 minus the deposit's value of 200, plus freight from Hong Kong.
  expect({ payable, freight: order.sums.freight, stock: variant.stock }).toEqual({ payable: 117_890 + 2000, freight: 2000, stock: 0 })
})

it('sells at the price that friends have bargained down to', async () => {
  const { lin, mei } = shop.people
  const { bargain } = shop.seeds.goods
  const { bargains } = shop.promotions
  const own = bargains.start(lin, bargain, bargain.variants[0])
  bargains.cut(own, lin)
  bargains.cut(own, mei)
  // One cut per shopper and bargain: Mei's second attempt throws, and the price stays where her
  // first cut left it.
  expect(() => bargains.cut(own, mei)).toThrow('您已帮忙砍过价了')
  const { order } = await buy(lin, bargain, { haggle_goods: 1 })
  expect(order.sums.goods).toBe(own.price)
  expect(own.price).toBeLessThan(bargain.variants[0].price)
  // The first order is now tied to the bargain and not cancelled, so the bargain is used up and
  // the price can't be had twice.
  expect((await buy(lin, bargain, { haggle_goods: 1 })).reply.msg).toBe('砍价尚未完成')
})

it('charges the package price for a full package, and normal prices otherwise', async () => {
  const { lin } = shop.people
  const [event] = shop.promotions.packagePrices.events
  const { get, checkOut } = apiClient(shop, lin)
  const cart = []
  for (const { goods, variant } of event.goods.slice(0, 3)) {
    cart.push((await get(addToCart, { goods_id: goods.id, goods_sku: goods.sku, spec_sku: variant.key, num: 1, promotion_type: 3, promotion_id: event.id })).cart_id)
  }
  const terms = { promotion_type: 3, promotion_id: event.id } as const
  const normal = event.goods.slice(0, 3).reduce((all, { variant }) => all + variant.price, 0)
  // The same cart without the package terms costs the sum of the normal prices, so the terms
  // decide, not the cart's contents.
  expect(await get(previewCart, { cart_id: cart })).toMatchObject({ money: (normal / 100).toFixed(2) })
  expect(await get(previewCart, { cart_id: cart, ...terms })).toMatchObject({ money: '99.00', package_price_event_discount: ((normal - 9900) / 100).toFixed(2) })
  const { reply, orders: [order] } = await checkOut({ cart, terms, benefits: false })
  expect(reply.data).toMatchObject({ order_id: order.id })
  expect(order).toMatchObject({ sums: { goods: 9900 }, lines: { length: 3 } })
})
