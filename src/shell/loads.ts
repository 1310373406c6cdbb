import { storage } from '@/kit/storage'
import { call } from './api'
import * as api from './shop-api'
import { store } from './store'

export { getTabbar, getThemeColor } from './tabbar'

export async function getInformationText() {
  const reply = await call(api.serviceInfo)
  if (!reply.ok || !reply.data) return
  const { ts_support, ts_image, ts_image_type, ts_support_type } = reply.data
  storage.set('informationText', ts_support)
  Object.assign(store, { informationText: ts_support, ts_image, ts_image_type, ts_support_type, tscanshow: true })
}

export async function getUserCenter() {
  const reply = await call(api.userCenter)
  if (reply.ok) store.userCenter = reply.data
  return reply.ok
}

/** Name and logo of the sharer's shop, or of the merchant's own. */
export async function getShopName(user_pid: string | number) {
  const reply = await call(api.shopInfo, { user_pid })
  if (reply.ok && reply.data) Object.assign(store, { title: reply.data.shop_name, logo: reply.data.shop_logo })
}
