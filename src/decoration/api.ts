import type { Endpoint } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'

/** One block of a decorated page, as its layout names it: what it shows is asked for afterwards. */
export interface LayoutRow {
  id: number | string
  component_name: string
  template_view_id: number | string
}
export interface ContentItem {
  component_id: number | string
  component_name: string
  component_data: unknown
}
type OpenDialog = Omit<ContentItem, 'component_data'> & Pick<LayoutRow, 'template_view_id'>
type Batch = Record<string, OpenDialog[]>

export const componentsList = get<LayoutRow[], { template_view_id?: string }>('/api/v3/componentsList')

export const componentsOne = post<{ componentsData: ContentItem[] }, Batch>('/api/v3/componentsOne')
export const componentsTwo = post<ContentItem[], Batch>('/api/v3/componentsTwo')
export const componentsThree = post<ContentItem[], Batch>('/api/v3/componentsThree')
export const flashSaleComponents = post<ContentItem[], Batch>('/api/v3/flashSaleComponents')
export const floorComponents = post<ContentItem[], Batch>('/api/v3/floorComponents')

type Items = ContentItem[] | { componentsData: ContentItem[] } | null
/** The first batch wraps its items, the others do not. */
export const itemsIn = (data: Items): ContentItem[] => (Array.isArray(data) ? data : data?.componentsData) ?? []

/** The kinds whose contents are asked for together, in the order in which the requests leave. A batch without blocks stays at home, except the first. */
export const batches: { endpoint: Endpoint<Items, Batch>, field: string, kinds: string[], always?: true }[] = [
  { endpoint: componentsOne, field: 'componentsOneData', kinds: ['exchange_picture_com', 'icon_com', 'articles', 'live_com'], always: true },
  { endpoint: componentsThree, field: 'componentsThreeData', kinds: ['brand_com', 'magic_cube_com', 'category_nav_com', 'coupon_com', 'goods_option'] },
  { endpoint: flashSaleComponents, field: 'componentsFlashSaleData', kinds: ['snap_up_com'] },
  { endpoint: floorComponents, field: 'componentsFloorData', kinds: ['floor_com'] },
  { endpoint: componentsTwo, field: 'componentsTwoData', kinds: ['search_com', 'notice_com', 'rich_head_com', 'customer_server_com', 'title_com', 'space_between_com', 'dividing_line_com'] },
]

type Single = Endpoint<unknown, { component_id: number | string, id?: number | string }>
interface Cells { getMcpMagicFicsList?: { is_show: unknown }[] }

/** The kinds that are asked for one by one, and under which keys of the reply their content lies. */
export const singles: Record<string, { endpoint: Single, under?: string[], alsoId?: true, tidy?: (content: never) => unknown }> = {
  group_work: { endpoint: post('/api/v3/groupComponents'), under: ['component_data'] },
  haggle_com: { endpoint: post('/api/v3/haggleComponents') },
  rich_text_com: { endpoint: get('/api/v3/richtxtDetail') },
  graph_com: { endpoint: get('/api/v3/graphDetail') },
  video_com: { endpoint: get('/api/v3/indexVideoDetail') },
  imgtxt_com: { endpoint: get('/api/v3/imgtxtDetail') },
  active_rubiks_cube: {
    endpoint: get('/api/v3/mcpMagicDetail'),
    alsoId: true,
    // Here 0 says "shown".
    tidy: (cube: Cells) => ({ ...cube, getMcpMagicFicsList: cube.getMcpMagicFicsList?.filter(cell => Number(cell.is_show) === 0) }),
  },
  newuser_com: { endpoint: get('/api/new_user_only'), under: ['component_data'], alsoId: true },
  point_mall: { endpoint: get('/api/component/point_mall'), under: ['component_data'] },
  img_map_area: { endpoint: get('/api/component/img_map_area'), under: ['component_data'] },
  videohp_com: { endpoint: get('/api/v3/shopVideohpDetail') },
  float_btn: { endpoint: get('/api/component/float_btn'), under: ['component_data', 'component'] },
  group_rebate_com: { endpoint: get('/api/component/group_rebate_com'), under: ['component_data'] },
  today_reco_com: { endpoint: get('/api/component/today_recommend'), under: ['component_data'] },
  goods_presale_com: { endpoint: get('/api/component/pre_sale'), under: ['component_data'] },
  shop_procurement: { endpoint: get('/api/component/procurement_component'), under: ['component_data'] },
}

export interface PopupAdvert {
  is_show: boolean
  image: string
  url_type: number | string
  url: string
  goods_id: number | string
  activity_id: number | string
}
export const popUpAds = get<PopupAdvert>('/api/v3/getPopUpAds')
/** The advert was seen, followed or closed. */
export const setPopUpAdsLog = get<unknown>('/api/v3/setPopUpAdsLog')

/** The server hands a shopper the red envelopes that are due. */
export const issueRedEnvelopes = get<unknown, { user_id: number }>('/api/v2/issueRedEnvelopes')

export interface TabGoods {
  goods_id: number | string
  goods_name: string
  image_url: string
  hot_sales: number | string
  goods_price: number | string
  promotional_data?: { promotional_goods_title: string, promotional_goods_price: number | string } | null
}
export const goodsOfTab = post<{ list: TabGoods[] }, { goods_option_id: number | string, assembly_id: number | string, page: number, limit: number }>('/api/v3/getGoodsOptionGoodsList')
