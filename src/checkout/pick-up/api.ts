import { query } from '@/shell/endpoint'
import type { Infer } from '@/shell/schema'
import { id, list, number, required, text } from '@/shell/schema'

const PickUpStore = {
  id: required(id),
  store_logo: text,
  store_name: text,
  /** Metres. */
  distance: number,
  province: text,
  city: text,
  district: text,
  address: text,
  /** Follows "周". */
  business_day: text,
  business_time: text,
  /** 2: closed today. */
  status: number,
  contact_phone: text,
}
export type PickUpStore = Infer<typeof PickUpStore>

/** `locations` is "latitude,longitude", or "," when the position is unknown. */
export const pickUpStores = query<{ page: 1, limit: 99999, locations: string, store_name?: string }>('POST /api/selfDeliveryList').returns(list(PickUpStore))
