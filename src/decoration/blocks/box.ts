/*
 * Turns the settings a merchant made for a block into CSS for two nested boxes: an outer one with
 * the margins and the ground colour, and a panel with its own colour and rounded corners. The
 * settings use different field names from block to block, so `boxes` lists the names for each kind
 * and `boxStyle` looks the values up through them. Sizes pass through `points`, except for radii
 * that a row marks as pixels.
 */
import type { CSSProperties } from 'vue'
import { cssUrl } from '@/common/utils/css-url'
import { rpx } from '@/common/utils/rpx'
import { number, parse, text } from '@/shell/schema'

/**
 * Holds names of settings fields, not values. Several names are separated by single spaces, and
 * their order decides which side or corner they set.
 */
interface Row {
  /** Top, side and bottom margins. */
  space: string
  /**
   * Colour of the outer box, which also shows in the margins, since these are drawn as its
   * padding.
   */
  ground?: string
  /**
   * Colour of the inner box, the one that gets the rounded corners.
   */
  panel?: string
  /** One for all corners, or the upper and the lower ones. */
  radii?: string
  /** The radii are pixels, not points. */
  px?: true
}

/**
 * The order is that of a CSS `padding` with three values: top, both sides, bottom.
 */
const PADDING = 'top_padding side_padding bottom_padding'
const RADII = 'top_border_radius bottom_border_radius'
const CAMPAIGN: Row = { space: PADDING, ground: 'bottom_background_color', panel: 'component_background_color', radii: RADII, px: true }
/**
 * Spellings such as `bottum` are the keys of the settings themselves. Correcting one here would
 * make the lookup miss the field.
 */
const CARD: Row = { space: 'top_margin about_margin bottum_margin', ground: 'background_color', panel: 'component_background_color', radii: 'top_fillet bottum_fillet' }

/** The field names of each block's margins, colours and corner radii. */
export const boxes = {
  exchange_picture_com: { space: PADDING, radii: 'border_radius' },
  icon_com: { space: 'top_margin about_margin buttom_margin', ground: 'background_color', panel: 'assembly_background' },
  magic_cube_com: { space: 'top_margin about_margin bottom_margin', ground: 'background_color' },
  img_map_area: { space: PADDING, ground: 'bottom_background_color' },
  active_rubiks_cube: { space: 'top_margin side_margin below_margin', ground: 'bottom_bg_color', panel: 'com_bg_color' },
  graph_com: { space: 'top_margin about_margin lower_margin', ground: 'bottom_color', radii: 'fillet_margin' },
  imgtxt_com: { space: 'top_margin about_margin lower_margin', ground: 'bottom_color', radii: 'top_fillet lower_fillet' },
  video_com: { space: 'top_margin about_margin lower_margin', ground: 'bottom_color', radii: 'top_fillet lower_fillet' },
  goods_option: { space: 'top_margin about_margin bottum_margin', ground: 'bottum_background_color', panel: 'assembly_color', radii: 'top_fillet bottum_fillet' },
  snap_up_com: { space: PADDING, panel: 'components_background_color', radii: RADII },
  coupon_com: { space: PADDING, ground: 'bottom_background_color', panel: 'components_background_color' },
  category_nav_com: { space: PADDING, ground: 'bottom_background_color', panel: 'components_background_color' },
  brand_com: { space: PADDING, ground: 'bottom_background_color', panel: 'components_background_color', radii: RADII },
  group_work: CAMPAIGN,
  haggle_com: CAMPAIGN,
  group_rebate_com: CAMPAIGN,
  goods_presale_com: CAMPAIGN,
  shop_procurement: CAMPAIGN,
  today_reco_com: CAMPAIGN,
  point_mall: CAMPAIGN,
  floor_com: CAMPAIGN,
  newuser_com: { ...CAMPAIGN, px: undefined },
  title_com: { space: 'buttom_margin about_margin buttom_margin', ground: 'bottom_background_color', panel: 'assembly_background_color', radii: 'top_fillet buttom_fillet', px: true },
  notice_com: { space: 'top_margin about_margin bottom_margin', ground: 'background_color', panel: 'assembly_background', radii: 'fillet' },
  /** Its side margins are fixed. */
  rich_head_com: { space: 'top_margin - buttom_margin', ground: 'bg_color' },
  space_between_com: { space: 'top_margin about_margin bottum_margin', ground: 'bottom_background_color', panel: 'assembly_background_color' },
  dividing_line_com: { space: 'top_margin about_margin bottom_margin', ground: 'bottom_background_color' },
  rich_text_com: { space: 'top_margin about_margin lower_margin', ground: 'bottom_color', panel: 'subgroup_color' },
  live_com: { space: 'top_margin about_margin bottom_margin', ground: 'bottom_background_color', panel: 'assembly_background_color', radii: 'top_fillet bottom_fillet' },
  search_com: { space: 'top_margin about_margin buttom_margin', ground: 'bg_color' },
  articles: { space: 'top_margin about_margin bottum_margin', ground: 'bottum_background_color', panel: 'assembly_background_color', radii: 'top_fillet bottum_fillet' },
  Asset_information: CARD,
  order_com: CARD,
  service_com: CARD,
  picture_advertisement: { space: 'top_margin about_margin bottom_margin', ground: 'background_color' },
  person_recommended_com: { space: PADDING, ground: 'bottom_background', panel: 'components_background' },
} satisfies Record<string, Row>

/** Sizes are points of a screen 375 wide. */
export const points = (size = 0) => rpx(size * 2)

/** A merchant's text style. A size of 0 leaves the built-in one. */
export const textStyle = (color: string, size = 0): CSSProperties => ({ color, fontSize: size ? points(size) : undefined })

/**
 * With `CAMPAIGN`, margins of 10, 12 and 0 become the padding `points(10) points(12) points(0)`,
 * and radii of 8 and 4 become `8px 8px 4px 4px`. A kind without `px` passes its radii through
 * `points` as well.
 */
export function boxStyle(kind: keyof typeof boxes, settings: object): { outer: CSSProperties, panel: CSSProperties } {
  const look = settings as Record<string, unknown>
  // The empty defaults let the lines below treat a row without colours or radii like any other.
  const { space, ground = '', panel = '', radii = '', px }: Row = boxes[kind]
  // Each value goes through the schema's parser, because the settings come in as unknown data.
  const size = (name: string) => parse(number, look[name])
  // Splitting an empty `radii` still gives one entry, so `corners` is never empty. That is why the
  // panel's radius depends on `radii` itself. With a single name the first and the last entry are
  // the same, and all four corners are equal.
  const corners = radii.split(' ').map(name => px ? `${size(name)}px` : points(size(name)))
  // A blank colour becomes undefined, which leaves the property out of the style instead of
  // setting it to an empty value.
  const color = (name: string) => parse(text, look[name]).trim() || undefined
  return {
    outer: { padding: space.split(' ').map(name => points(size(name))).join(' '), background: color(ground) },
    panel: { background: color(panel), borderRadius: radii ? `${corners[0]} ${corners[0]} ${corners.at(-1)} ${corners.at(-1)}` : undefined },
  }
}

/** A merchant's picture stretched over a box. The address is quoted, so it can't add declarations or layers. */
export const backgroundImage = (url: string): CSSProperties => url ? { backgroundImage: cssUrl(url), backgroundSize: '100% 100%' } : {}
