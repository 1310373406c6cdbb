import { computed, reactive, ref, shallowReactive, watch } from 'vue'
import { useBusy } from './use-busy'
import type { PagedList } from './use-paged-list'

export type Selection = ReturnType<typeof useSelection>

/**
 * The manage mode of a list: ticking rows and removing them; show it with `SelectionBar`.
 * The ticks end with the tab, filter or search that they were made in, since the shopper has not seen the new rows.
 */
export function useSelection<Row extends object>(list: PagedList<Row>, remove: () => Promise<unknown>) {
  const isManaging = ref(false)
  /** By "全选": also covers the rows that are not loaded yet. */
  const coversAll = ref(false)
  const checked = shallowReactive(new Set<object>())
  const isChecked = (row: object) => coversAll.value || checked.has(row)
  const hasRows = () => list.rows.length > 0
  /** Ticking every row by hand lights "全选" too, but a row that a reload brings stays unticked. */
  const isAll = computed(() => coversAll.value || (list.state === 'ended' && hasRows() && list.rows.every(row => checked.has(row))))

  function tickAll(all: boolean) {
    coversAll.value = all && hasRows()
    checked.clear()
  }

  function toggle(row: object) {
    if (coversAll.value) list.rows.forEach(other => checked.add(other))
    coversAll.value = false
    if (!checked.delete(row)) checked.add(row)
  }

  // A restart empties the list first.
  watch(hasRows, has => has || tickAll(false), { flush: 'sync' })

  const { busy, run } = useBusy()

  return reactive({
    isManaging,
    isAll,
    busy,
    isChecked,
    /** Some rows were ticked one by one. */
    isByHand: () => checked.size > 0,
    hasRows,
    tickAll,
    toggle,
    toggleManaging() { isManaging.value = !isManaging.value },
    removeTicked: () => run(remove),
    /** For the page's other ways to remove rows. */
    run,
  })
}
