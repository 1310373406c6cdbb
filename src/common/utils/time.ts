type Seconds = number | string | null | undefined

// The shop's days and hours are China's, wherever the phone is. China has no daylight saving time.
const CHINA_OFFSET = 8 * 3_600_000

export const pad = (n: number) => String(n).padStart(2, '0')

/**
 * Formats Unix seconds in China's time; "" for an absent time.
 * YYYY is the year; M, D, H, m and s are padded to two digits when doubled: 'YYYY.M.D', 'MM-DD', 'M月D日 H:m'.
 */
export function formatDate(seconds: Seconds, pattern = 'YYYY-MM-DD'): string {
  const date = new Date(Math.trunc(Number(seconds) * 1000) + CHINA_OFFSET)
  if (seconds === '' || seconds == null || Number.isNaN(date.getTime())) return ''
  const values: Record<string, number> = { Y: date.getUTCFullYear(), M: date.getUTCMonth() + 1, D: date.getUTCDate(), H: date.getUTCHours(), m: date.getUTCMinutes(), s: date.getUTCSeconds() }
  return pattern.replace(/YYYY|MM?|DD?|HH?|mm?|ss?/g, token => token.length === 2 ? pad(values[token[0]]) : String(values[token[0]]))
}

/** "2026-01-31 08:05:00". */
export const getTime = (seconds: Seconds) => formatDate(seconds, 'YYYY-MM-DD HH:mm:ss')

/** The validity of a coupon: "2026.1.5-2026.2.28". */
export const formatPeriod = (from: Seconds, until: Seconds) => `${formatDate(from, 'YYYY.M.D')}-${formatDate(until, 'YYYY.M.D')}`

/** A time span as two-digit texts, never below zero. Without `days`, hours go past 24. */
export function timeLeft(ms: number, { days = false } = {}) {
  const seconds = Math.max(0, Math.floor(ms / 1000))
  const hours = Math.floor(seconds / 3600)
  return {
    day: pad(days ? Math.floor(hours / 24) : 0),
    hour: pad(days ? hours % 24 : hours),
    minute: pad(Math.floor(seconds / 60) % 60),
    second: pad(seconds % 60),
  }
}

/** Parses the server's "2026-01-31 08:05:00" to milliseconds. */
export const readShopTime = (text: string | null | undefined) => Date.parse(`${text?.replace(' ', 'T')}+08:00`) || undefined

/** "2026-01-31". */
export const today = () => formatDate(Date.now() / 1000)

/** The first second of a day such as "2026-01-31". */
export const startOfDay = (day: string) => Date.parse(`${day}T00:00:00+08:00`) / 1000

/** The last millisecond of today. */
export const endOfToday = () => (startOfDay(today()) + 86_400) * 1000 - 1
