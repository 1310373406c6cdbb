/*
 * Declares the requests of the flash-sale pages and the shapes of their replies. They build on one
 * another: the first gives the group's id, the group brings its slots, and a slot's id together
 * with the group's `is_rounding` fetches the goods. Setting a reminder returns an id, and
 * cancelling takes one.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { anything, id, list, number, oneOf, optional, required, text } from '@/shell/schema'
import type { ByLimit, BySize } from '../api'
import { ListedGoods } from '../api'
import { BannerPictures } from '../banner/api'

/** `hot`: on sale without a countdown. */
export const SlotStatus = { coming: 0, running: 1, hot: 3 } as const

/**
 * The status may be undefined, and the helpers for tabs and countdowns have a branch for that.
 * `flash_sale_start` is in seconds, which `countdownOf` multiplies by 1000.
 */
const Slot = {
  id: required(id),
  status: oneOf(SlotStatus),
  flash_sale_start: number,
  /** The hour of the start. */
  flash_sale_start_num: number,
  flash_sale_start_date: text,
}
export type Slot = Infer<typeof Slot>

export const currentFlashSale = query('GET /api/v2/flashSaleGroupId').returns({ flash_sale_id: id })

const FlashSale = {
  flashSaleInfo: {
    title: text,
    images: text,
    /** Despite its name, 0 shows the banners. */
    is_show_banner: optional(number),
    /** Only sent back, with every request for goods. */
    is_rounding: anything,
  },
  flashSaleBanner: list({ id: required(id), image_path: text }),
  flashSaleTime: list(Slot),
}
export type FlashSale = Infer<typeof FlashSale>
export const flashSaleGroup = query<{ id: Id }>('GET /api/v2/showFlashSaleGroup').returns(FlashSale)

/** `appointment_id`: the shopper's reminder. */
const SlotGoods = { ...ListedGoods, appointment_id: optional(id) }
export type SlotGoods = Infer<typeof SlotGoods>
/**
 * `is_rounding` has the type unknown because its value goes back just as the group's reply gave
 * it, without being read.
 */
export const slotGoods = query<BySize & { flash_sale_time_id: Id, is_rounding: unknown }>('POST /api/v2/flashSaleGoodsList').returns(list(SlotGoods))

export const setFlashReminder = mutation<{ flash_sale_time_id: Id, goods_id: Id }>('POST /api/v2/flashSaleAppointment', { affects: 'sender' }).returns({ id: required(id) })
export const cancelFlashReminder = mutation<{ id: Id }>('POST /api/v2/cancelFlashSaleAppointment', { affects: 'sender' })

/**
 * Takes the picture fields from the banner page's schema, so a change to `BannerPictures` alters
 * this reply too.
 */
export const flashSaleBanner = query<ByLimit & { id?: Id }>('GET /api/v2/flashSaleBannerInfo', { shared: true })
  .returns({ goodsList: list(ListedGoods), bannerInfo: optional({ ...BannerPictures, title: text }) })
