import { query } from '@/shell/endpoint'
import type { Id } from '@/shell/schema'
import { id, mapped, number, optional, text } from '@/shell/schema'
import type { ByLimit } from '../api'

export const BannerPictures = {
  /** The large picture. Without one, the banner's own `image_path` is used. */
  publicity_map: text,
  image_path: text,
  /** The heading above the goods. */
  publicity_map_icon: text,
}

const Banner = {
  ...BannerPictures,
  image_title: text,
  /** 1: `goods_data` is a goods group, otherwise a category path such as "12_34_0". */
  goods_type: number,
  goods_data: id,
}
export const bannerInfo = query<ByLimit & { component_id?: Id, banner_image_id?: Id }>('POST /api/v3/showBannerImageInfo')
  .returns(mapped({ componentBannerImage: optional(Banner) }, data => data.componentBannerImage))

/** Its `goods_type` counts from 0: one less than `componentGoods` takes. */
export const cubeActivity = query<{ id?: Id }>('GET /api/v2/shopRubikNewActivity')
  .returns(optional({ goods_img: text, goods_icon: text, goods_type: number, goods_type_id: id }))
