/*
 * Runs teams in which four shoppers gather and each gets a coupon. Joining opens or finds a team
 * and schedules friends for the places still free; once it is full, a member claims the share that
 * belongs to their place. Status is worked out from the members, the claims and the clock at each
 * request and isn't stored.
 */
import { sumBy } from '#demo/core/sum'
import { yuan } from '@/common/utils/money'
import { carveUpEvent, carveUpTeam, claimCoupon, joinTeam } from '@/games/carve-up/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime, DAY, HOUR, now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { coupon, payOut, runningTimes, voucherOf } from './payouts'

/** The members' coupons, in the order in which they joined. */
const SHARES = [coupon(2000, 9900), coupon(1500, 7900), coupon(1000, 5900), coupon(500)]
/** In the demo a friend answers every this many seconds. */
export const FRIEND_DELAY = 15

/**
 * The order of `members` decides who gets which coupon, so add at the end and never reorder.
 */
interface Team { id: number, at: number, members: Shopper[], claimed: Set<Shopper> }

export function carveUp(shop: Shop, friends: Shopper[]) {
  const { on, scheduler } = shop
  const event = {
    name: '组队瓜分50元',
    amount: yuan(sumBy(SHARES, ({ value }) => value)),
    number_of_friends: SHARES.length,
    rule: `1. 开团后24小时内集齐${SHARES.length}人，每人都能领到一张优惠券。\n2. 同一时间只能参加一个团，领取后可以再次参加。\n3. 演示商店里，好友每${FRIEND_DELAY}秒加入一位，重新进入页面即可看到。`,
    ...runningTimes(),
  }
  const teams: Team[] = []
  const nextId = idSequence(300)

  const isFull = (team: Team) => team.members.length >= SHARES.length
  // 0 is gathering, 1 is full with a coupon to claim, and 2 is over for this member, through a
  // claim or because a day passed before the team filled. A full team doesn't expire.
  const statusOf = (team: Team, member: Shopper) => isFull(team) ? team.claimed.has(member) ? 2 : 1 : now() < team.at + DAY ? 0 : 2
  const ownTeam = (shopper?: Shopper) => shopper && teams.find(team => team.members.includes(shopper) && statusOf(team, shopper) < 2)
  const find = (id: Id) => teams.find(team => sameId(team.id, id)) ?? refuse('该瓜分团不存在')

  // New teams go to the front, so `ownTeam` meets the latest one first.
  function add(members: Shopper[], at = now()): Team {
    teams.unshift({ id: nextId(), at, members, claimed: new Set() })
    return teams[0]
  }

  function record(team: Team) {
    // The first member's fields land on the record itself and the rest go into `group`.
    const [opener, ...group] = team.members.map(member => ({ user: { id: member.id, avatar: member.avatar, username: member.username }, status: statusOf(team, member) }))
    return { id: team.id, ...opener, group, create_time: clockTime(team.at), event_snapshot: event }
  }

  on(carveUpEvent, () => event)
  on(carveUpTeam, ({ id }, { visitor }) => {
    const team = id ? find(id) : ownTeam(visitor)
    return team ? record(team) : []
  })
  on(joinTeam, ({ id }, { shopper }) => {
    if (ownTeam(shopper)) refuse('您已有进行中的瓜分团')
    // A missing or zero id opens a team. It is empty and just started, so its status is 0 and
    // passes the next check.
    const team = Number(id) ? find(id) : add([])
    if (statusOf(team, shopper)) refuse('该团已完结')
    team.members.push(shopper)
    // After an opener joins, three friends are due 15, 30 and 45 seconds later. Each checks
    // `isFull` on arrival, since shoppers may have taken the places meanwhile.
    friends.filter(friend => !team.members.includes(friend)).slice(0, SHARES.length - team.members.length).forEach((friend, i) => scheduler.at(now() + (i + 1) * FRIEND_DELAY, () => isFull(team) || team.members.push(friend)))
    return record(team)
  })
  on(claimCoupon, (_, { shopper }) => {
    const team = ownTeam(shopper) ?? refuse('没有可领取的红包')
    if (!isFull(team)) refuse('好友还未集齐')
    const share = SHARES[team.members.indexOf(shopper)]
    team.claimed.add(shopper)
    payOut(shop, shopper, share, '瓜分礼包')
    return voucherOf(share)
  })

  // The two slices don't overlap, so no friend is in both teams. The first was opened two hours
  // ago and has 22 left.
  return { event, add, gathering: add(friends.slice(0, 2), now() - 2 * HOUR), full: add(friends.slice(2, 2 + SHARES.length), now() - 5 * HOUR) }
}
