import { computed, reactive, watch } from 'vue'
import { useBackgroundLoad } from '@/common/composables/use-background-load'
import type { Load } from '@/common/composables/use-load'
import { useLoad } from '@/common/composables/use-load'
import { mapReply } from '@/common/utils/map-reply'
import { onShow, usePage } from '@/kit/page'
import { storage } from '@/kit/storage'
import { call } from '@/shell/api'
import { loadShell } from '@/shell/loads'
import { isRecord, parse } from '@/shell/schema'
import { NO_BASE_INFO, UserCenter, userCenter } from '@/shell/shop-api'
import { store } from '@/shell/store'
import type { Entry } from './api'
import { EquityCard, orderNum, OrderNumber, userCentreLayout } from './api'

const isEquityCard = (entry: Entry) => entry.component_name === 'vip_com'
const isRecommendation = (entry: Entry) => entry.component_name === 'person_recommended_com'
const isUnconfigured = ({ component_data: data }: Entry) => isRecord(data) && [data.recommendedComponents, data.recommendedComponentsStyle].some(Array.isArray)

/** The merchant's layout. It is loaded once, and again on each visit only while there is none. */
export function useUserCentreLayout() {
  let isRetry = false
  const request = useLoad(() => {
    // The tab bar and the theme have probably failed too.
    if (isRetry) loadShell()
    isRetry = true
    return call(userCentreLayout)
  }, { reloads: false })
  onShow(() => { if (request.state === 'failed' || request.isEmpty) void request.load() })

  const entries = computed(() => request.data ?? [])
  const card = computed(() => entries.value.findLast(isEquityCard))
  // The settings page offers the card only if this page does.
  watch(card, (entry) => { if (entry) storage.set('vip_com', entry) })

  return reactive({
    request,
    blocks: computed(() => {
      const dropsRecommendations = entries.value.filter(isRecommendation).some(isUnconfigured)
      return entries.value.filter(entry => !isEquityCard(entry) && !(dropsRecommendations && isRecommendation(entry)))
    }),
    /** The equity card's content, if it is shown. It is drawn on the profile block, wherever the layout lists it. */
    card: computed(() => parse(EquityCard, card.value?.component_data).VipComponentInfo.equity_entrance ? card.value!.component_data : undefined),
  })
}

/** The shopper's figures and order counts, read on each visit, and when the shopper changes. */
export function useShopperFigures(layout: Load<unknown>) {
  const page = usePage()
  const record = useBackgroundLoad(async () => {
    const reply = await call(userCenter)
    if (reply.ok) storage.set('distributor_name', reply.data.distributor_name)
    return mapReply(reply, data => data.baseInfo === NO_BASE_INFO ? parse(UserCenter, {}) : data)
  }, layout)
  const orders = useBackgroundLoad(async () => {
    const reply = await call(orderNum)
    return !reply.ok && reply.reason === 'refused' ? { ok: true, data: parse(OrderNumber, {}), msg: '' } : reply
  }, layout)

  function load() {
    void record.load()
    void orders.load()
  }
  onShow(load)
  // One shopper's balances must not stay on screen for the next one.
  watch(() => store.userInfo.id, () => {
    record.data = orders.data = undefined
    if (page.isShown()) load()
  })
  return { record, orders }
}
