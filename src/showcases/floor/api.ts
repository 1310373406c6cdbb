import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { flag, id, list, number, optional, required, text } from '@/shell/schema'
import { ListedGoods } from '../api'

const FloorSetting = {
  title: text,
  background_color: text,
  /** The colour of the two text headings. */
  words_color: text,
  detail_image_path: text,
  /** The carousel is shown. */
  goods_switch: flag,

  /** The strip is shown. */
  recommend_switch: flag,
  /** Its heading: 1 the title, 2 the image. */
  recommend_type: number,
  recommend_title: text,
  recommend_image: text,
  /** Its goods group. */
  floor_goods_data: id,

  /** The grid's heading: 1 the title, 2 the image. */
  floor_type: number,
  floor_title: text,
  floor_image: text,
  /** 1: `goods_data` is a goods group, otherwise a category path. */
  goods_type: number,
  goods_data: id,
}
export type FloorSetting = Infer<typeof FloorSetting>

export const floorInfo = query<{ floor_image_id?: Id, component_id?: Id }>('POST /api/v3/showFloorInfo')
  .returns(optional({ floorSetting: required(FloorSetting), floorBanner: list(ListedGoods) }))
