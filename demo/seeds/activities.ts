/*
 * Puts goods from the assortment into the shop's promotions. Price cuts are registered through
 * `activities.add`; the other kinds are pushed as events onto their own lists under `promotions`.
 * Time windows are counted from one reading of the clock, so they keep their distance from each
 * other. The returned record gives one goods for each kind, so callers need not know which goods
 * was chosen.
 */
import { watermarkCut, wholesaleCut } from '../activities/campaign-cuts'
import type { Cut } from '../activities/price-cut'
import { percent, priceCut, secondAtHalf } from '../activities/price-cut'
import type { GoodsKey } from '../assortment/goods'
import { refuse } from '../core/router'
import type { Goods } from '../core/goods'
import { DAY, HOUR, now } from '../core/clock'
import type { Shop } from '../core/shop'

/** Puts one goods into each kind of activity, and returns them by kind. */
export function seedActivities(shop: Shop, goods: Record<GoodsKey, Goods>) {
  const { promotions, activities } = shop
  // Wraps the single goods in the list that `priceCut` takes, and hands the goods itself back, so
  // that a call can stand directly as a value in the returned record.
  const cut = (fields: Omit<Cut, 'goods'> & { goods: Goods }) => {
    activities.add(priceCut(shop, { ...fields, goods: [fields.goods] }))
    return fields.goods
  }
  const opened = now()

  // `details` is a function, so `state` is worked out at each call and not at seeding: for the
  // sale that starts in two hours it is 0 until that moment and 1 from then on.
  const flash = (from: number, until: number) => ({ from, until, limit: 1, left: 30, details: () => ({ flash_sale: { start_time: from, end_time: until, preheat_setting: 0, state: from > now() ? 0 as const : 1 as const } }) })

  promotions.groupBuys.events.push(
    { goods: goods.toothbrush, price: percent(72), size: 3, hours: 24 },
    { goods: goods.chocolate, price: percent(60), size: 3, hours: 24, lucky: { winners: 1, subsidy: 200 } },
  )
  promotions.groupRebates.events.push({ id: 51, goods: [goods.coffee], price: percent(85), size: 2, rebate: { type: 1, value: 1000 }, limit: 2, hours: 24 })
  // The deposit period ends at the same moment as the balance period begins, three days after
  // opening. Move both together, or there will be a gap or an overlap.
  promotions.preSales.events.push({
    id: 71,
    goods: goods.console,
    price: percent(92),
    deposit: 10_000,
    worth: 20_000,
    until: opened + 3 * DAY,
    balanceFrom: opened + 3 * DAY,
    text: '定金支付后不予退还。尾款支付开始后 48 小时内未付款，订单自动关闭。',
    limit: 2,
  })
  promotions.bargains.events.push({ id: 61, goods: goods.backpack, floor: percent(50), hours: 24, times: 3, cuts: 3, anyPrice: true, joined: 1286 })
  promotions.trials.events.push({ name: '付邮试用', goods: [goods.nailPolish, goods.showerGel], from: opened - DAY, until: opened + 30 * DAY, times: 2 })
  // Amounts are in hundredths of a yuan: 9_900 is the 99元 in the name, and `num` is its 3件. Change
  // the name along with them.
  promotions.packagePrices.events.push({
    id: 81,
    name: '99元任选3件',
    price: 9_900,
    num: 3,
    from: opened - DAY,
    until: opened + 30 * DAY,
    goods: [goods.handCream, goods.butterCookies, goods.oliveOil, goods.tea, goods.showerGel].map(goods => ({ goods, variant: goods.variants[0] })),
  })

  // The `cut` calls register their activities while this record is being built. The last six
  // entries only name goods whose events were pushed above, so a different goods up there needs a
  // change here too.
  return {
    flashSale: cut({ kind: 'flash_sale', goods: goods.lipstick, price: percent(59), ...flash(opened - HOUR, opened + 23 * HOUR) }),
    flashSaleSoon: cut({ kind: 'flash_sale', goods: goods.cushion, price: percent(65), ...flash(opened + 2 * HOUR, opened + 26 * HOUR) }),
    officialSubsidy: cut({ kind: 'official_subsidy', goods: goods.headphones, price: percent(80), limit: 1 }),
    lowPrice: cut({ kind: 'low_price_explosive', goods: goods.babyPuffs, price: percent(66) }),
    userLevel: cut({ kind: 'user_level', goods: goods.honey, price: percent(90) }),
    rightsGoods: cut({ kind: 'rights_goods', goods: goods.collagen, price: percent(85) }),
    overseas: cut({ kind: 'overseas_direct_mail', goods: goods.fishOil, price: percent(88) }),
    halfPrice: cut({ kind: 'half_price', goods: goods.cleanser, price: secondAtHalf }),
    watermark: cut(watermarkCut(goods.candle)),
    wholesale: cut(wholesaleCut(goods.nuts)),
    shopSpecial: cut({ kind: 'shop_special', goods: goods.sake, price: percent(82) }),
    linkMarketing: cut({ kind: 'two_plus_one_link', goods: goods.essence, price: percent(90) }),
    newUser: cut({
      kind: 'new_user_only',
      goods: goods.vitaminC,
      price: percent(40),
      limit: 2,
      terms: ({ type, direct }) => type === 1 || direct === 2,
      // Leans on the group buys' own test for new shoppers, so both promotions agree on who is
      // new.
      check: (shopper) => { if (!promotions.groupBuys.isNew(shopper)) refuse('该商品仅限新用户购买') },
    }),
    memberGoods: cut({
      kind: 'equity_card_goods',
      goods: goods.champagne,
      price: percent(70),
      // Membership is looked up when the check runs, so shoppers who become members after seeding
      // pass as well.
      check: (shopper) => { if (!shop.members.record(shopper)) refuse('此商品为权益用户专享商品，请先开通权益卡再购买') },
      details: () => ({ is_reach_monthly_consume_amount: 1 }),
    }),
    groupBuy: goods.toothbrush,
    luckyGroup: goods.chocolate,
    groupRebate: goods.coffee,
    preSale: goods.console,
    bargain: goods.backpack,
    trial: goods.nailPolish,
  }
}
