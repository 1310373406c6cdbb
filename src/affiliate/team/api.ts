import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, flag, id, list, number, optional, required, text } from '@/shell/schema'
import { CommissionStatus } from '../commission/api'

const Person = { id, avatar: text, username: text, is_distributor: flag }

export const TeamMember = {
  ...Person,
  id: required(id),
  create_time: text,
  /** The commission that the member has brought. */
  share_money: optional(amount, '0.00'),
  /** The id of the distributor's star on this member. */
  be_collect_id: optional(id),
}
export type TeamMember = Infer<typeof TeamMember>

interface Paging { page: number, limit: number }
/** `is_deal`: 1 members who have bought, 2 who have not. `collect`: starred ones. */
interface TeamFilter { is_deal: '' | 1 | 2, collect: '' | 1 }

/** `start` counts the starred members. */
const TeamCounts = { all: number, deal: number, notDeal: number, start: number }
export type TeamCounts = Infer<typeof TeamCounts>

export const myTeam = query<Paging & TeamFilter>('POST /api/v2/myTeam').returns({ user_info: optional(Person), total: TeamCounts, list: list(TeamMember) })
/** A member, and the people whom that member invited. */
export const teamDetail = query<Paging & { user_id: Id }>('POST /api/v2/teamDetail').returns({ user_info: optional(Person), total: number, list: list(TeamMember) })

export const starMember = mutation<{ be_collected_user: Id }>('POST /api/v2/setCollection').returns({ result: { id } })
export const unstarMember = mutation<{ be_collected_user: Id }>('POST /api/v2/cancelCollection')

/** The shopper's invitees, or with `wx_userId` those of one of them. Without any, `list` is absent. */
export const invitationList = query<{ page: number, size: number, wx_userId?: Id }>('GET api/v2/OneInvitationListNew').returns({
  list: optional(list({ id: required(id), avatar: text, username: text, sum_money: optional(amount, '0.00') })),
})

export const memberOrders = query<{ page: number, size: number, user_id: Id }>('GET /index/ConsumptionDetails').returns(optional(list({
  orderUserDetail: { avatar: text },
  real_total_money: amount,
  create_time: text,
  orderUserShare: optional({ status: CommissionStatus, share_money: amount }),
})))
