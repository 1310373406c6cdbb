import { get, post } from '@/shell/endpoint'
import type { UserInfo } from '@/shell/store'

/** Requests of signing in name the kind of app that asks. */
export const sur_type = 4
interface Asker { sur_type: typeof sur_type }

export const userLogin = post<UserInfo, Asker & { user_phone: string, user_password: string }>('/api/v2/UserLogin')
export const userPhoneLogin = post<UserInfo, Asker & { user_phone: string, code: string }>('api/v2/UserPhoneLogin')

interface NewPassword extends Asker { user_phone: string, password: string, password_confirm: string, code: string }
export const userRegister = post<null, NewPassword & { shop_id: string | number, user_pid: string | number }>('api/v2/UserRegister')
export const userResetPassword = post<null, NewPassword>('api/v2/UserResetPassword')

/** What a code is asked for. */
export enum CodeFor { register = 15, signIn = 16, reset = 17 }
export const registerSendCode = get<null, Asker & { user_phone: string, state: CodeFor }>('api/v2/UserRegisterSendCode')

/** Refused with `NO_PHONE_BOUND` until the Apple account has a phone number here. */
export const appleLogin = get<UserInfo, { ios_openid: string }>('/api/appleLogin')
export const NO_PHONE_BOUND = 403
export const appleBindPhone = post<null, { ios_openid: string, phone: string, sms_code: string }>('/api/appleBindPhone')

/** Mainland numbers: `type` '', `state` 1. Foreign ones, their calling code in front: 1 and 8. */
export const gjPhoneSendCode = post<null, { type: '' | 1, state: 1 | 8, user_phone: string }>('/api/gjPhoneSendCode')
export const userPhoneBind = post<null, { user_phone: string, code: string, state: 1 }>('/api/userPhoneBind')

export const getUserinfo = post<{ user_phone: string } | null>('api/v2/getUserinfo')
export const getVerifyCode = post<null>('api/v2/getVerifyCode')
/** The six digits as they were typed. */
export const editPayPassword = post<null, { code: string, pay_password: string }>('/api/v2/editPayPassword')

/** Cancels the account for good. Signing out asks the server nothing. */
export const cancelAccount = post<null>('api/user_logout')

export interface HelpCategory { id: number, cate_help_title: string }
export interface HelpDocument {
  id: number
  document_title: string
  /** HTML, stored encoded. */
  document_content: string
}
export const helpCategories = get<HelpCategory[]>('/api/ShopHtypeList')
export const helpDocuments = get<HelpDocument[], { id: string }>('/api/ShopHtypeArrList')
export const readHelpDocument = get<unknown, { id: number }>('/api/readHtypeArr')

export const sendFeedback = post<null, { type: number | string, content: string, img_arr: string, phone: string }>('/api/v2/userFeedbackSave')

export interface MessageNotice {
  id: number
  title: string
  /** HTML. */
  content: string
  create_time: string
  /** 1: read. */
  status: number
  /** The colour of its mark. */
  sign: string
}
export const messageList = get<MessageNotice[], { page: number, limit: number }>('/api/v2/messageList')
/** One message, or all of them. */
export const readMessage = post<null, { type: 1, id: number } | { type: 2 }>('/api/v2/readMessage')

/** What an applicant for a shop of their own hands in; pictures by their addresses. */
export interface ShopKeeperForm {
  user_shop_name: string
  user_shop_logo: string
  true_name: string
  company_phone: string
  id_card_front_img: string
  id_card_back_img: string
  company_name: string
  areas: string
  address: string
  remarks: string
  business_license: string
  place_business: string
}
export interface ShopKeeper {
  /** Name and logo that are in force now. */
  user_shop_name: string
  user_shop_logo: string
  /** The latest application. `status` 0: in review, 2: refused. */
  GetUserKeeper: { status: number, content_arr: Partial<ShopKeeperForm> } | null
}
export const userKeeperDetail = get<ShopKeeper>('/api/v2/userKeeperDetail')
export const userKeeperEdit = post<null, ShopKeeperForm>('/api/v2/userKeeperEdit')
