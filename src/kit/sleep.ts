/** Resolves after `ms` milliseconds. For a delay that ends with its page, see `useTimers`. */
export const sleep = (ms: number) => new Promise<undefined>(resolve => setTimeout(resolve, ms))
