/*
 * Turns a stored address into the record that the app receives, with flags as 1 or 0.
 */
import type { UserAddress } from '@/checkout/address/api'
import type { Sent } from '@/shell/schema'
import type { Address } from '../core/addresses'
import { pathOf } from '../core/regions'
import type { Shopper } from '../core/shoppers'

export function addressRecord(address: Address, { id: user_id }: Shopper): Sent<typeof UserAddress> {
  const { region, idCard } = address
  // The region's nodes must run from province to district. Without a region the three names and
  // `area_path` are empty strings, and `AddressAreasInfo` is null.
  const [province, city, district] = region?.map(node => node.name) ?? ['', '', '']
  return {
    id: address.id,
    user_id,
    username: address.username,
    phone: address.phone,
    province,
    city,
    district,
    address: address.street,
    area_path: region ? pathOf(region) : '',
    AddressAreasInfo: region ? { associated_path: pathOf(region) } : null,
    is_default: address.isDefault ? 1 : 0,
    is_label: address.label,
    id_card: idCard.number,
    id_card_front_img: idCard.front,
    id_card_back_img: idCard.back,
  }
}
