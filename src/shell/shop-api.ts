import { mutation, query } from './endpoint'
import type { Id, Infer } from './schema'
import { amount, flag, id, list, number, optional, parse, required, strictNumber, text } from './schema'

/** The signed-in shopper: the reply of every way to sign in. */
export const UserInfo = {
  id,
  shop_id: id,
  token: required(text),
  /** End of the session, in seconds since the epoch. */
  expiration_time: number,
  user_phone: text,
  username: text,
  avatar: text,
  user_sex: number,
  /** 1: a distributor. */
  is_distributor: optional(number),
  /** The condition for earning commission, 0 to 3; with 3 it is an order total of `sum`. */
  factor_status: optional(number),
  sum: amount,
  /** 0: the shop has no distribution programme. */
  shopDistributionStatus: optional(number),
}
export type UserInfo = Infer<typeof UserInfo>

const BaseInfo = {
  user_money: amount,
  user_integral: number,
  group_envelope: amount,
  total_group_envelope: amount,
  /** When the shop name was last changed, in seconds; 0: never. */
  edit_time: number,
  edit_avatar_times: number,
}
/** The `baseInfo` of a record that came without one. */
export const NO_BASE_INFO = Object.freeze(parse(BaseInfo, {}))

/** Counts, balances and switches that features all over the app read. Empty for a guest. */
export const UserCenter = {
  baseInfo: optional(BaseInfo, NO_BASE_INFO),
  coupon: number,
  envelope: number,
  giftCard: number,
  favarate: number,
  history: number,
  message: number,
  user_level_avatar: text,
  component_distributor_name: text,
  distributor_name: text,
  /** 1: a store clerk. */
  self_delivery_person: strictNumber,
  /** 0: the points mall is closed. */
  points_mall: optional(number, 1),
  /** The equity card is on sale. */
  card: flag,
  two_one_user_type: optional(number),
}
export type UserCenter = Infer<typeof UserCenter>
export const userCenter = query('GET /api/v2/userCenter').returns(UserCenter)

export const serviceInfo = query('POST api/shopInfo/service', { ignoreCode: true }).returns(optional({
  /** 2: `ts_image` replaces the app's own image. */
  ts_image_type: number,
  ts_image: text,
  /** 2: `ts_support` replaces the app's own line. */
  ts_support_type: number,
  ts_support: text,
  qq: text,
  service_phone: text,
  wx_qr_code: text,
}))
export const shopInfo = query<{ user_pid: Id }>('GET api/ShopInfo/info').returns(optional({ shop_name: text, shop_logo: text }))

const TabbarEntry = { id, navigation_icon: text, navigation_icon_activate: text, navigation_name: text, navigation_link: text }
export type TabbarEntry = Infer<typeof TabbarEntry>
export const Tabbar = {
  footer_setting: {
    /** 1 icon and label, 2 icon only, 3 label only. */
    footer_setting: number,
    bottom_background: text,
    /** 1 fixed label colours, 2 the two below. */
    font_color: number,
    default_color: text,
    select_color: text,
  },
  footer_navigation: list(TabbarEntry),
}
export type Tabbar = Infer<typeof Tabbar>
export const footerSetting = query('GET /api/v2/showFooterSetting').returns(Tabbar)
export const themeColor = query('GET /api/v2/showThemeColor').returns({ theme_color: optional(number, 1) })

/** Register a visitor who came through a promotion or a sharer's link. */
export const createCpsTourist = mutation<{ tx_cps_id: string, code: string }>('POST /api/createCpsTourist', { affects: 'nothing' })
export const createTourist = mutation<{ user_id: string, code: string }>('POST /api/createTourist', { affects: 'nothing' })

/** The server's names for the pages whose views it counts. */
export type PageKind
  = | 'index' | 'goods_detail' | 'brand_com' | 'banner_image' | 'magic_cube' | 'floor_com' | 'flash_sala' | 'icon_com'
    | 'overseas_direct_mail' | 'explosive' | 'subsidy' | 'cutting' | 'custom_brand' | 'group' | 'welfare_month' | 'index_sign' | 'beauty_gift'
export const buriedPoint = mutation<{ type: PageKind, platform: 3 }>('GET /api/v2/BuriedPoint', { affects: 'nothing' })
