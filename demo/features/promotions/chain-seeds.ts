/*
 * Fills the chain feature with nine ended chains, one upcoming and one running, all led by the
 * same leader. Each is created through the `add` it receives, and the orders go through the
 * ordinary seeding and shop order calls, so the chain feature must be set up before this runs. The
 * returned chains give other code handles on the three interesting states.
 */
import { PromotionType } from '@/goods/api'
import { AfterSalesStatus } from '@/orders/after-sales/api'
import { DAY, now } from '#demo/core/clock'
import type { Shop } from '#demo/core/shop'
import { seedOrder } from '#demo/seeds/orders'
import type { Cast } from './cast'
import type { setUpChains } from './chains'

/**
 * Listed from oldest to newest: with nine themes, the first is dated 63 days back and the last 7.
 */
const PAST_THEMES = ['开学季囤货', '周末下午茶', '宝妈好物', '换季洗护', '办公室零食', '节日伴手礼', '居家香氛', '早餐好搭档', '邻里返场']

export function seedChains(shop: Shop, { add }: ReturnType<typeof setUpChains>, { leader, crowd, goods }: Cast) {
  const offered = [...goods.chains, ...goods.packages]
  function chain(name: string, title: string, startsInDays: number, from: number, count: number) {
    const start_at = now() + startsInDays * DAY
    // `created` is capped at the present, because an upcoming chain has a start that lies ahead.
    return add({ leader, name, title, start_at, end_at: start_at + 3 * DAY, goods: offered.slice(from, from + count), created: Math.min(start_at, now()), views: startsInDays > 0 ? 3 : 86 + from * 23 })
  }
  function pastChain(theme: string, i: number) {
    const daysAgo = (PAST_THEMES.length - i) * 7
    // Only a running chain takes orders, so it is dated back afterwards.
    const past = chain(`${theme}接龙`, '团长亲测好用，商城直发，售后无忧。', 0, i + 2, 1 + i % 4)
    for (const buyer of crowd.slice(i, i + 2 + i % 2)) {
      const order = seedOrder(shop, buyer, past.goods[0], { daysAgo, terms: { type: PromotionType.groupChain, id: past.id } })
      shop.orders.ship(order, { at: order.created + DAY })
      shop.orders.receive(order, order.created + 3 * DAY)
    }
    // `add` returned the stored chain itself, so changing it here changes what the shop lists. The
    // orders already carry their own age.
    for (const time of ['created', 'start_at', 'end_at'] as const) past[time] -= daysAgo * DAY
    return past
  }
  const ended = PAST_THEMES.map(pastChain).at(-1)!
  const upcoming = chain('下周预告：进口零食专场', '先看看有什么，开团后再下单。', 4, 7, 3)
  const running = chain('滨江花园本周好物接龙', '团长亲自挑的五件进口好物，接龙下单，包裹直接送到家。', -1, 0, 5)

  const terms = { type: PromotionType.groupChain, id: running.id }
  // Everyone buys goods 0 to 2, and each odd `i` also buys goods 3 or 4: `i` = 5 gives indexes 2
  // and 4, with 7 pieces of each.
  const orders = crowd.slice(0, 12).toReversed().flatMap((buyer, i) => [i % 3, ...i % 2 ? [3 + i % 4 % 3] : []]
    .map(index => seedOrder(shop, buyer, running.goods[index], { num: 2 + i * 7 % 6, terms })))
  // The newest order is skipped and stays as seeded; the three before it get other states.
  const [received, refunded, disputed] = orders.toReversed().slice(1)
  shop.orders.ship(received)
  shop.orders.receive(received)
  shop.orders.cancel(refunded)
  disputed.lines[0].afterSales = AfterSalesStatus.waiting
  return { running, upcoming, ended }
}
