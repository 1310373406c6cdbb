/*
 * Gives one shopper enough data to fill the account pages: addresses, identities, coupons, red
 * envelopes, cards, a cart, favourites, history and orders. The addresses and identities must come
 * before the orders, because `seedOrder` reads the default one of each. Orders are placed first
 * and then moved on by shipping, receiving or cancelling. They are returned by the state they end
 * in, so that callers can pick one without knowing its id.
 */
import { OrderStatus } from '@/orders/api'
import type { GoodsKey } from '../assortment/goods'
import type { Terms } from '../core/activities'
import type { CouponOffer } from '../core/coupons'
import type { Goods } from '../core/goods'
import { DAY, now } from '../core/clock'
import { findRegion } from '../core/regions'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'
import { seedOrder } from './orders'
import { idPhotos } from './people'

/** A regular shopper's data: addresses, benefits, a full cart and orders in every state. */
export function seedLin(shop: Shop, lin: Shopper, goods: Record<GoodsKey, Goods>, offers: Record<'welcome' | 'beauty', CouponOffer>) {
  const { addresses, realNames, coupons, envelopes, wallets, carts, orders, favourites, history } = shop

  // Just one address is the default, and the seeded orders go there. The last one below has no
  // region, which covers an address that is incomplete.
  addresses.add(lin, { username: '林小满', phone: '13800138000', region: findRegion('310000_310100_310115'), street: '世纪大道100号18楼', label: 2, isDefault: true })
  addresses.add(lin, { username: '林小满', phone: '13800138000', region: findRegion('330000_330100_330106'), street: '文三路90号3幢501室', label: 1, isDefault: false })
  addresses.add(lin, { username: '林建国', phone: '0991-2811234', region: findRegion('650000_650100_650102'), street: '人民路2号', label: 2, isDefault: false })
  addresses.add(lin, { username: '林小满', phone: '13800138000', region: undefined, street: '老城区学府路7号', label: 3, isDefault: false })

  realNames.add(lin, { true_name: '林小满', user_phone: '13800138000', id_card: '310115199205183421', ...idPhotos, default: 1 })
  // The second identity has no photos and is not the default, so the seeded orders use the first.
  realNames.add(lin, { true_name: '林建国', user_phone: '13900139000', id_card: '65010219640312101X', id_card_front_img: '', id_card_back_img: '', default: 0 })

  coupons.receive(lin, offers.welcome.id)
  coupons.receive(lin, offers.beauty.id)
  // Starts a day back, so the envelopes can be used at once.
  const valid = { from: now() - DAY, until: now() + 60 * DAY }
  envelopes.give(lin, { title: '新人红包', amount: 500, minimum: 5000, scope: {}, explain: '', ...valid })
  envelopes.give(lin, { title: '酒水红包', amount: 2000, minimum: 20_000, scope: { category: shop.goods.categories.find(category => category.name === '酒水饮料') }, explain: '', ...valid })
  wallets.addCard(lin, '岚桥储值卡', 50_000)
  wallets.addCard(lin, '生日礼品卡', 2000)

  // `variant` is an index into the goods' variants. The new cart line is returned, which lets the
  // running shoes be deselected below.
  const put = (goods: Goods, num: number, variant = 0, terms: Terms = { type: 0 }) => carts.add(lin, { goods, variant: goods.variants[variant], num, terms })
  put(goods.oliveOil, 1)
  // Two variants of the same mask: two pieces of the second, then one of the first.
  put(goods.mask, 2, 1)
  put(goods.mask, 1)
  put(goods.runningShoes, 1, 3).selected = false
  // A line that has sold out since it was added.
  const cheese = goods.cheese.variants[0]
  // There has to be one in stock while the line is added. The variant is the shop's own object, so
  // the cheese then stays sold out for everyone.
  cheese.stock = 1
  put(goods.cheese, 1)
  cheese.stock = 0

  // Spaces the entries one day apart by position: the perfume is from now, the handbag from
  // yesterday, the baby milk from two days ago.
  for (const [i, one] of [goods.roseParfum, goods.handbag, goods.babyMilk].entries()) favourites(lin).set(one, now() - i * DAY)
  for (const [i, one] of [goods.camera, goods.redWine, goods.cream, goods.quartzWatch].entries()) history(lin).set(one, now() - i * DAY)

  const order = (goods: Goods, daysAgo: number, options?: Parameters<typeof seedOrder>[3]) => seedOrder(shop, lin, goods, { daysAgo, ...options })
  const received = order(goods.babyMilk, 40)
  // The dates must stay in sequence with the order's age: placed 40 days ago, shipped 39 and
  // received 33 days ago.
  orders.ship(received, { at: now() - 39 * DAY })
  orders.receive(received, now() - 33 * DAY)
  const toReview = order(goods.handCream, 6, { num: 2 })
  orders.ship(toReview, { at: now() - 5 * DAY })
  orders.receive(toReview, now() - DAY)
  const cancelled = order(goods.scarf, 5, { paid: false })
  orders.cancel(cancelled)
  const shipped = order(goods.diapers, 2, { num: 2 })
  orders.ship(shipped)
  const [customs, abnormal] = [order(goods.cream, 1), order(goods.sunglasses, 3)]
  // These two states are written straight onto the order, without a step such as `ship` or
  // `cancel`.
  customs.status = OrderStatus.customs
  abnormal.status = OrderStatus.abnormal
  shop.prizes.give(lin, goods.candle)
  return {
    received,
    customs,
    abnormal,
    cancelled,
    toReview,
    shipped,
    pickUp: order(goods.redWine, 1, { pickUp: true }),
    toShip: order(goods.babyBottle, 1),
    unpaid: order(goods.butterCookies, 0, { num: 2, paid: false }),
  }
}
