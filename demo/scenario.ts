import type { Path, QueryInput } from '@/kit/route'
import { formatQuery } from '@/kit/route'
import type { StoredValues } from '@/kit/storage'
import type { Shopper } from './core/shoppers'
import type { Demo } from './index'

/** A value, or a function that reads it from the shop: seeded ids are never written out. */
type FromShop<Value> = Value | ((shop: Demo) => Value)

/** The state in which the app starts, in page tests, e2e tests and examples. */
export interface Scenario {
  /** Changes the shop first. */
  shop?: (shop: Demo) => void
  /** Who is signed in: one of the shared shoppers, or `shop => shop.use(orders).clerk`. */
  as?: keyof Demo['people'] | ((shop: Demo) => Shopper)
  /** What earlier pages left in storage. */
  storage?: FromShop<Partial<StoredValues>>
}

export interface Example extends Scenario {
  route: Path
  query?: FromShop<QueryInput>
  /** A text that is on screen only once the page has its content. An empty one: the page is blank. */
  shows: string
  /** Only for a page that has no way back on purpose. */
  deadEnd?: true
}

/** The default export of `demo/features/<name>/examples.ts`: at least one example of each of the feature's pages. */
export const defineExamples = <Name extends string>(examples: Record<Name, Example>) => examples

const read = <Value extends object | undefined>(value: FromShop<Value>, shop: Demo) => typeof value === 'function' ? value(shop) : value

/** Prepares the shop, and returns the storage that the app starts with. */
export function applyScenario(shop: Demo, { shop: change, as, storage }: Scenario): Partial<StoredValues> {
  change?.(shop)
  const session = as && shop.shoppers.signIn(typeof as === 'function' ? as(shop) : shop.people[as])
  return { ...session && { userInfo: session, token: session.token, homeAuthKey: session.token }, ...read(storage, shop) }
}

/** Call it after `applyScenario`: the query may name records that the scenario creates. */
export const addressOf = ({ route, query = {} }: Example, shop: Demo) => route + formatQuery(read(query, shop))

/** Text that only a bug puts on screen. */
export const LEAKED_VALUE = /.{0,20}(?:undefined|NaN|null|\[object|Invalid Date).{0,20}/
