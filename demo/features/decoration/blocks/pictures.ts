/*
 * Builds the blocks made of pictures and links, from the carousel and icon grid to image cubes,
 * hot areas and float buttons. Callers describe the art and pass a `link` whose fields already
 * have the codes of that kind of block. The builder draws the picture at the size its layout needs
 * and spreads the link's fields into the item after its own, so a link can replace a default such
 * as `url_type`. Where a builder takes a `style`, that is spread last and wins in the same way.
 */
import type { Banner } from '@/decoration/blocks/banner'
import type { IconGrid } from '@/decoration/blocks/icon-grid'
import type { ChannelsBall, FloatIcons, Graphic, ImageCube, ImageMap, ImageTexts, ServiceBall } from '@/decoration/schemas/pictures'
import type { MenuLink } from '#demo/core/decoration'
import type { Shopper } from '#demo/core/shoppers'
import { bannerColors } from '#demo/media/banners'
import { cutout, picture } from '#demo/media/pictures'
import type { Tile } from '#demo/media/tiles'
import { tile } from '#demo/media/tiles'
import { block, GREY, TEXT_COLOR } from './block'

/** A tile's art with the item's link; the block knows the size. */
export type Linked = Omit<Tile, 'size'> & { link: object }

/**
 * Each slide's hue also gives the colours that go with its picture, so it should be the hue the
 * picture was drawn in. Without a `style` the defaults here stand.
 */
export const carousel = (slides: { image: string, hue: number, link: object }[], style: object = {}) => block<typeof Banner>('exchange_picture_com', () => ({
  bannerImageList: slides.map(({ image, hue, link }) => ({ image_path: image, gradual_change_default: 0, ...bannerColors(hue), ...link })),
  bannerImageStyle: { top_padding: 4, side_padding: 12, bottom_padding: 8, border_radius: 12, picture_pixels_type: 1, rotation_interval: 5, indicator_position: 4, indicator_pattern: 1, selected_color: '#fff', ...style },
}))

/** `link` replaces an entry's page link. */
export const iconGrid = (links: (visitor?: Shopper) => (MenuLink & { link?: object })[], style: object = {}) => block<typeof IconGrid>('icon_com', ({ visitor }) => ({
  IconComponentList: links(visitor).map(({ title, url, icon, hue, link }) => ({ assembly_name: title, icon_src: picture(icon, { hue, w: 200, h: 200, scale: 0.64 }), url_type: 1, url, ...link })),
  IconComponentStyle: { top_margin: 4, about_margin: 12, buttom_margin: 0, show_type: 1, line_number: 5, max_line: Math.ceil(links(visitor).length / 5), img_fillet: 16, ...style },
}))

/**
 * Width first, then height.
 */
type Size = Tile['size']
/**
 * The sizes leave room for the gaps in a cube 702 wide: two of 346 leave 10 between them, two of
 * 168 leave 10 within 346, and two heights of 210 leave 14 within 434.
 */
const [TALL, WIDE, SMALL]: Size[] = [[346, 434], [346, 210], [168, 210]]
/** The seats of each layout, with the size of their pictures. */
const CUBES: Record<number, Record<number, Size>> = {
  1: { 1: [702, 220] },
  2: { 1: TALL, 4: TALL },
  3: { 1: WIDE, 2: WIDE, 4: TALL },
  4: { 1: TALL, 4: WIDE, 5: WIDE },
  5: { 1: WIDE, 2: WIDE, 4: WIDE, 5: WIDE },
  6: { 1: WIDE, 2: SMALL, 3: SMALL, 4: WIDE, 5: SMALL, 6: SMALL },
}

/**
 * Cells are dealt to seats by order and not by number. Integer keys are listed in ascending order,
 * so for type 4 the cells 0, 1 and 2 land on seats 1, 4 and 5. There must be at least as many
 * cells as seats, or the destructuring below throws; surplus cells are ignored.
 */
export const imageCube = (type: number, cells: Linked[]) => block<typeof ImageCube>('magic_cube_com', () => ({
  ImgCubeComponentList: Object.entries(CUBES[type]).map(([seat, size], i) => {
    const { link, ...art } = cells[i]
    // A small seat drops the line of text and keeps one thing at most, as there is little room.
    // The test compares references, so it works only while `CUBES` holds the `SMALL` array itself;
    // an equal pair written out there would not match.
    return { seat, type, logo: tile({ ...art, size, round: true, ...size === SMALL && { line: '', things: art.things?.slice(0, 1) } }), ...link }
  }),
  ImgCubeComponentStyle: { top_margin: 10, about_margin: 12, bottom_margin: 0 },
}))

/**
 * There is a single picture, so the link's fields sit at the top level of the content beside the
 * margins, and `style` can override both.
 */
export const graphic = (image: string, link: object, style: object = {}) =>
  block<typeof Graphic>('graph_com', () => ({ image, top_margin: 10, about_margin: 12, lower_margin: 0, fillet_margin: 10, ...link, ...style }))

/**
 * `title` and `line` are taken out of the art before the tile is drawn. They are sent as text for
 * the card instead, and would otherwise appear in the picture as well.
 */
export const imageTexts = (cards: Linked[]) => block<typeof ImageTexts>('imgtxt_com', () => ({
  getImgtxtCryList: cards.map(({ link, title, line, ...art }) =>
    ({ img_url: tile({ ...art, size: [340, 340] }), title_area_color: '#fff', m_title: title, m_title_color: TEXT_COLOR, v_title: line, v_title_color: GREY, ...link })),
  top_margin: 10,
  about_margin: 12,
  lower_margin: 0,
  top_fillet: 10,
  lower_fillet: 10,
}))

/** A headline over three cards. The headline is an area of HTML, each card an area with a picture. */
export const imageMap = (hue: number, headline: { html: string, link: object }, cards: Linked[]) => block<typeof ImageMap>('img_map_area', () => ({
  component: {
    top_padding: 10,
    side_padding: 12,
    bottom_padding: 0,
    content: {
      img: tile({ size: [702, 380], hue, vivid: true, round: true }),
      imgdata: [
        { left: '3%', top: '5%', width: '94%', height: '19%', type: 2, content: headline.html, ...headline.link },
        ...cards.map(({ link, ...art }, i) => ({ left: `${2.8 + i * 32}%`, top: '25%', width: '30.4%', height: '70%', type: 1, img: tile({ ...art, size: [214, 266], round: true }), ...link })),
      ],
    },
  },
}))

/**
 * The outer `hue` tints the background of the text. Inside the list `hue` is the cell's own and
 * colours its cutout, which shows only the first of the cell's things.
 */
export const rubiksCube = (id: number, title: string, subtitle: string, hue: number, cells: Linked[]) => block('active_rubiks_cube', () => ({
  id,
  top_margin: 10,
  side_margin: 12,
  below_margin: 0,
  com_bg_color: '#fff',
  head_bg_type: 1,
  head_bg_content: '#fff',
  head_left_icon: cutout('party-popper'),
  head_title: title,
  head_title_color: TEXT_COLOR,
  head_title_size: 16,
  head_subtitle: subtitle,
  head_subtitle_color: GREY,
  head_subtitle_size: 12,
  text_bg_color: `hsl(${hue} 90% 96%)`,
  getMcpMagicFicsList: cells.map(({ title, line, things = [], hue, link }) => ({ is_show: 0, title, subtitle: line, image: cutout(things[0], hue), ...link })),
}))

/**
 * `icon_list` is left out of the checked type, so each icon may carry link fields of its own
 * shape, such as a group, a web address or a list of goods ids.
 */
export const floatButton = (position: number, icons: { icon: string, link: object }[]) => block<Omit<typeof FloatIcons, 'icon_list'>>('float_btn', () => ({
  position,
  // Low enough to leave the icon grid free on the smallest phones.
  position_offset: 45,
  bottom_color: 'rgba(255,255,255,0.94)',
  icon_list: icons.map(({ icon, link }) => ({ img_url: cutout(icon), is_show: 1, ...link })),
}))

export const serviceBall = (position: 1 | 2) => block<typeof ServiceBall>('customer_server_com', () => ({ CustomerServerComponentStyle: { position }, CustomerServerComponentInfo: { icon: '', icon_type: 1 } }))
export const channelsBall = () => block<typeof ChannelsBall>('videohp_com', () => ({ video_icon_position: 0, video_sn: 'sphLanqiao' }))
