import { host } from '@/kit/services/host'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import type { WxPayParams } from './payment/api'

const UNAVAILABLE = '当前无法使用微信支付'

/**
 * For what is paid through WeChat alone, such as deposits and cards: has the order made, then opens WeChat's payment sheet.
 * Nothing comes back where no order was made; the shopper knows why by then. An unpaid order stands and can be paid later.
 */
export async function payByWechat<Order extends WxPayParams>(makeOrder: (code: string) => Promise<Reply<Order>>): Promise<{ order: Order, isPaid: boolean } | undefined> {
  const code = await host.loginCode()
  const reply = code.ok && await makeOrder(code.value)
  if (!reply || !reply.ok) {
    toast(reply ? reply.msg : UNAVAILABLE)
    return undefined
  }
  const { nonceStr, package: prepared, paySign, signType, timeStamp } = reply.data
  const payment = await host.requestPayment({ appId: storage.get<string>('appid') ?? '', nonceStr, package: prepared, paySign, signType, timeStamp })
  if (!payment.ok && payment.why === 'unavailable') toast(UNAVAILABLE)
  return { order: reply.data, isPaid: payment.ok }
}
