import { reactive } from 'vue'
import { addressList } from '@/checkout/address/api'
import { regionOfVisitor } from '@/common/api/regions'
import type { RegionChoice } from '@/common/utils/regions'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { store } from '@/shell/store'

export type DeliveryArea = ReturnType<typeof useDeliveryArea>

/** The delivery area: the default address, else the region of the phone's IP address, until the shopper picks one. */
export function useDeliveryArea() {
  const area = reactive({
    addressName: '',
    /** The parameters of the freight check. */
    place: undefined as { address_id: Id } | { area_path: string } | undefined,
    /** Its region's ids, where the picker starts. */
    region: [] as Id[],
  })
  let shopper: Id | undefined
  let lookUp: Promise<void> | undefined

  /** Looks the area up once for each shopper. A look-up that found nothing is repeated at the next call. */
  function load(): Promise<void> {
    if (lookUp && shopper === store.userInfo.id) return lookUp
    shopper = store.userInfo.id
    Object.assign(area, { addressName: '', place: undefined, region: [] })
    return lookUp = find(shopper)
  }

  async function find(forShopper: Id | undefined) {
    const found = await defaultAddress() ?? await placeOfVisitor()
    if (area.place || forShopper !== shopper) return
    if (found) Object.assign(area, found)
    else lookUp = undefined
  }

  function pick({ id, name }: RegionChoice) {
    Object.assign(area, at(id.filter(Boolean).join('_'), name))
    lookUp = Promise.resolve()
  }

  return { area, load, pick }
}

const at = (area_path: string, names: string[]) =>
  ({ addressName: names.filter(Boolean).join('-'), place: { area_path }, region: area_path.split('_') })

/** An address without a region is invalid. */
async function defaultAddress() {
  if (!store.hasLogin) return undefined
  const reply = await call(addressList)
  const address = reply.ok && reply.data.find(address => address.is_default && address.area_path)
  return address ? { ...at(address.area_path, [address.province, address.city, address.district]), place: { address_id: address.id } } : undefined
}

async function placeOfVisitor() {
  const reply = await call(regionOfVisitor)
  return reply.ok && reply.data.associated_path ? at(reply.data.associated_path, reply.data.associated_path_alias.split('_')) : undefined
}
