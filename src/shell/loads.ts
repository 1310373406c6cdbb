import { watch } from 'vue'
import { storage } from '@/kit/storage'
import { call } from './api'
import type { Id } from './schema'
import * as api from './shop-api'
import { store } from './store'
import { getTabbar, getThemeColor } from './tabbar'

/** What all pages share. Requested each time the app comes to the front, and when the shopper retries after a failure. */
export function loadShell(sharer: Id = store.scene.pid) {
  void getInformationText()
  void getUserCenter()
  void getShopName(sharer)
  void getTabbar()
  void getThemeColor()
}

async function getInformationText() {
  const reply = await call(api.serviceInfo)
  if (!reply.ok || !reply.data) return
  const { ts_support, ts_image, ts_image_type, ts_support_type } = reply.data
  storage.set('informationText', ts_support)
  Object.assign(store, { informationText: ts_support, ts_image, ts_image_type, ts_support_type, tscanshow: true })
}

let knowsUser = false

export async function getUserCenter() {
  const reply = await call(api.userCenter)
  if (reply.ok) store.userCenter = reply.data
  knowsUser ||= reply.ok
  return reply.ok
}

/** Reloads the user-centre record on sign-in and sign-out. */
export const followSession = () => watch(() => store.hasLogin, (hasLogin) => {
  if (knowsUser) void getUserCenter()
  // The app started with a session that the server had ended, so name, theme and tab bar may have been refused too.
  else if (!hasLogin) loadShell()
})

/** Name and logo of the sharer's shop, or of the merchant's own. */
export async function getShopName(user_pid: Id) {
  const reply = await call(api.shopInfo, { user_pid })
  if (reply.ok && reply.data) Object.assign(store, { title: reply.data.shop_name, logo: reply.data.shop_logo })
}
