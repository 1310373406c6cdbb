/*
 * Offers goods for nothing to shoppers within a limited number of tries. The activity prices a
 * line at 0 when its terms ask for a trial, and `check` refuses what no running event allows.
 * Usage is not stored: it is counted afresh from the shopper's orders.
 */
import type { Activity } from '../core/activities'
import { refuse } from '../core/router'
import type { Goods } from '../core/goods'
import { now } from '../core/clock'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'

interface TrialEvent {
  name: string
  goods: Goods[]
  from: number
  until: number
  /** How many trials one shopper may take in all. */
  times: number
  /** `times` counts for each goods instead. */
  perGoods?: boolean
  distributorsOnly?: boolean
}

/** Trials: the goods are free and only the freight is charged. */
export function createTrials(shop: Shop) {
  const events: TrialEvent[] = []
  // The start counts as inside the event and the end as outside. Where two running events hold the
  // same goods, the first in `events` wins.
  const eventOf = (goods: Goods) => events.find(event => event.goods.includes(goods) && event.from <= now() && now() < event.until)
  const taken = (shopper: Shopper, event: TrialEvent, goods?: Goods) => shop.orders.of(shopper)
    .filter(order => order.status !== -1 && order.lines.some(line => line.activity === activity && (event.perGoods ? line.goods === goods : event.goods.includes(line.goods))))
    .length

  const activity: Activity = shop.activities.add({
    price: ({ terms }) => terms.trial ? 0 : undefined,
    check({ goods, num }, shopper) {
      const event = eventOf(goods) ?? refuse('试用活动已结束')
      if (num > 1) refuse('试用商品限领一件')
      if (event.distributorsOnly && !shopper.is_distributor) refuse('该活动仅限推广员参加')
      if (taken(shopper, event, goods) >= event.times) refuse('您的领取次数已用完')
    },
  })
  // With `perGoods`, `left` needs the goods: without it no line matches and the full `times` is
  // returned.
  return { activity, events, eventOf, left: (shopper: Shopper, event: TrialEvent, goods?: Goods) => Math.max(0, event.times - taken(shopper, event, goods)) }
}
