/*
 * Declares the requests of the card game: its event, the draw and the shopper's earlier prizes,
 * where the last two share one prize shape.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { amount, id, list, number, optional, required, text } from '@/shell/schema'
import { EventTimes } from '../api'

export const flipEvent = query('GET /api/flipping_event/event').returns(optional({ id: required(id), name: text, rule: text, ...EventTimes }))

/**
 * For a coupon `faceOf` reads `voucher.money`, for the other kinds `prize_value`.
 */
const FlipPrize = { prize_type: number, prize_value: amount, voucher: { money: amount }, create_time: text }
export type FlipPrize = Infer<typeof FlipPrize>

/** No data: nothing was won. */
export const flipCard = mutation('GET /api/flipping_event/flipping').returns(FlipPrize)
export const myFlipPrizes = query('GET /api/flipping_event/userRecord').returns(list(FlipPrize))
