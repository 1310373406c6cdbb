/*
 * Works out which requests a decorated page must send for its blocks, without sending them. A
 * block's `component_name` places it either in `singles`, with a request of its own, or in one of
 * `batches`, where blocks of several kinds share a request. Both builders take the page's layout
 * rows and return descriptions that keep the blocks they were made from, so a caller can tell
 * whose content a reply holds. A new kind of block needs an entry in one of the two tables, or
 * nothing is requested for it.
 */
import type { LayoutRow, Tab } from './api'

// Which requests fetch the contents of a decorated page. The head start is built from this too, so it imports only types.

export type Route = `${'GET' | 'POST'} ${string}`

/** The blocks that are requested one by one. `under`: the path of the content in the reply. */
export const singles: Record<string, { route: Route, under?: string[], alsoId?: true }> = {
  group_work: { route: 'POST /api/v3/groupComponents', under: ['component_data'] },
  haggle_com: { route: 'POST /api/v3/haggleComponents' },
  rich_text_com: { route: 'GET /api/v3/richtxtDetail' },
  graph_com: { route: 'GET /api/v3/graphDetail' },
  video_com: { route: 'GET /api/v3/indexVideoDetail' },
  imgtxt_com: { route: 'GET /api/v3/imgtxtDetail' },
  active_rubiks_cube: { route: 'GET /api/v3/mcpMagicDetail', alsoId: true },
  newuser_com: { route: 'GET /api/new_user_only', under: ['component_data'], alsoId: true },
  point_mall: { route: 'GET /api/component/point_mall', under: ['component_data'] },
  img_map_area: { route: 'GET /api/component/img_map_area', under: ['component_data'] },
  videohp_com: { route: 'GET /api/v3/shopVideohpDetail' },
  float_btn: { route: 'GET /api/component/float_btn', under: ['component_data', 'component'] },
  group_rebate_com: { route: 'GET /api/component/group_rebate_com', under: ['component_data'] },
  today_reco_com: { route: 'GET /api/component/today_recommend', under: ['component_data'] },
  goods_presale_com: { route: 'GET /api/component/pre_sale', under: ['component_data'] },
  shop_procurement: { route: 'GET /api/component/procurement_component', under: ['component_data'] },
}

/** The blocks whose contents are requested together, in the order of the requests. An empty batch is not sent, except the first. */
export const batches = [
  { name: 'componentsOne', field: 'componentsOneData', kinds: ['exchange_picture_com', 'icon_com', 'articles', 'live_com'] },
  { name: 'componentsThree', field: 'componentsThreeData', kinds: ['brand_com', 'magic_cube_com', 'category_nav_com', 'coupon_com', 'goods_option'] },
  { name: 'flashSaleComponents', field: 'componentsFlashSaleData', kinds: ['snap_up_com'] },
  { name: 'floorComponents', field: 'componentsFloorData', kinds: ['floor_com'] },
  { name: 'componentsTwo', field: 'componentsTwoData', kinds: ['search_com', 'notice_com', 'rich_head_com', 'customer_server_com', 'title_com', 'space_between_com', 'dividing_line_com'] },
] as const

/**
 * Typed with plain strings, since `includes` on the literal lists would refuse an arbitrary
 * `component_name`.
 */
const isOfKinds = (kinds: readonly string[]) => (block: LayoutRow) => kinds.includes(block.component_name)

/**
 * False for a block in neither table, for which the builders below make no request.
 */
export const hasContent = (block: LayoutRow) => block.component_name in singles || batches.some(({ kinds }) => isOfKinds(kinds)(block))

/** These leave first. */
export const singleRequests = <Block extends LayoutRow>(blocks: Block[]) => blocks.flatMap((block) => {
  // Blocks without an entry vanish through the empty array, and two blocks of one kind give two
  // requests. `id` repeats the block's id for the kinds marked `alsoId` and is undefined for the
  // rest.
  const single = singles[block.component_name]
  return single ? { ...single, block, params: { component_id: block.id, id: single.alsoId && block.id } } : []
})

/**
 * Requests follow the order of `batches`, and the items within one follow the layout. A page with
 * just a floor block gives two: `componentsOne` with an empty list, since the first batch is sent
 * regardless, and `floorComponents` with one item. `requested` has the same order as the items.
 */
export const batchRequests = <Block extends LayoutRow>(blocks: Block[]) => batches.flatMap(({ name, field, kinds }, i) => {
  const requested = blocks.filter(isOfKinds(kinds))
  const items = requested.map(({ id, template_view_id, component_name }) => ({ component_id: id, template_view_id, component_name }))
  return requested.length || i === 0 ? { name, requested, params: { [field]: items } } : []
})

export const GOODS_PER_PAGE = 10
/**
 * The tab's own id travels as `goods_option_id`.
 */
export const tabParams = (tab: Pick<Tab, 'id' | 'assembly_id'>) => ({ goods_option_id: tab.id, assembly_id: tab.assembly_id })
