import { withTimeout } from '@/common/utils/timeout'
import type { Answer } from '@/kit/services/answer'
import { unavailable } from '@/kit/services/answer'
import { host } from '@/kit/services/host'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import type { Id } from '@/shell/endpoint'
import type { WxPayParams } from './payment/api'

const UNAVAILABLE = '当前无法使用微信支付'

/**
 * For what is paid through WeChat alone, such as deposits and cards: has the order made, then opens WeChat's payment sheet.
 * Nothing comes back where no order was made; the shopper knows why by then. An unpaid order stands and can be paid later.
 */
export async function payByWechat<Order extends WxPayParams>(makeOrder: (code: string) => Promise<Reply<Order>>): Promise<{ order: Order, isPaid: boolean } | undefined> {
  const code = host.canPay('wechat') ? await host.loginCode() : unavailable
  const reply = code.ok && await withTimeout(makeOrder(code.value))
  if (!reply || !reply.ok) {
    toast(reply ? reply.msg : UNAVAILABLE)
    return undefined
  }
  return { order: reply.data, isPaid: (await openSheet(reply.data)).ok }
}

async function openSheet({ nonceStr, package: prepared, paySign, signType, timeStamp }: WxPayParams): Promise<Answer> {
  const payment = await host.requestPayment({ appId: storage.get('appid') ?? '', nonceStr, package: prepared, paySign, signType, timeStamp })
  if (!payment.ok && payment.why === 'unavailable') toast(UNAVAILABLE)
  return payment
}

const unpaidCards = new Map<string, WxPayParams>()

/** The shop prepares the payment of a gift card only once, with the order. Whoever makes one that stays unpaid leaves it here. */
export const keepGiftCardPayment = (id: Id, payment: WxPayParams) => void unpaidCards.set(String(id), payment)

/** Pays such an order after all, for as long as the app has been open since. */
export async function payGiftCard(id: Id): Promise<Answer> {
  const payment = unpaidCards.get(String(id))
  const answer = payment ? await openSheet(payment) : unavailable
  if (answer.ok) unpaidCards.delete(String(id))
  return answer
}
