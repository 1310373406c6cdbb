/*
 * Holds the state and actions of the bargain page for both the owner and a visitor. The query
 * decides which request loads the progress, and the bargain, goods, invitation and buttons are all
 * computed from that reply. Starting and helping share one path: login, a send that is not
 * repeated blindly, then a reload that updates everything computed.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { useLoad } from '@/common/composables/use-load'
import { useSendOnce } from '@/common/composables/use-send-once'
import { requireLogin } from '@/common/utils/guards'
import type { ChosenSpec, SpecificationRequest } from '@/goods/SpecificationPopup.vue'
import { onShow, usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import { copyShareLink } from '@/shell/share'
import { sharerIds } from '@/shell/sharer'
import type { CutResult, HaggleProgress } from './api'
import { helpHaggle, shareHaggleGoods, showHaggleGoods, sponsorHaggle } from './api'
import type { PageAction } from './bargain'
import { buyBargain, ownerButtons, visitorButtons } from './bargain'

/** One bargain: the shopper's own (by goods and event), or one that was shared (by its id). */
export function useBargain() {
  const page = usePage()
  const { goods_id = '', haggle_id = '', haggle_activity_id } = page.query
  // The mere presence of the id makes the page a shared one, even if its owner opens it.
  const isShared = haggle_activity_id !== undefined

  const request = () => isShared ? call(shareHaggleGoods, { haggle_activity_id }) : call(showHaggleGoods, { haggle_id, goods_id })
  // Loading is left to onShow, which also refreshes the progress when the shopper comes back from
  // another page.
  const progress = useLoad(request, { immediate: false })
  onShow(progress.load)

  // An owner who has ordered may start again.
  const bargainIn = (found?: HaggleProgress) => isShared || !found?.haggleActivity?.order_id ? found?.haggleActivity : undefined
  const bargain = computed(() => bargainIn(progress.data))
  const chosenSku = ref<string>()
  const variantOf = (sku?: string) => progress.data?.haggleGoodsInfo.find(row => row.spec_sku === sku)
  // The specification of a bargain under way wins over a chosen one; without either, or if the row
  // is not found, the first row is shown.
  const goods = computed(() => variantOf(bargain.value?.spec_sku ?? chosenSku.value) ?? progress.data?.haggleGoodsInfo[0])
  const invitation = computed(() => bargain.value && goods.value && {
    title: goods.value.goods_name,
    query: { haggle_activity_id: bargain.value.id, ...sharerIds('u_id') },
  })
  // Empty until goods are known, which is what lets the start and buy actions use goods.value
  // without a check.
  const buttons = computed(() => {
    if (!progress.data || !goods.value) return []
    return isShared ? visitorButtons(progress.data) : ownerButtons(progress.data.haggle, bargain.value)
  })

  const { busy, run } = useBusy()
  const signedIn = (task: () => unknown) => run(async () => { if (await requireLogin(page, '砍价之前需要登录')) await task() })

  const choosing = ref<SpecificationRequest>()
  // A request that is already open is kept and not replaced.
  const openSpec = () => signedIn(() => choosing.value ??= { for: 'choice', goods_id, spec_sku_name: goods.value?.spec_sku_name })
  function takeSpec({ spec_sku }: ChosenSpec) {
    if (variantOf(spec_sku)) chosenSku.value = spec_sku
    else toast('该规格不参与砍价')
  }

  const result = shallowRef<CutResult>()
  // The key tells bargains apart: "bargain:12" for a shared one, "bargain:3:45" for the shopper's
  // own event 3 and goods 45.
  const cutting = useSendOnce<CutResult | undefined>(`bargain:${haggle_activity_id ?? `${haggle_id}:${goods_id}`}`, {
    action: '砍价',
    onSuccess(cut) {
      result.value = cut
      return progress.load()
    },
    // Finds out whether a cut whose reply was lost took effect: a visitor's by their own record,
    // an owner's by a bargain not yet ordered. A failed request proves neither, hence "unknown".
    // Success carries no CutResult, which is why the type allows undefined.
    async check() {
      const reply = await request()
      if (!reply.ok) return 'unknown'
      return (isShared ? reply.data.userHaggleRecord : bargainIn(reply.data)) ? { data: undefined } : 'not-done'
    },
  })
  const cut = (request: () => Promise<Reply<CutResult | undefined>>) => signedIn(() => cutting.send(request))

  async function invite() {
    // There may be no bargain loaded yet, so this tries once more, and copies nothing if there is
    // still none.
    if (!invitation.value) await progress.load()
    if (invitation.value) await copyShareLink(invitation.value)
  }

  const actions: Record<PageAction, () => unknown> = {
    start: () => cut(() => call(sponsorHaggle, { goods_id, spec_sku: goods.value!.spec_sku })),
    help: () => cut(() => call(helpHaggle, { haggle_activity_id: haggle_activity_id! })),
    invite,
    // The later fields must follow the spread, as they replace those of the goods row. The buy
    // button is only offered with a bargain, so its value is there.
    buy: () => buyBargain(page, { ...goods.value!, goods_id, spec_sku: bargain.value!.spec_sku }),
    others: () => page.navigateTo('/pages_cart/haggle_page/haggle_page'),
  }

  return reactive({ isShared, progress, bargain, goods, invitation, buttons, actions, busy, choosing, openSpec, takeSpec, result })
}
