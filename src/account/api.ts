import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { flag, id, list, number, optional, required, text } from '@/shell/schema'
import { UserInfo } from '@/shell/shop-api'

/** Sign-in requests name the kind of client that sends them. */
export const sur_type = 4
interface Client { sur_type: typeof sur_type }

// Signing in is a query: a reply without a token has failed.
export const userLogin = query<Client & { user_phone: string, user_password: string }>('POST /api/v2/UserLogin', { signsIn: true }).returns(UserInfo)
export const userPhoneLogin = query<Client & { user_phone: string, code: string }>('POST api/v2/UserPhoneLogin', { signsIn: true }).returns(UserInfo)

interface NewPassword extends Client { user_phone: string, password: string, password_confirm: string, code: string }
export const userRegister = mutation<NewPassword & { shop_id: Id, user_pid: Id }>('POST api/v2/UserRegister')
export const userResetPassword = mutation<NewPassword>('POST api/v2/UserResetPassword')

/** The purpose of an SMS code. */
export enum CodeFor { register = 15, signIn = 16, reset = 17 }
export const registerSendCode = mutation<Client & { user_phone: string, state: CodeFor }>('GET api/v2/UserRegisterSendCode', { affects: 'nothing' })

/** Refused with `NO_PHONE_BOUND` until a phone number is bound to the Apple account. */
export const appleLogin = query<{ ios_openid: string }>('GET /api/appleLogin', { signsIn: true }).returns(UserInfo)
export const NO_PHONE_BOUND = 403
export const appleBindPhone = mutation<{ ios_openid: string, phone: string, sms_code: string }>('POST /api/appleBindPhone', { signsIn: true })

/** Mainland numbers: `type` '', `state` 1. Foreign ones, prefixed with their calling code: 1 and 8. */
export const gjPhoneSendCode = mutation<{ type: '' | 1, state: 1 | 8, user_phone: string }>('POST /api/gjPhoneSendCode', { affects: 'nothing' })
export const userPhoneBind = mutation<{ user_phone: string, code: string, state: 1 }>('POST /api/userPhoneBind')

export const getUserinfo = query('POST api/v2/getUserinfo').returns({ user_phone: text })
/** Sends a code to `phone`, or else to the shopper's own number. */
export const getVerifyCode = mutation<{ phone?: string }>('POST api/v2/getVerifyCode', { affects: 'nothing' })
/** `pay_password`: the six digits as typed, not their digest. */
export const editPayPassword = mutation<{ code: string, pay_password: string }>('POST /api/v2/editPayPassword')

/** Deletes the account, despite its path. Signing out sends no request. */
export const cancelAccount = mutation('POST api/user_logout')

export const helpCategories = query('GET /api/ShopHtypeList').returns(list({ id: required(id), cate_help_title: text }))
/** `document_content` is entity-encoded HTML. */
export const helpDocuments = query<{ id: Id }>('GET /api/ShopHtypeArrList').returns(list({ id: required(id), document_title: text, document_content: text }))
export const readHelpDocument = mutation<{ id: Id }>('GET /api/readHtypeArr', { affects: 'nothing' })

export const sendFeedback = mutation<{ type: number | string, content: string, img_arr: string, phone: string }>('POST /api/v2/userFeedbackSave')

export const MessageNotice = {
  id: required(id),
  title: text,
  /** HTML. */
  content: text,
  create_time: text,
  /** It has been read. */
  status: flag,
  /** The colour of its marker. */
  sign: text,
}
export type MessageNotice = Infer<typeof MessageNotice>
export const messageList = query<{ page: number, limit: number }>('GET /api/v2/messageList').returns(list(MessageNotice))
/** Marks one message as read, or all of them. */
export const readMessage = mutation<{ type: 1, id: Id } | { type: 2 }>('POST /api/v2/readMessage', { affects: 'sender' })

/** A shop-keeper application; pictures as URLs. */
const ShopKeeperForm = {
  user_shop_name: text,
  user_shop_logo: text,
  true_name: text,
  company_phone: text,
  id_card_front_img: text,
  id_card_back_img: text,
  company_name: text,
  areas: text,
  address: text,
  remarks: text,
  business_license: text,
  place_business: text,
}
export type ShopKeeperForm = Infer<typeof ShopKeeperForm>
export const userKeeperDetail = query('GET /api/v2/userKeeperDetail', { cache: 'no-store' }).returns({
  /** The current name and logo. */
  user_shop_name: text,
  user_shop_logo: text,
  /** The latest application. `status` 0: in review, 2: refused, absent: there is none. */
  GetUserKeeper: { status: optional(number), content_arr: ShopKeeperForm },
})
export const userKeeperEdit = mutation<ShopKeeperForm>('POST /api/v2/userKeeperEdit')
