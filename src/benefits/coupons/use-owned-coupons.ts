import { computed, reactive, ref, shallowReactive, watch } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { usePagedList } from '@/common/composables/use-paged-list'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { OwnedCoupon } from '../api'
import { deleteCoupons, ownedCoupons } from '../api'
import { STATUS_TABS } from '../vouchers'
import type { Filters } from './filters'
import { filterParams } from './filters'

/** The shopper's coupons by tab and filters, and the selection of the manage mode. */
export function useOwnedCoupons() {
  const tab = ref(0)
  const filters = reactive<Filters>({ type: '', state: 1, sort: 1 })
  const list = usePagedList(ownedCoupons, { limit: 11, params: () => ({ status: tab.value, ...filterParams(filters) }), rows: data => data.couponList })

  const counts = ref<number[]>([])
  watch(() => list.data?.total, (total) => { counts.value = [total!.toBeUsed, total!.used, total!.expired] })
  const tabs = computed(() => STATUS_TABS.map((label, i) => `${label} ${counts.value[i] ?? ''}`.trim()))

  function changeTab() {
    if (tab.value) Object.assign(filters, { type: '', state: '', sort: '' })
    void list.restart()
  }

  const checked = shallowReactive(new Set<OwnedCoupon>())
  const isAllChecked = ref(false)
  // While "all" is checked, coupons arrive checked.
  watch([() => list.rows, isAllChecked], () => {
    if (isAllChecked.value) list.rows.forEach(coupon => checked.add(coupon))
  })

  function check(coupon: OwnedCoupon, isChecked: boolean) {
    if (isChecked) checked.add(coupon)
    else checked.delete(coupon)
    isAllChecked.value = list.rows.every(row => checked.has(row))
  }
  function checkAll(isChecked: boolean) {
    checked.clear()
    isAllChecked.value = isChecked
  }

  const { busy: isDeleting, run } = useBusy()
  const del = () => run(async () => {
    const chosen = list.rows.filter(coupon => checked.has(coupon))
    if (!chosen.length) return
    const reply = await call(deleteCoupons, { ids: chosen.map(coupon => coupon.id) })
    toast(reply.msg)
    if (!reply.ok) return
    // Otherwise the next page would move up checked, and a second tap would delete it unseen.
    checkAll(false)
    // A list that was loaded anew meanwhile may be from before or after the deletion.
    if (!list.rows.includes(chosen[0])) return void list.refresh()
    counts.value[tab.value] = Math.max(0, counts.value[tab.value] - chosen.length)
    list.remove(coupon => chosen.includes(coupon))
  })

  return { list, tab, tabs, changeTab, filters, checked, isAllChecked, check, checkAll, isDeleting, del }
}
