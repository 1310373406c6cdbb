import { computed, reactive, shallowRef, watch } from 'vue'
import { usePagedList } from '@/common/composables/use-paged-list'
import { sameId } from '@/shell/schema'
import type { RealCert } from './real-name/api'
import { realNameList } from './real-name/api'

/** The shopper's identities, and the one that this order is declared with: the default one until another was chosen. */
export function useRealNames() {
  const list = usePagedList(realNameList, { limit: 10, immediate: false })
  const chosen = shallowRef<RealCert>()
  const realCert = computed(() => {
    const fresh = chosen.value && list.rows.find(record => sameId(record.id, chosen.value?.id))
    return fresh ?? chosen.value ?? list.rows.find(record => record.default)
  })
  watch([() => list.state, () => list.rows], ([state]) => {
    if (!chosen.value || list.rows.some(record => sameId(record.id, chosen.value?.id))) return
    // It may have been corrected, but be on a later page.
    if (state === 'idle') list.more()
    // One that was deleted meanwhile can't be chosen any more.
    else if (state === 'ended') chosen.value = undefined
  })
  return reactive({
    list,
    realCert,
    /** `failed`: no answer came, so the identity may be out of date. */
    state: computed(() => list.state === 'loading' ? 'loading' : (list.state === 'failed' || list.state === 'slow') && !list.error ? 'failed' : 'ended'),
    choose: (record: RealCert | undefined) => { if (record) chosen.value = record },
  })
}
