/*
 * Fills the demo with vouchers, subsidies, stored-value cards and gift cards in many states. Gift
 * cards go through the real store's methods, then get the status and dates that would otherwise
 * take days to reach. The loops count down so that the entry with index 0 is added last and is the
 * newest.
 */
import { GiftCardStatus } from '@/benefits/gift-card/api'
import { DAY, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import type { Shopper } from '#demo/core/shoppers'
import type { Scope } from '#demo/core/vouchers'
import type { Demo } from '#demo/index'
import type { GiftCards } from './gift-cards'
import { SKINS } from './gift-cards'

/** More than a page of coupons and red envelopes, of every scope and state. */
export function seedVouchers({ coupons, envelopes, subsidies, goods: catalogue, seeds: { goods } }: Demo, shopper: Shopper) {
  // The category is found by name but the group by position, so reordering the groups changes
  // which goods these envelopes fit.
  const [beauty, gifts] = [catalogue.categories.find(({ name }) => name === '美妆护肤')!, catalogue.groups[1]]
  const kinds: [title: string, amount: number, minimum: number, scope: Scope, offline?: true][] = [
    ['门店通用券', 2000, 9900, {}, true],
    ['无门槛立减券', 550, 0, {}],
    ['面霜品类券', 3000, 19_900, { category: goods.cream.category }],
    ['玫瑰香水单品券', 6000, 39_900, { goods: [goods.roseParfum] }],
    ['下午茶组合券', 1000, 6900, { goods: [goods.tea, goods.coffee, goods.chocolate] }],
    ['美妆满减券', 8000, 59_900, { category: beauty }],
  ]
  const offers = kinds.map(([title, amount, minimum, scope, offline]) =>
    coupons.add({ title, amount, minimum, scope, offline, valid: { days: 30 }, explain: offline ? '线上与门店均可使用，到店请出示二维码。' : '每单限用一张，不可兑换现金。', left: 100, open: false }))

  // The lists show the newest first: 14 unused, 3 used, then 3 expired.
  const life = (i: number) => ({
    from: now() - (i < 17 ? i : 40) * DAY,
    until: now() + (i >= 17 ? 16 - i : i % 5 === 1 ? 2 : 30) * DAY,
    spent: i >= 14 && i < 17 ? now() - DAY : undefined,
  })
  const envelopeScopes: Scope[] = [{}, { category: beauty }, { group: gifts }, { category: goods.cream.category }]
  // Index 1 ends in two days, 15 was spent a day ago, and 17 began 40 days ago and ended
  // yesterday.
  for (let i = 19; i >= 0; i--) {
    // Overwrites the dates that the coupon got from its offer's 30 days.
    Object.assign(coupons.give(shopper, offers[i % offers.length]), life(i))
    const amount = [800, 1500, 2500, 1200, 300][i % 5]
    envelopes.give(shopper, { title: '新人红包', amount, minimum: amount * 10, scope: envelopeScopes[i % 4], explain: '', ...life(i) })
  }

  const lost = ['焕亮精华液万人团', '麦卢卡蜂蜜幸运团', '降噪耳机抽奖团']
  // The remainder is taken before 88 is added: index 3 gives 411 % 400 = 11, so 99 cents. Dates
  // run from 49 days ago to yesterday.
  for (let i = 12; i >= 0; i--) subsidies.grant(shopper, 88 + i * 137 % 400, lost[i % 3], now() - (i * 4 + 1) * DAY)
  for (const subsidy of subsidies.of(shopper).slice(5)) subsidy.isConverted = true
}

export function seedStoredValue({ wallets }: Demo, shopper: Shopper) {
  for (let i = 11; i >= 0; i--) {
    const card = wallets.addCard(shopper, ['岚桥储值卡', '员工福利卡', '生日礼遇卡'][i % 3], [50_000, 20_000, 10_000][i % 3])
    // Older cards are emptier: index 1 keeps 18140 of 20000 cents, while index 11 would fall below
    // zero and stops at 0.
    card.balance = Math.max(0, card.amount - i * 1860)
    // Every third card keeps the term that `addCard` gave it. Of the others, index 10 expired ten
    // days ago and index 1 has 90 days left.
    if (i % 3) card.until = now() + (i > 6 ? -i : 90 * i) * DAY
  }
}

/** Cards in every state, and for the trade types that ask for different identity data. */
export function seedGiftCards({ orders, seeds: { goods } }: Demo, cards: GiftCards, buyer: Shopper, friend: Shopper) {
  const GREETINGS = ['愿你眼里有光，日日都被温柔以待', '生日快乐！新的一岁继续闪闪发光', '谢谢你一直都在，小小心意请收下']
  let count = 0

  function add(gift: Goods, status: GiftCardStatus, daysAgo = 0) {
    const [variant] = gift.variants
    // `count` goes up in the last property, so skin, greeting and remark of one card all use the
    // same value.
    const card = cards.order(buyer, { goods_id: gift.id, spec_sku: variant.key, skin: SKINS[count % SKINS.length], buy_num: 1, congratulations: GREETINGS[count % 3], remark: count++ % 2 ? '' : '请用礼盒包装，不要放价签' })
    // The assortment's stock already allows for seeded purchases.
    variant.stock++
    // Has to come before the claim, which accepts only paid or sent cards.
    if (status !== GiftCardStatus.unpaid) cards.pay(card)
    if (status === GiftCardStatus.received) {
      const address = { province: 310_000, city: 310_100, district: 310_106, address: '南京西路88号602室' }
      orders.ship(cards.claim(friend, { id: card.id, username: friend.username, phone: '13514001401', ...address, id_card: '310115199205183421', id_card_front_img: '', id_card_back_img: '' }))
    }
    // Sets the final status directly, since the store has no step to refunded and expiry would
    // need three days to pass. Both dates move together, so a card unpaid for 9 days is also past
    // its deadline.
    return Object.assign(card, { status, created: card.created - daysAgo * DAY, until: card.until - daysAgo * DAY })
  }

  const { unpaid, refunded, paid, sent, received, expired } = GiftCardStatus
  for (const [i, gift] of [goods.tea, goods.scarf, goods.chocolate].entries()) add(gift, received, 40 - i * 9)
  // Created from oldest to newest, because the store puts each new card first.
  return {
    overdue: add(goods.handCream, unpaid, 9),
    expired: add(goods.ring, expired, 8),
    refunded: add(goods.cushion, refunded, 6),
    received: add(goods.lipstick, received, 4),
    overseas: add(goods.honey, sent, 2),
    hongKong: add(goods.nightCream, sent, 1),
    bonded: add(goods.roseParfum, sent),
    unsent: add(goods.candle, paid),
    unpaid: add(goods.cream, unpaid),
  }
}
