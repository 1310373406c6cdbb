/** The server sends ids and flags now as numbers, now as texts: 3 and "3" are the same, nothing and "" too. */
export const same = (a: unknown, b: unknown) => String(a ?? '') === String(b ?? '')
