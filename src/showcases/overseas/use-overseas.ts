/*
 * Loads the overseas home page in two steps and tells the page what to show. The column statuses
 * are requested at once; when they arrive, the watcher loads the content of each configured
 * column. `isReady` turns true when all of these have settled or the longest wait is over,
 * whichever comes first. Failures stay with their column, so `retry` repeats only those.
 */
import { computed, reactive, ref, watch } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { toastRefusal } from '@/common/composables/use-request'
import { useTimers } from '@/common/composables/use-timers'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Endpoint } from '@/shell/endpoint'
import type { Columns } from './api'
import { overseasBrands, overseasColumns, overseasGoodsColumns, overseasIcons, overseasOffers, overseasRecommended, overseasTags, overseasTop } from './api'

type Column = keyof Columns

/** Columns that appear one by one push each other down, so they wait for each other: this many milliseconds at most. */
const LONGEST_WAIT = 1000

/**
 * Nothing is requested until `load()` is called, because only the statuses tell which columns are
 * needed.
 */
const useColumn = <Data>(endpoint: Endpoint<Data>) => useLoad(() => call(endpoint), { immediate: false, reloads: false, onRefused: toastRefusal(1000) })

/** The area's home page: which columns the merchant has set up, and then the content of each. */
export function useOverseas() {
  const content = {
    topColumn: useColumn(overseasTop),
    GlobalBrands: useColumn(overseasBrands),
    GoodsColumn: useColumn(overseasGoodsColumns),
    GoodsRecommendColumn: useColumn(overseasRecommended),
    LimitedTimeSpecialOfferColumn: useColumn(overseasOffers),
    VajraDistrict: useColumn(overseasIcons),
    activityTags: useColumn(overseasTags),
  }
  const all = Object.keys(content) as Column[]

  const columns = useLoad(() => call(overseasColumns), { reloads: false, onRefused: toastRefusal(1000) })
  const isReady = ref(false)
  const timers = useTimers()

  watch(() => columns.data, async (statuses) => {
    // Tests whether a status record exists, not its value: `{ status: 0 }` is loaded too, while an
    // absent column is not.
    const configured = all.filter(column => statuses?.[column])
    if (!configured.length) toast('请先设置海外直邮', { ms: 1000 })
    // Has to start before the await below, or a slow column would hold the page back for longer.
    timers.after(LONGEST_WAIT, () => { isReady.value = true })
    await Promise.all(configured.map(column => content[column].load()))
    isReady.value = true
  })

  const isShown = (column: Column) => columns.data?.[column]?.status === 1
  // The recommended goods are shown whatever their column's status.
  const others = all.filter(column => column !== 'GoodsRecommendColumn')
  // With each other column off, a single recommended goods is enough to keep the page open.
  const isBlank = () => !others.some(isShown) && !content.GoodsRecommendColumn.data?.list.length

  const failed = computed(() => Object.values(content).filter(({ state }) => state === 'failed' || state === 'slow'))

  // `isClosed` is already true before the statuses arrive, so on its own it doesn't mean that
  // nothing is set up.
  return reactive({
    columns,
    content,
    isReady,
    isShown,
    isClosed: computed(() => others.every(column => !columns.data?.[column]) || isBlank()),
    hasFailures: computed(() => failed.value.length > 0),
    retry: () => failed.value.forEach(column => void column.load()),
  })
}
