import type { Sent } from '@/shell/schema'
import type { UserCenter } from '@/shell/shop-api'
import type { Shopper } from './shoppers'

type Fields = Sent<typeof UserCenter>

/** The user centre's record. Each feature adds the counts and flags that it owns. */
export function createUserCentre() {
  const sources: ((shopper: Shopper) => Fields)[] = []
  return {
    extend(source: (shopper: Shopper) => Fields) { sources.push(source) },
    /** The features' fields laid over `defaults`. */
    record: <Defaults extends Fields>(shopper: Shopper, defaults: Defaults): Defaults => sources
      .map(source => source(shopper))
      .reduce<Defaults>((record, fields) => ({ ...record, ...fields, baseInfo: { ...record.baseInfo, ...fields.baseInfo } }), defaults),
  }
}
