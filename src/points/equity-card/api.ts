import { query } from '@/shell/endpoint'
import { number, optional } from '@/shell/schema'

/** `end_time` is absent for a shopper who never held the card. */
export const equityCard = query('GET /api/v3/showEquityCard').returns({ userEquityCardData: { end_time: optional(number) } })
