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
export const AWAITS_SHOP = '已支付，请等待商家确认'

type Prepare<Order> = (code: string) => Promise<Reply<Order>>

/** Sends the request with WeChat's login code, and nothing where WeChat can't pay. */
export async function withLoginCode<Order>(request: Prepare<Order>): Promise<Reply<Order>> {
  const code = host.canPay('wechat') ? await host.loginCode() : unavailable
  return code.ok ? request(code.value) : { ok: false, reason: 'refused', code: 0, msg: UNAVAILABLE }
}

/** The shop learns of a payment from WeChat within a day, or never. */
const CONFIRMED_WITHIN = 24 * 60 * 60 * 1000
const paidThings = () => (storage.get('paidInWechat') ?? []).filter(({ at }) => Date.now() - at < CONFIRMED_WITHIN)

/**
 * The shop may learn of a payment later than this phone, and offers the same again until then. `thing` names what is paid once,
 * or what is paid again only after the shop has changed its record: an equity card with its present end.
 */
export const isPaidInWechat = (thing: string) => paidThings().some(paid => paid.thing === thing)
export const rememberPaidInWechat = (thing: string) => storage.set('paidInWechat', [{ thing, at: Date.now() }, ...paidThings()])

/** Pays an existing order through WeChat's sheet, unless the shopper has left `page` meanwhile. True when it was paid. For `thing` see `isPaidInWechat`. */
export async function payByWechat(prepare: Prepare<WxPayParams | undefined>, page: Page, thing?: string): Promise<boolean> {
  if (thing && isPaidInWechat(thing)) {
    toast(AWAITS_SHOP)
    return false
  }
  const reply = await withTimeout(withLoginCode(prepare))
  if (!reply.ok || !reply.data) {
    toast(reply.ok ? SYSTEM_ERROR : reply.msg)
    return false
  }
  const isPaid = page.isTop() && (await openSheet(reply.data)).ok
  if (isPaid && thing) rememberPaidInWechat(thing)
  return isPaid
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
  /** See `isPaidInWechat`. */
  thing?: () => string
  onPaid: (order: Order) => unknown
  /** This page has made the order, which can be paid later. Undefined: its reply was unreadable. */
  onUnpaid?: (order?: Order) => unknown
}

/** For what is ordered and paid through WeChat in one step, such as deposits and cards. The order is sent once: see `useSendOnce`. */
export function useWechatOrder<Order extends WxPayParams>(key: string, { records, check, thing, onPaid, onUnpaid }: WechatOrderOptions<Order>) {
  const page = usePage()
  // `useSendOnce` holds the button for 15 s, and the shopper may stay in WeChat for longer.
  const finishing = useBusy()
  const { busy, isUnknown, send } = useSendOnce<Order | undefined>(key, {
    records,
    check,
    async onSuccess(order, _, __, isSender) {
      const paying = thing?.()
      if (await payPrepared(page, order, isSender)) {
        if (paying) rememberPaidInWechat(paying)
        await finishing.run(async () => onPaid(order!))
      }
      else if (isSender) { await onUnpaid?.(order) }
    },
  })
  return {
    busy: computed(() => busy.value || finishing.busy.value),
    isUnknown,
    async buy(makeOrder: Prepare<Order | undefined>) {
      const isPaid = thing && isPaidInWechat(thing())
      if (isPaid) toast(AWAITS_SHOP)
      return isPaid || finishing.busy.value ? 'not-sent' : send(() => withLoginCode(makeOrder))
    },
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
