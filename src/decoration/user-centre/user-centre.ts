import { computed, reactive, shallowRef, watch } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { onShow } from '@/kit/page'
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

/** The merchant's layout. It is loaded once, and again on each visit only while there is none. The shopper's figures are read on each visit. */
export function useUserCentreLayout(loadFigures: () => void) {
  let isRetry = false
  const request = useLoad(() => {
    // The figures, the tab bar and the theme have probably failed too.
    if (isRetry) {
      loadFigures()
      loadShell()
    }
    isRetry = true
    return call(userCentreLayout)
  }, { reloads: false })
  onShow(() => {
    if (request.state === 'failed' || request.isEmpty) void request.load()
    else loadFigures()
  })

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

/** The shopper's figures and order counts, read again when the shopper changes. */
export function useShopperFigures(isShown: () => boolean) {
  const record = shallowRef<UserCenter>()
  const orders = shallowRef<OrderNumber>()
  let session = 0

  function load() {
    const mine = session
    void call(userCenter).then((reply) => {
      if (!reply.ok || mine !== session) return
      record.value = reply.data.baseInfo === NO_BASE_INFO ? parse(UserCenter, {}) : reply.data
      storage.set('distributor_name', reply.data.distributor_name)
    })
    void call(orderNum).then((reply) => {
      if (mine !== session || (!reply.ok && reply.reason === 'offline')) return
      orders.value = reply.ok ? reply.data : parse(OrderNumber, {})
    })
  }

  // One shopper's balances must not stay on screen for the next one.
  watch(() => store.userInfo.id, () => {
    session++
    record.value = orders.value = undefined
    if (isShown()) load()
  })
  return reactive({ record, orders, load })
}
