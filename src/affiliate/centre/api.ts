import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, mapped, number, optional, required, text } from '@/shell/schema'

export const DistributionCenterInfo = {
  user_info: required({ id: required(id), avatar: text, username: text, user_level_avatar: text, is_distributor: flag, user_role_name: text }),
  commission_total_money: amount,
  team_members: number,
  withdraw_able_money: amount,
  /** Earned, but not credited yet. */
  tobe_entry_money: amount,
  withdrawing_money: amount,
  /** Paid out. */
  withdrawal_money: amount,
  distributionData: { distribution_description: text },
}
export type DistributionCenterInfo = Infer<typeof DistributionCenterInfo>
export const distributionCenter = query('GET /api/distribution/distributionCenter').returns(DistributionCenterInfo)

/** The older centre's figures. */
export const commissionSummary = query('GET /index/DistributionCenter').returns({
  user_money: amount,
  not_withdrawal: amount,
  already_withdrawal: amount,
  withdrawal_total: amount,
  /** 0: no payout account is bound; 1: an Alipay account is. */
  alipayState: optional(number),
})

export const PosterPart = { avatar: 0, name: 1, words: 2, shareCode: 3, inviteCode: 4 } as const

export const InvitePosterConfig = {
  /** `bg` replaces the app's own background. */
  bg_type: flag,
  bg: text,
  /** `PosterPart` codes. An empty text means the avatar alone. */
  show_contents: mapped(text, codes => codes.split(',').map(Number)),
  /** Of the name, the invitation words and the invitation code. */
  contents_color: mapped(text, colors => colors.split(',').map(color => color.trim())),
  invite_word: text,
  invite_code: text,
}
export type InvitePosterConfig = Infer<typeof InvitePosterConfig>
export const invitePosterConfig = query('GET /index/invite_poster').returns(optional(InvitePosterConfig))

export const distributorRights = query('GET /api/DistributionInfo').returns({ dis_content: text })

/** The goods whose purchase makes a shopper a distributor. */
export const giftBagGoods = query<{ page: number, size: number }>('GET /api/DistributionGoods', { shared: true }).returns({
  data: list({ goods_name: encodedName, GetGoodsImg: { image_url: text }, GetGoodsSpecPrice: required({ goods_id: required(id), spec_price: amount }) }),
  count: number,
})
