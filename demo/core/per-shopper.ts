import type { Shopper } from './shoppers'

/** State kept for each shopper, created on first use. */
export function perShopper<State>(create: (shopper: Shopper) => State) {
  const states = new WeakMap<Shopper, State>()
  return (shopper: Shopper): State => {
    if (!states.has(shopper)) states.set(shopper, create(shopper))
    return states.get(shopper)!
  }
}
