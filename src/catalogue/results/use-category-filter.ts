import { computed, reactive, ref } from 'vue'
import { useLoad } from '@/common/composables/use-load'
import type { Query } from '@/kit/route'
import { call } from '@/shell/api'
import { sameId } from '@/shell/schema'
import { takeCategoryPath } from '../category-path'
import type { Choice } from './api'
import { categoryTree } from './api'

export type CategoryFilter = ReturnType<typeof useCategoryFilter>

/** The three category levels of the filter drawer, preset from a page's query. */
export function useCategoryFilter({ catId, name = '', catPath, dogPath }: Query) {
  const [bySecond, byThird] = [dogPath, catPath].map(key => takeCategoryPath(key))
  /** From the top down. A preset may leave upper levels empty. */
  const levels = ref<Choice[]>(byThird ?? bySecond ?? (catId ? [{ id: catId, name }] : []))
  const isExpanded = ref(Boolean(catId || catPath || dogPath))
  /** A preset second level shows its third only once it is tapped. */
  const hidesThird = ref(Boolean(bySecond && !byThird))
  const tree = useLoad(() => call(categoryTree, { all: 1 }), { reloads: false })

  const isChosen = (level: number, { id }: Choice) => sameId(id, levels.value[level]?.id)

  /** The lists below the first level, each under its parent's name. */
  const subLevels = computed(() => {
    const top = tree.data?.find(category => isChosen(0, category))
    const second = hidesThird.value ? undefined : top?.children.find(category => isChosen(1, category))
    return [top, second].flatMap(parent => parent?.children.length ? { title: parent.name, options: parent.children as Choice[] } : [])
  })

  /** The deepest chosen level. */
  const params = computed(() => {
    const category_rank = levels.value.findLastIndex(({ id }) => Number(id) > 0) + 1
    return { category_ids: category_rank && levels.value[category_rank - 1].id, category_rank }
  })

  function choose(level: number, { id, name }: Choice) {
    levels.value = [...levels.value.slice(0, level), { id, name }]
    hidesThird.value = false
  }

  const expand = (expanded: boolean) => { isExpanded.value = expanded }

  function reset() {
    levels.value = []
    expand(false)
  }

  return reactive({ tree, subLevels, params, isExpanded, isChosen, choose, expand, reset })
}
