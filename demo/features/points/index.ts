/*
 * Sets up the points features on one demo shop and then gives a single member a history in them.
 * The mall comes first because the claims and the equity card work on it, and the welfare page
 * takes its goods from the card. The seeding runs the features' own functions in the present and
 * moves the resulting times back afterwards.
 */
import { DAY, dayOf, HOUR, now } from '#demo/core/clock'
import { defineFeature } from '#demo/core/features'
import { addAccount, addCrowd } from '#demo/seeds/people'
import { seedOrder } from '#demo/seeds/orders'
import { claimEndpoints } from './claims'
import { createEquityCard } from './equity-card'
import { createLottery } from './lottery'
import { createMall } from './mall'
import { createSignIn } from './sign-in'
import { createWelfare } from './welfare'

export default defineFeature((shop) => {
  const goods = shop.seeds.goodsFor.points
  // Goods with specs go to the mall and those without to the equity card, so the two lists share
  // no goods.
  const plain = goods.filter(({ specs }) => !specs.length)
  const mall = createMall(shop, goods.filter(({ specs }) => specs.length))
  claimEndpoints(shop, mall)
  const signIn = createSignIn(shop)
  const lottery = createLottery(shop)
  const card = createEquityCard(shop, mall, plain.slice(-2), plain.slice(0, -2))
  const welfare = createWelfare(shop, card.discounted.slice(1, 6))

  const member = addAccount(shop, 'a member with points, exchanges to claim and lottery prizes', { username: '沈佳宜', user_phone: '13615001500', points: 26_800 })

  /** Runs `act` and dates its result and its ledger entries back. */
  function daysAgo(days: number, act: () => object | void) {
    const { points } = shop.wallets.ledger(member)
    // This relies on the ledger being a live array with the newest entry first: with 5 entries
    // before and 7 after, `slice(0, 2)` picks the two that `act` added.
    const before = points.length
    // The extra hours vary the time of day: 10 days back becomes 10 days and 3 hours.
    const at = now() - days * DAY - days % 7 * HOUR
    const made = act()
    for (const record of [...points.slice(0, points.length - before), made ?? {}]) {
      if ('at' in record) record.at = at
    }
  }

  // Membership has to begin before the oldest order below, which is 100 days old.
  shop.members.extend(member, 245).since -= 120 * DAY
  card.discounted.slice(0, 12).forEach((goods, i) => daysAgo(100 - i * 8, () => {
    const order = seedOrder(shop, member, goods, { daysAgo: 100 - i * 8 })
    shop.orders.ship(order)
    shop.orders.receive(order)
  }))

  // The first three are too old to be claimed. Of the others, the first goods has been claimed.
  const inStock = mall.items.filter(({ left, points }) => left && points < 2000)
  const exchanged = [mall.goodsItems[3], mall.couponItems[0], mall.couponItems[1], mall.goodsItems[0], ...inStock.toReversed()]
  exchanged.forEach((item, i) => {
    daysAgo(i < 3 ? 60 - i * 9 : exchanged.length - i, () => mall.exchange(member, item))
    // The exchange just made is at the front. Its coupon's validity must follow the moved `at`:
    // the one exchanged 51 days back ran out 21 days ago.
    const [{ coupon, at }] = mall.exchanges(member)
    if (coupon) Object.assign(coupon, { from: at, until: at + 30 * DAY })
    if (i === 3 && item.prize.kind === 'goods') seedOrder(shop, member, item.prize.goods, { daysAgo: exchanged.length - i })
  })

  // Fourteen draws go through the seven prizes twice, so the member's next draw starts again at
  // the first prize.
  for (let days = 14; days > 0; days--) daysAgo(days, () => lottery.draw(member))
  const crowd = addCrowd(shop, 4)
  for (const shopper of [...crowd, crowd[0], crowd[2]]) lottery.draw(shopper)
  // `player` adds today's free chance first, so the member begins with 1 + 4 = 5.
  lottery.player(member).chances += 4

  for (const days of [35, 33, 32, 24, 16, 15, 9, 6, 3, 2, 1]) {
    // Written straight into both sets, as `sign` can only add today. Today itself is left out, so
    // the member can still sign in.
    for (const signed of Object.values(signIn.signed(member))) signed.add(dayOf(now() - days * DAY))
    daysAgo(days, () => shop.wallets.points(member, 20, '每日签到'))
  }

  shop.decoration.addLinks('campaigns', { title: '积分抽奖', url: '/pages_user/integral_draw/integral_draw', icon: 'slot-machine', hue: 10 }, { title: '周周上新', url: '/pages_user/vipIndex/newArrivals', icon: 'shopping-bags', hue: 20 })
  shop.decoration.addLinks('tools', { title: '省钱计算', url: '/pages_user/vipCard/saveMoney', icon: 'abacus', hue: 40, serves: visitor => Boolean(shop.members.record(visitor)) })

  return { member, mall, signIn, lottery, card, welfare }
})
