/*
 * Decides which buttons the bottom bar of the goods page offers for each kind of activity. Each
 * builder reads the goods and the shopper from one context and returns buttons as plain data,
 * whose `action` says what a tap does, so nothing here navigates or buys. An empty list means that
 * there is nothing to offer.
 */
import type { Amount } from '@/common/utils/money'
import type { PagePath, QueryInput } from '@/kit/route'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { GoodsDetail } from '../api'
import type { ToBuy } from '../specification/request'
import { isCrossBorder } from '../terms'
import { groupsOf } from './groups'

/** Alone or in a group. */
export type Purchase = Pick<ToBuy, 'group' | 'atNormalPrice'>

/** What a tap does. */
export type ButtonAction = { buy: Purchase } | { page: PagePath, query?: QueryInput } | 'share'

export interface BuyButton {
  text: string
  action: ButtonAction
  /** Small print over and under the text, and a price at the other end. */
  above?: string
  below?: string
  price?: Amount
  tone?: 'outlined' | 'light'
  disabled?: boolean
}

export interface ButtonContext {
  goods: GoodsDetail
  /** The activity's price. */
  price: Amount
  userId?: Id
  /** The group that a friend invited to. */
  invitedTo?: Id
  /** False for kinds that can't be added to the cart. */
  hasCart: boolean
}

const buy = (purchase: Purchase = {}): ButtonAction => ({ buy: purchase })

/**
 * Cross-border goods lose the cart button even where `hasCart` is true. Both buttons carry the
 * same empty purchase and differ in text and tone.
 */
export const cartAndBuy = ({ goods, hasCart }: ButtonContext): BuyButton[] => [
  ...hasCart && !isCrossBorder({ goods }) ? [{ text: '加入购物车', action: buy(), tone: 'outlined' as const }] : [],
  { text: '立即购买', action: buy() },
]

/**
 * The cases go by priority: a shopper who is already grouping invites others, even when arriving
 * by an invitation; next comes the friend's group, and last the choice between buying alone and
 * starting a group.
 */
export function groupBuy({ goods, price, userId, invitedTo }: ButtonContext): BuyButton[] {
  // "起" marks a lowest price, so it needs a specification with more than one choice.
  const from = goods.goods_spec_sku.some(group => group.list.length > 1) ? '起' : ''
  const above = (amount: Amount) => `￥${amount} ${from}`
  if (goods.join_group.qualifications.grouping) {
    // A full group can take nobody else, so it is passed over. If no group of the shopper's own is
    // left, the button shares the goods instead.
    const mine = groupsOf(goods, userId).find(group => group.isMine && !group.isFull)
    return [{ text: '邀请好友拼团', above: above(price), action: mine ? { page: '/pages_user/pages_collage/collage_detail', query: { collage_id: mine.group_activity_id, code: 2 } } : 'share' }]
  }
  if (invitedTo) return [{ text: '参加好友的团', above: above(price), action: buy({ group: invitedTo }) }]
  return [
    { text: '直接购买', above: above(goods.spec_price), action: buy({ group: -1, atNormalPrice: true }), tone: 'light' },
    { text: '立即拼团', above: above(price), action: buy({ group: -1 }) },
  ]
}

/** Only shoppers with an entry in the goods' `group_info` get a button. */
export function groupRebate({ goods, price, userId }: ButtonContext): BuyButton[] {
  const rebate = goods.promotional_data?.group_purchase_rebate
  // The entry's `order_id` then picks the button: with an order the shopper invites others, with 0
  // they can still buy into the group.
  const mine = rebate?.group_info.find(entry => sameId(entry.user_id, userId))
  if (!mine) return []
  return [mine.order_id
    ? { text: '邀请好友参团', price, action: { page: '/pages_microPage/groupRebate/groupRebateInfo', query: { group_id: mine.group_id } } }
    : { text: `${rebate!.event.number_of_people}人团`, below: '不成团自动退款', price, action: buy() }]
}

export const preSale = (): BuyButton[] => [{ text: '立即付定金', action: buy() }]

export function bargain({ goods: { goods_id, haggle_goods: { haggle_activity: mine, haggle_id, record_count, people_number } } }: ButtonContext): BuyButton[] {
  // Progress, result and start all open the same page; only the text depends on the status.
  const action: ButtonAction = { page: '/pages_cart/haggle_page/haggle_info', query: { goods_id, haggle_id } }
  switch (mine.status) {
    case 1: return [{ text: '查看进度', action }]
    case 2: return [{ text: '砍价完成', action }]
    case 3: return [
      { text: '直接购买', action: buy(), tone: 'outlined' },
      { text: '发起砍价', action, disabled: record_count >= people_number },
    ]
    // A status other than 1, 2 or 3 leaves the bar without buttons.
    default: return []
  }
}
