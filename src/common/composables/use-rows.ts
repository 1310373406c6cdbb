import { shallowReactive, shallowRef } from 'vue'
import type { Id } from '@/shell/schema'

interface Entry<Row> { key: number, row: Row }

/** Gives `row` the fields of `fresh` and no others. */
function replaceFields(row: object, fresh: object) {
  for (const field of Object.keys(row)) {
    if (!(field in fresh)) Reflect.deleteProperty(row, field)
  }
  Object.assign(row, fresh)
}

/**
 * The rows of a list, each under a render key. With `idOf`, a row that is read again stays the same object under the same key,
 * so its ticks, its open details and a request that was sent for it still find it. What depends on a row watches its fields.
 * Repeated rows are left out.
 */
export function useRows<Row>(idOf?: (row: Row) => Id) {
  const entries = shallowRef<Entry<Row>[]>([])
  /** Also the removed rows: a later page may repeat them. */
  const seen = new Set<string>()
  let nextKey = 0

  const isNew = (row: Row) => !idOf || (!seen.has(String(idOf(row))) && seen.add(String(idOf(row))))
  const create = (row: Row): Entry<Row> => ({ key: nextKey++, row: typeof row === 'object' && row ? shallowReactive(row) : row })

  function replace(found: Row[]) {
    const known = new Map(idOf && entries.value.map(entry => [String(idOf(entry.row)), entry]))
    if (!idOf) nextKey = 0
    seen.clear()
    entries.value = found.filter(isNew).map((row) => {
      const entry = idOf && known.get(String(idOf(row)))
      if (!entry) return create(row)
      replaceFields(entry.row as object, row as object)
      return entry
    })
  }

  /** False if all of them were known. */
  function append(found: Row[]) {
    const added = found.filter(isNew).map(create)
    entries.value = [...entries.value, ...added]
    return added.length > 0
  }

  function remove(matches: (row: Row) => boolean) {
    entries.value = entries.value.filter(({ row }) => !matches(row))
  }

  return { entries, replace, append, remove }
}
