/*
 * Maps the `component_name` of a layout row to the height to reserve, the extra props and the
 * component that draws it. `blockKinds` is fixed and says how a block's code is obtained, while
 * `blockViews` holds the components that are ready and starts with the bundled ones. `loadBlock`
 * adds to it, and since the map is reactive, whatever rendered from it is updated when a component
 * arrives.
 */
import type { Component } from 'vue'
import { shallowReactive } from 'vue'
import type { LayoutRow } from './api'
import ActivityStrip from './blocks/ActivityStrip.vue'
import ClassCation from './blocks/ClassCation.vue'
import Classtwo from './blocks/Classtwo.vue'
import Everyday from './blocks/Everyday.vue'
import GoodsOption from './blocks/GoodsOption.vue'
import Notice from './blocks/Notice.vue'
import RichHeadCom from './blocks/RichHeadCom.vue'
import SearchTemplate from './blocks/SearchTemplate.vue'
import Snapup from './blocks/Snapup.vue'
import { stripKinds } from './blocks/strip-kinds'
import SwiperStyle from './blocks/SwiperStyle.vue'

/**
 * A kind without `load` needs its own entry in `blockViews`, because `loadBlock` reports success
 * for it without adding anything.
 */
interface BlockKind {
  /** Absent for the blocks that are usually on the first screens: they are bundled with the page. */
  load?: () => Promise<{ default: Component }>
  /** An estimate in rpx, reserved until the block renders. */
  height: number
  /** What the block needs besides its content. */
  props?: (block: LayoutRow) => object
}

/**
 * For components that serve several block names and have to be told which one they draw.
 */
const ofKind = (block: LayoutRow) => ({ kind: block.component_name })
/**
 * Shared by eight names. It has no `load`, so each of these names must also be a key of
 * `stripKinds`, from which their `blockViews` entries are made.
 */
const strip: BlockKind = { height: 480, props: ofKind }
/**
 * Height 0 reserves no room in the page's flow. Both names import the same module, but each gets
 * its own entry in `blockViews`.
 */
const ball: BlockKind = { load: () => import('./blocks/HoverBall.vue'), height: 0, props: ofKind }

/** Every block of the home page and the micro pages, by its `component_name`. An unknown name renders nothing. */
export const blockKinds: Partial<Record<string, BlockKind>> = {
  search_com: { height: 100 },
  exchange_picture_com: { height: 400 },
  icon_com: { height: 328 },
  category_nav_com: { height: 80 },
  notice_com: { height: 80 },
  rich_head_com: { height: 50 },
  snap_up_com: { height: 440 },
  magic_cube_com: { height: 450 },
  goods_option: { height: 1300 },
  title_com: { load: () => import('./blocks/V3Title.vue'), height: 100 },
  space_between_com: { load: () => import('./blocks/SpaceBetween.vue'), height: 40 },
  dividing_line_com: { load: () => import('./blocks/DividingLine.vue'), height: 40 },
  rich_text_com: { load: () => import('./blocks/RichTextBlock.vue'), height: 300 },
  img_map_area: { load: () => import('./blocks/ImageHotspots.vue'), height: 400 },
  active_rubiks_cube: { load: () => import('./blocks/ActiveRubiksCube.vue'), height: 520 },
  graph_com: { load: () => import('./blocks/MonoGraph.vue'), height: 360 },
  imgtxt_com: { load: () => import('./blocks/ImageText.vue'), height: 480 },
  video_com: { load: () => import('./blocks/VideoBlock.vue'), height: 420 },
  live_com: { load: () => import('./blocks/Videoset.vue'), height: 600 },
  articles: { load: () => import('./blocks/Articles.vue'), height: 480 },
  brand_com: { load: () => import('./blocks/BrandTemplate.vue'), height: 300 },
  coupon_com: { load: () => import('./blocks/CouponTemplate.vue'), height: 260 },
  floor_com: { load: () => import('./blocks/Category.vue'), height: 600, props: block => ({ component_id: block.id }) },
  group_work: strip,
  haggle_com: strip,
  group_rebate_com: strip,
  goods_presale_com: strip,
  shop_procurement: strip,
  newuser_com: strip,
  today_reco_com: strip,
  point_mall: strip,
  float_btn: { load: () => import('./blocks/FloatButton.vue'), height: 0 },
  customer_server_com: ball,
  videohp_com: ball,
}

/** The components whose code is at hand. */
export const blockViews = shallowReactive(new Map<string, Component>(Object.entries({
  search_com: SearchTemplate,
  exchange_picture_com: SwiperStyle,
  icon_com: Classtwo,
  category_nav_com: ClassCation,
  notice_com: Notice,
  rich_head_com: RichHeadCom,
  snap_up_com: Snapup,
  magic_cube_com: Everyday,
  goods_option: GoodsOption,
  ...Object.fromEntries(Object.keys(stripKinds).map(name => [name, ActivityStrip])),
})))

/** Fetches a block's code into `blockViews`. False if that failed. */
export async function loadBlock(name: string) {
  // An unknown name has no `load` and gives true as well, so true doesn't promise that
  // `blockViews` has the name.
  const load = blockKinds[name]?.load
  try {
    // The entry is set only after the import has succeeded. A failure leaves the map as it was,
    // and a later call runs `load` again. Two calls at the same time do no harm: both receive the
    // same module.
    if (load && !blockViews.has(name)) blockViews.set(name, (await load()).default)
    return true
  }
  catch { return false }
}
