/*
 * Holds the state behind the favourites page: the layout, the filters, the paged list with its
 * total, and the selection for removal. Layout and filters feed one computed set of parameters,
 * which the list reads through functions when it needs them. Changing a ref alone therefore
 * fetches nothing; the returned actions change it and then restart the list. Removals report back
 * a count, which lowers the total without waiting for a reply.
 */
import { computed, reactive, ref, watch } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import { usePagedList } from '@/common/composables/use-paged-list'
import { endOfToday } from '@/common/utils/time'
import { storage } from '@/kit/storage'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { oneOf, parse, sameId } from '@/shell/schema'
import { clearFavourites, favouriteCategories, favouriteList, removeFavourites } from './api'
import { recordId, useSavedSelection } from './saved-selection'

/** `collapsed` is the number of rows shown until the shopper asks for more. */
export const LAYOUTS = {
  list: { title: '列表展示', limit: 10, columns: 1, collapsed: 4 },
  cate: { title: '分类展示', limit: 24, columns: 3, collapsed: Infinity },
  grid: { title: '宫格展示', limit: 21, columns: 3, collapsed: 15 },
}
export type Layout = keyof typeof LAYOUTS

/** Every period ends today, whatever its label suggests. */
export const PERIODS = [
  { label: '七天内', days: 7 },
  { label: '30天内', days: 30 },
  { label: '90天内', days: 90 },
  { label: '半年前', days: 180 },
  { label: '一年前', days: 365 },
]

/** The first entry of the category layout's column: the last seven days. */
export const RECENT = { category_id: 0, category_name: '最近收藏' }

/**
 * Turns a number of days into whole days ending with today. For 7, the end is today's last second
 * and the start is the midnight 604,800 seconds before the coming one. Without days both bounds
 * are "", which means no limit.
 */
function boundsOf(days?: number) {
  if (!days) return { start_time: '', end_time: '' } as const
  const end_time = Math.floor(endOfToday() / 1000)
  return { start_time: end_time + 1 - days * 86_400, end_time }
}

export type Favourites = ReturnType<typeof useFavourites>

export function useFavourites() {
  // A stored value that is missing or names no layout falls back to the list.
  const layout = ref(parse(oneOf(['list', 'cate', 'grid']), storage.get('collectTemplate')) ?? 'list')
  const categories = useLoad(() => call(favouriteCategories), { reloads: false })
  /** The list and the grid filter by `categoryId`, the category layout by `columnId`. */
  const categoryId = ref<Id>('')
  const columnId = ref<Id>(RECENT.category_id)
  const days = ref<number>()

  // The recent column has the id 0, which is falsy, so its period is fixed to 7 days. A period
  // chosen earlier is kept meanwhile and applies again in the other columns.
  const params = computed(() => layout.value === 'cate'
    ? { category_id: columnId.value, days: columnId.value ? days.value : 7 }
    : { category_id: categoryId.value, days: days.value })
  const list = usePagedList(favouriteList, {
    limit: () => LAYOUTS[layout.value].limit,
    params: () => ({ category_id: params.value.category_id, ...boundsOf(params.value.days) }),
    rows: data => data.list,
    idOf: recordId,
  })

  /** Undefined while it is not known. */
  const total = ref<number>()
  watch(() => list.data, (data) => { total.value = data?.total })

  const selection = useSavedSelection(list, {
    clear: clearFavourites,
    remove: removeFavourites,
    // The recent column counts as a filter through its 7 days, although its id is 0. Without that,
    // ticking all there would clear the older favourites too.
    isNarrowed: () => Boolean(params.value.category_id || params.value.days),
    // An unknown total stays unknown, and the result never drops below 0.
    onRemoved: (count) => { total.value = total.value && Math.max(0, total.value - count) },
  })

  // The change has to come before the restart, because the list reads the parameters and the page
  // size from the refs.
  const restartAfter = <Value>(change: (value: Value) => void) => (value: Value) => {
    change(value)
    void list.restart()
  }

  return reactive({
    layout,
    categories,
    categoryId,
    columnId,
    days,
    list,
    total,
    selection,
    toggleCategory: restartAfter((id: Id) => { categoryId.value = sameId(id, categoryId.value) ? '' : id }),
    togglePeriod: restartAfter((length: number) => { days.value = length === days.value ? undefined : length }),
    chooseColumn: restartAfter((id: Id) => { columnId.value = id }),
    chooseLayout: restartAfter((name: Layout) => storage.set('collectTemplate', layout.value = name)),
  })
}
