/*
 * Defines the requests of a paid blind-box draw and the shapes of their replies. A caller reads
 * the event, opens a box, pays with the parameters that come back, and uses `prize_id` from the
 * same reply to look the prize up.
 */
import { WxPayParams } from '@/checkout/payment/api'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { encodedName, flag, id, list, number, optional, required, text } from '@/shell/schema'
import { EventTimes } from '../api'

export const blindBoxEvent = query('GET /api/blind_box/event').returns(optional({
  id: required(id),
  event_name: text,
  rule: text,
  /** With access, 0 remaining times means no limit. */
  is_access: { is_access: flag, remaining_times: number },
  ...EventTimes,
}))

export const PrizeStatus = { unclaimed: 1, claimed: 2 } as const
const BoxPrize = { id: required(id), create_time: text, goods: { goods_name: encodedName }, spec_sku: text, status: number }
export type BoxPrize = Infer<typeof BoxPrize>
export const boxPrizes = query('GET /api/blind_box/prize_list').returns(list(BoxPrize))

/** Draws a prize, which is the shopper's once it is paid. */
export const openBox = mutation<{ event_id: Id }>('POST /api/blind_box/open').returns({ ...WxPayParams, prize_id: id })

/**
 * `spec_sku` lies inside `goods` here but beside it in `BoxPrize`, so neither shape can stand in
 * for the other.
 */
export const boxPrize = query<{ id: Id }>('GET /api/blind_box/claim').returns(optional({ id: required(id), goods: { image_url: text, goods_name: encodedName, spec_sku: text } }))
