import { reactive } from 'vue'
import { addressList } from '@/checkout/address/api'
import { regionOfVisitor } from '@/common/api/regions'
import type { RegionChoice } from '@/common/utils/regions'
import { onHide } from '@/kit/page'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { store } from '@/shell/store'

export type DeliveryArea = ReturnType<typeof useDeliveryArea>

const NONE = {
  addressName: '',
  /** The parameters of the freight check. */
  place: undefined as { address_id: Id } | { area_path: string } | undefined,
  /** Its region's ids, where the picker starts. */
  region: [] as Id[],
}

/** The delivery area: the default address, else the region of the phone's IP address, until the shopper picks one. */
export function useDeliveryArea() {
  const area = reactive({ ...NONE })
  let isPicked = false
  let lookUp: Promise<void> | undefined

  // The default address may be corrected or deleted on another page.
  onHide(() => { if (!isPicked) lookUp = undefined })

  /** Looks the area up once for each visit of the page. One that found nothing or got no answer is repeated at the next call. */
  function load(): Promise<void> {
    if (lookUp) return lookUp
    const current = lookUp = find().then((found) => {
      if (lookUp !== current) return
      if (found !== 'unknown') Object.assign(area, found ?? NONE)
      if (!found || found === 'unknown') lookUp = undefined
    })
    return current
  }

  async function find() {
    const reply = store.hasLogin ? await call(addressList) : undefined
    // A lost reply is no sign that the known address is gone.
    if (reply?.ok === false && area.place) return 'unknown'
    // An address without a region is invalid.
    const address = reply?.ok && reply.data.find(address => address.is_default && address.area_path)
    if (!address) return placeOfVisitor()
    return { ...at(address.area_path, [address.province, address.city, address.district]), place: { address_id: address.id } }
  }

  function pick({ id, name }: RegionChoice) {
    Object.assign(area, at(id.join('_'), name))
    isPicked = true
    lookUp = Promise.resolve()
  }

  return { area, load, pick }
}

const at = (area_path: string, names: string[]) =>
  ({ addressName: names.filter(Boolean).join('-'), place: { area_path }, region: area_path.split('_') })

async function placeOfVisitor() {
  const reply = await call(regionOfVisitor)
  return reply.ok && reply.data.associated_path ? at(reply.data.associated_path, reply.data.associated_path_alias.split('_')) : undefined
}
