import type { Id } from '@/shell/endpoint'
import { get, post } from '@/shell/endpoint'

/** In whose name goods from abroad pass the customs. Personal papers: never into an address, a log or the phone's storage. */
export interface RealCert {
  id: number
  true_name: string
  user_phone: string
  id_card: string
  /** Pictures' addresses, or empty. */
  id_card_front_img: string
  id_card_back_img: string
  default: 0 | 1
}
export type RealCertForm = Omit<RealCert, 'id'>

export const realNameList = get<RealCert[], { page: number, limit: number }>('/api/v2/idCardList')
export const realName = get<RealCert, { id: Id }>('/api/v2/showIdCard')
export const addRealName = post<null, RealCertForm>('/api/v2/addIdCard')
/** Takes back the whole record that was loaded, with its changes. */
export const editRealName = post<null, RealCert>('/api/v2/editIdCard')
export const setDefaultRealName = post<null, { id: Id, default: 1 }>('/api/v2/changeIdCardStatus')
export const deleteRealName = post<null, { id: Id }>('/api/v2/deleteIdCard')

/** One picture; its answer is the picture's address. Use with `upload` and `uploadHeaders`. */
export const ID_PHOTO_UPLOAD = 'api/v2/userUploadLogo'
