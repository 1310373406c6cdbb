/*
 * Answers the group-buying pages from the shop's shared group-buying state and seeds that state
 * with events and groups. There are two kinds of events: ordinary ones, where the whole group gets
 * the goods, and lucky ones, where some members win and a subsidy is set. The endpoints read
 * events and groups afresh for each request, so they can be registered before the seeding. The
 * seeded groups that stand for a special state are returned by name.
 */
import { yuan } from '@/common/utils/money'
import type { GroupGoodsRow } from '@/promotions/group-buy/api'
import { groupInfo, GroupKind, groupList } from '@/promotions/group-buy/api'
import type { Sent } from '@/shell/schema'
import type { GroupEvent } from '#demo/activities/group-buy'
import { HOUR, now } from '#demo/core/clock'
import { cheapest } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import { percent } from '#demo/activities/price-cut'
import type { Cast } from './cast'

/**
 * `cheapest` can come up empty, in which case the first variant is shown. The group price and the
 * normal price both use this variant, so they stay comparable.
 */
const variantOf = ({ goods }: GroupEvent) => cheapest(goods) ?? goods.variants[0]

export function setUpGroupBuys(shop: Shop, cast: Cast) {
  const { groupBuys } = shop.promotions

  // Without `lucky` everyone wins, so the number of prizes equals the group size. A running group
  // with 7 of 10 members has a `record_rate` of 70.
  const row = (event: GroupEvent): Sent<typeof GroupGoodsRow> => ({
    goods_id: event.goods.id,
    goods_name: event.goods.name,
    goods_image: event.goods.pictures[0],
    spec_price: yuan(event.price(variantOf(event))),
    goods_spec_price: yuan(variantOf(event).price),
    group_num: event.size,
    prize_num: event.lucky?.winners ?? event.size,
    subsidy: yuan(event.lucky?.subsidy ?? 0),
    group_user: {
      count: groupBuys.groups.filter(group => group.event === event && group.state === 'complete').length,
      group_record: groupBuys.running(event.goods).map(({ members }) => ({
        record: members.map(({ shopper }) => ({ avatar: shopper.avatar })),
        record_rate: Math.floor(members.length / event.size * 100),
      })),
    },
  })

  shop.on(groupList, ({ type, group_num, ...paging }) => {
    // The kind must always match, while a missing or zero `group_num` lets every size through.
    const events = groupBuys.events.filter(({ lucky, size }) => Boolean(lucky) === (Number(type) === GroupKind.redEnvelope) && (!group_num || size === Number(group_num)))
    return { list: paginate(events, paging, 'limit').map(row) }
  })

  // A guest's request names the sharer. A signed-in shopper only ever learns about themselves.
  shop.on(groupInfo, ({ id, user_id }, { visitor }) => {
    const group = groupBuys.find(id) ?? refuse('拼团不存在')
    const { event, members } = group
    const user = visitor ?? shop.shoppers.byId(user_id)
    // Stays undefined for strangers and unknown users. Someone who already has a seat isn't
    // limited by the new-users rule, even if they no longer count as new.
    const seat = members.find(member => member.shopper === user)
    return {
      goodsInfo: { goods_id: event.goods.id, goods_name: event.goods.name, image_url: event.goods.pictures[0], spec_price: yuan(event.price(variantOf(event))), original_spec_price: yuan(variantOf(event).price) },
      groupInfo: { group_activity_id: group.id, grouping: Boolean(seat), order_id: seat?.order?.id ?? 0, surplus_number: event.size - members.length, end_time: group.until },
      qualifications: { limit: event.newOnly && !seat ? 1 : 0, user_attribute: user && !groupBuys.isNew(user) ? 'old' : 'new' },
      user_info: members.map(({ shopper }) => ({ avatar: shopper.avatar })),
    }
  })

  return seed(shop, cast)
}

function seed({ promotions: { groupBuys } }: Shop, { crowd, goods }: Cast) {
  // Sizes cycle through 2, 3 and 5, and only the fifth event is for new users.
  const ordinary = goods.groups.map((goods, i): GroupEvent => ({ goods, price: percent(70 + i), size: [2, 3, 5][i % 3], hours: 24, newOnly: i === 4 }))
  const lucky = goods.luckyGroups.map((goods, i): GroupEvent => {
    const size = [5, 10, 20][i % 3]
    // Two fifths win: 2 of 5, 4 of 10 or 8 of 20. The sizes must be multiples of 5 to keep this
    // whole. The subsidy is in cents and grows by 50 per event.
    return { goods, price: percent(60 + i), size, hours: 48, lucky: { winners: size * 2 / 5, subsidy: 150 + i * 50 } }
  })
  groupBuys.events.push(...ordinary, ...lucky)

  // Running groups get size - 1 - i % 3 * 2 members, but at least the opener: size 10 at `i` = 1
  // makes 7, and size 3 at `i` = 4 makes 1.
  function addGroup(event: GroupEvent, members: number) {
    // The goods' id shifts the starting point, so that different goods don't all have the same
    // opener.
    const seated = (seat: number) => crowd[(event.goods.id + seat) % crowd.length]
    const group = groupBuys.open(event, seated(0))
    for (let seat = 1; seat < members; seat++) groupBuys.join(group, seated(seat))
    return group
  }
  // The last goods of each kind has no group yet.
  const running = [ordinary, lucky].map(events => events.slice(0, -1).map((event, i) => addGroup(event, Math.max(1, event.size - 1 - i % 3 * 2))))
  // The number of complete groups per event cycles through 3, 2 and 1.
  const complete = lucky.slice(0, -1).flatMap((event, i) => Array.from({ length: 3 - i % 3 }, () => addGroup(event, event.size)))
  // The second member joins while the group is still open; only then is its deadline moved into
  // the past.
  const expired = Object.assign(addGroup(ordinary[2], 2), { until: now() - HOUR })
  return { lastSeat: running[0][0], newUsersOnly: running[0][4], luckyLastSeat: running[1][0], crowded: running[1][1], complete: complete[0], expired }
}
