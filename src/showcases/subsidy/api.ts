import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, id, list, mapped, number, optional, text } from '@/shell/schema'
import type { ByLimit } from '../api'
import { StockedGoods } from '../api'

const SubsidisedGoods = mapped({
  ...StockedGoods,
  subsidy_price: amount,
  subsidy_money: amount,
  /** How many shoppers have asked for a reminder. */
  appoint_num: number,
  appointment: anything,
}, goods => ({ ...goods, isReminded: hasContent(goods.appointment) }))
export type SubsidisedGoods = Infer<typeof SubsidisedGoods>

/** The reminder comes as an id or as a record, so its absence may be null or `[]`. */
const hasContent = (value: unknown) => String(value ?? '') !== ''

const Settings = {
  title: text,
  subtitle: text,
  /** Not 0: today's goods are previewed before the start hour. */
  preheating_setting: number,
  /** 1: the app's own picture, otherwise the image. */
  header_main_type: number,
  header_main_image: text,
  list_background_type: number,
  list_background_image: text,
  activity_rules: text,
}
export type SubsidySettings = Infer<typeof Settings>

const TodaysRush = {
  officialSubsidy: optional(Settings),
  officialItem: {
    id,
    /** Its hour is the daily start. */
    time_node: number,
    /** The hot tab lists 1: a goods group; otherwise a category of `popular_level`. */
    popular_recommendation_type: number,
    popular_recommendation_data: id,
    popular_level: id,
  },
  people: number,
  official_user_portrait: list(text),
  officeGoodsList: list(SubsidisedGoods),
}
export type TodaysRush = Infer<typeof TodaysRush>

export const todaysRush = query<ByLimit>('GET /api/v2/todayHotRush').returns(TodaysRush)
export const tomorrowsRush = query<ByLimit>('GET /api/v2/tomorrowForecast').returns({ officeGoodsList: list(SubsidisedGoods), officialItem: { id } })
export const setSubsidyReminder = mutation<{ goods_id: Id, official_item_id?: Id }>('POST /api/v2/officialSubsidySendMessage', { affects: 'sender' })
