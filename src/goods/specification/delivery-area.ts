import { reactive } from 'vue'
import { addressList } from '@/checkout/address/api'
import { regionOfVisitor } from '@/common/region-api'
import type { RegionChoice } from '@/common/regions'
import { same } from '@/common/same'
import { call } from '@/shell/api'
import type { Id } from '@/shell/endpoint'
import { store } from '@/shell/store'

export type DeliveryArea = ReturnType<typeof useDeliveryArea>

/** Where the goods would go: the shopper's default address, else where the phone seems to be, else what the shopper picks. */
export function useDeliveryArea() {
  const area = reactive({
    addressName: '',
    /** What the freight is asked with. */
    place: undefined as { address_id: Id } | { area_path: string } | undefined,
  })
  let shopper: Id | undefined
  let lookUp: Promise<void> | undefined

  /** Ends when the look-up has ended, however it ends. Another shopper has another address. */
  function load(): Promise<void> {
    if (lookUp && same(shopper, store.userInfo.id)) return lookUp
    shopper = store.userInfo.id
    Object.assign(area, { addressName: '', place: undefined })
    return lookUp = find(shopper)
  }

  async function find(asker: Id | undefined) {
    const found = await defaultAddress() ?? await placeOfVisitor()
    if (found && !area.place && same(asker, shopper)) Object.assign(area, found)
  }

  function pick({ id, name }: RegionChoice) {
    area.addressName = name.filter(Boolean).join('-')
    area.place = { area_path: id.filter(Boolean).join('_') }
  }

  return { area, load, pick }
}

async function defaultAddress() {
  if (!store.hasLogin) return undefined
  const reply = await call(addressList)
  const address = reply.ok && reply.data.find(address => same(address.is_default, 1))
  return address ? { addressName: [address.province, address.city, address.district].filter(Boolean).join('-'), place: { address_id: address.id } } : undefined
}

async function placeOfVisitor() {
  const reply = await call(regionOfVisitor)
  return reply.ok && reply.data?.associated_path
    ? { addressName: reply.data.associated_path_alias.replaceAll('_', '-'), place: { area_path: reply.data.associated_path } }
    : undefined
}
