/*
 * Runs a promotion for a single goods with its own programme, apart from the shop's usual
 * commission. A shopper binds to a promoter, buys the goods and so becomes a promoter too, while
 * the two people above earn a share. That share is pending until the order is received, and then
 * the promoter can transfer it to the wallet. The set of promoters, the programme and the transfer
 * lists are the shared state, and balances are worked out from them on each request.
 */
import { sumAmounts } from '#demo/core/sum'
import * as api from '@/affiliate/link-marketing/api'
import { yuan } from '@/common/utils/money'
import { hideMobile } from '@/common/utils/phone-number'
import { sameId } from '@/shell/schema'
import { clockTime, now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { refuse, withMessage } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { createProgramme, CREDITED, PENDING, REFUNDED } from './programme'
import { typedCents } from './wallet'

const RULES = `1. 通过好友的海报进入活动并购买活动商品，即成为推广商。
2. 您直推的好友购买活动商品，您获得实付金额 20% 的直推奖；好友再邀请的人购买，您获得 5% 的团队奖。
3. 直推满 2 位推广商，升级为高级推广商。
4. 奖励解冻后可转存到余额，用于购物或提现。`

/**
 * Keyed by the programme's own statuses, since the pages number them differently: pending is 0
 * there and 1 here.
 */
const STATES = { [PENDING]: { status: 1, status_txt: '冻结中' }, [CREDITED]: { status: 2, status_txt: '已解冻' }, [REFUNDED]: { status: -1, status_txt: '已失效' } }

export type LinkMarketing = ReturnType<typeof linkMarketing>

/** A programme of its own, for one goods. Its commission stays in a separate account until the promoter transfers it. */
export function linkMarketing(shop: Demo) {
  const { on, events, shoppers } = shop
  const programme = createProgramme({ rates: [20, 5] })
  const activity = { isOpen: true, goods: shop.seeds.goods.linkMarketing }
  const promoters = new Set<Shopper>()
  const transfers = perShopper<{ id: number, amount: number, at: number }[]>(() => [])
  const nextId = idSequence(0)

  // Null for someone who isn't a promoter, 1 for a promoter, and 2 once at least two direct
  // invitees are promoters themselves. With three invitees of whom one has bought, the type is 1,
  // and the second purchase makes it 2. It is never stored, so it can't go stale.
  const typeOf = (shopper: Shopper): 1 | 2 | null => !promoters.has(shopper) ? null : programme.invitees(shopper).filter(one => promoters.has(one)).length < 2 ? 1 : 2
  const promoter = (shopper: Shopper) => promoters.has(shopper) ? shopper : refuse('未成为推广商')
  // In cents. With 5000 credited and transfers of 1000 and 1500, 2500 is left. Pending and
  // refunded commission doesn't count.
  const transferable = (shopper: Shopper) => sumAmounts(programme.earnedBy(shopper, CREDITED)) - sumAmounts(transfers(shopper))
  const checkOpen = () => activity.isOpen || refuse('活动已结束')

  function transfer(shopper: Shopper, amount: number, at = now()) {
    // Checked before anything is written, so a refused transfer leaves both the list and the
    // wallet as they were.
    if (amount > transferable(shopper)) refuse('可转存金额不足')
    transfers(shopper).unshift({ id: nextId(), amount, at })
    shop.wallets.money(shopper, amount, '推广奖励转存', at)
  }

  // Only a buyer already bound to an inviter in this programme gets in, and only the first line's
  // goods is looked at. For 10000 cents paid without freight, the inviter earns 2000 and that
  // one's inviter 500.
  events.on('orderPaid', (order) => {
    if (!activity.isOpen || order.lines[0].goods !== activity.goods || !programme.inviterOf(order.shopper)) return
    promoters.add(order.shopper)
    programme.earn(order)
  })
  // These hear of every order in the shop, but the programme only touches its own pending
  // commissions, so other orders change nothing.
  events.on('orderReceived', programme.credit)
  events.on('orderCancelled', programme.cancel)
  shop.userCentre.extend(shopper => ({ two_one_user_type: typeOf(shopper) ?? 0 }))

  on(api.linkActivity, () => {
    checkOpen()
    return { data: [{ goods_id: activity.goods.id, image_url: activity.goods.pictures[0] }], act_title: '邀好友赚奖励', act_rule_tips: RULES }
  })
  on(api.shareCenter, (_, { shopper }) => ({
    id: promoter(shopper).id,
    user_avatar: shopper.avatar,
    user_name: shopper.username,
    user_type: typeOf(shopper),
    team_number: programme.team(shopper).length,
    sub_number: programme.invitees(shopper).length,
    sub_team_number: programme.team(shopper).length,
    current_balance: yuan(transferable(shopper)),
    cash_balance: yuan(sumAmounts(transfers(shopper))),
    freeze_balance: yuan(sumAmounts(programme.earnedBy(shopper, PENDING))),
    thawing_tips: '好友付款后，奖励先处于冻结状态；好友确认收货后自动解冻，即可转存。订单取消的，奖励失效。',
  }))
  on(api.shareLink, (_, { shopper }) => {
    checkOpen()
    return `in=${promoter(shopper).id}`
  })
  on(api.acceptInvitation, ({ invited_user_id }, { shopper }) => {
    checkOpen()
    const inviter = shoppers.byId(invited_user_id)
    if (!inviter || !promoters.has(inviter)) refuse('邀请人不存在')
    // Comes before the other checks so that opening the same invitation again is answered calmly,
    // even after the shopper has become a promoter. The next check also keeps promoters from
    // binding to themselves.
    if (programme.inviterOf(shopper) === inviter) return withMessage('已绑定')
    if (promoters.has(shopper)) refuse('您已是推广商，无需绑定')
    if (programme.inviterOf(shopper)) refuse('您已绑定其他推广商')
    programme.join(shopper, inviter)
    return withMessage('绑定成功')
  })

  on(api.promoterTeam, ({ team_id, type, ...paging }, { shopper }) => {
    // Another person's team can be opened only if that person is in the shopper's own team.
    // Without a team_id the shopper is the leader.
    const leader = team_id ? programme.team(shopper).find(({ id }) => sameId(id, team_id)) ?? refuse('该用户不在您的团队中') : shopper
    const members = Number(type) === 1 ? programme.invitees(leader) : programme.team(leader)
    return { data: paginate(members, paging, 'size').map(member => ({
      id: member.id,
      avatar: member.avatar,
      username: member.username,
      user_type: typeOf(member),
      recommend_type: programme.inviterOf(member) === leader ? '直推' : '间推',
      create_time: clockTime(programme.joinedAt(member)),
      team_number: programme.team(member).length,
    })) }
  })
  on(api.inviteLog, ({ key_word, ...paging }, { shopper }) => {
    // A blank key word matches everyone, because every string includes the empty one.
    const found = programme.invitees(shopper).filter(({ username, user_phone }) => `${username} ${user_phone}`.includes(key_word.trim()))
    return { data: paginate(found, paging, 'size').map(member => ({ id: member.id, message: `${member.username}（${hideMobile(member.user_phone)}）接受了您的邀请`, create_time: clockTime(programme.joinedAt(member)) })) }
  })
  // For a second-level commission, the buyer's inviter is named as the one who shared. That
  // inviter must exist, since level 2 is reached only through them.
  on(api.shareLog, ({ order_no, ...paging }, { shopper }) => ({
    data: paginate(programme.earnedBy(shopper).filter(({ order }) => order.no.includes(order_no.trim())), paging, 'size').map(({ id, order, level, amount, status }) => ({
      id,
      type: level,
      type_txt: level === 1 ? '直推奖' : '团队奖',
      balance: yuan(amount),
      ...STATES[status],
      share_user_name: level === 1 ? '' : programme.inviterOf(order.shopper)!.username,
      order_no: order.no,
      create_time: clockTime(order.created),
    })),
  }))

  on(api.transfer, ({ balance }, { shopper }) => {
    // The promoter check comes first, so anyone else is refused before the typed amount is read.
    transfer(promoter(shopper), typedCents(balance))
    return withMessage('转存成功')
  })
  on(api.transferLog, (paging, { shopper }) => ({
    data: paginate(transfers(shopper), paging, 'size').map(({ id, amount, at }) => ({ id, balance: yuan(amount), create_time: clockTime(at) })),
    cash_balance: yuan(sumAmounts(transfers(shopper))),
  }))

  return { programme, activity, promoters, transfer }
}
