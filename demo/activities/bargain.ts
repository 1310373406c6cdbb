import { yuan } from '@/common/utils/money'
import type { Bargain } from '@/goods/api'
import type { Sent } from '@/shell/schema'
import { refuse } from '../core/router'
import type { Goods, Variant } from '../core/goods'
import type { Order } from '../core/orders'
import { now } from '../core/clock'
import { idSequence } from '../core/ids'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'

export interface BargainEvent {
  id: number
  goods: Goods
  /** The lowest price, in cents. */
  floor: (variant: Variant) => number
  hours: number
  /** How many bargains one shopper may start. */
  times: number
  /** Whether the shopper may buy before the lowest price is reached. */
  anyPrice: boolean
  /** How many cuts reach the lowest price, the owner's included. Absent: as many as it takes. */
  cuts?: number
  /** How many shoppers have bargained so far. */
  joined: number
}
export interface OwnBargain { id: number, event: BargainEvent, shopper: Shopper, variant: Variant, price: number, until: number, cuts: { shopper: Shopper, amount: number, at: number }[], order?: Order }

/** Bargaining: friends cut the price of one variant, and the shopper buys it at the reduced price. */
export function createBargains(shop: Shop) {
  const events: BargainEvent[] = []
  const all: OwnBargain[] = []
  const next = idSequence(60)

  const eventOf = (goods: Goods) => events.find(event => event.goods === goods)
  const floorOf = ({ event, variant }: OwnBargain) => event.floor(variant)
  /** 1 running, 2 at the lowest price, 3 expired. */
  const status = (bargain: OwnBargain) => bargain.price <= floorOf(bargain) ? 2 : bargain.until > now() ? 1 : 3
  const isDone = (bargain: OwnBargain) => bargain.order && bargain.order.status !== -1
  const current = (goods: Goods, shopper?: Shopper) => all.findLast(bargain => bargain.shopper === shopper && bargain.event.goods === goods && !isDone(bargain))
  const ready = (goods: Goods, variant: Variant, shopper?: Shopper) => {
    const bargain = current(goods, shopper)
    return bargain?.variant === variant && (status(bargain) === 2 || (bargain.event.anyPrice && status(bargain) === 1)) ? bargain : undefined
  }

  return {
    activity: shop.activities.add({
      price: ({ goods, variant, terms }, shopper) => terms.bargain ? ready(goods, variant, shopper)?.price ?? variant.price : undefined,
      check({ goods, variant, num }, shopper) {
        if (!ready(goods, variant, shopper)) refuse('砍价尚未完成')
        if (num > 1) refuse('砍价商品限购一件')
      },
      placed(order) {
        const { goods, variant } = order.lines[0]
        const bargain = ready(goods, variant, order.shopper)
        if (bargain) bargain.order = order
      },
    }),
    events,
    all,
    eventOf,
    status,
    isDone,
    current,
    start(shopper: Shopper, goods: Goods, variant: Variant): OwnBargain {
      const event = eventOf(goods) ?? refuse('砍价活动已结束')
      const own = all.filter(bargain => bargain.shopper === shopper && bargain.event === event)
      if (own.some(bargain => status(bargain) !== 3 && !isDone(bargain))) refuse('您已发起该商品的砍价')
      if (own.length >= event.times) refuse('发起次数已达上限')
      const bargain = { id: next(), event, shopper, variant, price: variant.price, until: now() + event.hours * 3600, cuts: [] }
      all.push(bargain)
      event.joined++
      return bargain
    },
    /** Cuts a share of the remaining margin. The last cut reaches the lowest price. */
    cut(bargain: OwnBargain, shopper: Shopper): number {
      if (status(bargain) !== 1) refuse('砍价已结束')
      if (bargain.cuts.some(cut => cut.shopper === shopper)) refuse('您已帮忙砍过价了')
      const left = bargain.price - floorOf(bargain)
      const amount = left <= 200 || bargain.cuts.length + 1 === bargain.event.cuts ? left : Math.ceil(left * 0.4)
      bargain.price -= amount
      bargain.cuts.unshift({ shopper, amount, at: now() })
      return amount
    },
    /** The bargain fields of a goods detail. They are sent for goods without a bargain too. */
    record(goods: Goods, shopper?: Shopper): Sent<typeof Bargain> {
      const event = eventOf(goods)
      const own = shopper && current(goods, shopper)
      return {
        is_haggle_goods: event ? 1 : 0,
        haggle_id: event?.id ?? 0,
        haggle_total_price: event ? yuan(Math.min(...goods.variants.map(event.floor))) : '0.00',
        join_num: event?.joined ?? 0,
        record_count: all.filter(bargain => bargain.shopper === shopper && bargain.event === event).length,
        people_number: event?.times ?? 0,
        haggle_activity: own ? { status: status(own), end_time: own.until } : null,
      }
    },
  }
}
