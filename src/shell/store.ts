import { reactive } from 'vue'
import { storage } from '@/kit/storage'
import type { Id } from './schema'
import { optional, parse, sameId } from './schema'
import { beginSession, endGuestVisit, endSession, leaveEarlierPage } from './session'
import { Tabbar, UserCenter, UserInfo } from './shop-api'

/** Province, city or district; districts have no children. */
export interface RegionNode { id: Id, name: string, children?: RegionNode[] }

/** What belongs to the signed-in shopper. */
const personal = () => ({
  hasLogin: false,
  userInfo: {} as Partial<UserInfo>,
  userCenter: parse(UserCenter, {}),
  /** False until `userCenter` has been read: its figures are unknown then, not 0. */
  hasUserCenter: false,
})

const initial = () => ({
  ...personal(),

  tabbar: parse(Tabbar, {}),
  /** Id of the highlighted entry. Each tab page copies its own id, one of the four below, here when it is shown. */
  tabCurrent: 0 as Id,
  indexCurrent: '' as Id,
  classifyCurrent: '' as Id,
  cartCurrent: '' as Id,
  userCurrent: '' as Id,
  showTabbar: false,
  /** 1 to 5; anything else counts as 1. */
  themeColor: 0,

  /** The technical-support line at the foot of long pages. */
  informationText: '',
  ts_image_type: 0,
  ts_support_type: 0,
  ts_image: '',
  tscanshow: false,

  /** The region tree, once a form has loaded it. */
  addressList: [] as RegionNode[],

  /** Name and logo of the sharer's shop. */
  title: '',
  logo: '',
  /** Shop id and user id of whoever shared the link that opened the app. */
  scene: { sid: '' as Id, pid: '' as Id },
  share_type: '',
  /** False once the server said that the shop is closed; the home page then stays blank until the app is started again. */
  isopen: true,
  /** The home page's advert was closed. It stays away until the app is started again, whoever signs in. */
  isAdvertClosed: false,
  /** The visit came from WeChat Channels. */
  isChannels: false,
})

/** Global state. Change the session only through the functions below, which keep storage in step. */
export const store = reactive(initial())

export const resetStore = () => Object.assign(store, initial())

// Requests read the token from storage, so it must be there before watchers see the new session.
function storeToken(token: string) {
  storage.set('token', token)
  storage.set('homeAuthKey', token)
}

/** Also for a shopper who signs in while another one is signed in. */
export function login(userInfo: UserInfo) {
  const wasGuest = !store.hasLogin
  const isAnother = !sameId(store.userInfo.id, userInfo.id)
  if (isAnother) logout()
  storage.set('userInfo', userInfo)
  storeToken(userInfo.token)
  store.userInfo = userInfo
  store.hasLogin = true
  if (isAnother) beginSession(userInfo.id)
  if (wasGuest) endGuestVisit()
  else if (isAnother) leaveEarlierPage()
}

/** The one way for a session to end: by choice, by expiry, or because someone else signs in. */
export function logout() {
  const { id } = store.userInfo
  Object.assign(store, personal())
  if (id !== undefined) endSession(id)
}

/** Updates the session and its stored copy. */
export function updateSession(fields: Partial<UserInfo>) {
  const userInfo = { ...store.userInfo, ...fields } as UserInfo
  storage.set('userInfo', userInfo)
  if (fields.token !== undefined) storeToken(fields.token)
  store.userInfo = userInfo
  store.hasLogin = true
}

/** At start-up: restores the stored session, and ends it if it has expired. */
export function restoreSession() {
  const userInfo = parse(optional(UserInfo), storage.get('userInfo'))
  if (!userInfo) return (['userInfo', 'token', 'homeAuthKey'] as const).forEach(storage.remove)
  login(userInfo)
  if (Math.floor(Date.now() / 1000) >= userInfo.expiration_time) logout()
}

/** When another tab of the browser signs in or out, this one must not go on as the earlier shopper, nor with an earlier token. */
export function followOtherTabs() {
  let isReloading = false
  addEventListener('storage', ({ key, newValue }) => {
    if (key === 'userInfo') {
      const { id } = JSON.parse(newValue ?? '{}') as Partial<UserInfo>
      isReloading = String(id) !== String(store.userInfo.id)
      if (isReloading) location.reload()
    }
    // Written last. The same shopper has signed in again, which may have ended the token of this tab.
    if (key === 'homeAuthKey' && newValue && !isReloading) {
      storage.readOtherTabs(['userInfo', 'token', 'homeAuthKey'])
      store.userInfo = storage.get('userInfo') ?? store.userInfo
    }
  })
}
