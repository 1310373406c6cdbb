/*
 * Signs in and pays without a real provider. The three payment methods end in `payAt`, which looks
 * up the amount, asks for confirmation and only then reports the trade as paid.
 */
import { confirm } from '@/kit/dialog'
import type { ServiceResult } from '@/kit/services/result'
import { cancelled, success } from '@/kit/services/result'
import { host } from '@/kit/services/host'
import { call } from '@/shell/api'
import { reportPaid, tradeToPay } from './payment-callback'

/** Replaces the providers' payment sheets with plain dialogs, so that payments can be completed in the demo. */
export function simulateHost() {
  host.loginCode = async () => success('demo')
  host.canPay = () => true
  // The prefix is removed because `payAt` needs the bare trade: `prepay_id=T1` becomes `T1`.
  host.requestPayment = ({ package: prepared }) => payAt('微信支付', prepared.replace('prepay_id=', ''))
  host.payByAlipay = trade => payAt('支付宝', trade)
  host.payByUnionPay = trade => payAt('云闪付', trade)
}

async function payAt(title: string, trade: string): Promise<ServiceResult> {
  const due = await call(tradeToPay, { trade })
  if (!due.ok) return cancelled
  if (!await confirm({ title, text: `￥${due.data.amount}\n演示收银台，不会产生真实扣款`, confirmText: '确认支付', cancelText: '取消' })) return cancelled
  // If the report fails, the payment counts as cancelled.
  const reply = await call(reportPaid, { trade })
  return reply.ok ? success(undefined) : cancelled
}
