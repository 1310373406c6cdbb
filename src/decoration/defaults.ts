/*
 * Completes the content that the server sends for a block, so that a block which was never
 * configured still has settings to draw with. withDefaults passes the block's name and content to
 * complete, which first handles the blocks with a shape of their own and then looks up the others
 * in a table of rules. A rule names a field and the conditions under which a default takes its
 * place. The content passed in is not written to: filling in a field makes a new outer object,
 * while the default inside it is shared by reference.
 */
import { isRecord } from '@/shell/schema'
import { icon } from './default-icons'

/**
 * Default settings of blocks that the merchant has not configured, with the field names and types that the blocks read.
 * Several blocks may hold the same object, so all are frozen.
 */
export const decorationDefaults = {
  bannerImageStyle: {
    indicator_pattern: 4,
    indicator_position: 4,
    picture_pixels_type: 1,
    image_wide: '',
    image_high: '',
    rotation_interval: '',
    selected_color: '',
    top_padding: 17,
    bottom_padding: 14,
    side_padding: 12,
    border_radius: 0,
  },
  IconComponentStyle: {
    about_margin: 0,
    assembly_background: '#fff',
    background_color: '#fff',
    bottom_fillet: 5,
    buttom_margin: 0,
    img_fillet: 5,
    line_number: 5,
    max_line: 2,
    show_type: 1,
    top_fillet: 5,
    top_margin: 0,
  },
  ArticleComponentStyle: {
    text_position: 1,
    bottum_background_color: '#ffffff',
    assembly_background_color: '#ffffff',
    top_margin: 10,
    bottum_margin: 10,
    about_margin: 10,
    top_fillet: 0,
    bottum_fillet: 0,
    img_fillet: 0,
    show_type: 1,
  },
  LiveComponentStyle: {
    about_margin: 10,
    assembly_background_color: '#ffffff',
    bottom_background_color: '#ffffff',
    bottom_fillet: 0,
    bottom_margin: 14,
    live_background_color: '#ffffff',
    live_fillet: 9,
    live_margin: 0,
    top_fillet: 1,
    top_margin: 14,
  },
  SearchComponentStyle: {
    about_margin: 7,
    assembly_background: '#FFFFFF ',
    bg_color: '#EDF4FB',
    buttom_margin: 7,
    fillet_number: 100,
    icon_color: '#A7B2C2',
    position: 1,
    size_color: '#A7B2C2',
    style: 2,
    top_margin: 7,
  },
  NoticeComponentStyle: {
    about_margin: 5,
    assembly_background: '#ffffff',
    background_color: '#EDF4FB',
    bottom_margin: 10,
    fillet: 0,
    icon: icon('notice'),
    icon_type: '2',
    number: 1,
    text_color: '#e3e3e3',
    top_margin: 10,
  },
  richHeadComSearchComponentStyle: {
    bg_color: '#ffffff',
    text_color: '#8291A9',
    top_margin: 0,
    buttom_margin: 0,
    position: 1,
    number: 4,
  },
  CustomerServerComponentStyle: { position: 2, fillet_number: 0 },
  SpaceBetweenComponentStyle: {
    about_margin: 7,
    assembly_background_color: '#18C893',
    bottom_background_color: '#FF6363',
    bottom_fillet: 4,
    bottom_margin: 7,
    live_background_color: '#000000',
    live_fillet: 13,
    live_margin: 7,
    top_fillet: 8,
    top_margin: 7,
  },
  brandComponentStyle: {
    title: '品牌专区',
    title_color: '#A7B2C2',
    title_font_size: '12',
    bottom_background_color: '#f9f8ff',
    components_background_color: '#fff',
    goods_background_color: '',
    goods_padding: 0,
    top_padding: 0,
    bottom_padding: 0,
    side_padding: 14,
    top_border_radius: 0,
    bottom_border_radius: 0,
    icon_border_radius: 0,
    icon_padding: 10,
  },
  categoryNavigationStyle: {
    checked_color: '#A7B2C2',
    not_checked_color: '#A7B2C2',
    top_padding: 6,
    bottom_padding: 8,
    side_padding: 12,
    bottom_background_color: '#EDF4FB',
    components_background_color: '#fff',
  },
  categoryNavigationIcon: {
    isclick: false,
    left_icon_type: 1,
    left_icon_url: '',
    right_icon_type: 1,
    right_icon_url: '',
  },
  coupon_components_style: {
    title: '优惠券',
    title_color: '#A7B2C2',
    title_font_size: '15',
    bottom_background_color: '',
    component_background_color: '',
    coupon_padding: 0,
    top_padding: 0,
    bottom_padding: 0,
    side_padding: 0,
    top_border_radius: 0,
    bottom_border_radius: 0,
    image_border_radius: 0,
  },
  ImgCubeComponentStyle: {
    background_color: '#fff',
    top_margin: 0,
    bottom_margin: 0,
    about_margin: 0,
  },
  GoodsOptionComponentStyle: {
    about_margin: 10,
    assembly_color: '#ffffff',
    bottum_background_color: '#ffffff',
    bottum_fillet: 0,
    bottum_margin: 14,
    goods_background_color: '#ffffff',
    goods_margin: 9,
    img_fillet: 0,
    show_type: 1,
    top_fillet: 0,
    top_margin: 14,
    goods_price_color: '#E02020',
    goods_price_color_show: 1,
    goods_title_color: '#2A2A2A',
    goods_title_color_show: 1,
  },
  flashSaleStyle: {
    bottom_background_color: '',
    components_background_color: '',
    goods_background_color: '',
    goods_padding: 7,
    top_padding: 12,
    bottom_padding: 12,
    side_padding: 12,
    top_border_radius: 0,
    bottom_border_radius: 0,
    icon_border_radius: 0,
  },
  floor_image_style: {
    bottom_background_color: '',
    component_background_color: '',
    goods_background_color: '',
    goods_padding: 7,
    top_padding: 12,
    bottom_padding: 12,
    side_padding: 12,
    top_border_radius: 0,
    bottom_border_radius: 0,
    icon_border_radius: 0,
  },
  haggleComponents: {
    component_id: '',
    head_background_type: 1,
    head_background_value: '#FFFFFF',
    left_icon: icon('bargain'),
    title_words: '砍价活动',
    title_color: '#000000',
    title_font_size: 18,
    show_type: 1,
    show_num: '5',
    show_words: '更多',
    words_color: '#BBBBBB',
    words_font_size: '12',
    button_color: '#D8D8D8',
    show_goods_title: 1,
    goods_title_color: '#000000',
    show_goods_price: 1,
    goods_price_color: '#FF4D4F',
  },
  haggleComponentsStyle: {
    component_id: '',
    bottom_background_color: '#8291A9',
    goods_background: '#FFFFFF',
    component_background_color: '#FFFFFF',
    goods_padding: 5,
    top_padding: 10,
    bottom_padding: 10,
    side_padding: 10,
    top_border_radius: 0,
    bottom_border_radius: 0,
    goods_border_radius: 0,
  },
  richText: {
    component_id: '',
    bottom_color: '#FFFFFF',
    subgroup_color: '#FFFFFF',
    rich_text: '富文本组件',
    top_margin: 10,
    lower_margin: 10,
    about_margin: 10,
    template_id: '',
    assembly_id: '',
  },
  graphCom: {
    component_id: '',
    image: '',
    url_type: '',
    goods_type: '',
    goods_type_id: '',
    url_id: '',
    url: '',
    bottom_color: '#FFF',
    top_margin: 10,
    fillet_margin: 10,
    lower_margin: 10,
    about_margin: 10,
  },
  new_user_only: {
    top_background_style: 1,
    top_background_color: '#FFFFFF',
    top_background_image: '',
    top_icon: icon('gift'),
    title: '新人专享',
    title_color: '#232F3F',
    title_size: 18,
    more_text: '更多',
    more_text_color: '#999999',
    is_show_product_title: 1,
    is_show_product_price: 1,
    is_show_event_price: 1,
    product_title_color: '#333333',
    product_price_color: '#F5222D',
    event_price_color: '#999999',
    bottom_background_color: '#FFFFFF',
    goods_background_color: '#FFFFFF',
    component_background_color: '#EEEFF0',
    goods_padding: 7,
    top_padding: 10,
    bottom_padding: 10,
    side_padding: 10,
    top_border_radius: 0,
    bottom_border_radius: 0,
    goods_border_radius: 2,
  },
}
// withDefaults places these very objects in the contents, so a write through one block would show
// up in another with the same default. Once frozen, such a write throws in module code. Freezing
// is shallow, which is enough as long as a default holds just strings, numbers and booleans: a
// nested object added here would stay writable. forEach also passes an index and the array, which
// Object.freeze ignores.
Object.values(decorationDefaults).forEach(Object.freeze)

/**
 * Taken from the object itself, so a rule's name that matches no default does not compile. A
 * rule's field has no such check.
 */
type DefaultName = keyof typeof decorationDefaults

/**
 * One field of a block's content and what must be true before its default is used. A rule with
 * nothing but a field, as for live_com, depends on that field alone.
 */
interface Rule {
  field: string
  /** The default's name, where it is not the field's. */
  name?: DefaultName
  /** Only if this list has entries: an empty block stays empty. */
  filled?: string
  /** Only if this record is not configured either. */
  unset?: string
}

/** An unconfigured object arrives as an empty array. */
const rules: Record<string, Rule[]> = {
  exchange_picture_com: [{ field: 'bannerImageStyle', filled: 'bannerImageList' }],
  icon_com: [{ field: 'IconComponentStyle', filled: 'IconComponentList' }],
  articles: [{ field: 'ArticleComponentStyle', filled: 'ArticleComponentList' }],
  live_com: [{ field: 'LiveComponentStyle' }],
  search_com: [{ field: 'SearchComponentStyle', unset: 'SearchComponentInfo' }],
  notice_com: [{ field: 'NoticeComponentStyle', filled: 'NoticeComponentList' }],
  rich_head_com: [{ field: 'SearchComponentStyle', name: 'richHeadComSearchComponentStyle', filled: 'SearchComponentList' }],
  customer_server_com: [{ field: 'CustomerServerComponentStyle', unset: 'CustomerServerComponentInfo' }],
  space_between_com: [{ field: 'SpaceBetweenComponentStyle', unset: 'SpaceBetweenComponentInfo' }],
  brand_com: [{ field: 'brandComponentStyle', filled: 'brandComponent' }],
  category_nav_com: [
    { field: 'categoryNavigationStyle', filled: 'categoryNavigationComponents' },
    { field: 'categoryNavigationIcon', filled: 'categoryNavigationComponents' },
  ],
  coupon_com: [{ field: 'coupon_components_style', filled: 'coupon_components' }],
  magic_cube_com: [{ field: 'ImgCubeComponentStyle', filled: 'ImgCubeComponentList' }],
  goods_option: [{ field: 'GoodsOptionComponentStyle', filled: 'GoodsOptionComponentList' }],
  snap_up_com: [{ field: 'flashSaleStyle', filled: 'FlashSaleTimeGoods' }],
  floor_com: [{ field: 'floor_image_style', filled: 'floor_components' }],
  haggle_com: [{ field: 'haggleComponents' }, { field: 'haggleComponentsStyle' }],
}

/**
 * Lists count by length, anything else by truthiness: [{}] and {} are filled, while [], null, 0
 * and an absent field are not.
 */
const isFilled = (value: unknown) => Array.isArray(value) ? value.length > 0 : Boolean(value)
/** The server sends an empty list, or null, for settings that the merchant has not configured. */
const isUnset = (value: unknown) => value === null || Array.isArray(value)

/** A block's content with missing settings filled in from the defaults. */
export function withDefaults<Data>(block: string, content: Data): Data {
  // The cast is a promise and not a check: the caller keeps its own type even where the content
  // was replaced, as when null for rich_text_com becomes a record.
  return complete(block, content) as Data
}

/**
 * Goes from the special cases to the general one, and the order matters: the first three lines
 * have to see null and arrays before the isRecord test sends back whatever it turns down.
 */
function complete(block: string, content: unknown): unknown {
  // Here the whole content is the setting, so the default replaces it and nothing is merged. Just
  // falsy content gives way: null becomes the shared richText object, but an empty array stays.
  // The same holds for graph_com below.
  if (block === 'rich_text_com') return content || decorationDefaults.richText
  if (block === 'graph_com') return content || decorationDefaults.graphCom
  // Any array becomes an empty record, even [{}] with an entry in it. Returning here also means
  // that the two haggle_com rules are not applied to it: they are for content that arrives as a
  // record.
  if (block === 'haggle_com' && Array.isArray(content)) return {}
  // From here on the content is read by key and spread, so it has to be a record. Anything else
  // goes back as it came.
  if (!isRecord(content)) return content

  // These settings lie one level deeper, in component_data.new_user_only, where the rules, which
  // look at the content's own fields, do not reach.
  if (block === 'newuser_com') {
    // A missing or odd component_data counts as empty, so that there is a record to spread below.
    const settings = isRecord(content.component_data) ? content.component_data : {}
    // Both levels are copied, so whatever lies next to component_data and next to new_user_only
    // survives. A new_user_only that is already a record is kept whole: single settings that it
    // lacks are not filled in.
    return isRecord(settings.new_user_only) ? content : { ...content, component_data: { ...settings, new_user_only: decorationDefaults.new_user_only } }
  }
  // For exchange_picture_com, a bannerImageStyle of [] beside a bannerImageList of [{}] is
  // missing, but beside an empty list it stays []. The rules are tested against the content as it
  // arrived, so filling one field has no effect on another's condition. A block without rules,
  // such as dividing_line_com, has nothing missing.
  const missing = (rules[block] ?? []).filter(({ field, filled, unset }) =>
    isUnset(content[field]) && (!filled || isFilled(content[filled])) && (!unset || isUnset(content[unset])))
  // With nothing missing the caller gets the same object back, not a copy. Otherwise the defaults
  // are spread last and so replace the [] or null in their fields. For rich_head_com,
  // SearchComponentStyle gets richHeadComSearchComponentStyle, since search_com has a different
  // default under that field. A rule without a name needs a field spelled like its default: the
  // cast hides a mismatch, and the field would become undefined.
  return missing.length
    ? { ...content, ...Object.fromEntries(missing.map(({ field, name }) => [field, decorationDefaults[name ?? field as DefaultName]])) }
    : content
}
