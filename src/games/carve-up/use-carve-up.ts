/*
 * Holds the state of the coupon-splitting page and the actions behind its one main button. The
 * event is loaded on each visit, and once it is open the team is loaded too; `view`, `state` and
 * `button` are derived from both. Opening, joining and claiming ask for a login first, then write
 * to `found` or `coupon`, which moves the state on. `teamId` decides which team a load asks for,
 * so it has to be set before `found` is loaded.
 */
import { computed, ref, shallowRef } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import type { Load } from '@/common/composables/use-load'
import { useLoad } from '@/common/composables/use-load'
import { isRunning, useOpenEvent } from '@/common/composables/use-open-event'
import { toastRefusal } from '@/common/composables/use-request'
import { useSendOnce } from '@/common/composables/use-send-once'
import { requireLogin } from '@/common/utils/guards'
import { onShow, usePage } from '@/kit/page'
import { linkedId } from '@/shell/scene'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { store } from '@/shell/store'
import type { CarveUpTeam, ClaimedCoupon } from './api'
import { carveUpEvent, carveUpTeam, claimCoupon, joinTeam } from './api'
import { isMember, isNewTeam, viewTeam } from './team'

export function useCarveUp() {
  const page = usePage()
  let teamId: Id | undefined = linkedId(page.query.carve_up_coupon)

  // Wrapped in a record, because having no team is an answer too.
  const found: Load<{ team?: CarveUpTeam }> = useLoad<{ team?: CarveUpTeam }>(async () => {
    const reply = await call(carveUpTeam, { id: teamId })
    if (reply.ok) return { ...reply, data: { team: reply.data } }
    // With nothing loaded yet, a refusal becomes a successful answer without a team, so a link to
    // an unknown team ends at the start state. After that it is passed on as a refusal.
    if (reply.reason !== 'refused' || found.data) return reply
    toast(reply.msg)
    return { ok: true, data: { team: undefined }, msg: '' }
  }, { immediate: false, onRefused: toastRefusal() })
  const current = useOpenEvent(() => call(carveUpEvent), {
    closedText: '活动未开启',
    isOpen: isRunning,
    // Covers the first load only. Later visits reload the team in `onShow`, and without this
    // condition they could ask twice.
    onOpen: () => { if (!found.data) void found.load() },
    immediate: false,
    reloads: false,
  })
  onShow(() => {
    void current.load()
    if (found.data) void found.load()
  })

  const team = computed(() => found.data?.team)
  // The snapshot comes first, so a team is shown with the size and amount stored with it, even if
  // the current event differs.
  const event = computed(() => team.value?.event_snapshot ?? current.data)
  const view = computed(() => team.value && event.value && viewTeam(team.value, event.value, store.userInfo.id, store.scene.pid))
  const coupon = shallowRef<ClaimedCoupon>()
  const showsJoined = ref(false)

  const { busy, run } = useBusy()
  const signedIn = (task: () => Promise<void>) => async () => { if (await requireLogin(page)) await run(task) }

  /** Opens a team, or joins the one whose id is kept meanwhile. */
  const entering = useSendOnce<CarveUpTeam | undefined, Id>('carve-up-team', {
    onSuccess(entered, _, id) {
      // Id 0 means opening. An earlier team in the reply, say with status 2, ends here, before
      // `teamId`, `coupon` or `found` is touched.
      if (!id && entered && !isNewTeam(entered, store.userInfo.id)) return toast('开团失败，请稍后再试')
      toast(id ? '参团成功' : '开团成功')
      // 0 becomes undefined, so that later loads ask for the shopper's own team.
      teamId = id || undefined
      coupon.value = undefined
      if (!entered) return found.load()
      found.data = { team: entered }
      showsJoined.value = Boolean(id) && entered.status !== 1
    },
    // Finds out from the server whether the shopper got in: as a member when joining, as the
    // opener of an unfinished team when opening. A failed query proves neither, hence 'unknown'
    // and not 'not-done'.
    async check(id) {
      const reply = await call(carveUpTeam, { id: id || undefined })
      if (!reply.ok) return 'unknown'
      const hasEntered = reply.data && (id ? isMember : isNewTeam)(reply.data, store.userInfo.id)
      return hasEntered ? { data: reply.data } : 'not-done'
    },
  })
  const enter = async (id: Id) => void await entering.send(() => call(joinTeam, { id }), id)

  const openTeam = signedIn(() => enter(0))
  // The button offers this only in the invited state, which exists only with a team.
  const join = signedIn(() => enter(team.value!.id))
  const claim = signedIn(async () => {
    const reply = await call(claimCoupon)
    toast(reply.ok ? '领取成功' : reply.msg)
    if (reply.ok) coupon.value = reply.data
    if (reply.ok && !reply.data) await found.load()
  })
  function startOver() {
    // The id must go too, or the load would fetch the missed team again.
    teamId = found.data = undefined
    return found.load()
  }

  // A claimed coupon outranks the team's state, because `found` may still hold the team as it was
  // before the claim.
  const state = computed(() => coupon.value ? 'claimed' : view.value?.state ?? 'start')
  const button = computed(() => ({
    start: { label: '领取', act: openTeam },
    waiting: undefined,
    invited: { label: '立即参与瓜分礼包', act: join },
    missed: { label: '点击瓜分新礼包', act: startOver },
    complete: { label: '立即领取', act: claim },
    claimed: { label: '立即使用', act: () => page.switchTab('/pages/index/index') },
    over: undefined,
  })[state.value])

  /** Whichever request the page is waiting for. */
  const load = computed(() => current.data ? found : current)
  return { load, event, team, view, coupon, state, button, busy, showsJoined, openTeam }
}
