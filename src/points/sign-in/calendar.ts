import type { SignDay } from './api'

/** `month` is 1 to 12. */
export interface Month { year: number, month: number }

export interface DayCell {
  day: number
  isToday: boolean
  mark?: 'signed' | 'gift' | 'missed'
}

/** The month that lies `offset` months from today's. */
export function monthAt(today: Date, offset: number): Month {
  const first = new Date(today.getFullYear(), today.getMonth() + offset)
  return { year: first.getFullYear(), month: first.getMonth() + 1 }
}

/** One cell for each day of that month. A day without a record counts as unsigned. */
export function dayCells(today: Date, offset: number, records: SignDay[]): DayCell[] {
  const { year, month } = monthAt(today, offset)
  return Array.from({ length: new Date(year, month, 0).getDate() }, (_, i) => {
    const day = i + 1
    const { is_sign, other_gift } = records[i] ?? {}
    const isPast = offset < 0 || (offset === 0 && day < today.getDate())
    const gift = other_gift ? isPast ? 'missed' : 'gift' : undefined
    const signed = is_sign ? 'signed' : undefined
    // Only in the current month does a sign-in cover the day's gift.
    return { day, isToday: offset === 0 && day === today.getDate(), mark: offset === 0 ? signed ?? gift : gift ?? signed }
  })
}
