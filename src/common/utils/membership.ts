const FIVE_YEARS = 5 * 365 * 86_400

/** What an equity card's `end_time` means now. The server has no mark for a permanent card: it ends far ahead. */
export function membershipOf(end_time: number): 'permanent' | 'dated' | undefined {
  const left = end_time - Math.floor(Date.now() / 1000)
  return left > FIVE_YEARS ? 'permanent' : left > 0 ? 'dated' : undefined
}
