import { ref, watch } from 'vue'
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

export async function getUserCenter() {
  const reply = await call(api.userCenter)
  if (reply.ok) Object.assign(store, { userCenter: reply.data, hasUserCenter: true })
  return reply.ok
}

/** Requests end with the session that sent them, so the next shopper's start from the beginning. */
export const followSession = () => watch(() => store.userInfo.id, () => loadShell())

let shopNameRequests = 0
/** There is none yet, because the reply was lost. */
export const isShopNameMissing = ref(false)

/** Name and logo of the sharer's shop, or of the merchant's own. A late reply for an earlier sharer changes nothing. */
export async function getShopName(user_pid: Id) {
  const request = ++shopNameRequests
  isShopNameMissing.value = false
  const reply = await call(api.shopInfo, { user_pid })
  if (request !== shopNameRequests) return
  isShopNameMissing.value = !reply.ok && reply.reason === 'offline' && !store.title
  if (reply.ok && reply.data) Object.assign(store, { title: reply.data.shop_name, logo: reply.data.shop_logo })
}
