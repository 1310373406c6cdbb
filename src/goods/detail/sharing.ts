import { ref, shallowRef } from 'vue'
import { shopperInfo } from '@/common/api/session'
import type { Query } from '@/kit/route'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { share } from '@/shell/share'
import { store } from '@/shell/store'
import type { GoodsDetail } from '../api'
import { shareTask } from '../api'

/** Sharing the goods page, as a link or as a poster. */
export function useSharing({ goods_id, spec_sku, isGroupRebate, promotion_id, isPreSale }: Query) {
  const showsSheet = ref(false)
  const showsPoster = ref(false)
  /** The shopper's ids for share links and codes. */
  const sharer = shallowRef<{ id: Id, shop_id: Id }>()

  async function loadSharer() {
    const reply = await call(shopperInfo)
    if (reply.ok) sharer.value = reply.data
    else toast(reply.msg, { ms: 2000 })
  }
  if (store.hasLogin) void loadSharer()

  function sharePoster() {
    showsSheet.value = false
    showsPoster.value = true
  }

  async function shareWithFriend({ goods_name }: GoodsDetail) {
    showsSheet.value = false
    const isShared = await share({
      title: goods_name,
      text: `【${store.title}】|  ${goods_name}`,
      path: '/pages_user/goods_detail/goods_detail',
      query: { goods_id, spec_sku, isGroupRebate, promotion_id, isPreSale, u_id: store.userInfo.id, s_id: sharer.value?.shop_id },
    })
    // For a guest, the server's "signed out" reply would leave the page.
    if (isShared && store.hasLogin) void call(shareTask)
  }

  return { showsSheet, showsPoster, sharer, sharePoster, shareWithFriend }
}
