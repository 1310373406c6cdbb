/*
 * Turns the status and payment codes of a gift card into labels, and leads an unpaid card back to
 * its payment.
 */
import type { Amount } from '@/common/utils/money'
import type { Page } from '@/kit/page'
import { toast } from '@/kit/toast'
import type { Id } from '@/shell/schema'
import { GiftCardStatus } from './api'

const STATUS_LABELS: Record<GiftCardStatus, string> = { '-2': '去支付', '-1': '已退款', '0': '未送出', '1': '已送出', '2': '已领取', '3': '已失效' }
export const statusLabel = (status: GiftCardStatus | undefined) => status === undefined ? '' : STATUS_LABELS[status]

const PAY_TYPE_LABELS: Partial<Record<number, string>> = { 1: '微信支付', 2: 'H5', 3: '云闪付', 4: '余额支付' }
export const payTypeLabel = ({ pay_type, status }: { pay_type: number, status?: GiftCardStatus }) => PAY_TYPE_LABELS[pay_type] ?? (status === GiftCardStatus.unpaid ? '未支付' : '')

/** Opens the payment page for an unpaid card, unless its deadline (Unix seconds) has passed. */
export function payAgain(page: Page, { id, real_pay_money, status }: { id: Id, real_pay_money: Amount, status?: GiftCardStatus }, expire_time: number | string | undefined) {
  // The deadline second itself still counts: 100 against a clock of 100.9 compares 100 with 100
  // and passes. A missing deadline becomes NaN, which is never smaller, so the payment page opens.
  if (Number(expire_time) < Math.floor(Date.now() / 1000)) toast('该礼品卡已过期')
  else page.navigateTo('/pages_user/payment/paymentCard', { id, money: real_pay_money, expire_time, status })
}
