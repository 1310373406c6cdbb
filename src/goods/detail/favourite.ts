/*
 * Keeps whether a goods is a favourite and switches it through the server. The flag picks the
 * request to send and flips only after an accepted reply, so a refusal leaves it as it was.
 */
import { ref } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { addFavourite, dropFavourite } from '@/common/api/goods'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { store } from '@/shell/store'
import type { GoodsDetail } from '../api'

/** The favourite toggle. A guest's tap is sent too: the server's refusal leads to sign-in. */
export function useFavourite() {
  // Starts as false whatever the goods; the caller sets the real state through the returned ref.
  const isCollected = ref(false)
  const { run } = useBusy()

  const collect = ({ goods_id, goods_sku }: GoodsDetail) => run(async () => {
    const user_id = store.userInfo.id
    const reply = isCollected.value
      ? await call(dropFavourite, { user_id, goods_id })
      : await call(addFavourite, { user_id, favorite_type: '1', target_id: goods_id, target_sku: goods_sku })
    if (!reply.ok) return toast(reply.msg, { ms: 2000 })
    isCollected.value = !isCollected.value
    toast(reply.msg, { kind: 'success' })
  })
  return { isCollected, collect }
}
