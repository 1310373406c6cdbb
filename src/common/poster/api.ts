import { post } from '@/shell/endpoint'

/** How the merchant wants the shop's goods posters, and the code that leads back to the goods. */
export interface GoodsPosterInfo {
  /** Address of the QR code's picture. */
  img: string
  shop_name: string
  header_title: string
  subheading: string
  /** One of the built-in layouts, 1 to 9. */
  poster_template_id?: number | string
  /** Not 0: the merchant's own design below. */
  is_use_custom_poster?: number | string
  custom_poster?: CustomPoster | null
}

export interface CustomPoster {
  /** 0 the tall poster, else the lower one. */
  poster_style: number | string
  /** 1: `bg` covers the poster. */
  bg_type: number | string
  bg: string
  /** What it shows, as codes joined by commas. */
  show_contents: string | null
  /** The colours of its texts, joined by commas. */
  contents_color: string | null
  /** 1 on the right. */
  qrcode_position: number | string
}

/** `page` is where the code leads, with `scene` in its query. */
export const goodsPoster = post<GoodsPosterInfo, { page: string, scene: string }>('index/GoodsPoster')
