import { reactive, ref, shallowReactive, watch } from 'vue'
import { useBusy } from './use-busy'
import type { PagedList } from './use-paged-list'

export type Selection = ReturnType<typeof useSelection>

/**
 * The manage mode of a list: ticking rows and removing them; show it with `SelectionBar`.
 * The ticks end with the tab, filter or search that they were made in, since the shopper has not seen the new rows.
 */
export function useSelection<Row extends object>(list: PagedList<Row>, remove: () => Promise<unknown>) {
  const isManaging = ref(false)
  /** Also covers the rows that are not loaded yet. */
  const isAll = ref(false)
  const checked = shallowReactive(new Set<object>())
  const isChecked = (row: object) => isAll.value || checked.has(row)
  const hasRows = () => list.rows.length > 0

  function tickAll(all: boolean) {
    isAll.value = all && hasRows()
    checked.clear()
  }

  function toggle(row: object) {
    if (isAll.value) list.rows.forEach(other => checked.add(other))
    if (!checked.delete(row)) checked.add(row)
    isAll.value = list.state === 'ended' && list.rows.every(other => checked.has(other))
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
