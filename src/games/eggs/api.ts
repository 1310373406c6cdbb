import { mutation, query } from '@/shell/endpoint'
import { number, optional, text } from '@/shell/schema'
import { prizeRecords } from '../api'

export const eggsEvent = query('GET /api/goldenEggs/goldenEggsDetail').returns(optional({
  title: text,
  /** Draws left. */
  surplus_number: number,
  /** 0: draws are unlimited. */
  day_num: optional(number),
  activity_description: text,
}))
export const eggsWinners = prizeRecords('/api/goldenEggs/goldenEggsPrizeRecord')
export const myEggsPrizes = prizeRecords('/api/goldenEggs/myPrizeRecord')

/** The code of a draw that took place and won nothing. */
export const NOT_WON = 401
export const smashEgg = mutation('POST /api/goldenEggs/goldenEggsPrize').returns({ prize_title: text, prize_name: text, prize_image: text })
