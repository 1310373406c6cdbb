/*
 * Holds what a points claim is made from and works out its price. The exchange record supplies the
 * first values; a chosen address or specification overrides them and has the freight looked up,
 * while a new price has the coupon applied again. `state` merges the progress of these requests
 * into one value for the page. `reload` asks again for what may have failed, in the order in which
 * the values depend on each other.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { useChosenAddress } from '@/checkout/chosen-address'
import { useCouponChoice } from '@/checkout/coupon-choice'
import { useRealNames } from '@/checkout/real-names'
import { checkSession } from '@/common/api/session'
import { useLoad } from '@/common/composables/use-load'
import type { RequestState } from '@/common/composables/use-request'
import { latestOnly } from '@/common/utils/latest-only'
import type { Amount } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import { regionIds } from '@/common/utils/regions'
import { callWithTimeout } from '@/common/utils/timeout'
import { identityNeeded } from '@/goods/api'
import type { ChosenSpec } from '@/goods/SpecificationPopup.vue'
import { onShow } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { claimInfo, goodsFreight } from './api'

/** The state of the claim form for one exchange record. */
export function useClaim(id: Id) {
  let isFirstLoad = true
  const info = useLoad(async () => {
    // Cleared before the check is awaited, so a load that starts meanwhile doesn't check again.
    if (isFirstLoad) {
      isFirstLoad = false
      await checkSession()
    }
    return call(claimInfo, { id, buy_num: 1 })
  })
  // Affects only this form: `info` keeps the record, and a reload doesn't bring the goods back.
  const isRemoved = ref(false)
  const goods = computed(() => isRemoved.value ? undefined : info.data)

  const delivery = useChosenAddress(() => info.data && { specSku: info.data.spec_sku, goodsNum: 1 })
  // One that an earlier page left behind gives way to the default one.
  watch(() => info.data, (data) => { if (data?.user_address) delivery.chosen = undefined }, { once: true })
  const address = computed(() => {
    // An address without `area_path` counts as none, as the freight is looked up by the region ids
    // taken from it.
    const address = delivery.chosen ?? info.data?.user_address
    return address?.area_path ? address : undefined
  })

  const chosen = shallowRef<ChosenSpec>()
  /** Undefined until there is one. Goods without specifications have the empty key once it is confirmed. */
  const spec = computed(() => {
    // Tests the choice and not its key, which may be empty. The names 红 and 大 give 红.大.
    if (chosen.value) return { key: chosen.value.spec_sku, name: chosen.value.names.join('.') || '默认规格' }
    return info.data?.spec_sku && info.data.spec_total_price !== '' ? { key: info.data.spec_sku, name: info.data.spec_sku_name } : undefined
  })
  const totalPrice = computed(() => goods.value && (chosen.value ?? { price: goods.value.spec_total_price }).price)

  const newFreight = ref<Amount>()
  const freight = computed(() => goods.value ? newFreight.value ?? goods.value.freight : 0)
  const freightState = ref<'loading' | 'ended' | 'failed'>('ended')
  const freightRound = latestOnly()
  async function loadFreight() {
    // Taken before the early returns, so that a reply still on its way is dropped even if no new
    // request follows. The dropped call leaves `freightState` alone, hence the reset below.
    const isNewest = freightRound()
    freightState.value = 'ended'
    if (!goods.value || !address.value || !spec.value) return
    // Compares by reference: without a choice, `address` hands out the record's own object.
    if (address.value === info.data?.user_address && !chosen.value) {
      // The record has the freight of its own address and specification.
      newFreight.value = undefined
      return
    }
    freightState.value = 'loading'
    const reply = await callWithTimeout(goodsFreight, { ...regionIds(address.value.area_path), goods_id: goods.value.goods_id, spec_sku: spec.value.key, buy_num: 1 })
    if (!isNewest()) return
    // A refusal is an answer, so only a missing one counts as failed and is retried by `reload`.
    freightState.value = reply.ok || reply.reason === 'refused' ? 'ended' : 'failed'
    if (reply.ok) newFreight.value = reply.data.freightMoney
    else toast(reply.msg)
  }
  watch([address, spec], loadFreight)

  const sheets = reactive({ coupons: false, identity: false })
  const choice = useCouponChoice(() => ({ goods_money: totalPrice.value || 0, goods_ids: [info.data!.goods_id] }), { onRefused: () => { sheets.coupons = false } })
  // The discount can depend on the price, so it is worked out again for a new one. Removed goods
  // drop the coupon.
  watch([() => goods.value?.goods_id, totalPrice], () => goods.value ? choice.reload() : choice.noUse())

  const realNames = useRealNames()
  const addressType = computed(() => identityNeeded(goods.value?.trade_type_id))

  /** Of all that the order is made from. `failed`: no answer came, so what is on screen may be out of date. */
  const state = computed(() => {
    const states: RequestState[] = [info.error ? 'ended' : info.state, delivery.state, freightState.value, addressType.value ? realNames.state : 'ended', choice.hasFailed ? 'failed' : 'ended']
    // `loading` wins over `failed`: ended, failed, loading gives `loading`.
    return states.find(state => state === 'loading') ?? (states.every(state => state === 'ended') ? 'ended' : 'failed')
  })
  async function reload() {
    await Promise.all([info.load(), delivery.refresh(), realNames.list.refresh()])
    // Checked only now, because the new record or address may already have started a freight
    // request through the watcher.
    if (freightState.value === 'failed') await loadFreight()
    if (choice.hasFailed) await choice.radioChange(choice.coupon)
  }

  onShow(() => {
    void delivery.refresh()
    void realNames.list.refresh()
  })

  return reactive({
    info,
    /** Undefined before the record is there, and once undeliverable goods have been removed. */
    goods,
    address,
    isDefault: computed(() => !delivery.chosen && Boolean(info.data?.user_address)),
    state,
    reload,
    addressType,
    spec,
    totalPrice,
    freight,
    choice,
    realNames,
    sheets,
    remark: '',
    /** In cents. A coupon can make it negative. */
    due: computed(() => cents(totalPrice.value) + cents(freight.value) - choice.coupon.money),
    getSpecPrice(spec: ChosenSpec) { chosen.value = spec },
    delGoods() { isRemoved.value = true },
  })
}
export type Claim = ReturnType<typeof useClaim>
