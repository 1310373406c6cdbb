/*
 * Builds the blocks of text and the small pieces between the others: search bar, titles, notices,
 * promises, spacers, dividers, rich text, video and live rooms. Much of the content is fixed here,
 * and arguments choose between variants. The search bar and the video put the request's `id` into
 * their content, and notices pass the whole request on to the caller's function. Live rooms are
 * asked of the shop's decoration at each request.
 */
import type { Search } from '@/decoration/blocks/search'
import type { Divider, IconStrip, LiveRooms, Notices, RichContent, Spacer, Title, Video } from '@/decoration/schemas/texts'
import type { BlockRequest } from '#demo/core/decoration'
import type { Shop } from '#demo/core/shop'
import { banner } from '#demo/media/banners'
import { cutout, glyph } from '#demo/media/pictures'
import { video } from '#demo/media/videos'
import { block, GREY, TEXT_COLOR } from './block'

/**
 * The sign-in picture is drawn inside the content function, along with the rest. `assembly_id` has
 * to come from the request, as the builder itself knows no id.
 */
export const searchBar = () => block<typeof Search>('search_com', ({ id }) => ({
  SearchComponentInfo: {
    search_title: '搜索进口好物、品牌',
    customer_status: 1,
    sign_status: 1,
    sign_info: { image: banner({ hue: 350, tag: '每日签到', title: '天天有惊喜', line: '连续签到，积分翻倍', button: '去签到', things: ['spiral-calendar', 'coin', 'wrapped-gift'] }) },
  },
  SearchComponentStyle: { assembly_id: id, top_margin: 6, about_margin: 12, buttom_margin: 4, assembly_background: '#fff', fillet_number: 100, position: 1, size_color: '#696f7a', icon_color: '#5b616b', btn_color: '#e5262d' },
}))

/** Centred, or with a button to the page `url`. */
export const title = (main_title: string, vice_title: string, url?: string) => block<typeof Title>('title_com', () => ({
  TitleComponentList: [
    { layout: url ? 2 : 1, main_title, main_color: TEXT_COLOR, main_size: 17, vice_title, vice_color: GREY, vice_size: 12, button_title: '更多', button_title_color: GREY, button_size: 12, button_color: GREY, type: 1, button_url: url },
  ],
  TitleComponentStyle: { buttom_margin: url || !vice_title ? 0 : 6, about_margin: url ? 4 : 12 },
}))

/**
 * `lines` is a function because a link may need something from the request, such as the `baseUrl`
 * of an absolute address. Naming an icon switches `icon_type` from 1 to 2 and has its cutout made;
 * otherwise none is drawn.
 */
export const notices = (lines: (request: BlockRequest) => { title: string, type: number, url: string }[], icon = '') => block<typeof Notices>('notice_com', request => ({
  NoticeComponentList: lines(request),
  NoticeComponentStyle: { top_margin: 0, about_margin: 12, bottom_margin: 0, icon_type: icon ? 2 : 1, icon: icon && cutout(icon), text_color: TEXT_COLOR, assembly_background: '#fff', fillet: 10 },
}))

/**
 * Pairs of a text and its glyph. The order matters, since a shorter strip keeps the first ones.
 */
const PROMISES = [['正品保障', 'shield-check'], ['保税直发', 'plane-tilt'], ['假一赔十', 'certificate'], ['售后无忧', 'heart-handshake']]
/**
 * A count of 2 shows the first two promises; one above the length of the list shows them all.
 */
export const promises = (count = 4, position = 1) => block<typeof IconStrip>('rich_head_com', () => ({
  SearchComponentList: PROMISES.slice(0, count).map(([rich_name, icon]) => ({ rich_name, rich_icon: glyph(icon, 8) })),
  SearchComponentStyle: { text_color: GREY, top_margin: 2, buttom_margin: 2, position },
}))

export const spacer = (line_height: number, color = '') => block<typeof Spacer>('space_between_com', () => ({ SpaceBetweenComponentStyle: { line_height, assembly_background_color: color } }))

export const divider = (line_type: 1 | 2 | 3) =>
  block<typeof Divider>('dividing_line_com', () => ({ LineComponentStyle: { line_type, line_color: '#c6cad2', top_margin: 8, about_margin: 12, bottom_margin: 4 } }))

/**
 * The markup is sent exactly as the caller passes it, with no escaping here.
 */
export const richText = (rich_text: string) => block<typeof RichContent>('rich_text_com', () => ({ rich_text, top_margin: 10, about_margin: 16, lower_margin: 4 }))

/**
 * The scale also decides how the video is addressed. Scale 1 nests the address in `videoDetailUrl`
 * with `video_type` 1; scales 2 and 3 put it in `video_url` with `video_type` 2. The spread covers
 * the whole conditional, so just one of the two sets of fields is sent, and both point to the same
 * clip.
 */
export const videoBlock = (video_scale: 1 | 2 | 3) => block<typeof Video>('video_com', ({ id }) => ({
  id,
  video_scale,
  ...video_scale === 1 ? { video_type: 1, videoDetailUrl: { aly_video_url: video('perfume') } } : { video_type: 2, video_url: video('perfume') },
  top_margin: 4,
  about_margin: 12,
  lower_margin: 0,
  top_fillet: 10,
  lower_fillet: 10,
}))

/**
 * `show_number` travels beside the list and does not cut it: all rooms that the decoration returns
 * are sent. They are read at each request, so a change of the rooms shows without building the
 * block again.
 */
export const liveRooms = ({ decoration }: Shop, show_type: 1 | 2, show_number: number) => block<typeof LiveRooms>('live_com', () => ({
  LiveComponentList: {
    head_background_type: 1,
    title: '直播间',
    title_color: TEXT_COLOR,
    title_size: 16,
    buttom_title: '更多',
    buttom_title_color: GREY,
    buttom_color: GREY,
    buttom_title_size: 12,
    show_type,
    show_number,
    list: decoration.liveRooms(),
  },
  LiveComponentStyle: { top_margin: 10, about_margin: 12, bottom_margin: 0, assembly_background_color: '#fff', top_fillet: 10, bottom_fillet: 10, live_background_color: '#f7f6fb', live_fillet: 8, live_margin: 10 },
}))
