import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { flag, mapped, number, optional, required, text } from '@/shell/schema'

export const CustomPoster = {
  /** 0 the tall poster, else the short one. */
  poster_style: number,
  /** `bg` covers the poster. */
  bg_type: flag,
  bg: text,
  /** The codes of the elements to draw. */
  show_contents: mapped(text, codes => codes.split(',').filter(Boolean).map(Number)),
  /** The colours of its texts. */
  contents_color: mapped(text, colors => colors.split(',').map(color => color.trim())),
  /** 1 on the right. */
  qrcode_position: number,
}

/** The merchant's poster settings, and the QR code that leads back to the goods. */
export const GoodsPosterInfo = {
  /** URL of the QR code's picture. */
  img: required(text),
  shop_name: text,
  header_title: text,
  subheading: text,
  /** One of the built-in layouts, 1 to 9. */
  poster_template_id: number,
  /** Not 0: `custom_poster` replaces the built-in layout. */
  is_use_custom_poster: number,
  custom_poster: optional(CustomPoster),
}
export type GoodsPosterInfo = Infer<typeof GoodsPosterInfo>

/** The QR code opens `page` with `scene` in its query. */
export const goodsPoster = query<{ page: string, scene: string }>('POST index/GoodsPoster').returns(GoodsPosterInfo)

/** The URL of a QR code that opens `page` (a route without its leading "/") with `scene`. */
export const shareCode = query<{ page: string, scene: string, is_get_new?: 0 | 1 }>('POST /index/createExtensionCode').returns(required(text))
