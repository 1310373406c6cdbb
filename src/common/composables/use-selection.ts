import { computed, reactive, ref, shallowReactive, watch } from 'vue'
import { useBusy } from './use-busy'
import type { PagedList } from './use-paged-list'

export type Selection = ReturnType<typeof useSelection>

interface SelectionOptions {
  /** "全选" means all records of the shopper, shown or not. By default it is a quick way to tick the rows that the shopper sees. */
  coversUnseen?: boolean
}

/**
 * The manage mode of a list with `idOf`: ticking rows and removing them; show it with `SelectionBar`.
 * The ticks end with the tab, filter or search that they were made in, since the shopper has not seen the new rows.
 */
export function useSelection<Row extends object>(list: PagedList<Row>, remove: () => Promise<unknown>, { coversUnseen = false }: SelectionOptions = {}) {
  const isManaging = ref(false)
  /** By "全选": the rows that scrolling adds are ticked as they come. */
  const coversAll = ref(false)
  const checked = shallowReactive(new Set<object>())
  const isChecked = (row: object) => checked.has(row)
  const hasRows = () => list.rows.length > 0
  const areAllChecked = () => hasRows() && list.rows.every(isChecked)
  /** Ticking every row by hand lights "全选" too. */
  const isAll = computed(() => coversAll.value || (list.state === 'ended' && areAllChecked()))

  const tickRows = () => list.rows.forEach(row => checked.add(row))
  function tickAll(all: boolean) {
    coversAll.value = all && hasRows()
    checked.clear()
    if (all) tickRows()
  }

  function toggle(row: object) {
    coversAll.value = false
    if (!checked.delete(row)) checked.add(row)
  }

  let { reading } = list
  watch(() => list.rows, () => {
    // A restart empties the list first.
    if (!hasRows()) tickAll(false)
    // A row that a reload brings has not been seen, and the next tap on "删除" would include it.
    else if (coversAll.value && (coversUnseen || list.reading === reading)) tickRows()
    else coversAll.value &&= areAllChecked()
    reading = list.reading
  }, { flush: 'sync' })

  const { busy, run } = useBusy()
  const removeTicked = () => run(() => {
    coversAll.value &&= coversUnseen
    return remove()
  })

  return reactive({
    isManaging,
    isAll,
    busy,
    isChecked,
    /** No "全选" ticked them. */
    isByHand: () => !coversAll.value,
    hasRows,
    tickAll,
    toggle,
    toggleManaging() { isManaging.value = !isManaging.value },
    removeTicked,
    /** For the page's other ways to remove rows. */
    run,
  })
}
