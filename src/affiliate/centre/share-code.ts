import { shopperInfo } from '@/common/api/session'
import { useLoad } from '@/common/composables/use-load'
import { toastRefusal } from '@/common/composables/use-request'
import { shareCode } from '@/common/poster/api'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { ParamsOf } from '@/shell/endpoint'
import { writeScene } from '@/shell/scene'
import { store } from '@/shell/store'

/** Returns a function that gives the page and scene of the shopper's share code. Without both ids the code would credit nobody, so there is none. */
export function useInviteTarget() {
  const sharer = useLoad(() => call(shopperInfo), { onRefused: toastRefusal(2000) })

  return () => {
    const known = [sharer.data, store.userInfo].find(one => one?.id && (one.shop_id ?? '') !== '')
    if (known) return { page: 'pages/index/index', scene: writeScene('shop', { shop_id: known.shop_id!, user_pid: known.id! }) }
    toast('用户信息加载失败，请重试')
    void sharer.load()
    return undefined
  }
}

/** The URL of the code's picture. Undefined after a failure, which has been toasted. */
export async function requestShareCode(target: ParamsOf<typeof shareCode>) {
  const endLoading = loading('正在生成分享码')
  const reply = await call(shareCode, target)
  endLoading()
  if (reply.ok) return reply.data
  toast(reply.msg, { ms: 2000 })
  return undefined
}
