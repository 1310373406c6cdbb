import type { Flag, Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'

export interface UserAddress {
  id: number
  user_id: number
  username: string
  phone: string
  /** Names of the region; requests that write an address carry ids under the same names. */
  province: string
  city: string
  district: string
  address: string
  /** The region's ids, joined by "_". */
  area_path: string
  /** Absent once the region is gone: the address is out of date. */
  AddressAreasInfo?: { associated_path: string } | null
  is_default: Flag
  /** Only in answers about a goods; 0: it can't be sent here. */
  is_deliver?: Flag
  /** 1 company, 2 home, 3 school. */
  is_label: number
  id_card: string
  id_card_front_img: string
  id_card_back_img: string
}

export interface AddressForm {
  username: string
  phone: string
  province: Id
  city: Id
  area: Id
  /** Names of the region, joined by "-". */
  addressName: string
  address: string
  is_label: number
  is_default: 0 | 1
}

export interface RecognisedAddress {
  person: string
  phonenum: string
  province: string
  province_code: Id
  city: string
  city_code: Id
  county: string
  county_code: Id
  /** Stands in where there is no county. */
  town: string
  town_code: Id
  detail: string
}

export const addressList = get<UserAddress[]>('/index/UserAddressList')
/** The same addresses, each with whether these goods can be sent there. */
export const addressesFor = post<UserAddress[], { specSku: string, goodsNum: Id }>('/api/v2/AddressController')
export const addressDetail = get<UserAddress, { id: Id }>('/index/UserAddressDetail')
export const addAddress = post<null, AddressForm>('index/AddUserAddress')
export const editAddress = post<null, AddressForm & Pick<UserAddress, 'id_card' | 'id_card_front_img' | 'id_card_back_img'> & { id: Id }>('index/EditUserAddress')
export const setDefaultAddress = post<null, { id: Id }>('api/user_address/setDefault')
export const deleteAddress = post<null, { id: Id }>('api/user_address/del')
export const recogniseAddress = post<RecognisedAddress, { address: string }>('api/v2/TxAddressRecognition')
/** Keeps an identity card with an address. */
export const saveAddressIdCard = post<null, Pick<UserAddress, 'id_card' | 'id_card_front_img' | 'id_card_back_img'> & { id: Id }>('api/UserAddress/saveIDCard')

/** An address as a prize or an order takes it, with region ids. */
interface Destination { username: string, phone: string, province: Id, city: Id, district: Id, address: string }
export const claimBlindBox = post<null, Destination & { id: Id, id_card: '', id_card_front_img: '', id_card_back_img: '' }>('/api/blind_box/claim')
export const changeOrderAddress = post<null, Destination & { order_id: Id }>('/api/v2/editOrderAddress')
