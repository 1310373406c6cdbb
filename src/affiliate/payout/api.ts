import { mutation, query } from '@/shell/endpoint'
import type { Infer, Sent } from '@/shell/schema'
import { id, list, optional, required, text } from '@/shell/schema'

/** `sendAlipayCode` refuses a number that is bound already with this code. */
export const ALREADY_BOUND = 404
export const sendAlipayCode = mutation<{ user_phone: string }>('POST /index/aliPaySendCode', { affects: 'nothing' })
export const bindAlipay = mutation<{ user_phone: string, code: string, user_alipay_name: string }>('POST /index/UserBindAliPay')

export const SENT_BACK = 'REVIEW_BACK'

/** A bank card is bound by registering its holder with the payout provider as a micro-merchant. */
export const YeePayForm = {
  merchant_subject_info: { signName: text, shortName: text },
  merchant_corporation_info: { legalLicenceNo: text, legalLicenceFrontUrl: text, legalLicenceBackUrl: text, mobile: text },
  business_address_info: { province: id, city: id, district: id, address: text },
  account_info: { bankCardNo: text, bankCode: text },
  /** The SMS code. */
  code: text,
  /** Empty before the first submission. Anything but `SENT_BACK` means that it is submitted. */
  application_status: text,
  audit_opinion: text,
}
export type YeePayForm = Sent<typeof YeePayForm>
export type Registration = Infer<typeof YeePayForm>

export const bankRegistration = query('GET /api/yeepay_register_saas_micro', { cache: 'no-store' }).returns(optional(YeePayForm))
export const registerBankCard = mutation<YeePayForm>('POST /api/yeepay_register_saas_micro')

export const bankList = query<{ page: number, size: number, bank_name: string }>('GET /api/bank_code', { shared: true }).returns(list({ bank_name: text, bank_code: required(text) }))

export const ID_PHOTO_UPLOAD = 'api/yeepay/upload'
/** Answers with the photo's bytes: use `download`. */
export const idPhoto = query<{ url: string }>('GET api/yeepay/get_img')
