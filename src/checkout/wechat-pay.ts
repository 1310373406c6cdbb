import { computed } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import type { SendOnceOptions } from '@/common/composables/use-send-once'
import { useSendOnce } from '@/common/composables/use-send-once'
import { withTimeout } from '@/common/utils/timeout'
import type { Page } from '@/kit/page'
import { usePage } from '@/kit/page'
import type { ServiceResult } from '@/kit/services/result'
import { unavailable } from '@/kit/services/result'
import { host } from '@/kit/services/host'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { SYSTEM_ERROR } from '@/shell/api'
import { reportChange } from '@/shell/changes'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { untilSessionEnds } from '@/shell/session'
import type { WxPayParams } from './payment/api'

const UNAVAILABLE = '当前无法使用微信支付'

type Prepare<Order> = (code: string) => Promise<Reply<Order>>

/** Sends the request with WeChat's login code, and nothing where WeChat can't pay. */
export async function withLoginCode<Order>(request: Prepare<Order>): Promise<Reply<Order>> {
  const code = host.canPay('wechat') ? await host.loginCode() : unavailable
  return code.ok ? request(code.value) : { ok: false, reason: 'refused', code: 0, msg: UNAVAILABLE }
}

/** Pays an existing order through WeChat's sheet, unless the shopper has left `page` meanwhile. True when it was paid. */
export async function payByWechat(prepare: Prepare<WxPayParams | undefined>, page: Page): Promise<boolean> {
  const reply = await withTimeout(withLoginCode(prepare))
  if (reply.ok && reply.data) return page.isTop() && (await openSheet(reply.data)).ok
  toast(reply.ok ? SYSTEM_ERROR : reply.msg)
  return false
}

/** Shows a toast where WeChat can't pay. Call it before sending an order that needs no login code. */
export function canPayByWechat(): boolean {
  const canPay = host.canPay('wechat')
  if (!canPay) toast(UNAVAILABLE)
  return canPay
}

/**
 * Pays an order whose reply has just brought the sheet's arguments. True when it was paid.
 * A late reply opens no sheet: neither over another page, nor on a newer copy of the page (`isSender` is false), which may show another amount.
 */
export async function payPrepared(page: Page, payment: WxPayParams | undefined, isSender: boolean): Promise<boolean> {
  if (payment && isSender && page.isTop()) return (await openSheet(payment)).ok
  toast('订单已提交，尚未支付', { ms: 3000 })
  return false
}

interface WechatOrderOptions<Order> extends Pick<SendOnceOptions<Order>, 'records' | 'check'> {
  onPaid: (order: Order) => unknown
  /** This page has made the order, which can be paid later. Undefined: its reply was unreadable. */
  onUnpaid?: (order?: Order) => unknown
}

/** For what is ordered and paid through WeChat in one step, such as deposits and cards. The order is sent once: see `useSendOnce`. */
export function useWechatOrder<Order extends WxPayParams>(key: string, { records, check, onPaid, onUnpaid }: WechatOrderOptions<Order>) {
  const page = usePage()
  // `useSendOnce` holds the button for 15 s, and the shopper may stay in WeChat for longer.
  const finishing = useBusy()
  const { busy, isUnknown, send } = useSendOnce<Order | undefined>(key, {
    records,
    check,
    async onSuccess(order, _, __, isSender) {
      if (await payPrepared(page, order, isSender)) await finishing.run(async () => onPaid(order!))
      else if (isSender) await onUnpaid?.(order)
    },
  })
  return {
    busy: computed(() => busy.value || finishing.busy.value),
    isUnknown,
    buy: async (makeOrder: Prepare<Order | undefined>) => finishing.busy.value ? 'not-sent' : send(() => withLoginCode(makeOrder)),
  }
}

/** Opens WeChat's payment sheet. */
export async function openSheet({ nonceStr, package: prepared, paySign, signType, timeStamp }: WxPayParams): Promise<ServiceResult> {
  const payment = await untilSessionEnds(host.requestPayment({ appId: storage.get('appid') ?? '', nonceStr, package: prepared, paySign, signType, timeStamp }))
  // Nothing that follows a payment, or its cancelling, may reach the next shopper.
  if (payment === 'ended') return new Promise(() => {})
  reportChange()
  if (!payment.ok && payment.reason === 'unavailable') toast(UNAVAILABLE)
  return payment
}

/** WeChat honours a prepared payment for two hours. */
const PREPARED_FOR = 2 * 60 * 60 * 1000

const unpaidCards = () => (storage.get('unpaidGiftCards') ?? []).filter(({ until }) => until > Date.now())
const otherCards = (id: Id) => unpaidCards().filter(card => !sameId(card.id, id))

/** The server sends a gift card's payment parameters only once, with the order, so they are stored. They can do nothing but pay that order. */
export function keepGiftCardPayment(id: Id, { nonceStr, package: prepared, paySign, signType, timeStamp }: WxPayParams) {
  const payment = { nonceStr, package: prepared, paySign, signType, timeStamp }
  storage.set('unpaidGiftCards', [...otherCards(id), { id, payment, until: Date.now() + PREPARED_FOR }])
}

export const forgetGiftCardPayment = (id: Id) => storage.set('unpaidGiftCards', otherCards(id))

const unpaidCard = (id: Id) => unpaidCards().find(card => sameId(card.id, id))

/** Why such an order can't be paid here, if so. */
export function giftCardProblem(id: Id): string | undefined {
  if (!host.canPay('wechat')) return UNAVAILABLE
  return unpaidCard(id) ? undefined : '该订单只能在下单的手机上支付，且须在下单后2小时内'
}

/** Pays such an order later. */
export async function payGiftCard(id: Id): Promise<ServiceResult> {
  const card = unpaidCard(id)
  const result = card ? await openSheet(card.payment) : unavailable
  if (result.ok) forgetGiftCardPayment(id)
  return result
}
