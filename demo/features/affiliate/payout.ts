/*
 * Handles the accounts that commission can be paid out to: an Alipay number confirmed by a code,
 * and a bank card registered with ID photos. Each shopper has one record with both and the photos,
 * and the returned lookup gives the other modules that same live record. A bank card goes into
 * review first, and a scheduled task later writes the verdict into the stored registration.
 */
import * as api from '@/affiliate/payout/api'
import { isMobile } from '@/common/utils/phone-number'
import { parse } from '@/shell/schema'
import { MINUTE, now } from '#demo/core/clock'
import { paginate } from '#demo/core/paginate'
import { perShopper } from '#demo/core/per-shopper'
import { findRegion } from '#demo/core/regions'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'

export const APPROVED = 'COMPLETED'
const REVIEW_TIME = MINUTE

const BANKS = Object.entries({
  ICBC: '中国工商银行',
  ABC: '中国农业银行',
  BOC: '中国银行',
  CCB: '中国建设银行',
  BOCO: '交通银行',
  PSBC: '中国邮政储蓄银行',
  CMB: '招商银行',
  SPDB: '浦发银行',
  CITIC: '中信银行',
  CEB: '中国光大银行',
  HXB: '华夏银行',
  CMBC: '中国民生银行',
  CGB: '广发银行',
  CIB: '兴业银行',
  PAB: '平安银行',
  BOB: '北京银行',
  SHB: '上海银行',
  NBCB: '宁波银行',
}).map(([bank_code, bank_name]) => ({ bank_code, bank_name }))

interface Accounts {
  alipay?: { user_alipay_number: string, user_alipay_name: string }
  bank?: api.YeePayForm
  /** ID photos by their URL. Only their owner gets them, and no URL is ever opened. */
  photos: Map<string, Blob>
}
export type PayoutAccounts = (shopper: Shopper) => Accounts

export function addPhoto({ photos }: Accounts, photo: Blob) {
  // Numbered by the photos already held: the first gets 1, the second 2. Two shoppers can have the
  // same URL, which is harmless as long as lookups go through the owner's own map.
  const url = `https://files.invalid/id-photos?file=${photos.size + 1}&private=1`
  photos.set(url, photo)
  return url
}

export function payoutEndpoints({ on, onUpload, shoppers, scheduler }: Shop): PayoutAccounts {
  const accounts = perShopper<Accounts>(() => ({ photos: new Map() }))

  function checkAlipayNumber(phone: string) {
    if (!isMobile(phone)) refuse('请输入正确的手机号码')
    // Looks through all shoppers, the asking one included, so rebinding one's current number is
    // refused too.
    if (shoppers.all.some(shopper => accounts(shopper).alipay?.user_alipay_number === phone)) refuse('该支付宝账号已绑定', api.ALREADY_BOUND)
  }
  on(api.sendAlipayCode, ({ user_phone }) => {
    checkAlipayNumber(user_phone)
    shoppers.sendCode(user_phone)
    return withMessage('验证码已发送')
  })
  on(api.bindAlipay, ({ user_phone, code, user_alipay_name }, { shopper }) => {
    // Checked again because someone else may have bound the number since the code was sent.
    checkAlipayNumber(user_phone)
    shoppers.useCode(user_phone, code)
    accounts(shopper).alipay = { user_alipay_number: user_phone, user_alipay_name }
    return withMessage('绑定成功')
  })

  on(api.bankList, ({ bank_name, ...paging }) => paginate(BANKS.filter(bank => bank.bank_name.includes(bank_name)), paging, 'size'))
  onUpload(api.ID_PHOTO_UPLOAD, async (file, { shopper }) => addPhoto(accounts(shopper), file))
  on(api.idPhoto, ({ url }, { shopper }) => accounts(shopper).photos.get(url) ?? refuse('图片不存在'))

  on(api.bankRegistration, (_, { shopper }) => accounts(shopper).bank ?? null)
  on(api.registerBankCard, (sent, { shopper }) => {
    const own = accounts(shopper)
    const { merchant_subject_info: holder, merchant_corporation_info: identity, business_address_info: place, account_info: card, code } = parse(api.YeePayForm, sent)
    // Only a registration that was sent back may be replaced. One under review or approved blocks
    // a second try.
    if (own.bank && own.bank.application_status !== api.SENT_BACK) refuse('您已提交过申请，请勿重复提交')
    if (!BANKS.some(({ bank_code }) => bank_code === card.bankCode)) refuse('暂不支持该银行')
    if (!/^\d{16,19}$/.test(card.bankCardNo)) refuse('银行卡号格式不正确')
    if (!/^\d{17}[\dX]$/i.test(identity.legalLicenceNo)) refuse('身份证号格式不正确')
    // Both URLs must come from this shopper's own uploads.
    if (!own.photos.has(identity.legalLicenceFrontUrl) || !own.photos.has(identity.legalLicenceBackUrl)) refuse('请重新上传身份证照片')
    if (!findRegion([place.province, place.city, place.district])) refuse('地址不正确')
    // The last check, so a form refused for any other reason never gets as far as using the code.
    shoppers.useCode(identity.mobile, code)

    // The code is blanked because bankRegistration returns this object to the page.
    const registration = own.bank = { ...sent, code: '', application_status: 'REVIEWING', audit_opinion: '' }
    // The reviewer sends back a name that is not Chinese.
    const verdict = /^[\p{Script=Han}·]{2,}$/u.test(holder.signName) ? { application_status: APPROVED } : { application_status: api.SENT_BACK, audit_opinion: '姓名与身份证不一致，请核对后重新提交' }
    // Changes the stored object in place, so the page sees the verdict the next time it asks. A
    // name in Latin letters is sent back with an opinion, while one of two Chinese characters is
    // approved.
    scheduler.at(now() + REVIEW_TIME, () => Object.assign(registration, verdict))
    return withMessage('提交成功，请等待审核')
  })

  return accounts
}
