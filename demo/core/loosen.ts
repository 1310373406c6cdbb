/** The server sends these as numbers only. */
const NUMBERS = ['self_delivery_person', 'pid', 'node_id', 'is_show_product_price', 'is_show_product_title', 'top_background_style', 'background_type']

/** For these, null and an empty list mean different things. */
const EXACT = ['self_delivery_order', 'addenda_img']

/** Data as the real server may send it: numbers as texts, null for an empty text or list, and `[]` for an absent record. */
export function loosen(value: unknown): unknown {
  if (typeof value === 'number') return String(value)
  if (value === '' || value === undefined) return null
  if (value === null) return []
  if (Array.isArray(value)) return value.length ? value.map(loosen) : null
  if (typeof value !== 'object') return value
  const fields = Object.entries(value)
  return fields.length ? Object.fromEntries(fields.map(([key, inner]) => [key, EXACT.includes(key) || (NUMBERS.includes(key) && typeof inner === 'number') ? inner : loosen(inner)])) : []
}
