/** A time as the shop's clocks show it: "2026-01-31 08:05:00", in China. */
export const clockTime = (seconds: number) => new Date((seconds + 8 * 3600) * 1000).toISOString().slice(0, 19).replace('T', ' ')
