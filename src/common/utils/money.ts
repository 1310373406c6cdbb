/** Amounts come from the server as numbers or decimal texts. What cannot be read counts as nothing. */
export type Amount = number | string | null | undefined

/** Whole cents: the only form in which amounts are added or compared. A range ("59.90-99.00") counts by its lower end. */
export function cents(amount: Amount): number {
  const value = Math.round(Number.parseFloat(String(amount)) * 100)
  return Number.isFinite(value) ? value : 0
}

/** Cents as the server reads and the shopper sees them: "12.50". */
export const yuan = (value: number) => (value / 100).toFixed(2)

export const sum = (amounts: Amount[]) => amounts.reduce<number>((total, amount) => total + cents(amount), 0)

const decimals = (amount: Amount) => String(amount ?? '').split('.')[1]?.length ?? 0

/** Adds as many decimals as the amounts have: 9.95 and 0.05 make 10, not 9.999999999999998. */
export function accAdd(a: Amount, b: Amount): number {
  const scale = 10 ** Math.max(decimals(a), decimals(b))
  return Math.round((Number(a) || 0) * scale + (Number(b) || 0) * scale) / scale
}
export const accSub = (a: Amount, b: Amount) => accAdd(a, -Number(b))

/** A price as it is shown: "1299" large and ".00" small. A range ("99.00-129.00") is shown as it stands. */
export function splitPrice(amount: Amount): [whole: string, fraction: string] {
  const text = String(amount ?? '').trim()
  if (!text || Number.isNaN(Number(text))) return [text, '']
  const [whole, fraction] = yuan(cents(text)).split('.')
  return [whole, `.${fraction}`]
}

/** The same with the digits behind the point as the shop sends them: 12.5 stays "12" and ".5". */
export function splitAsSent(amount: Amount): [whole: string, fraction: string] {
  const text = String(amount ?? '').trim()
  if (!text || Number.isNaN(Number(text))) return [text, '']
  const [whole, fraction = '00'] = text.split('.')
  return [whole, `.${fraction}`]
}
