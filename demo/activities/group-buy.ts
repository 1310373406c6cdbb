import { OrderStatus } from '@/orders/api'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { Activity } from '../core/activities'
import { refuse } from '../core/router'
import type { Goods, Variant } from '../core/goods'
import type { Order } from '../core/orders'
import { now } from '../core/clock'
import { idSequence } from '../core/ids'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'
import type { Team } from './teams'
import { followTeams, isOpen } from './teams'

export interface GroupEvent {
  goods: Goods
  price: (variant: Variant) => number
  size: number
  hours: number
  /** Only new users may join a running group. */
  newOnly?: boolean
  /** A lucky group: `winners` members are drawn and get the goods, the others a red envelope. */
  lucky?: { winners: number, subsidy: number }
}
interface Group extends Team { event: GroupEvent }

/** Group buys: a paid order opens or joins a group. A group that expires is refunded. */
export function createGroupBuys(shop: Shop) {
  const events: GroupEvent[] = []
  const groups: Group[] = []
  /** The group that each unpaid order will join; -1 opens a new one. */
  const wantedGroup = new WeakMap<Order, number>()
  const teams = followTeams(shop, groups)
  const next = idSequence(300)

  const eventOf = (goods: Goods) => events.find(event => event.goods === goods)
  const isMember = (group: Group, shopper?: Shopper) => group.members.some(member => member.shopper === shopper)
  const running = (goods: Goods) => groups.filter(group => group.event.goods === goods && isOpen(group))
  const isNew = (shopper: Shopper) => !shop.orders.of(shopper).some(order => order.payment)

  function open(event: GroupEvent, shopper: Shopper, order?: Order): Group {
    const group: Group = { id: next(), event, members: [{ shopper, order }], until: now() + event.hours * 3600, state: 'open' }
    groups.push(group)
    return group
  }
  function join(group: Group, shopper: Shopper, order?: Order) {
    group.members.push({ shopper, order })
    if (group.members.length < group.event.size) return
    group.state = 'complete'
    // After the payment that completed the group has been booked.
    if (group.event.lucky && order) shop.scheduler.at(now(), () => draw(group))
  }
  /** The winners sit in a row, from a seat that depends on the group. The others are refunded and get the subsidy. */
  function draw({ id, members, event: { goods, lucky } }: Group) {
    for (const [seat, { shopper, order }] of members.entries()) {
      if ((seat + id) % members.length < lucky!.winners || order?.status !== OrderStatus.toShip) continue
      shop.orders.cancel(order)
      shop.subsidies.grant(shopper, lucky!.subsidy, goods.name)
    }
  }

  const activity: Activity = {
    kind: 'join_group',
    price: ({ goods, variant, terms }) => terms.direct === 2 ? eventOf(goods)?.price(variant) : undefined,
    offer(goods, variant) {
      const event = eventOf(goods)
      if (!event) return undefined
      return {
        price: event.price(variant),
        group_data: {
          group_num: event.size,
          prize_num: event.lucky?.winners ?? event.size,
          subsidy: (event.lucky?.subsidy ?? 0) / 100,
          type: event.lucky ? 2 : 1,
        },
      }
    },
    check({ goods, num, terms }, shopper) {
      if (num > 1) refuse('营销商品限购一件')
      if (running(goods).some(group => isMember(group, shopper))) refuse('您已参加该商品的拼团，请勿重复参团')
      if (!terms.group || terms.group === -1) return
      const group = groups.find(group => group.id === terms.group)
      if (!group || !isOpen(group) || group.event.goods !== goods) refuse('该团已结束，请重新开团')
      if (group.event.newOnly && !isNew(shopper)) refuse('该团仅限新用户参加')
    },
    placed(order) { wantedGroup.set(order, order.lines[0].terms.group || -1) },
    paid(order) {
      const group = groups.find(group => group.id === wantedGroup.get(order))
      const event = eventOf(order.lines[0].goods)
      // The group may have filled while the shopper was paying. The order then opens a new one.
      if (group && isOpen(group)) join(group, order.shopper, order)
      else if (event) open(event, order.shopper, order)
    },
    cancelled: teams.leave,
  }

  return {
    activity: shop.activities.add(activity),
    events,
    groups,
    eventOf,
    running,
    isMember,
    isNew,
    open,
    join,
    find: (id: Id | undefined) => groups.find(group => sameId(group.id, id)),
    ofOrder: teams.ofOrder,
    closeOverdue: teams.closeOverdue,
  }
}
