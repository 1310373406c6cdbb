export const MINUTE = 60
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** Unix time in seconds, the server's unit. */
export const now = () => Math.floor(Date.now() / 1000)

/** Formats a Unix time as "2026-01-31 08:05:00" in China's time zone. */
export const clockTime = (seconds: number) => new Date((seconds + 8 * HOUR) * 1000).toISOString().slice(0, 19).replace('T', ' ')

/** The day of a Unix time in China's time zone: "2026-01-31". */
export const dayOf = (seconds = now()) => clockTime(seconds).slice(0, 10)
