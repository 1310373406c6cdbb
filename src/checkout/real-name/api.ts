import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { flag, id, list, required, text, withOriginal } from '@/shell/schema'

/** The identity under which imported goods clear customs. Personal data: keep it out of URLs, logs and storage. */
export const RealCert = {
  id: required(id),
  true_name: text,
  user_phone: text,
  id_card: text,
  id_card_front_img: text,
  id_card_back_img: text,
  default: flag,
}
export type RealCert = Infer<typeof RealCert>
export type RealCertForm = Omit<RealCert, 'id'>

export const realNameList = query<{ page: number, limit: number }>('GET /api/v2/idCardList', { cache: 'no-store' }).returns(list(RealCert))
export const realName = query<{ id: Id }>('GET /api/v2/showIdCard', { cache: 'no-store' }).returns(withOriginal(RealCert))
export const addRealName = mutation<RealCertForm>('POST /api/v2/addIdCard')
/** Takes the whole record as it was loaded, with the changes. */
export const editRealName = mutation<RealCert>('POST /api/v2/editIdCard')
export const setDefaultRealName = mutation<{ id: Id, default: 1 }>('POST /api/v2/changeIdCardStatus')
export const deleteRealName = mutation<{ id: Id }>('POST /api/v2/deleteIdCard')

/** The path for `upload`. */
export const ID_PHOTO_UPLOAD = 'api/v2/userUploadLogo'
