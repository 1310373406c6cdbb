/*
 * Fills the parts of the shop that a checkout draws on: coupons, rewards after paying and for
 * sharing, reductions, pick-up stores and payment types. It reads categories and groups from the
 * catalogue, so the assortment must be seeded first. The coupons are returned by name, so that
 * later seeds can hand out particular ones.
 */
import { PayType } from '@/checkout/payment/api'
import { DAY, now } from '../core/clock'
import { findRegion } from '../core/regions'
import type { Shop } from '../core/shop'
import { picture } from '../media/pictures'

/** Coupons, reductions, pick-up stores and payment types. */
export function seedCheckout(shop: Shop) {
  const { coupons, reductions, stores, payments, rewards, goods: catalogue } = shop
  // Matches the displayed name exactly. If a category is renamed, the coupon's scope gets
  // undefined here without an error.
  const category = (name: string) => catalogue.categories.find(category => category.name === name)!
  const opened = now()

  // The window opened 30 days ago and has 335 to go, 365 days in all, so coupons that use it are
  // valid from the start.
  const year = { from: opened - 30 * DAY, until: opened + 335 * DAY }
  // `valid` is either a fixed window or a number of days. The two coupons with `open: false` have
  // other ways to the shopper: one by its code, the other as the reward set below.
  const named = {
    welcome: coupons.add({ title: '全场通用券', amount: 1000, minimum: 9900, scope: {}, valid: year, explain: '全场商品可用，活动商品同享。每单限用一张。', left: 5000, open: true }),
    beauty: coupons.add({ title: '美妆护肤券', amount: 3000, minimum: 29_900, scope: { category: category('美妆护肤') }, valid: { days: 15 }, explain: '仅限美妆护肤类商品使用。', left: 2000, open: true }),
    baby: coupons.add({ title: '母婴专享券', amount: 2000, minimum: 19_900, scope: { category: category('母婴用品') }, valid: { days: 7, after: 'tomorrow' }, explain: '仅限母婴用品使用，领券次日起生效。', left: 2000, open: true }),
    gift: coupons.add({ title: '送礼专区券', amount: 5000, minimum: 49_900, scope: { group: catalogue.groups[1] }, valid: year, explain: '仅限送礼专区商品使用。', left: 500, open: true }),
    code: coupons.add({ title: '兑换码专享券', amount: 1500, minimum: 0, scope: {}, valid: { days: 30 }, explain: '凭兑换码领取，无使用门槛。', left: 1000, open: false, code: 'LANQIAO', offline: true }),
    afterPaying: coupons.add({ title: '支付有礼券', amount: 800, minimum: 7900, scope: {}, valid: { days: 7 }, explain: '支付成功后领取，全场可用。', left: 9999, open: false }),
  }
  rewards.coupon = named.afterPaying
  rewards.share = { coupons: [{ amount: 500, minimum: 4900 }, { amount: 1000, minimum: 9900 }], rules: '分享给好友，好友领取后你也可获得一张优惠券。每笔订单限分享一次。' }

  reductions.rules.full = [{ from: 39_900, off: 3000 }, { from: 79_900, off: 8000 }]
  reductions.rules.first = { from: 5000, off: 500 }

  // Expands short tuples into full stores. Ids and the closed flag follow the position: the ids
  // run from 21 to 24, and the fourth store is the closed one. Seeded pick-up orders use the first
  // store, so keep an open one there. `as const` makes the coordinates read-only, hence the copy
  // into a new pair.
  stores.all.push(...([
    ['岚桥优选 · 上海静安店', '310000_310100_310106', '南京西路1266号B1层', [31.2283, 121.4541], '021-62880001'],
    ['岚桥优选 · 上海浦东店', '310000_310100_310115', '世纪大道100号2层', [31.2367, 121.5055], '021-50470002'],
    ['岚桥优选 · 杭州西湖店', '330000_330100_330106', '文三路90号', [30.2766, 120.1303], '0571-87880003'],
    ['岚桥优选 · 广州天河店', '440000_440100_440106', '天河路228号', [23.1317, 113.3269], '020-38880004'],
  ] as const).map(([name, region, street, at, phone], i) => ({
    id: 21 + i,
    name,
    logo: picture('convenience-store', { hue: 350 - i * 20, w: 200, h: 200 }),
    region: findRegion(region)!,
    street,
    at: [at[0], at[1]] as [number, number],
    days: '一至周日',
    hours: '10:00-22:00',
    phone,
    closed: i === 3,
  })))

  payments.types.push(
    { type: PayType.wechat, name: '微信支付' },
    { type: PayType.alipay, name: '支付宝支付', domesticOnly: true },
    { type: PayType.unionPay, name: '云闪付', random: true },
    { type: PayType.balance, name: '余额支付', domesticOnly: true },
    { type: PayType.storedValueCard, name: '储值卡支付', domesticOnly: true },
    { type: PayType.crossBorder, name: '跨境支付' },
  )
  return named
}
