/*
 * Loads the goods of a page and derives the activity and offer to present. Each show triggers a
 * load; an accepted goods goes to `onLoaded` and then into `detail`, from which `kind` and `offer`
 * are computed. A refusal keeps the server's text and leaves the page.
 */
import { computed, ref, shallowRef } from 'vue'
import { leaveWithToast } from '@/common/utils/guards'
import { useLoad } from '@/common/composables/use-load'
import { onShow, usePage } from '@/kit/page'
import type { Query } from '@/kit/route'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { DetailHeaderFooter, GoodsDetail } from '../api'
import { headerAndFooter } from '../api'
import { loadGoods } from '../terms'
import { kindOf, offers } from './offers'

/** The goods that the query names, reloaded at each show, and its current offer. */
export function useGoods(query: Query, onLoaded: (goods: GoodsDetail) => void) {
  const page = usePage()
  const headerFooter = shallowRef<DetailHeaderFooter | null>()
  /** The server's text if it refuses the goods. */
  const refusal = ref('')

  const detail = useLoad(async (): Promise<Reply<GoodsDetail>> => {
    const reply = await loadGoods(query.goods_id ?? '', query)
    if (!reply.ok) return reply
    // Runs before the reply is returned to `useLoad`, so the callback must use its argument and
    // not `goods`.
    onLoaded(reply.data)
    // Not awaited: the goods needn't wait for these texts, and a failed reply keeps the earlier
    // ones.
    void call(headerAndFooter).then((texts) => { if (texts.ok) headerFooter.value = texts.data ?? null })
    return reply
  }, {
    immediate: false,
    onRefused({ msg }) {
      refusal.value = msg
      void leaveWithToast(page, msg, { delay: 500 })
    },
  })
  onShow(detail.load)

  // Stays "default" until a goods is there, so `offer` is never undefined.
  const kind = computed(() => detail.data ? kindOf(detail.data, Boolean(query.isNewUser)) : 'default')
  return { detail, goods: computed(() => detail.data), refusal, headerFooter, kind, offer: computed(() => offers[kind.value]) }
}
