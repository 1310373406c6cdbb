import type { Component } from 'vue'
import Classtwo from './blocks/Classtwo.vue'
import GoodsOption from './blocks/GoodsOption.vue'
import SearchTemplate from './blocks/SearchTemplate.vue'
import SwiperStyle from './blocks/SwiperStyle.vue'

/**
 * Every kind of block by its `component_name`, and the height in rpx that is kept free until it stands.
 * These fill the first screen and come with the page; others are `defineAsyncComponent(() => import(…))`, fetched when the shopper gets near.
 * A kind that is not here draws nothing.
 */
export const blocks: Partial<Record<string, { view: Component, room: number }>> = {
  search_com: { view: SearchTemplate, room: 100 },
  exchange_picture_com: { view: SwiperStyle, room: 422 },
  icon_com: { view: Classtwo, room: 328 },
  goods_option: { view: GoodsOption, room: 1300 },
}
