import type { Call } from '@/shell/api'
import { call } from '@/shell/api'
import { get } from '@/shell/endpoint'

/** The pages whose visits the merchant's statistics count, by the names that the server knows. */
export type PageKind
  = | 'index' | 'goods_detail' | 'brand_com' | 'banner_image' | 'magic_cube' | 'floor_com' | 'flash_sala' | 'icon_com'
    | 'overseas_direct_mail' | 'explosive' | 'subsidy' | 'cutting' | 'custom_brand' | 'group' | 'welfare_month' | 'index_sign' | 'beauty_gift'

export const buriedPoint = get<unknown, { type: PageKind, platform: 3 }>('/api/v2/BuriedPoint')

/** Reports one visit. Nobody waits for the answer; micro pages pass their own client. */
export function sendBuriedPoint(type: PageKind, via: Call = call) {
  void via(buriedPoint, { type, platform: 3 })
}
