import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, flag, list, mapped, number, optional, parse, text } from '@/shell/schema'

/** Whether the merchant offers the weekly sign-in. */
export const signStatus = query('GET /api/v2/Sign/getSignStatus').returns({ status: flag })

/** `totalDays` counts all sign-ins, not only this week's. */
export const weeklySignInfo = query('GET /api/v2/Sign/index').returns({ list: list({ is_sign: flag }), totalDays: number, today_sign: flag })

export const SignReward = {
  addIntegral: amount,
  mysterious_gift: { balance: optional(amount), coupon: optional({ money: amount }), redPacket: optional({ money: amount }), integral: optional(amount) },
}
export type SignReward = Infer<typeof SignReward>
export const signWeekly = mutation('GET /api/v2/sign').returns(SignReward)

export const SignType = { points: 0, cash: 1, coupon: 3 } as const
const DailyReward = { sign_type: number, sign_num: optional(amount, 0) }
export type DailyReward = Infer<typeof DailyReward>

/** The id of the decoration block that carries the campaign. */
interface Campaign { assembly_id: Id }

// "siogn" is the server's spelling.
export const monthlySignInfo = query<Campaign>('GET /api/v2/siogn/signInfo').returns(optional({ ...DailyReward, is_sign: number, explain: text }))

const SignDay = { is_sign: flag, other_gift: flag }
export type SignDay = Infer<typeof SignDay>
/** `month`: "2026-5". One record for each day; an unreadable one keeps its place. */
export const signDays = query<Campaign & { month: string }>('GET /api/v2/siogn/getDateList')
  .returns(mapped(list(anything), days => days.map(day => parse(SignDay, day))))

export const signMonthly = mutation<Campaign>('GET /api/v2/siogn/signIn').returns(DailyReward)
