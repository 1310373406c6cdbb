/*
 * Answers the distributor's pages about the team: who is in it, what each person brought in, who
 * is starred, and the list of commissions. People and commissions are read from the programme on
 * each request, and only the stars are kept here. Ids sent by a page are looked up within the
 * shopper's own two-level team, so a stranger's id is refused. Amounts stay in cents until a row
 * is built.
 */
import { sumAmounts } from '#demo/core/sum'
import { commissionList } from '@/affiliate/commission/api'
import * as api from '@/affiliate/team/api'
import { yuan } from '@/common/utils/money'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import type { Programme } from './programme'
import { CREDITED, PENDING, REFUNDED } from './programme'

/**
 * The page's filter numbers are not the stored statuses: filter 2 means pending, which is stored
 * as 0.
 */
const STATUS_OF_FILTER: Record<string, number> = { 1: CREDITED, 2: PENDING, 3: REFUNDED }

/** A distributor's view of the team, and of the commission that it brings. */
export function teamEndpoints({ on, orders }: Shop, programme: Programme) {
  const stars = perShopper(() => new Map<Shopper, number>())
  const nextStarId = idSequence(0)

  const memberOf = (shopper: Shopper, id: Id) => programme.team(shopper).find(member => sameId(member.id, id)) ?? refuse('该用户不在您的团队中')
  // What one member's own orders earned this shopper, in cents. Refunded commission is left out,
  // so a member whose only order was cancelled counts as having brought nothing.
  const broughtBy = (member: Shopper, shopper: Shopper) => sumAmounts(programme.earnedBy(shopper, PENDING, CREDITED).filter(({ order }) => order.shopper === member))
  const person = ({ id, avatar, username, is_distributor }: Shopper) => ({ id, avatar, username, is_distributor })
  const memberRow = (shopper: Shopper) => (member: Shopper) => ({
    ...person(member),
    create_time: clockTime(programme.joinedAt(member)),
    share_money: broughtBy(member, shopper) ? yuan(broughtBy(member, shopper)) : null,
    be_collect_id: stars(shopper).get(member) ?? null,
  })

  on(api.myTeam, ({ is_deal, collect, ...paging }, { shopper }) => {
    const all = programme.invitees(shopper)
    const deal = all.filter(member => broughtBy(member, shopper))
    const notDeal = all.filter(member => !deal.includes(member))
    const starred = all.filter(member => stars(shopper).has(member))
    // The totals cover the whole first level, not just the page shown. A set collect wins over
    // is_deal, which otherwise picks by position: 0 for all, 1 for those with a deal, 2 for those
    // without.
    return {
      user_info: person(shopper),
      total: { all: all.length, deal: deal.length, notDeal: notDeal.length, start: starred.length },
      list: paginate(collect ? starred : [all, deal, notDeal][Number(is_deal)], paging, 'limit').map(memberRow(shopper)),
    }
  })
  on(api.teamDetail, ({ user_id, ...paging }, { shopper }) => {
    const member = memberOf(shopper, user_id)
    // A second-level member's invitees would be a third level, outside the shopper's team, so that
    // list stays empty.
    const invitees = programme.inviterOf(member) === shopper ? programme.invitees(member) : []
    return { user_info: person(member), total: invitees.length, list: paginate(invitees, paging, 'limit').map(memberRow(shopper)) }
  })

  function star(shopper: Shopper, member: Shopper) {
    // Starring someone twice keeps the first id.
    const id = stars(shopper).get(member) ?? nextStarId()
    stars(shopper).set(member, id)
    return id
  }
  on(api.starMember, ({ be_collected_user }, { shopper }) => withMessage('已设为星标用户', { result: { id: star(shopper, memberOf(shopper, be_collected_user)) } }))
  on(api.unstarMember, ({ be_collected_user }, { shopper }) => {
    stars(shopper).delete(memberOf(shopper, be_collected_user))
    return withMessage('已取消星标')
  })

  on(api.invitationList, ({ wx_userId, ...paging }, { shopper }) => {
    const invitees = programme.invitees(wx_userId ? memberOf(shopper, wx_userId) : shopper)
    // With nobody to list, the answer has no list key at all. Unlike in the team rows, a person
    // who brought nothing shows a zero amount here, not null.
    return invitees.length ? { list: paginate(invitees, paging, 'size').map(member => ({ ...person(member), sum_money: yuan(broughtBy(member, shopper)) })) } : {}
  })
  on(api.memberOrders, ({ user_id, ...paging }, { shopper }) => {
    const member = memberOf(shopper, user_id)
    // Unpaid orders have no payment, and the rows below read its amount.
    const paid = orders.of(member).filter(order => order.payment)
    if (!paid.length) return null
    return paginate(paid, paging, 'size').map((order) => {
      // An order can lack a commission for this shopper, for instance when it was paid before the
      // member joined. The row then carries null.
      const commission = programme.earnedBy(shopper).find(one => one.order === order)
      return {
        orderUserDetail: { avatar: member.avatar },
        real_total_money: yuan(order.payment!.amount),
        create_time: clockTime(order.created),
        orderUserShare: commission ? { status: commission.status, share_money: yuan(commission.amount) } : null,
      }
    })
  })

  on(commissionList, ({ distribution_type, status, order_no, wx_userId, ...paging }, { shopper }) => {
    const member = wx_userId && memberOf(shopper, wx_userId)
    // The spread takes in the whole conditional. Without a status nothing is passed on, and
    // earnedBy then returns every status.
    const found = programme.earnedBy(shopper, ...status ? [STATUS_OF_FILTER[status]] : [])
      .filter(({ level, order }) => (!distribution_type || level === Number(distribution_type)) && (!member || order.shopper === member) && order.no.includes(order_no.trim()))
    const list = paginate(found, paging, 'size').map(({ id, order, level, amount, status }) => ({
      id,
      order_no: order.no,
      share_money: yuan(amount),
      real_total_money: yuan(order.payment!.amount),
      create_time: clockTime(order.payment!.at),
      status,
      share_type: level,
      // Only a domestic order's payment can be split by WeChat.
      wx_profit_sharing: order.lines[0].goods.trade === '国内贸易' ? 1 : 0,
    }))
    // The total adds up what the buyers paid, freight included, not the commission. It and the
    // count cover all matches, not only the current page.
    return { ...found.length ? { list } : {}, total_amount: yuan(sumAmounts(found.map(({ order }) => order.payment!))), count: found.length }
  })

  return { star }
}
