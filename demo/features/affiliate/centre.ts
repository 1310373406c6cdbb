/*
 * Serves the distribution centre: its figures, the invite poster and the gift bags whose purchase
 * can make a shopper a distributor. The figures are computed on each request from the commissions
 * in `programme`, the records in `withdrawals` and the shopper's balance, so no totals are stored
 * here. The gift bag list is fixed at set-up and shared by the endpoint that lists it and the
 * listener that promotes its buyers.
 */
import { sumAmounts } from '#demo/core/sum'
import * as api from '@/affiliate/centre/api'
import { yuan } from '@/common/utils/money'
import type { Sent } from '@/shell/schema'
import { cheapest } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { banner } from '#demo/media/banners'
import { picture } from '#demo/media/pictures'
import type { PayoutAccounts } from './payout'
import type { Programme } from './programme'
import { CREDITED, PENDING } from './programme'
import type { Withdrawals } from './wallet'

/**
 * The rates and the 1 yuan minimum are plain text here and in RIGHTS, so changing them in the code
 * means editing both.
 */
export const RULES = `<h3>一、如何邀请</h3><p>在分销中心点击“分享码”，把海报发给好友。好友扫码注册后即成为您的<b>一级用户</b>，他邀请的好友是您的<b>二级用户</b>。</p>
<h3>二、佣金比例</h3><ul><li>一级用户下单：商品实付金额的 <b>10%</b></li><li>二级用户下单：商品实付金额的 <b>3%</b></li></ul><p>运费不计佣金，不足一分的部分舍去。</p>
<h3>三、入账 &amp; 提现</h3><p>订单付款后佣金为“未入账”，买家确认收货后转入您的余额；订单取消则佣金退回。</p><p>余额满 1 元即可提现到支付宝、微信或银行卡，不收手续费。</p>`

const RIGHTS = `<p><img src="${banner({ hue: 28, tag: '分销商招募', title: '分享赚佣金', line: '购买任一大礼包即可加入', button: '立即加入', things: ['wrapped-gift', 'money-bag', 'coin', 'sparkles'] })}"></p>
<p style="margin-top:12px"><b>成为分销商，您将享有：</b></p><ul><li>好友下单，最高 10% 佣金</li><li>专属邀请海报，团队业绩随时可查</li><li>佣金满 1 元即可提现，免手续费</li></ul>`

export function centreEndpoints(shop: Demo, programme: Programme, withdrawals: Withdrawals, accounts: PayoutAccounts) {
  const { on } = shop
  // Returned to the caller and read on each request, so a poster replaced or cleared later shows
  // at the next call.
  const settings = {
    /** Without one, the app shows the bare share code. */
    poster: { bg_type: 2, bg: '', show_contents: '0,1,2,3,4', contents_color: '#FFFFFF,#FFF3D1,#8C3A1D', invite_word: '全球好物一起买，扫码加入我的小店' } as Sent<typeof api.InvitePosterConfig> | undefined,
  }
  const earned = (shopper: Shopper) => yuan(sumAmounts(programme.earnedBy(shopper, PENDING, CREDITED)))
  // Withdrawals are told apart by their status text, so the two strings must match those found in
  // `withdrawals`.
  const withdrawn = (shopper: Shopper, isPaid: boolean) => yuan(sumAmounts(withdrawals.of(shopper).filter(({ status }) => status === (isPaid ? '已提现' : '申请中'))))

  on(api.distributionCenter, (_, { shopper }) => ({
    user_info: {
      id: shopper.id,
      avatar: shopper.avatar,
      username: shopper.username,
      is_distributor: shopper.is_distributor,
      ...shopper.is_distributor ? { user_level_avatar: picture('crown', { hue: 45, w: 80, h: 80, scale: 0.76 }), user_role_name: '金牌推广员' } : {},
    },
    commission_total_money: earned(shopper),
    team_members: programme.invitees(shopper).length,
    withdraw_able_money: yuan(shopper.money),
    tobe_entry_money: yuan(sumAmounts(programme.earnedBy(shopper, PENDING))),
    withdrawing_money: withdrawn(shopper, false),
    withdrawal_money: withdrawn(shopper, true),
    distributionData: { distribution_description: RULES },
  }))
  // `user_money` is a plain number in yuan, 12345 cents giving 123.45, while the other amounts go
  // through `yuan`.
  on(api.commissionSummary, (_, { shopper }) => ({
    user_money: shopper.money / 100,
    not_withdrawal: withdrawn(shopper, false),
    already_withdrawal: withdrawn(shopper, true),
    withdrawal_total: earned(shopper),
    alipayState: accounts(shopper).alipay ? 1 : 0,
  }))
  // The invite code is the shopper's id in base 36: 1000 becomes RS.
  on(api.invitePosterConfig, (_, { shopper }) => settings.poster ? { ...settings.poster, invite_code: shopper.id.toString(36).toUpperCase() } : null)

  // The Set drops goods picked by more than one rule and keeps their first place; goods for which
  // `cheapest` finds nothing are left out. Built once, so goods added after this call are not gift
  // bags.
  const giftBags = [...new Set([...shop.goods.all.filter(({ name }) => /礼盒|套装|组合/.test(name)), ...shop.seeds.goodsFor.affiliate, ...shop.goods.all.slice(-8)])].filter(cheapest)
  on(api.distributorRights, () => ({ dis_content: RIGHTS }))
  on(api.giftBagGoods, paging => ({
    count: giftBags.length,
    data: paginate(giftBags, paging, 'size').map(goods => ({
      goods_name: goods.name,
      GetGoodsImg: { image_url: goods.pictures[0] },
      GetGoodsSpecPrice: { goods_id: goods.id, spec_price: yuan((cheapest(goods) ?? goods.variants[0]).price) },
    })),
  }))
  shop.events.on('orderPaid', ({ shopper, lines }) => {
    // Membership is by object identity, so order lines must hold the same goods objects as the
    // catalogue. One gift bag in the order is enough, given `factor_status` 1.
    if (shopper.factor_status === 1 && lines.some(({ goods }) => giftBags.includes(goods))) shopper.is_distributor = 1
  })

  return settings
}
