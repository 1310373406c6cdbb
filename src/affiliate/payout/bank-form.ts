/*
 * Flattens a stored bank-card registration into a form and builds the request's body back out of
 * it. `formOf` and `toRegistration` are the two directions, and `firstGap` sits between them as
 * the check before sending. Nothing here keeps state, so the caller must hand the stored record to
 * `toRegistration` again, or the fields that the form lacks do not go back.
 */
import { firstProblem } from '@/common/utils/first-problem'
import type { Id } from '@/shell/schema'
import { parse } from '@/shell/schema'
import type { Registration } from './api'
import { SENT_BACK, YeePayForm } from './api'

/**
 * Takes the place of an absent registration. Its nested groups must exist, since `formOf`
 * destructures them without a check.
 */
const EMPTY = parse(YeePayForm, {})

/** The fields of a registration that the shopper fills in. */
export function formOf({ merchant_subject_info, merchant_corporation_info, business_address_info, account_info, code }: Registration = EMPTY) {
  const { legalLicenceNo, legalLicenceFrontUrl, legalLicenceBackUrl, mobile } = merchant_corporation_info
  const { province, city, district, address } = business_address_info
  const { bankCode, bankCardNo } = account_info
  const region: Id[] = [province, city, district]
  return { bankCode, bankCardNo, signName: merchant_subject_info.signName, legalLicenceNo, legalLicenceFrontUrl, legalLicenceBackUrl, region, address, mobile, code }
}
export type BankForm = ReturnType<typeof formOf>

/** The prompt for the first field that is missing. Formats are left to the server. */
export function firstGap(form: BankForm): string | undefined {
  return firstProblem([
    [form.bankCode, '请选择银行'],
    [form.bankCardNo, '请输入银行卡号'],
    [form.signName, '请输入真实姓名'],
    [form.legalLicenceNo, '请输入身份证号'],
    [form.legalLicenceFrontUrl, '请上传身份证人像面'],
    [form.legalLicenceBackUrl, '请上传身份证国徽面'],
    [form.region[0], '请选择省'],
    [form.region[1], '请选择市'],
    [form.region[2], '请选择区'],
    [form.address, '请输入详细地址'],
    [form.mobile, '请输入手机号'],
    [form.code, '请输入验证码'],
  ])
}

const PRODUCT = { productCode: 'T1', rateType: 'SINGLE_FIXED', percentRate: '10', fixedRate: '0', minRate: '10', undertaker: 'SHARE_MERCHANT', paymentMethod: 'REAL_TIME' }

/** The request's body. A stored registration goes back whole, with the form's edits: it holds more than the app reads. */
export function toRegistration(form: BankForm, stored = EMPTY) {
  // The order of the spreads decides which value wins. What stands before `stored` is a default
  // that the record may replace, and what follows it comes from the form. `shortName` always
  // follows `signName`.
  const { bankCode, bankCardNo, signName, legalLicenceNo, legalLicenceFrontUrl, legalLicenceBackUrl, region: [province, city, district], address, mobile, code } = form
  return {
    business_role: 'SHARE_MERCHANT',
    product_info: [PRODUCT],
    ...stored,
    merchant_subject_info: { ...stored.merchant_subject_info, signName, shortName: signName },
    merchant_corporation_info: { legalLicenceType: 'ID_CARD', ...stored.merchant_corporation_info, legalLicenceNo, legalLicenceFrontUrl, legalLicenceBackUrl, mobile },
    business_address_info: { ...stored.business_address_info, province, city, district, address },
    account_info: { bankAccountType: 'DEBIT_CARD', ...stored.account_info, bankCardNo, bankCode },
    code,
  }
}

/**
 * An absent record, an empty status and a sent-back one leave the form open for sending. With any
 * other status `submit` stops.
 */
export const isSubmitted = (stored?: Registration) => Boolean(stored?.application_status) && stored?.application_status !== SENT_BACK
