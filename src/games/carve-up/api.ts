import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, id, list, number, optional, personName, required, text } from '@/shell/schema'
import { EventTimes } from '../api'

/** `number_of_friends` is the size of a team, its opener included. */
const CarveUpEvent = { name: text, amount, number_of_friends: number, rule: text, ...EventTimes }
export type CarveUpEvent = Infer<typeof CarveUpEvent>

/** `status`: below 1 waiting, 1 may claim, above 1 over. */
const Member = { user: optional({ id, avatar: text, username: personName }), status: number }
export type Member = Infer<typeof Member>

/** The team's own `user` and `status` are its opener's. */
const CarveUpTeam = { ...Member, id: required(id), create_time: text, group: list(Member), event_snapshot: optional(CarveUpEvent) }
export type CarveUpTeam = Infer<typeof CarveUpTeam>

export const carveUpEvent = query('GET /api/divided_voucher/event').returns(optional(CarveUpEvent))
/** Without an id: the shopper's own team. */
export const carveUpTeam = query<{ id?: Id }>('GET /api/divided_voucher/group_info').returns(optional(CarveUpTeam))
/** Id 0 opens a new team. */
export const joinTeam = mutation<{ id: Id }>('POST /api/divided_voucher/join').returns(CarveUpTeam)

const ClaimedCoupon = { money: amount, threshold_money: amount }
export type ClaimedCoupon = Infer<typeof ClaimedCoupon>
export const claimCoupon = mutation('POST /api/divided_voucher/claim').returns(ClaimedCoupon)
