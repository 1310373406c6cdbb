import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, encodedName, id, list, mapped, number, optional, required, text } from '@/shell/schema'
import type { BySize } from '@/showcases/api'
import { ListedGoods } from '@/showcases/api'
import type { Route } from './content-requests'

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
const componentsThree = query<Batch>('POST /api/v3/componentsThree').returns(list(ContentItem))
const flashSaleComponents = query<Batch>('POST /api/v3/flashSaleComponents').returns(list(ContentItem))
const floorComponents = query<Batch>('POST /api/v3/floorComponents').returns(list(ContentItem))

export const batchEndpoints = { componentsOne, componentsTwo, componentsThree, flashSaleComponents, floorComponents }
/** The content of one block, by its entry in `singles`. */
export const singleEndpoint = (route: Route) => query<{ component_id: Id, id?: Id }>(route)

/** Its link is read by `openDecorationLink`. */
export const PopupAdvert = { is_show: number, image: text, url_type: number, url: text, goods_id: id, activity_id: id }
export type PopupAdvert = Infer<typeof PopupAdvert>
export const popUpAds = query('GET /api/v3/getPopUpAds').returns(PopupAdvert)
/** Records that the advert was followed or closed. */
export const setPopUpAdsLog = mutation('GET /api/v3/setPopUpAdsLog', { affects: 'nothing' })

/** Gives the shopper the red envelopes that are due. */
export const issueRedEnvelopes = mutation<{ user_id: Id }>('GET /api/v2/issueRedEnvelopes', { affects: 'nothing' })
/** Takes the red envelope of an advert. */
export const getRedEnvelopes = mutation<{ envelope_id?: Id }>('GET /api/v3/userCenter/getRedEnvelopes')

/** A tab of the tabbed goods block. */
export const Tab = { id: required(id), assembly_id: id, title: text, vice_title: text }
export type Tab = Infer<typeof Tab>

const TabGoods = {
  goods_id: required(id),
  goods_name: encodedName,
  image_url: text,
  hot_sales: number,
  goods_price: amount,
  promotional_data: optional({ promotional_goods_title: text, promotional_goods_price: optional(amount) }),
}
export type TabGoods = Infer<typeof TabGoods>
export const goodsOfTab = query<{ goods_option_id: Id, assembly_id: Id, page: number, limit: number }>('POST /api/v3/getGoodsOptionGoodsList', { shared: true }).returns({ list: list(TabGoods) })

// The goods behind a block's link: of a group (`goods_type` 1), or those chosen for the record `id`.
type Link = BySize & { goods_type?: Id, activity_group_id?: Id, id?: Id }
const linkedGoods = list(ListedGoods)
export const cubeGoods = query<Link>('GET /api/v3/mcpMagicFicsList').returns(linkedGoods)
export const graphGoods = query<Link>('GET /api/v3/graphGoodsList').returns(linkedGoods)
export const imageTextGoods = query<Link>('GET /api/v3/imgtxtCryGoodsList').returns(linkedGoods)
