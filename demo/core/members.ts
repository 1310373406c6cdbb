import { DAY, now } from './clock'
import type { Goods, Variant } from './goods'
import type { Shopper } from './shoppers'

interface Membership { since: number, until: number }

/** Paid memberships (the equity card). */
export function createMembers() {
  const all = new Map<Shopper, Membership>()
  const record = (shopper?: Shopper) => {
    const membership = shopper && all.get(shopper)
    return membership && membership.until > now() ? membership : undefined
  }
  const discounted = new Set<Goods>()
  return {
    record,
    /** The goods that members get for a tenth less. */
    discounted,
    /** A member's price in cents; undefined for goods that have none. */
    price: (goods: Goods, variant: Variant) => discounted.has(goods) ? Math.round(variant.price * 0.9) : undefined,
    /** Starts a membership or extends the current one. */
    extend(shopper: Shopper, days: number) {
      const old = record(shopper)
      const membership = { since: old?.since ?? now(), until: (old?.until ?? now()) + days * DAY }
      all.set(shopper, membership)
      return membership
    },
  }
}
