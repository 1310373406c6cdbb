import { until } from '@vueuse/core'
import { useLoadingIndicator } from '@/common/composables/use-loading-indicator'
import type { PagedList } from '@/common/composables/use-paged-list'
import type { Selection } from '@/common/composables/use-selection'
import { useSelection } from '@/common/composables/use-selection'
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

export type SavedSelection = ReturnType<typeof useSavedSelection>

/** The manage mode of the favourites and the history. */
export function useSavedSelection<Row extends SavedGoods>(list: PagedList<Row>, { clear, remove, isNarrowed, onRemoved }: Options) {
  const page = usePage()
  const selection: Selection = useSelection(list, () => meansEverything() ? sendClear() : sendRemoval(), { coversUnseen: true })

  /** False if a page failed, or the list was restarted meanwhile. */
  async function loadRest() {
    do {
      list.more()
      await until(() => list.state).not.toBe('loading')
    } while (list.state === 'idle' && selection.isAll)
    return list.state === 'ended' && selection.isAll
  }

  async function sendClear() {
    const reply = await call(clear)
    toast(reply.msg)
    if (reply.ok) void list.restart()
  }

  async function sendRemoval() {
    if (selection.isAll && !await loadRest()) return toast(list.error || '加载失败，请重试')
    const goods_id = list.rows.filter(selection.isChecked).map(row => row.goods_id)
    const reply = await call(remove, { goods_id })
    toast(reply.msg)
    if (!reply.ok) return
    selection.tickAll(false)
    list.remove(row => goods_id.some(id => sameId(id, row.goods_id)))
    onRemoved?.(goods_id.length)
    // Later rows have moved up into the gap.
    list.more()
  }

  // Other pages add records that this list doesn't show. Ticking each row by hand must not clear those.
  let mayBeStale = false
  onHide(() => { mayBeStale = true })
  const meansEverything = () => selection.isAll && !isNarrowed?.() && !(mayBeStale && selection.isByHand())

  useLoadingIndicator('删除中', () => selection.busy)

  return Object.assign(selection, {
    tap: (row: SavedGoods) => selection.isManaging ? selection.toggle(row) : openGoods(page, row),
    clearAll: () => selection.run(sendClear),
  })
}

/** Tells a list's rows apart: after a removal, the next page repeats rows that are on screen. */
export const recordId = (row: SavedGoods) => row.id || row.goods_id
