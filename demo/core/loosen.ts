/** The server sends these as numbers only. */
const NUMBERS = ['self_delivery_person', 'pid', 'node_id', 'is_show_product_price', 'is_show_product_title', 'top_background_style', 'background_type']

/** For these, null and an empty list mean different things. */
const EXACT = ['self_delivery_order', 'addenda_img']

/**
 * Data as the real server may send it: numbers as texts, null for an empty text or list, `[]` for an absent record,
 * a list as an object with numbered keys, and the names of goods and brands with their "&" and "'" encoded.
 */
export function loosen(value: unknown, names: Set<string>): unknown {
  const inner = (one: unknown) => loosen(one, names)
  if (typeof value === 'number') return String(value)
  if (value === '' || value === undefined) return null
  if (value === null) return []
  if (typeof value === 'string') return names.has(value) ? value.replaceAll('&', '&amp;').replaceAll('\'', '&#039;') : value
  if (typeof value !== 'object') return value
  // PHP numbers the rows from 0, and keeps the numbers of those that are left once a row is removed.
  if (Array.isArray(value)) return value.length ? Object.fromEntries(value.map((row, i) => [i + 1, inner(row)])) : null
  const fields = Object.entries(value)
  return fields.length ? Object.fromEntries(fields.map(([key, one]) => [key, EXACT.includes(key) || (NUMBERS.includes(key) && typeof one === 'number') ? one : inner(one)])) : []
}
