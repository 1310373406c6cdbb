/*
 * Declares the requests of the lucky draw and the shapes of their replies, from the status and the
 * counters to the draw itself. Each named shape is a schema value, and the type of the same name
 * is inferred from it, so the two can't drift apart. The prize fields are spread into every reply
 * that carries a prize, which lets one function word them all.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { flag, list, number, oneOf, text } from '@/shell/schema'

export const LotteryPrizeType = { balance: 1, coupon: 2, redEnvelope: 3, points: 4, none: 5 } as const

const Prize = { prize_type: number, prize_num: text }
export type Prize = Infer<typeof Prize>

export const lotteryStatus = query('GET api/v2/LuckyDraw/getStatus').returns({ status: flag })

export const Lottery = {
  /** The layout. */
  template_type: oneOf([1, 2, 3]),
  title: text,
  subtitle: text,
  /** The chances that are left. */
  remain_time: number,
  // For each task: whether it is offered, its daily limit and today's count.
  share_is_open: flag,
  share_num: number,
  today_share_time: number,
  shopping_is_open: flag,
  shopping_num: number,
  today_shopping_time: number,
  integral_is_open: flag,
  integral_num: number,
  today_integral_time: number,
}
export type Lottery = Infer<typeof Lottery>
export const lotteryIndex = query('GET api/v2/LuckyDraw/index').returns(Lottery)

const ShopWinner = { ...Prize, user_name: text, user_phone: text }
export type ShopWinner = Infer<typeof ShopWinner>
export const shopWinners = query('GET api/v2/LuckyDraw/getShopRecord').returns(list(ShopWinner))
export const ownPrizes = query<{ page: number, limit: number }>('GET api/v2/LuckyDraw/getUserRecord').returns({ data: list({ ...Prize, create_time: text }) })

const WinningInfo = { ...Prize, icon: text }
export type WinningInfo = Infer<typeof WinningInfo>
/**
 * Declared as a mutation although it is a GET, because a call that arrives spends a chance.
 */
export const drawPrize = mutation('GET api/v2/LuckyDraw/draw').returns(WinningInfo)
/** Buys one chance with points. */
export const buyChance = mutation('GET api/v2/LuckyDraw/buyChance')
