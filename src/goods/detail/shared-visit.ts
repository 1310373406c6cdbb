import type { Query } from '@/kit/route'
import { call } from '@/shell/api'
import { getShopName } from '@/shell/loads'
import { isUserId, readSharer } from '@/shell/scene'
import { keepSharer } from '@/shell/sharer'
import { store } from '@/shell/store'
import type { GoodsDetail } from '../api'
import { shareReceiveCoupon } from '../coupons/api'

/** For a visit from a share link or code: stores the sharer, and rewards them if the goods offers that. */
export function useSharedVisit(query: Query) {
  const isShared = 'scene' in query || 'u_id' in query
  keepSharer(readSharer(query))
  void getShopName(store.scene.pid)

  return {
    reward({ goods_id, shareCoupon }: GoodsDetail) {
      if (isShared && shareCoupon && isUserId(String(store.scene.pid))) void call(shareReceiveCoupon, { goods_id, user_id: store.scene.pid })
    },
  }
}
