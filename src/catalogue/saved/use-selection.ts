import { until } from '@vueuse/core'
import { reactive, ref, shallowReactive } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { useLoadingIndicator } from '@/common/composables/use-loading-indicator'
import type { PagedList } from '@/common/composables/use-paged-list'
import { openGoods } from '@/common/utils/open-goods'
import { onHide, usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { sameId } from '@/shell/schema'
import type { clearFavourites, removeFavourites, SavedGoods } from './api'

interface Options {
  clear: typeof clearFavourites
  remove: typeof removeFavourites
  /** A filter hides some of the records, so "all" must not clear them all. */
  isNarrowed?: () => boolean
  onRemoved?: (count: number) => void
}

export type Selection = ReturnType<typeof useSelection>

/** The manage mode of the favourites and the history: ticking rows and removing them. */
export function useSelection<Row extends SavedGoods>(list: PagedList<Row>, { clear, remove, isNarrowed, onRemoved }: Options) {
  const page = usePage()
  const isManaging = ref(false)
  /** Also covers the rows that are not loaded yet. */
  const isAll = ref(false)
  const checked = shallowReactive(new Set<SavedGoods>())
  const isChecked = (row: SavedGoods) => isAll.value || checked.has(row)

  function tickAll(all: boolean) {
    isAll.value = all
    checked.clear()
  }

  function toggle(row: SavedGoods) {
    if (isAll.value) list.rows.forEach(other => checked.add(other))
    if (!checked.delete(row)) checked.add(row)
    isAll.value = list.state === 'ended' && list.rows.every(other => checked.has(other))
  }

  /** Lists other records. No selection carries over to rows that the shopper has not seen. */
  function restart() {
    tickAll(false)
    void list.restart()
  }

  /** False if a page failed, or the list was restarted meanwhile. */
  async function loadRest() {
    do {
      list.more()
      await until(() => list.state).not.toBe('loading')
    } while (list.state === 'idle' && isAll.value)
    return list.state === 'ended' && isAll.value
  }

  async function sendClear() {
    const reply = await call(clear)
    toast(reply.msg)
    if (reply.ok) restart()
  }

  async function sendRemoval() {
    if (isAll.value && !await loadRest()) return toast(list.error || '加载失败，请重试')
    const goods_id = list.rows.filter(isChecked).map(row => row.goods_id)
    const reply = await call(remove, { goods_id })
    toast(reply.msg)
    if (!reply.ok) return
    tickAll(false)
    list.remove(row => goods_id.some(id => sameId(id, row.goods_id)))
    onRemoved?.(goods_id.length)
    // Later rows have moved up into the gap.
    list.more()
  }

  // Other pages add records that this list doesn't show. Ticking each row by hand must not clear those.
  let mayBeStale = false
  onHide(() => { mayBeStale = true })
  const meansEverything = () => isAll.value && !isNarrowed?.() && !(mayBeStale && checked.size > 0)

  const { busy, run } = useBusy()
  useLoadingIndicator('删除中', () => busy.value)

  return reactive({
    isManaging,
    isAll,
    busy,
    isChecked,
    tickAll,
    toggle,
    restart,
    hasRows: () => list.rows.length > 0,
    toggleManaging() { isManaging.value = !isManaging.value },
    tap: (row: SavedGoods) => isManaging.value ? toggle(row) : openGoods(page, row),
    clearAll: () => run(sendClear),
    removeTicked: () => run(meansEverything() ? sendClear : sendRemoval),
  })
}

/** Tells a list's rows apart: after a removal, the next page repeats rows that are on screen. */
export const recordId = (row: SavedGoods) => row.id || row.goods_id
