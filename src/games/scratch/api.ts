import { mutation, query } from '@/shell/endpoint'
import { number, optional, text } from '@/shell/schema'
import { prizeRecords } from '../api'

export const scratchEvent = query('GET /api/scratchPrize/scratchPrizeDetail').returns({
  name: text,
  /** Draws left; absent when no event runs. */
  surplus_number: optional(number),
  activity_description: text,
})
export const scratchWinners = prizeRecords('/api/scratchPrize/scratchPrizeRecord')
export const myScratchPrizes = prizeRecords('/api/scratchPrize/myPrizeRecord')

/** The reply's `msg` is the text under the coating, whatever its code. */
export const drawScratchCard = mutation('POST /api/scratchPrize/scratchPrize')
