/*
 * Answers the requests about group buys that pay a rebate, then fills the demo with such groups.
 * The handlers look things up in the `events` and `groups` of `shop.promotions.groupRebates` on
 * each request, so later changes to them show in the next reply. Viewing a group also writes
 * state: it can put the group in `shared`, which the order list reads back. Seeding runs last and
 * returns a few groups in known states.
 */
import { yuan } from '@/common/utils/money'
import { OrderStatus } from '@/orders/api'
import type { RebateOrderRow } from '@/promotions/rebate/api'
import { rebateEvent, rebateGoodsList, rebateGroup, RebateGroupStatus, rebateOrderList } from '@/promotions/rebate/api'
import type { Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { RebateEvent, RebateGroup } from '#demo/activities/group-rebate'
import { clockTime, DAY, HOUR, now } from '#demo/core/clock'
import { cheapest } from '#demo/core/goods'
import type { Order } from '#demo/core/orders'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import { tile } from '#demo/media/tiles'
import { seedOrder } from '#demo/seeds/orders'
import type { Cast } from './cast'

/**
 * Type 3 sends its value as it stands, while other types are divided by 100: type 2 with 2000
 * gives a `rebate_value` of 20, type 3 with 500 gives 500. The voucher's money is divided either
 * way, so that 500 becomes 5.
 */
const termsOf = ({ id, size, rebate: { type, value } }: RebateEvent) =>
  ({ id, number_of_people: size, rebate_type: type, rebate_value: type === 3 ? value : value / 100, voucher: { money: value / 100 } })

export function setUpRebates(shop: Shop, cast: Cast) {
  const { events, groups } = shop.promotions.groupRebates
  const period = { start_time: now() - DAY, end_time: now() + 30 * DAY }
  /** A group counts as shared once somebody else has looked at it. */
  const shared = new WeakSet<RebateGroup>()

  shop.on(rebateEvent, () => events[0]
    ? { ...termsOf(events[0]), ...period, event_name: '拼团返现金', event_banner: tile({ size: [702, 300], hue: 352, title: '拼团返现金', line: '成团每人返10元', things: ['red-envelope', 'coin', 'shopping-bags'] }) }
    : [])
  shop.on(rebateGoodsList, ({ event_id, ...paging }) => {
    const event = events.find(event => sameId(event.id, event_id)) ?? refuse('活动不存在')
    return { data: paginate(event.goods, paging, 'size').map((goods) => {
      const variant = cheapest(goods) ?? goods.variants[0]
      return { goods_id: goods.id, spec_sku: variant.key, event_price_spec: yuan(event.price(variant)), goods: { image_url: goods.pictures[0], goods_name: goods.name } }
    }) }
  })
  shop.on(rebateGroup, ({ group_id }, { visitor }) => {
    const group = groups.find(group => sameId(group.id, group_id)) ?? refuse('拼团不存在')
    const { goods, event, members } = group
    // A guest matches no member, so a guest's look marks the group as shared just as another
    // shopper's does.
    if (!members.some(member => member.shopper === visitor)) shared.add(group)
    return {
      goods: { goods_id: goods.id, goods_name: goods.name, image_url: goods.pictures[0], event_price_spec: yuan(event.price(cheapest(goods) ?? goods.variants[0])) },
      event: termsOf(event),
      group_info: members.map(({ shopper, order }) => ({ user_id: shopper.id, order_id: order?.id ?? 0, close_at: group.until, user: { avatar: shopper.avatar } })),
    }
  })

  // A failed group is sent with the running status and `is_closed` true, so the two fields must be
  // read together. The opening time is counted back from `until` by the event's hours, so moving
  // `until` moves it too.
  const orderRow = (group: RebateGroup, order: Order): Sent<typeof RebateOrderRow> => ({
    id: order.id,
    open_at: clockTime(group.until - group.event.hours * HOUR),
    status: group.state === 'complete' ? RebateGroupStatus.complete : RebateGroupStatus.running,
    is_closed: group.state === 'failed',
    is_shared: shared.has(group),
    group_id: group.id,
    order_id: order.id,
    event_price: yuan(order.lines[0].price),
    member_list: group.members.map(({ shopper }) => ({ avatar: shopper.avatar })),
    order_info: { order_id: order.id, order_status: order.status, goods_img: group.goods.pictures[0], goods_name: group.goods.name },
  })
  // The request's `type` is the index into this array, so the order of the entries matters: 0
  // takes any group, 1 open groups not yet shared, 2 shipped orders, 3 failed groups.
  const tabs: ((group: RebateGroup, order: Order) => boolean)[] = [
    () => true,
    group => group.state === 'open' && !shared.has(group),
    (_, order) => order.status === OrderStatus.shipped,
    group => group.state === 'failed',
  ]
  shop.on(rebateOrderList, ({ type, ...paging }, { shopper }) => {
    // Sorts a copy, because `groups` is shared state. Groups in which the shopper has no order,
    // and types beyond the last tab, yield no row; this happens before paging, so pages aren't
    // left with gaps.
    const rows = groups.toSorted((a, b) => b.until - a.until).flatMap((group) => {
      const order = group.members.find(member => member.shopper === shopper)?.order
      return order && tabs[type]?.(group, order) ? [orderRow(group, order)] : []
    })
    return { data: paginate(rows, paging, 'size') }
  })

  return seed(shop, cast)
}

function seed(shop: Shop, { regular, crowd, goods }: Cast) {
  const { events: [event], ofOrder, closeOverdue } = shop.promotions.groupRebates
  // The copies below are shallow, so the earlier events share this goods array with the current
  // one.
  event.goods.push(...goods.rebates)
  // The older groups belong to earlier events, with other sizes and rebates.
  const earlier: RebateEvent[] = [{ ...event, size: 4, rebate: { type: 2, value: 2000 } }, { ...event, size: 3, rebate: { type: 3, value: 500 } }]

  // Changes the group in place, giving it another event if asked and an earlier end. The index
  // part keeps groups of the same day apart: index 2 and one day ago moves `until` back by a day
  // and 3494 seconds.
  function open(index: number, daysAgo: number, of = event) {
    const order = seedOrder(shop, regular, goods.rebates[index % goods.rebates.length], { daysAgo })
    const group = ofOrder(order)!
    return Object.assign(group, { event: of, until: group.until - daysAgo * DAY - index * 1747 })
  }
  const { toShip, shipped, received, customs, toReview } = OrderStatus
  const complete = [shipped, toShip, customs, toReview, shipped, received, received, received].map((status, i) => {
    const group = open(i + 3, i + 2, earlier[i % 2])
    const order = group.members[0].order!
    // The opener already fills one place, so size 4 at `i` 0 adds crowd members 0 to 2. They carry
    // no order, which is why `group_info` falls back to order id 0.
    group.members.push(...crowd.slice(i, i + group.event.size - 1).map(shopper => ({ shopper })))
    group.state = 'complete'
    if (status === shipped || status === received) shop.orders.ship(order, { at: order.created + DAY })
    if (status === received) shop.orders.receive(order, order.created + 3 * DAY)
    // Set after shipping and receiving, so the listed status is the one that stays whatever those
    // calls leave behind.
    order.status = status
    return group
  })
  const failed = open(2, 1)
  // Runs before the last two groups are opened, so this call can't close them.
  closeOverdue()
  return { complete: complete[0], failed, ofThree: open(1, 0, earlier[1]), lastSeat: open(0, 0) }
}
