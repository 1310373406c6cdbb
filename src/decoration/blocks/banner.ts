import type { Infer } from '@/shell/schema'
import { id, list, number, optional, text } from '@/shell/schema'

const BannerItem = {
  id,
  image_path: text,
  /** 0: the page header takes this banner's two colours while it is shown. */
  gradual_change_default: optional(number),
  pre_gradual_change: text,
  next_gradual_change: text,
}
export type BannerItem = Infer<typeof BannerItem>

export const Banner = {
  bannerImageList: list(BannerItem),
  bannerImageStyle: {
    side_padding: number,
    bottom_padding: number,
    /** 1: as wide as the screen allows; otherwise the merchant's own size. */
    picture_pixels_type: number,
    image_wide: number,
    image_high: optional(number),
    /** Seconds. */
    rotation_interval: number,
    /** 1 to 5: top left, top right, bottom left, bottom centre, bottom right. */
    indicator_position: number,
    /** 1 dots, 2 bars, 3 a number, 4 none. */
    indicator_pattern: number,
    selected_color: text,
  },
}
