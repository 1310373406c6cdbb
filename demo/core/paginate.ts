type Numeric = number | string

/**
 * One page of a list. Each endpoint reads its page size from either `limit` or `size`, and a real server ignores the other.
 * A request without the right key is a bug in the app, so it throws instead of falling back to a default.
 */
export function paginate<Row, Key extends 'limit' | 'size'>(rows: Row[], params: { page: Numeric } & Record<NoInfer<Key>, Numeric>, sizeKey: Key): Row[] {
  const size = Number(params[sizeKey])
  if (!(size > 0)) throw new Error(`this endpoint pages by "${sizeKey}" but got ${JSON.stringify(params)}`)
  const start = (Math.max(1, Number(params.page) || 1) - 1) * size
  return rows.slice(start, start + size)
}
