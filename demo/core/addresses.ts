/*
 * Keeps a separate list of delivery addresses for each shopper and looks them up by id. The
 * methods share that list and change it in place. `get` is the strict form of `find`: it refuses
 * an unknown id, and the methods that change an existing address go through it first. The default
 * is a flag on the address itself, and `makeDefault` keeps it on one address at a time.
 */
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { refuse } from './router'
import { idSequence } from './ids'
import { perShopper } from './per-shopper'
import type { Region } from './regions'

export interface Address {
  id: number
  username: string
  phone: string
  /** Absent if the region no longer exists, which makes the address invalid. */
  region?: Region
  street: string
  /** 1 company, 2 home, 3 school. */
  label: number
  isDefault: boolean
  idCard: { number: string, front: string, back: string }
}

/** Delivery addresses. A shopper's first address becomes the default. */
export function createAddresses() {
  const of = perShopper<Address[]>(() => [])
  const next = idSequence(500)
  type Owner = Parameters<typeof of>[0]

  const find = (shopper: Owner, id: Id | undefined) => of(shopper).find(address => sameId(address.id, id))
  const get = (shopper: Owner, id: Id | undefined) => find(shopper, id) ?? refuse('收货地址不存在')

  function makeDefault(shopper: Owner, id: Id | undefined) {
    const chosen = get(shopper, id)
    // Rewrites the flag on the whole list, which clears the previous default in the same pass. The
    // address was looked up before the loop, so an unknown id is refused while the old default is
    // still intact.
    for (const address of of(shopper)) address.isDefault = address === chosen
  }

  return {
    of,
    find,
    get,
    makeDefault,
    // Undefined if no address carries the flag, as with an empty list, so callers have to handle
    // that.
    defaultOf: (shopper: Owner) => of(shopper).find(address => address.isDefault),
    add(shopper: Owner, fields: Omit<Address, 'id' | 'idCard'> & Partial<Pick<Address, 'idCard'>>) {
      if (of(shopper).length >= 20) refuse('最多保存20个收货地址')
      // The order of the spread matters: the blank identity card gives way to one in `fields`,
      // while the new id comes last and can't be overridden.
      const address = { idCard: { number: '', front: '', back: '' }, ...fields, id: next() }
      of(shopper).push(address)
      // The address must already be in the list, because `makeDefault` finds it there by id.
      if (address.isDefault || of(shopper).length === 1) makeDefault(shopper, address.id)
      return address
    },
    remove(shopper: Owner, id: Id | undefined) {
      // `get` refuses an unknown id before the splice. Otherwise `indexOf` would give -1, and the
      // splice would delete the last address.
      of(shopper).splice(of(shopper).indexOf(get(shopper, id)), 1)
    },
  }
}
