import type { Component } from 'vue'
import Classtwo from './blocks/Classtwo.vue'
import GoodsOption from './blocks/GoodsOption.vue'
import SearchTemplate from './blocks/SearchTemplate.vue'
import SwiperStyle from './blocks/SwiperStyle.vue'

/**
 * Every block by its `component_name`, with the height in rpx that is reserved until it renders.
 * First-screen blocks are bundled with the page; others use `defineAsyncComponent(() => import(…))` and load near the viewport.
 * An unknown name renders nothing.
 */
export const blocks: Partial<Record<string, { view: Component, height: number }>> = {
  search_com: { view: SearchTemplate, height: 100 },
  exchange_picture_com: { view: SwiperStyle, height: 422 },
  icon_com: { view: Classtwo, height: 328 },
  goods_option: { view: GoodsOption, height: 1300 },
}
