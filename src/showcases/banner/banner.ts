import { sendBuriedPoint } from '@/common/api/beacon'
import { useLoad } from '@/common/composables/use-load'
import type { Load } from '@/common/composables/use-load'
import { mapReply } from '@/common/utils/map-reply'
import type { Page } from '@/kit/page'
import type { Reply } from '@/shell/api'
import type { GoodsSource } from '../sources'
import { clientOf, componentSource, deepestCategorySource } from '../sources'
import { bannerInfo, cubeActivity } from './api'

export interface BannerDetail {
  title?: string
  picture: string
  /** In rpx; otherwise the picture's own proportions count. */
  height?: number
  heading: string
  source: GoodsSource | undefined
}

function toBanner<Data>(reply: Reply<Data | undefined>, toDetail: (data: Data) => BannerDetail): Reply<BannerDetail | undefined> {
  return mapReply(reply, data => data && toDetail(data))
}

/** The page shows a banner or, with `frommagic`, a magic-cube activity. Both come down to two pictures and a source of goods. */
export function useBannerDetail(page: Page): Load<BannerDetail | undefined> {
  const via = clientOf(page)
  const { id, component_id, img_high, frommagic } = page.query

  if (Number(frommagic) === 1) {
    sendBuriedPoint('magic_cube', via)
    return useLoad(async () => toBanner(await via(cubeActivity, { id }), cube => ({
      picture: cube.goods_img,
      heading: cube.goods_icon,
      source: componentSource(cube.goods_type + 1, cube.goods_type_id),
    })), { reloads: false })
  }

  sendBuriedPoint('banner_image', via)
  return useLoad(async () => toBanner(await via(bannerInfo, { component_id, banner_image_id: id, page: 1, limit: 10 }), banner => ({
    title: banner.image_title,
    picture: banner.publicity_map || banner.image_path,
    // The block's own picture keeps the height that it has there. A link can't make it absurd.
    height: !banner.publicity_map && Number(img_high) > 0 && Number(img_high) <= 1000 ? 2 * Number(img_high) : undefined,
    heading: banner.publicity_map_icon,
    source: banner.goods_type === 1 ? componentSource(1, banner.goods_data) : deepestCategorySource(banner.goods_data),
  })), { reloads: false })
}
