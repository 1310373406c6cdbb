import type { Shopper } from './shoppers'

/** What a part of the shop keeps about each shopper. It goes when the shopper goes. */
export function perShopper<Kept>(fresh: (shopper: Shopper) => Kept) {
  const books = new WeakMap<Shopper, Kept>()
  return (shopper: Shopper): Kept => {
    if (!books.has(shopper)) books.set(shopper, fresh(shopper))
    return books.get(shopper)!
  }
}

/** Whole seconds since the epoch: how the server counts time. */
export const now = () => Math.floor(Date.now() / 1000)

/** Ids of one kind of record, each used once. */
export const ids = (last: number) => () => ++last
