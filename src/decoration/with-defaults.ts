import { isRecord } from '@/shell/schema'
import { decorationDefaults } from './defaults'

type DefaultName = keyof typeof decorationDefaults

interface Rule {
  field: string
  /** The default's name, where it is not the field's. */
  name?: DefaultName
  /** Only if this list has entries: an empty block stays empty. Without it, the block needs the setting whatever else it has. */
  filled?: string
}

/** An unconfigured object arrives as an empty array. */
const rules: Record<string, Rule[]> = {
  exchange_picture_com: [{ field: 'bannerImageStyle', filled: 'bannerImageList' }],
  icon_com: [{ field: 'IconComponentStyle', filled: 'IconComponentList' }],
  articles: [{ field: 'ArticleComponentStyle', filled: 'ArticleComponentList' }],
  live_com: [{ field: 'LiveComponentStyle' }],
  search_com: [{ field: 'SearchComponentStyle' }],
  notice_com: [{ field: 'NoticeComponentStyle', filled: 'NoticeComponentList' }],
  rich_head_com: [{ field: 'SearchComponentStyle', name: 'richHeadComSearchComponentStyle', filled: 'SearchComponentList' }],
  customer_server_com: [{ field: 'CustomerServerComponentStyle' }],
  space_between_com: [{ field: 'SpaceBetweenComponentStyle' }],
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

const isFilled = (value: unknown) => Array.isArray(value) ? value.length > 0 : Boolean(value)
/** The server sends an empty list, null or nothing for settings that the merchant has not configured. */
const isUnset = (value: unknown) => value === undefined || value === null || Array.isArray(value)
const isEmpty = (value: unknown) => !isRecord(value) || !Object.keys(value).length

/** A block's content with missing settings filled in from the defaults. */
export function withDefaults<Data>(block: string, content: Data): Data {
  return complete(block, content) as Data
}

function complete(block: string, content: unknown): unknown {
  if (block === 'rich_text_com') return content || decorationDefaults.richText
  if (block === 'graph_com') return content || decorationDefaults.graphCom
  if (block === 'haggle_com' && Array.isArray(content)) return {}
  if (!isRecord(content)) return content

  if (block === 'newuser_com') {
    const settings = isRecord(content.component_data) ? content.component_data : {}
    return isRecord(settings.new_user_only) ? content : { ...content, component_data: { ...settings, new_user_only: decorationDefaults.new_user_only } }
  }
  if (isEmpty(content)) return content
  const missing = (rules[block] ?? []).filter(({ field, filled }) => filled ? isUnset(content[field]) && isFilled(content[filled]) : isEmpty(content[field]))
  return missing.length
    ? { ...content, ...Object.fromEntries(missing.map(({ field, name }) => [field, decorationDefaults[name ?? field as DefaultName]])) }
    : content
}
