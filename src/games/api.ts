import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { list, number, optional, text } from '@/shell/schema'

/** A win in the golden-eggs or the scratch-card game. */
const GamePrize = { username: text, user_phone: text, prize_type: number, prize_data: text, create_time: text }
export type GamePrize = Infer<typeof GamePrize>

export const prizeRecords = (path: string) => query<{ page: 1, limit: 999 }>(`GET ${path}`).returns({ list: optional(list(GamePrize)) })
export type PrizeRecords = ReturnType<typeof prizeRecords>

/** When an event runs, in Unix seconds. */
export const EventTimes = { start_time: number, end_time: number }
