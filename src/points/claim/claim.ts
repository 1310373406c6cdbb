import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { useChosenAddress } from '@/checkout/chosen-address'
import { useCouponChoice } from '@/checkout/coupon-choice'
import { useRealNames } from '@/checkout/real-names'
import { checkSession } from '@/common/api/session'
import { useLoad } from '@/common/composables/use-load'
import { latestOnly } from '@/common/utils/latest-only'
import type { Amount } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import { regionIds } from '@/common/utils/regions'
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
    if (isFirstLoad) {
      isFirstLoad = false
      await checkSession()
    }
    return call(claimInfo, { id, buy_num: 1 })
  })
  const isRemoved = ref(false)
  const goods = computed(() => isRemoved.value ? undefined : info.data)

  const delivery = useChosenAddress(() => info.data && { specSku: info.data.spec_sku, goodsNum: 1 })
  // One that an earlier page left behind gives way to the default one.
  watch(() => info.data, (data) => { if (data?.user_address) delivery.chosen = undefined }, { once: true })
  const address = computed(() => {
    const address = delivery.chosen ?? info.data?.user_address
    return address?.area_path ? address : undefined
  })

  const chosen = shallowRef<ChosenSpec>()
  /** Undefined until there is one. Goods without specifications have the empty key once it is confirmed. */
  const spec = computed(() => {
    if (chosen.value) return { key: chosen.value.spec_sku, name: chosen.value.names.join('.') || '默认规格' }
    return info.data?.spec_sku && info.data.spec_total_price !== '' ? { key: info.data.spec_sku, name: info.data.spec_sku_name } : undefined
  })
  const totalPrice = computed(() => goods.value && (chosen.value ?? { price: goods.value.spec_total_price }).price)

  const newFreight = ref<Amount>()
  const freight = computed(() => goods.value ? newFreight.value ?? goods.value.freight : 0)
  const freightRound = latestOnly()
  watch([address, spec], async () => {
    const isNewest = freightRound()
    if (!goods.value || !address.value || !spec.value) return
    if (address.value === info.data?.user_address && !chosen.value) {
      // The record has the freight of its own address and specification.
      newFreight.value = undefined
      return
    }
    const reply = await call(goodsFreight, { ...regionIds(address.value.area_path), goods_id: goods.value.goods_id, spec_sku: spec.value.key, buy_num: 1 })
    if (!isNewest()) return
    if (reply.ok) newFreight.value = reply.data.freightMoney
    else toast(reply.msg)
  })

  const sheets = reactive({ coupons: false, identity: false })
  const choice = useCouponChoice(() => ({ goods_money: totalPrice.value || 0, goods_ids: [info.data!.goods_id] }), { onRefused: () => { sheets.coupons = false } })
  watch([() => goods.value?.goods_id, totalPrice], () => goods.value ? choice.reload() : choice.noUse())

  const realNames = useRealNames()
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
    isCheckingAddress: computed(() => info.state === 'loading' || delivery.state === 'loading'),
    /** No answer came, so the address may be out of date. */
    isAddressLost: computed(() => delivery.state === 'failed' || (info.state === 'failed' && !info.error)),
    reloadAddress: () => Promise.all([info.load(), delivery.refresh()]),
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
