import { get, post } from './endpoint'
import type { Tabbar, UserCenter } from './store'

/** What the shell asks the shop for at every show, signed in or not. */

export interface ServiceInfo {
  ts_support: string
  /** 2: `ts_image` is drawn, else the app's own image. */
  ts_image_type: number
  /** 2: `ts_support` is shown, else the app's own line. */
  ts_support_type: number
  ts_image: string
  qq: string
  service_phone: string
  wx_qr_code: string
}
export interface ShopInfo { shop_name: string, shop_logo: string }

export const serviceInfo = post<ServiceInfo>('api/shopInfo/service')
export const userCenter = get<UserCenter>('/api/v2/userCenter')
export const shopInfo = get<ShopInfo, { user_pid: string | number }>('api/ShopInfo/info')
export const footerSetting = get<Tabbar>('/api/v2/showFooterSetting')
export const themeColor = get<{ theme_color: number | string } | null>('/api/v2/showThemeColor')

/** Visitors who came by a promotion or by a sharer; the answers are not used. */
export const createCpsTourist = post<unknown, { tx_cps_id: string, code: string }>('/api/createCpsTourist')
export const createTourist = post<unknown, { user_id: string, code: string }>('/api/createTourist')

/** The pages whose visits the merchant's statistics count, by the names that the server knows. */
export type PageKind
  = | 'index' | 'goods_detail' | 'brand_com' | 'banner_image' | 'magic_cube' | 'floor_com' | 'flash_sala' | 'icon_com'
    | 'overseas_direct_mail' | 'explosive' | 'subsidy' | 'cutting' | 'custom_brand' | 'group' | 'welfare_month' | 'index_sign' | 'beauty_gift'
export const buriedPoint = get<unknown, { type: PageKind, platform: 3 }>('/api/v2/BuriedPoint')
