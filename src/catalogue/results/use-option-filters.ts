import { computed, reactive, ref } from 'vue'
import type { PagedList } from '@/common/composables/use-paged-list'
import { usePagedList } from '@/common/composables/use-paged-list'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { Choice } from './api'
import { brandList, originList } from './api'

const LIMIT = 20

interface Look {
  title: string
  /** The heading and the hint of the full list. */
  listTitle: string
  hint: string
  /** How many of the list's first options are shown in the short row, given the chosen one's position. */
  shown: (chosenAt: number) => number
}

export type OptionFilter = ReturnType<typeof optionFilter>

/** One choice from a paged list. The id is "" at first and 0 after a reset. */
function optionFilter(look: Look, list: PagedList<Choice>, preset: Id = '') {
  const chosenId = ref(preset)
  const isChosen = ({ id }: Choice) => sameId(id, chosenId.value)

  /** The chosen option first, then the start of the list. */
  const shortList = computed(() => {
    const chosenAt = list.rows.findIndex(isChosen)
    const chosen = Number(chosenId.value) > 0 ? [list.rows[chosenAt] ?? { id: chosenId.value, name: '' }] : []
    return [...chosen, ...list.rows.slice(0, look.shown(chosenAt)).filter(option => !isChosen(option))]
  })

  return reactive({ ...look, list, chosenId, isChosen, shortList })
}

export function useOptionFilters(brand_id?: string) {
  const brands = usePagedList(brandList, { limit: LIMIT, rows: data => data.list, isLast: (data, page) => data.count <= page * LIMIT })
  const countries = usePagedList(originList, { limit: LIMIT })
  return {
    brand: optionFilter({ title: '品牌', listTitle: '品牌', hint: '选择你要找的品牌名称', shown: () => 8 }, brands, brand_id),
    country: optionFilter({ title: '国家', listTitle: '国家馆', hint: '选择你要找的国家馆名称', shown: chosenAt => chosenAt < 5 ? 5 : 4 }, countries),
  }
}
