import type { SignDay } from './api'

/** `month` is 1 to 12. */
export interface Month { year: number, month: number }

export interface DayCell {
  day: number
  isToday: boolean
  mark?: 'signed' | 'gift' | 'missed'
}

/** The month that lies `offset` months from that of `today`, such as "2026-01-31". */
export function monthAt(today: string, offset: number): Month {
  const [year, month] = today.split('-').map(Number)
  const first = new Date(year, month - 1 + offset)
  return { year: first.getFullYear(), month: first.getMonth() + 1 }
}

/** One cell for each day of that month. A day without a record counts as unsigned. */
export function dayCells(today: string, offset: number, records: SignDay[]): DayCell[] {
  const { year, month } = monthAt(today, offset)
  const date = Number(today.slice(8))
  return Array.from({ length: new Date(year, month, 0).getDate() }, (_, i) => {
    const day = i + 1
    const { is_sign, other_gift } = records[i] ?? {}
    const isToday = offset === 0 && day === date
    const isPast = offset < 0 || (offset === 0 && day < date)
    const gift = other_gift ? isPast ? 'missed' : 'gift' : undefined
    const signed = is_sign ? 'signed' : undefined
    // Only in the current month does a sign-in cover the day's gift.
    return { day, isToday, mark: offset === 0 ? signed ?? gift : gift ?? signed }
  })
}
