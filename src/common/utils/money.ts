/** The server sends amounts as numbers or decimal strings. An unreadable one counts as 0. */
export type Amount = number | string | null | undefined

/** Converts to whole cents, the only form in which amounts are added or compared. A range ("59.90-1,299.00") gives its lower end. */
export function cents(amount: Amount): number {
  const value = Math.round(Number.parseFloat(String(amount).replaceAll(',', '')) * 100)
  return Number.isFinite(value) ? value : 0
}

/** The whole cents in a typed amount, never rounded up; 0 unless it is a plain decimal number. */
export const typedCents = (text: string) => /^(?:\d+(?:\.\d*)?|\.\d+)$/.test(text.trim()) ? cents(text.replace(/(\.\d\d).*/, '$1')) : 0

/** Formats cents as yuan: "12.50". */
export const yuan = (value: number) => (value / 100).toFixed(2)

/** Cents as a number of yuan, the unit in which the server reads amounts. */
export const yuanNumber = (value: number) => value / 100

export const sum = (amounts: Amount[]) => amounts.reduce<number>((total, amount) => total + cents(amount), 0)

/** Yuan plus yuan, without floating-point error: 9.95 + 0.05 is 10, not 9.999999999999998. */
export const accAdd = (a: Amount, b: Amount) => yuanNumber(cents(a) + cents(b))
export const accSub = (a: Amount, b: Amount) => yuanNumber(cents(a) - cents(b))

/**
 * How 12, 12.5 and 9.999 are shown:
 * - `padded`: 12.00, 12.50, 10.00
 * - `sent`: 12.00, 12.5, 9.999
 * - `short`: 12, 12.5, 9.99
 * - `plain`: 12, 12.5, 9.999, with the fraction as large as the rest
 */
export type PriceFormat = 'padded' | 'sent' | 'short' | 'plain'

/** The large and the small part of a price: "1299" and ".00". A range ("99.00-129.00") is not split. */
export function splitPrice(amount: Amount, format: PriceFormat = 'padded'): [whole: string, fraction: string] {
  const text = String(amount ?? '').trim()
  if (!text || format === 'plain' || Number.isNaN(Number(text))) return [text, '']
  const [whole, digits = ''] = (format === 'padded' ? yuan(cents(text)) : text).split('.')
  const fraction = format === 'short' ? digits.slice(0, 2) : digits || '00'
  return [whole, fraction && `.${fraction}`]
}
