/*
 * Sells goods at an event price and pays the members of a group a rebate once enough of them have
 * paid. A group exists only from the first payment on: check refuses bad orders beforehand, and
 * paid then joins the named group or opens a new one. The payment that fills the group triggers
 * the payout. Groups live in one list, shared with the team helper that handles cancelled and
 * overdue ones.
 */
import { yuan } from '@/common/utils/money'
import type { GroupRebate } from '@/goods/api'
import { PromotionType } from '@/goods/api'
import type { Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { Activity } from '../core/activities'
import { refuse } from '../core/router'
import type { Goods, Variant } from '../core/goods'
import { now } from '../core/clock'
import { idSequence } from '../core/ids'
import type { Shop } from '../core/shop'
import type { Team } from './teams'
import { followTeams, isOpen } from './teams'

export interface RebateEvent {
  id: number
  goods: Goods[]
  price: (variant: Variant) => number
  size: number
  /** For each member of a complete group. Type 1 is cash and 2 a coupon, in cents; 3 is points. */
  rebate: { type: 1 | 2 | 3, value: number }
  /**
   * The most pieces in one order line; 0 means no limit.
   */
  limit: number
  hours: number
}
/**
 * An event can cover several goods, but a group is for one of them, so it keeps its own goods
 * beside the event.
 */
export interface RebateGroup extends Team { event: RebateEvent, goods: Goods }

/** Rebate groups: everyone pays the event price, and the members of a complete group get a rebate. */
export function createGroupRebates(shop: Shop) {
  const events: RebateEvent[] = []
  const groups: RebateGroup[] = []
  const teams = followTeams(shop, groups)
  const next = idSequence(5200)
  const eventOf = (goods: Goods) => events.find(event => event.goods.includes(goods))
  const running = (goods: Goods) => groups.filter(group => group.goods === goods && isOpen(group))

  // Completing the group takes it out of the running ones, so no later payment can join it and set
  // off a second payout.
  function give(group: RebateGroup) {
    group.state = 'complete'
    for (const { shopper } of group.members) {
      const { type, value } = group.event.rebate
      if (type === 1) shop.wallets.money(shopper, value, '拼团返利')
      if (type === 2) shop.coupons.give(shopper, shop.coupons.add({ title: '拼团返利券', amount: value, minimum: 0, scope: {}, valid: { days: 30 }, explain: '拼团成功后发放，全场可用。', left: 1, open: false }))
      if (type === 3) shop.wallets.points(shopper, value, '拼团返利')
    }
  }

  const activity: Activity = {
    kind: 'group_purchase_rebate',
    // Applies whatever the order's terms are: these goods cost the event price even for a shopper
    // who names no group.
    price: ({ goods, variant }) => eventOf(goods)?.price(variant),
    offer(goods, variant, shopper) {
      const event = eventOf(goods)
      if (!event) return undefined
      const { type, value } = event.rebate
      const mine = groups.find(group => group.goods === goods && group.state === 'open' && group.members.some(member => member.shopper === shopper))
      const record: Sent<typeof GroupRebate> = {
        // The app offers buying only if the shopper has an entry here, so there is one before the first order too.
        group_info: shopper ? [{ user_id: shopper.id, group_id: mine?.id ?? 0, order_id: mine?.members.find(member => member.shopper === shopper)?.order?.id ?? 0 }] : null,
        event: {
          number_of_people: event.size,
          rebate_type: type,
          rebate_value: type === 3 ? value : yuan(value),
          voucher: { money: yuan(value) },
          limit_quantity: event.limit,
        },
      }
      return { price: event.price(variant), group_purchase_rebate: record }
    },
    // A shopper can be in one running group per goods, and may buy again when that group is
    // complete or over. A group id is tested only if one was sent; without it the order will open
    // a new group.
    check({ goods, num, terms }, shopper) {
      const event = eventOf(goods)!
      if (event.limit && num > event.limit) refuse(`该商品限购${event.limit}件`)
      if (running(goods).some(group => group.members.some(member => member.shopper === shopper))) refuse('您已参加该商品的拼团')
      if (terms.type === PromotionType.groupRebate && terms.id && !running(goods).some(group => sameId(group.id, terms.id))) refuse('该团已结束')
    },
    paid(order) {
      const { goods, terms } = order.lines[0]
      const event = eventOf(goods)
      if (!event) return
      // Looked up again because the group may have filled or expired between order and payment.
      // The shopper has paid by now, so instead of a refusal a new group is opened, with its full
      // time ahead: 24 hours would add 86,400 seconds.
      let group = running(goods).find(group => terms.id && sameId(group.id, terms.id))
      if (!group) {
        group = { id: next(), event, goods, until: now() + event.hours * 3600, members: [], state: 'open' }
        groups.push(group)
      }
      group.members.push({ shopper: order.shopper, order })
      // The new member must be in the list before this, as the rebate goes to those listed.
      if (group.members.length >= event.size) give(group)
    },
    cancelled: teams.leave,
  }

  return {
    activity: shop.activities.add(activity),
    events,
    groups,
    running,
    ofOrder: teams.ofOrder,
    closeOverdue: teams.closeOverdue,
  }
}
