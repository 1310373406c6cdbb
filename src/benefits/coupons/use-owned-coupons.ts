/*
 * Keeps the tab, the filters, the paged list and the ticked rows of the coupon page in step.
 * Requests take their parameters from the current tab and filters, and replies feed the counts on
 * the tabs. A deletion changes the rows and the count in place instead of loading the list anew.
 */
import { computed, reactive, ref, watch } from 'vue'
import { usePagedList } from '@/common/composables/use-paged-list'
import { useSelection } from '@/common/composables/use-selection'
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
  const list = usePagedList(ownedCoupons, { limit: 11, params: () => ({ status: tab.value, ...filterParams(filters) }), rows: data => data.couponList, idOf: (coupon: OwnedCoupon) => coupon.id })

  const counts = ref<number[]>([])
  // Counts stay as they were while a reply is missing, so the tabs don't lose their numbers during
  // a reload.
  watch(() => list.data?.total, (total) => { if (total) counts.value = [total.toBeUsed, total.used, total.expired] })
  const tabs = computed(() => STATUS_TABS.map((label, i) => `${label} ${counts.value[i] ?? ''}`.trim()))

  function changeTab() {
    // `tab` must already hold the new tab here. Filters are cleared on the way to any tab but the
    // first, before the restart reads them.
    if (tab.value) Object.assign(filters, { type: '', state: '', sort: '' })
    void list.restart()
  }

  const selection = useSelection(list, async () => {
    const { reading } = list
    // The ids are fixed before the call, so a row ticked while it runs is neither counted nor
    // removed.
    const ids = list.rows.filter(selection.isChecked).map(coupon => coupon.id)
    if (!ids.length) return
    const reply = await call(deleteCoupons, { ids })
    toast(reply.msg)
    if (!reply.ok) return
    // Counts that came meanwhile may be from before or after the deletion. They are being read again, with the list.
    if (list.reading === reading) counts.value[tab.value] = Math.max(0, counts.value[tab.value] - ids.length)
    list.remove(coupon => ids.includes(coupon.id))
  })

  return { list, tab, tabs, changeTab, filters, selection }
}
