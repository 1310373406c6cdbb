import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { UserAddress } from '@/checkout/address/api'
import { addressesFor } from '@/checkout/address/api'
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
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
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

  // An address that an earlier page left behind gives way to the default one; one that is picked here does not.
  const leftOver = storage.take('selectAddress')
  const picked = shallowRef<UserAddress>()
  const isDefault = computed(() => !picked.value && Boolean(info.data?.user_address))
  /** Read when the shopper returns, who may have corrected or deleted the address. */
  const addresses = useLoad(() => call(addressesFor, { specSku: info.data!.spec_sku, goodsNum: 1 }), { immediate: false })
  const hasReturned = ref(false)
  const address = computed(() => {
    const chosen = picked.value ?? info.data?.user_address ?? leftOver
    const address = addresses.data ? addresses.data.find(({ id }) => sameId(id, chosen?.id)) : chosen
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
    // The record has the freight of its own address and specification.
    if (!goods.value || !address.value || !spec.value || (address.value === info.data?.user_address && !chosen.value)) return
    const isNewest = freightRound()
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
    const newlyPicked = storage.take('selectAddress')
    if (newlyPicked) {
      picked.value = newlyPicked
      // It may be newer than the list.
      addresses.data = undefined
    }
    if (info.data) {
      hasReturned.value = true
      void addresses.load()
    }
    void realNames.list.refresh()
  })

  return reactive({
    info,
    /** Undefined before the record is there, and once undeliverable goods have been removed. */
    goods,
    address,
    isDefault,
    isCheckingAddress: computed(() => hasReturned.value && addresses.state === 'loading'),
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
