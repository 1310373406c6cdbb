/*
 * Builds the state for the two kinds of results page, a search through the whole shop and one
 * within a brand zone. Both share the category, sort, trade type and keyword state, and return the
 * same shape, so that one page can show either.
 */
import { computed, reactive, ref } from 'vue'
import { sendBuriedPoint } from '@/common/api/beacon'
import { usePagedList } from '@/common/composables/use-paged-list'
import type { Query } from '@/kit/route'
import type { Id } from '@/shell/schema'
import type { Sort } from '../api'
import { searchGoods } from '../api'
import { zoneGoods } from './api'
import { useCategoryFilter } from './use-category-filter'
import { useOptionFilters } from './use-option-filters'

const LIMIT = 16

export interface SortOption { title: string, value: Sort }
/**
 * The order matters: the first entry is the default, and a zone leaves it out, which makes sales
 * its default.
 */
const SORTS: SortOption[] = [{ title: '综合', value: '' }, { title: '销量', value: 'sale_num' }, { title: '最新', value: 'create_time' }]

/** What both kinds of search can be narrowed and sorted by. */
function useCriteria(query: Query, sorts: SortOption[]) {
  const category = useCategoryFilter(query)
  const state = { sorts, category, sort: ref(sorts[0].value), tradeTypeId: ref<Id>(0), keywords: ref(query.keywords ?? '') }
  // A function, so that the values are read when the list asks for them, not at set-up.
  return { state, params: () => ({ trade_type_id: state.tradeTypeId.value, ...category.params, sort: state.sort.value }) }
}

/** A search through all goods. The criteria, the typed word too, count from the next `goods.restart()`. */
export function useShopSearch(query: Query) {
  const { state, params } = useCriteria(query, SORTS)
  const { brand, country } = useOptionFilters(query.brand_id)
  const goods = usePagedList(searchGoods, {
    limit: LIMIT,
    params: () => ({ ...params(), brand_id: brand.chosenId, origin_id: country.chosenId, keywords: state.keywords.value }),
    rows: data => data.list,
  })
  return reactive({ ...state, goods, filters: [brand, country], banner: undefined })
}

/** A search through the goods of one brand zone. */
export function useZoneSearch(query: Query) {
  sendBuriedPoint('brand_com')
  // Without `dogPath` no second-level preset is applied, and its stored record isn't taken.
  const { state, params } = useCriteria({ ...query, dogPath: undefined }, SORTS.slice(1))
  // A missing or non-numeric id is sent as 0.
  const goods = usePagedList(zoneGoods, { limit: LIMIT, params: () => ({ ...params(), id: Number(query.id) || 0 }), rows: data => data.list.list })
  return reactive({ ...state, goods, filters: [], banner: computed(() => goods.data?.zone.zone_img) })
}
