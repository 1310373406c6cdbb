import { reactive } from 'vue'
import { storage } from '@/kit/storage'

/** The signed-in shopper, as the sign-in reply gives it. */
export interface UserInfo {
  id: number
  shop_id: number
  token: string
  /** End of the session, in whole seconds since the epoch. */
  expiration_time: number
  user_phone: string
  username: string
  avatar: string
  user_sex: number
  is_distributor: number
  factor_status: number
  shopDistributionStatus: number
  sum: number
}

/** Flags and balances that gate features all over the app. Absent fields: nobody is signed in, or the shop has no such feature. */
export interface UserCenter {
  baseInfo?: {
    user_money: string
    user_integral: number
    group_envelope: string
    total_group_envelope: string
    /** Seconds since the epoch; 0 = never edited. */
    edit_time: number
    edit_avatar_times: number
  }
  coupon?: number
  envelope?: number
  giftCard?: number
  favarate?: number
  history?: number
  message?: number
  user_level_avatar?: string
  component_distributor_name?: string
  distributor_name?: string
  self_delivery_person?: number
  points_mall?: number
  /** 1: the equity card is on sale. */
  card?: number
  two_one_user_type?: number
}

export interface TabbarEntry {
  id: number
  navigation_icon: string
  navigation_icon_activate: string
  navigation_name: string
  navigation_link: string
}
export interface TabbarStyle {
  /** 1 icon and label, 2 icon only, 3 label only. */
  footer_setting?: number
  bottom_background?: string
  /** 1 fixed label colours, 2 the two configured ones. */
  font_color?: number
  default_color?: string
  select_color?: string
}
export interface Tabbar { footer_setting: TabbarStyle, footer_navigation: TabbarEntry[] }

/** Province, city or district; districts have no children. */
export interface RegionNode { id: number, name: string, children?: RegionNode[] }

const initial = () => ({
  hasLogin: false,
  userInfo: {} as Partial<UserInfo>,
  userCenter: {} as UserCenter,

  tabbar: { footer_setting: {}, footer_navigation: [] } as Tabbar,
  /** The entry that is lit; the four below are the entries of the tab pages, which copy theirs here when they show. */
  tabCurrent: 0 as number | '',
  indexCurrent: '' as number | '',
  classifyCurrent: '' as number | '',
  cartCurrent: '' as number | '',
  userCurrent: '' as number | '',
  showTabbar: false,
  /** 1 to 5; anything else counts as 1. */
  themeColor: '' as number | string,

  /** The line of technical support under long pages. */
  informationText: '',
  ts_image_type: '' as number | string,
  ts_support_type: '' as number | string,
  ts_image: '',
  tscanshow: false,

  /** The region tree, once a form has loaded it. */
  addressList: [] as RegionNode[],

  /** Name and logo of the sharer's shop. */
  title: '',
  logo: '',
  /** Who shared the link that this visit came from: shop and user. */
  scene: { sid: '' as string | number, pid: '' as string | number },
  share_type: '',
  /** False once the server said that the shop is closed; the home page then stays blank until the app is started again. */
  isopen: true,
  /** The visit came from WeChat Channels. */
  isChannels: false,
})

/** What all pages share. Session fields are changed by the functions below only, since storage has to follow. */
export const store = reactive(initial())

export const resetStore = () => Object.assign(store, initial())

// Requests read the token from storage, so it must stand there before anybody hears of the new session.
function keepToken(token: string) {
  storage.set('token', token)
  storage.set('homeAuthKey', token)
}

export function login(userInfo: UserInfo) {
  storage.set('userInfo', userInfo)
  keepToken(userInfo.token)
  store.userInfo = userInfo
  store.hasLogin = true
}

export function logout() {
  for (const key of ['token', 'userInfo', 'homeAuthKey', 'propertyBool', 'invited_user_id', 'addressList'] as const) storage.remove(key)
  store.userInfo = {}
  store.hasLogin = false
}

/** Changes fields of the running session, and the stored copy with them. */
export function updateSession(fields: Partial<UserInfo>) {
  const userInfo = { ...store.userInfo, ...fields } as UserInfo
  storage.set('userInfo', userInfo)
  if (fields.token !== undefined) keepToken(fields.token)
  store.userInfo = userInfo
  store.hasLogin = true
}

/** At the start: a stored session is taken up again unless its time is over. */
export function restoreSession() {
  const userInfo = storage.get('userInfo')
  if (userInfo?.expiration_time && Math.floor(Date.now() / 1000) < userInfo.expiration_time) login(userInfo)
  else logout()
}
