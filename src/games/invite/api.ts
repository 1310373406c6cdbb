/*
 * Declares the invitation campaign with the shopper's earnings, and the paged log of the people
 * who signed up.
 */
import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, list, number, optional, text } from '@/shell/schema'

/**
 * Missing sums of money and points read as 0, so a reply without them still gives a balance to
 * show. `invitePoster` takes its two texts from here.
 */
export const InviteCampaign = {
  title: text,
  time_message: text,
  /** What the shopper's invitations have earned. */
  balance_all: optional(amount, 0),
  integral_all: optional(amount, 0),
  coupon_count_all: number,
  rule: text,
}
export type InviteCampaign = Infer<typeof InviteCampaign>

/** `status` 0: the campaign is closed. */
export const inviteCampaign = query('GET /api/v3/shop_share_gift/get_share_info').returns(optional({ status: optional(number), data: InviteCampaign }))

export const inviteLog = query<{ page: number, size: number }>('GET /api/v3/shop_share_gift/get_share_log')
  .returns({ data: list({ avatar: text, username: text, register_time: text }) })
