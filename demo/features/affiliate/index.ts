/*
 * Puts the affiliate feature together: the shop's own two-level programme, payouts, wallet,
 * centre, team pages and the separate link marketing. Shop events drive the commission, from
 * registration through payment to receipt or cancellation. The seeds run last and replay sales
 * through those same events.
 */
import type { MenuLink } from '#demo/core/decoration'
import { defineFeature } from '#demo/core/features'
import { centreEndpoints } from './centre'
import { linkMarketing } from './link-marketing'
import { payoutEndpoints } from './payout'
import { createProgramme } from './programme'
import { seedDistributor, seedPayoutAccounts, seedPromoter } from './seeds'
import { teamEndpoints } from './team'
import { walletEndpoints } from './wallet'

const TOOLS: MenuLink[] = [
  { title: '分销中心', url: '/pages_distribution/distribution/distribution', icon: 'handshake', hue: 35 },
  { title: '我的钱包', url: '/pages_distribution/distribution/distributionNew', icon: 'purse', hue: 340 },
  // No page of the app leads to these.
  { title: '佣金概览', url: '/pages_distribution/distribution/distribution1', icon: 'money-bag', hue: 45 },
  { title: '客户管理', url: '/pages_distribution/distribution/props/myTeam', icon: 'busts-in-silhouette', hue: 210 },
  { title: '提现账号', url: '/pages_distribution/distribution/props/is_bind_alipay', icon: 'credit-card', hue: 40 },
  { title: '余额充值', url: '/pages_distribution/distribution/props/pay_price', icon: 'coin', hue: 50 },
  { title: '推广活动', url: '/pages_microPage/linkMarketing/generalizationPage', icon: 'wrapped-gift', hue: 350 },
]

export default defineFeature((shop) => {
  const { events, wallets, decoration } = shop
  const programme = createProgramme({
    rates: [10, 3],
    // The wallet is paid only here, when a commission turns from pending to credited, and the
    // entry is dated by the order's receipt.
    onCredit: ({ earner, amount, order }, at) => wallets.money(earner, amount, `分销佣金 ${order.no}`, at),
  })
  // Someone who registers without an inviter stays outside the programme and earns nobody a
  // commission.
  events.on('registered', (shopper, inviter) => inviter && programme.join(shopper, inviter))
  events.on('orderPaid', programme.earn)
  events.on('orderReceived', programme.credit)
  events.on('orderCancelled', programme.cancel)

  const accounts = payoutEndpoints(shop)
  const withdrawals = walletEndpoints(shop, accounts)
  const settings = centreEndpoints(shop, programme, withdrawals, accounts)
  const { star } = teamEndpoints(shop, programme)
  const link = linkMarketing(shop)

  decoration.addLinks(
    'tools',
    ...TOOLS,
    { title: '推广中心', url: '/pages_microPage/linkMarketing/distributionCenter', icon: 'megaphone', hue: 15, serves: visitor => visitor !== undefined && link.promoters.has(visitor) },
  )

  // Has to follow the event handlers and endpoints above: the seeded sales emit their events at
  // once, and without listeners no commission would be credited.
  const team = seedDistributor(shop, programme, withdrawals)
  for (const member of [team.member, team.members[9]]) star(team.distributor, member)
  // The examples pick their accounts from this object by name.
  return { ...team, ...seedPayoutAccounts(shop, accounts, team.distributor), ...seedPromoter(shop, link), accounts, settings, activity: link.activity }
})
