import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { flag, id, list, number, optional, required, text } from '@/shell/schema'

export const UserAddress = {
  id: required(id),
  user_id: id,
  username: text,
  phone: text,
  /** Region names. Requests that write an address carry ids under the same keys. */
  province: text,
  city: text,
  district: text,
  address: text,
  /** The region ids, joined by "_". */
  area_path: text,
  /** Absent when the region no longer exists: the address is invalid. */
  AddressAreasInfo: optional({ associated_path: text }),
  is_default: flag,
  /** Only in replies about a goods; 0: it can't be delivered here. */
  is_deliver: optional(number),
  /** 1 company, 2 home, 3 school. */
  is_label: number,
  id_card: text,
  id_card_front_img: text,
  id_card_back_img: text,
}
export type UserAddress = Infer<typeof UserAddress>

export interface AddressForm {
  username: string
  phone: string
  province: Id
  city: Id
  area: Id
  /** Region names, joined by "-". */
  addressName: string
  address: string
  is_label: number
  is_default: 0 | 1
}

export const addressList = query('GET /index/UserAddressList', { cache: 'no-store' }).returns(list(UserAddress))
/** The same addresses, with `is_deliver` for one goods. */
export const addressesFor = query<{ specSku: string, goodsNum: Id }>('POST /api/v2/AddressController').returns(list(UserAddress))
export const addressDetail = query<{ id: Id }>('GET /index/UserAddressDetail', { cache: 'no-store' }).returns(UserAddress)

type IdCardOfAddress = Pick<UserAddress, 'id' | 'id_card' | 'id_card_front_img' | 'id_card_back_img'>
export const addAddress = mutation<AddressForm>('POST index/AddUserAddress')
export const editAddress = mutation<AddressForm & IdCardOfAddress>('POST index/EditUserAddress')
export const saveAddressIdCard = mutation<IdCardOfAddress>('POST api/UserAddress/saveIDCard')
export const setDefaultAddress = mutation<{ id: Id }>('POST api/user_address/setDefault')
export const deleteAddress = mutation<{ id: Id }>('POST api/user_address/del', { refusalText: 'error' })

export const recogniseAddress = query<{ address: string }>('POST api/v2/TxAddressRecognition').returns(required({
  person: text,
  phonenum: text,
  province: text,
  province_code: id,
  city: text,
  city_code: id,
  county: text,
  county_code: id,
  /** Used where there is no county. */
  town: text,
  town_code: id,
  detail: text,
}))

/** The address of a prize or an order, with region ids. */
interface Destination { username: string, phone: string, province: Id, city: Id, district: Id, address: string }
export const claimBlindBox = mutation<Destination & { id: Id, id_card: '', id_card_front_img: '', id_card_back_img: '' }>('POST /api/blind_box/claim')
export const changeOrderAddress = mutation<Destination & { order_id: Id }>('POST /api/v2/editOrderAddress')
