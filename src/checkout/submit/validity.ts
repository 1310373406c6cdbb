/**
 * Formats two Unix times in seconds as a span of unpadded local dates.
 */
const day = (seconds: number) => {
  const at = new Date(seconds * 1000)
  return `${at.getFullYear()}.${at.getMonth() + 1}.${at.getDate()}`
}
/** "2026.1.5-2026.2.28". */
export const validity = (from: number, until: number) => `${day(from)}-${day(until)}`
