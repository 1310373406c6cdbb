const two = (n: number) => String(n).padStart(2, '0')

/** "2026-01-31 08:05:00" from Unix seconds, in the phone's own zone; nothing for an absent time. */
export function getTime(seconds: number | string | null | undefined): string {
  const at = new Date(Math.trunc(Number(seconds) * 1000))
  if (seconds === '' || seconds == null || Number.isNaN(at.getTime())) return ''
  return `${at.getFullYear()}-${two(at.getMonth() + 1)}-${two(at.getDate())} ${two(at.getHours())}:${two(at.getMinutes())}:${two(at.getSeconds())}`
}

/** What is left of a time span, as a countdown shows it. Hours run on past a day; nothing counts past the end. */
export function timeLeft(ms: number) {
  const seconds = Math.max(0, Math.floor(ms / 1000))
  return {
    hour: two(Math.floor(seconds / 3600)),
    minute: two(Math.floor(seconds / 60) % 60),
    second: two(seconds % 60),
  }
}

/** The shop writes its times as its own clocks show them, in China, wherever the phone is. In milliseconds. */
export const readShopTime = (text: string | null | undefined) => Date.parse(`${text?.replace(' ', 'T')}+08:00`) || undefined
