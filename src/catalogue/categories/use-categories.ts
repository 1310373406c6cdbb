import { computed, reactive, ref, shallowRef } from 'vue'
import { useLoadingIndicator } from '@/common/composables/use-loading-indicator'
import { usePagedList } from '@/common/composables/use-paged-list'
import { useRequest } from '@/common/composables/use-request'
import { onShow } from '@/kit/page'
import { storage } from '@/kit/storage'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { TopCategory } from './api'
import { categoryContent, topCategories } from './api'
import { layoutOf } from './layouts'

/** The top-level categories, the chosen one and its content. */
export function useCategories() {
  /** Loaded once; later replies only tell the layout. */
  const all = shallowRef<TopCategory[]>([])
  const layout = shallowRef(layoutOf())
  const current = ref(0)
  const active = computed(() => all.value.at(current.value))
  /** The sub-category that was tapped last, here or in a category strip. */
  const markedId = ref<Id>()
  const content = usePagedList(categoryContent, { size: 10, params: () => ({ pid: active.value!.id }), immediate: false })
  const { state, error, send } = useRequest()

  /** The layout is requested before each content, whose rows follow it: the merchant may have changed it meanwhile. */
  function load() {
    content.reset()
    return send(() => call(topCategories), ({ classCate, cateList }) => {
      layout.value = layoutOf(classCate)
      if (!all.value.length) {
        all.value = cateList
        takeHandOff()
      }
      state.value = 'ended'
      if (active.value) content.start()
    })
  }

  function choose(index: number) {
    current.value = index
    void load()
  }

  /** Selects the category that a category strip has left in storage. False if there is none. */
  function takeHandOff() {
    const cpid = storage.take('cpid')
    const index = all.value.findIndex(({ id }) => sameId(id, cpid))
    if (index >= 0) current.value = index
    return index >= 0
  }

  void load()
  onShow(() => {
    markedId.value = storage.take('cid') ?? markedId.value
    const hasChanged = all.value.length > 0 && takeHandOff()
    if (hasChanged || state.value === 'failed') void load()
  })
  useLoadingIndicator('加载中', () => all.value.length > 0 && state.value === 'loading')

  return reactive({ all, layout, current, active, markedId, content, state, error, load, choose })
}
