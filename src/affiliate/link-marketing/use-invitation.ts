/*
 * Reads the inviter and the sharer from the landing page's link and reports the inviter to the
 * server once the activity proves open. For a signed-in visitor both `onShow` and the timer load
 * the activity. They share `inviter`, which stays empty until the timer takes the link, so the
 * load at the first show binds nobody.
 */
import { useBusy } from '@/common/composables/use-busy'
import { useTimers } from '@/common/composables/use-timers'
import { openSignIn } from '@/common/utils/guards'
import { confirm } from '@/kit/dialog'
import { onShow, usePage } from '@/kit/page'
import type { Query } from '@/kit/route'
import { decode, parseQuery } from '@/kit/route'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { keepSharer } from '@/shell/sharer'
import { store } from '@/shell/store'
import { acceptInvitation } from './api'
import { isPromoter, useActivity } from './promoter'

const LINK_DELAY = 800

/** The inviter and the sharer, by key and in any order. A scene that can't be decoded names nobody. */
function readLink(query: Query): Query {
  const { scene } = query
  // A scene that already contains "=" is taken as decoded, since decoding it twice could spoil its
  // values.
  if (scene) return parseQuery(scene.includes('=') ? scene : decode(scene))
  return query.in ? query : {}
}

/** Loads the activity, and binds a signed-in visitor to the promoter whose link opened the page. */
export function useInvitation() {
  const page = usePage()
  const { run } = useBusy()
  let inviter = ''

  const bind = () => run(async () => {
    const reply = await call(acceptInvitation, { invited_user_id: inviter })
    // After a refusal the stored inviter stays.
    if (reply.ok) storage.remove('invited_user_id')
    else toast(reply.msg)
  })
  const activity = useActivity({ immediate: false, reloads: false, onOpen: () => inviter && bind() })

  function takeLink({ keep }: { keep: boolean }) {
    const link = readLink(page.query)
    inviter = link.in ?? ''
    keepSharer({ pid: link.u, sid: link.s }, { stored: Boolean(page.query.scene) })
    if (keep && inviter) storage.set('invited_user_id', inviter)
  }

  async function askToSignIn() {
    // Another page may cover this one by the time the delay ends, and the question must not appear
    // there.
    if (!page.isTop() || !await confirm({ text: '请先登录', confirmText: '登录' })) return
    takeLink({ keep: true })
    openSignIn(page)
  }

  onShow(() => {
    if (!store.hasLogin) return
    // On the first visit this runs before the link is taken, so a promoter is still bound once.
    // Later shows drop the inviter before loading.
    if (isPromoter(store.userCenter)) inviter = ''
    void activity.load()
  })

  useTimers().after(LINK_DELAY, () => {
    if (!store.hasLogin) return askToSignIn()
    // An inviter from a scene is not stored for a signed-in visitor, one from a plain link is.
    takeLink({ keep: !page.query.scene })
    return activity.load()
  })

  return { activity, askToSignIn }
}
