import type { Infer } from '@/shell/schema'
import { anything, id, list, number, optional, text } from '@/shell/schema'

// The contents of the blocks of texts and media.

const GREY = optional(text, '#717171')
export const Title = {
  /** `layout` 1 is centred; any other has a button. Sizes are pixels. */
  TitleComponentList: list({
    layout: number,
    main_title: text,
    main_color: GREY,
    main_size: number,
    vice_title: text,
    vice_color: GREY,
    vice_size: number,
    button_title: text,
    button_title_color: GREY,
    button_size: number,
    button_color: text,
  }),
  /** An empty one is drawn without margins. */
  TitleComponentStyle: anything,
}

/** `icon_type` 1 is the built-in icon. */
export const Notices = { NoticeComponentList: list({ title: text }), NoticeComponentStyle: { icon_type: number, icon: text, text_color: text } }

export const IconStrip = {
  SearchComponentList: list({ rich_icon: text, rich_name: text }),
  /** `position` 2 puts up to three items at the end. */
  SearchComponentStyle: optional({ text_color: text, position: number }),
}

export const Spacer = { SpaceBetweenComponentStyle: optional({ line_height: optional(number, 35) }) }
/** `line_type` 1 solid, 2 dashed, 3 dotted. */
export const Divider = { LineComponentStyle: optional({ line_type: number, line_color: optional(text, '#a3a3a3') }) }
export const RichContent = { rich_text: text }

export const Video = {
  id,
  /** 1 is 16:9, 2 is 4:3, any other square. */
  video_scale: number,
  /** 1 from the shop's library, 2 `video_url`. */
  video_type: number,
  videoDetailUrl: { aly_video_url: text },
  video_url: text,
  /** 2: `video_img_url` is the player's poster. */
  video_img_type: number,
  video_img_url: text,
}

export const LiveRooms = {
  LiveComponentList: {
    /** 1 `background_color`; otherwise `live_image`. */
    head_background_type: number,
    background_color: text,
    live_image: text,
    left_icon: text,
    title: text,
    title_color: text,
    title_size: number,
    buttom_title: optional(text),
    buttom_title_color: text,
    /** These two are the arrow's. */
    buttom_color: text,
    buttom_title_size: number,
    /** 1 two columns, 2 one. */
    show_type: number,
    show_number: optional(number),
    list: list({ roomid: id, name: text, live_status: number, live_image: text, goods: list(anything), start_time: number }),
  },
  LiveComponentStyle: optional({ live_background_color: text, live_fillet: number, live_margin: number }),
}

const ArticleSummary = { id, assembly_id: id, icon: text, title: text, content: text, create_time: number, views: number }
export type ArticleSummary = Infer<typeof ArticleSummary>
export const ArticleList = {
  ArticleComponentList: list(ArticleSummary),
  /** `show_type` 1 is a carousel, 2 a list. `text_position` 1 has the picture on the right. */
  ArticleComponentStyle: { show_type: number, text_position: number, img_fillet: number },
}
