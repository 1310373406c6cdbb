import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, id, list, number, oneOf, optional, required, text } from '@/shell/schema'

export const PromoterType = oneOf([1, 2])

const ShareCenterInfo = {
  id: required(id),
  user_avatar: text,
  user_name: text,
  user_type: PromoterType,
  /** Everybody promoted; of them, the direct invitees and the wider team. */
  team_number: number,
  sub_number: number,
  sub_team_number: number,
  /** Transferable, transferred so far, and still frozen. */
  current_balance: amount,
  cash_balance: amount,
  freeze_balance: amount,
  thawing_tips: text,
}
export type ShareCenterInfo = Infer<typeof ShareCenterInfo>
export const shareCenter = query('GET /api/two_plus_one_link/share_center').returns(ShareCenterInfo)

/** Refused while no activity is open. Only the first goods is shown. */
export const linkActivity = query('GET /api/two_plus_one_link/get_act_goods').returns({
  data: list({ goods_id: required(id), image_url: text }),
  act_rule_tips: text,
  act_title: text,
})

/** The last pair of the promoter's scene: "in=678". */
export const shareLink = query('GET /api/two_plus_one_link/share_link').returns(required(text))
export const acceptInvitation = mutation<{ invited_user_id: Id }>('POST /api/two_plus_one_link/invited')

interface Paging { page: number, size: number }

/** `type`: 1 direct invitees, 2 the whole team. An empty `team_id` means the shopper's own. */
export const promoterTeam = query<Paging & { team_id: Id, type: 1 | 2 }>('GET /api/two_plus_one_link/me_team').returns({
  data: list({ id, avatar: text, username: text, user_type: PromoterType, recommend_type: text, create_time: optional(text, '-'), team_number: number }),
})

export const inviteLog = query<Paging & { key_word: string }>('GET /api/two_plus_one_link/invite_log').returns({
  data: list({ id, message: text, create_time: text }),
})

const LinkCommission = { id, type: number, type_txt: text, balance: amount, status: number, status_txt: text, share_user_name: text, order_no: text, create_time: text }
export type LinkCommission = Infer<typeof LinkCommission>
export const shareLog = query<Paging & { order_no: string }>('GET /api/two_plus_one_link/share_log').returns({ data: list(LinkCommission) })

/** `balance` goes as it was typed: the server alone judges it. */
export const transfer = mutation<{ balance: string }>('POST /api/two_plus_one_link/transfer')
export const transferLog = query<Paging & { type: 2 }>('GET /api/two_plus_one_link/transfer_record').returns({
  data: list({ id, balance: amount, create_time: text }),
  cash_balance: optional(amount),
})
