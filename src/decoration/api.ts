import type { Endpoint } from '@/shell/endpoint'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, id, list, mapped, number, optional, required, text } from '@/shell/schema'
import type { BySize } from '@/showcases/api'
import { ListedGoods } from '@/showcases/api'

/** A block in a page's layout. Its content is requested separately. */
const LayoutRow = { id: required(id), component_name: text, template_view_id: id }
export type LayoutRow = Infer<typeof LayoutRow>
export const componentsList = query<{ template_view_id?: string }>('GET /api/v3/componentsList').returns(list(LayoutRow))

export const microPage = query<{ id: string }>('GET /api/micro_page/:id').returns({ page_name: text })

/** `component_data` is parsed by the block that draws it, whose schema loads with its code. */
const ContentItem = { component_id: required(id), component_name: text, component_data: anything }
export type ContentItem = Infer<typeof ContentItem>
type Batch = Record<string, { component_id: Id, component_name: string, template_view_id: Id }[]>

export const componentsOne = query<Batch>('POST /api/v3/componentsOne').returns(mapped({ componentsData: list(ContentItem) }, data => data.componentsData))
export const componentsTwo = query<Batch>('POST /api/v3/componentsTwo').returns(list(ContentItem))
export const componentsThree = query<Batch>('POST /api/v3/componentsThree').returns(list(ContentItem))
export const flashSaleComponents = query<Batch>('POST /api/v3/flashSaleComponents').returns(list(ContentItem))
export const floorComponents = query<Batch>('POST /api/v3/floorComponents').returns(list(ContentItem))

/** The blocks whose contents are requested together, in the order of the requests. An empty batch is not sent, except the first. */
export const batches: { endpoint: Endpoint<ContentItem[], Batch>, field: string, kinds: string[], always?: true }[] = [
  { endpoint: componentsOne, field: 'componentsOneData', kinds: ['exchange_picture_com', 'icon_com', 'articles', 'live_com'], always: true },
  { endpoint: componentsThree, field: 'componentsThreeData', kinds: ['brand_com', 'magic_cube_com', 'category_nav_com', 'coupon_com', 'goods_option'] },
  { endpoint: flashSaleComponents, field: 'componentsFlashSaleData', kinds: ['snap_up_com'] },
  { endpoint: floorComponents, field: 'componentsFloorData', kinds: ['floor_com'] },
  { endpoint: componentsTwo, field: 'componentsTwoData', kinds: ['search_com', 'notice_com', 'rich_head_com', 'customer_server_com', 'title_com', 'space_between_com', 'dividing_line_com'] },
]

type Single = Endpoint<unknown, { component_id: Id, id?: Id }>

/** The blocks that are requested one by one. `under`: the path of the content in the reply. */
export const singles: Record<string, { endpoint: Single, under?: string[], alsoId?: true }> = {
  group_work: { endpoint: query('POST /api/v3/groupComponents'), under: ['component_data'] },
  haggle_com: { endpoint: query('POST /api/v3/haggleComponents') },
  rich_text_com: { endpoint: query('GET /api/v3/richtxtDetail') },
  graph_com: { endpoint: query('GET /api/v3/graphDetail') },
  video_com: { endpoint: query('GET /api/v3/indexVideoDetail') },
  imgtxt_com: { endpoint: query('GET /api/v3/imgtxtDetail') },
  active_rubiks_cube: { endpoint: query('GET /api/v3/mcpMagicDetail'), alsoId: true },
  newuser_com: { endpoint: query('GET /api/new_user_only'), under: ['component_data'], alsoId: true },
  point_mall: { endpoint: query('GET /api/component/point_mall'), under: ['component_data'] },
  img_map_area: { endpoint: query('GET /api/component/img_map_area'), under: ['component_data'] },
  videohp_com: { endpoint: query('GET /api/v3/shopVideohpDetail') },
  float_btn: { endpoint: query('GET /api/component/float_btn'), under: ['component_data', 'component'] },
  group_rebate_com: { endpoint: query('GET /api/component/group_rebate_com'), under: ['component_data'] },
  today_reco_com: { endpoint: query('GET /api/component/today_recommend'), under: ['component_data'] },
  goods_presale_com: { endpoint: query('GET /api/component/pre_sale'), under: ['component_data'] },
  shop_procurement: { endpoint: query('GET /api/component/procurement_component'), under: ['component_data'] },
}

/** Its link is read by `openDecorationLink`. */
export const PopupAdvert = { is_show: number, image: text, url_type: number, url: text, goods_id: id, activity_id: id }
export type PopupAdvert = Infer<typeof PopupAdvert>
export const popUpAds = query('GET /api/v3/getPopUpAds').returns(PopupAdvert)
/** Records that the advert was followed or closed. */
export const setPopUpAdsLog = mutation('GET /api/v3/setPopUpAdsLog')

/** Gives the shopper the red envelopes that are due. */
export const issueRedEnvelopes = mutation<{ user_id: Id }>('GET /api/v2/issueRedEnvelopes')
/** Takes the red envelope of an advert. */
export const getRedEnvelopes = mutation<{ envelope_id?: Id }>('GET /api/v3/userCenter/getRedEnvelopes')

const TabGoods = {
  goods_id: required(id),
  goods_name: text,
  image_url: text,
  hot_sales: number,
  goods_price: amount,
  promotional_data: optional({ promotional_goods_title: text, promotional_goods_price: optional(amount) }),
}
export type TabGoods = Infer<typeof TabGoods>
export const goodsOfTab = query<{ goods_option_id: Id, assembly_id: Id, page: number, limit: number }>('POST /api/v3/getGoodsOptionGoodsList').returns({ list: list(TabGoods) })

// The goods behind a block's link: of a group (`goods_type` 1), or those chosen for the record `id`.
type Link = BySize & { goods_type?: Id, activity_group_id?: Id, id?: Id }
const linkedGoods = list(ListedGoods)
export const cubeGoods = query<Link>('GET /api/v3/mcpMagicFicsList').returns(linkedGoods)
export const graphGoods = query<Link>('GET /api/v3/graphGoodsList').returns(linkedGoods)
export const imageTextGoods = query<Link>('GET /api/v3/imgtxtCryGoodsList').returns(linkedGoods)
