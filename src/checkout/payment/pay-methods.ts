import { withTimeout } from '@/common/utils/timeout'
import type { ServiceResult } from '@/kit/services/result'
import type { PaymentSheet } from '@/kit/services/host'
import { host } from '@/kit/services/host'
import type { ExternalPage } from '@/kit/services/external-page'
import { openExternalPage } from '@/kit/services/external-page'
import { loading, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import { config } from '@/shell/config'
import type { Id } from '@/shell/schema'
import { openSheet, withLoginCode } from '../wechat-pay'
import type { PaymentBenefits } from './api'
import { payAlipay, payBalance, payCrossBorder, payPointsGoods, payStoredValueCard, PayType, payUnion, payWechatH5, storedValueCardScene } from './api'

export interface PaymentOrder {
  order_no: string
  benefits: PaymentBenefits
  /** The provider's return address. */
  callback_url: string
}

export interface ExternalPaymentOrder extends PaymentOrder {
  /**
   * Called once the shop has prepared the payment: from then on the order may be paid without the app knowing.
   * False if the shopper has left the page: the payment must not open.
   */
  onLeaving: () => boolean
}

/**
 * How an external payment ended. `refused`: by the shop, before it began. `redirected`: the browser has left for the provider's page.
 * `returned`: the shopper is back, and only the shop knows the outcome.
 */
export type Outcome = 'paid' | 'unpaid' | 'refused' | 'redirected' | 'returned'

interface PayMethod {
  /** Its request carries the benefit fields. Without them points can't be used. */
  sendsBenefits: boolean
  /** The host's payment sheet that it needs. */
  sheet?: PaymentSheet
  /** What the shopper must enter first. */
  needs?: 'password' | 'card'
  /** The server takes the money itself, so this must not be sent twice. `input`: the password's digest, or the card's id. */
  charge?: (order: PaymentOrder, input: Id) => Promise<Reply<unknown>>
  /** Else an external provider takes it. */
  pay?: (order: ExternalPaymentOrder) => Promise<Outcome>
}

/** Requests what the provider needs. That moves no money, so it can simply be retried. */
async function prepare<Data>(request: Promise<Reply<Data>>, onLeaving: () => boolean, pay: (data: Data) => Promise<Outcome>): Promise<Outcome> {
  const done = loading('加载中....')
  const reply = await withTimeout(request)
  done()
  if (reply.ok) return onLeaving() ? pay(reply.data) : 'unpaid'
  toast(reply.msg)
  return reply.reason === 'refused' ? 'refused' : 'unpaid'
}

/** The outcome that the phone's payment sheet or external page reported. */
function outcomeOf(result: ServiceResult, name: string): Outcome {
  if (result.ok) return 'paid'
  if (result.reason === 'refused') return 'returned'
  if (result.reason === 'cancelled') return 'unpaid'
  toast(`当前无法使用${name}，请选择其他支付方式`)
  return 'unpaid'
}

async function payOnExternalPage(page: ExternalPage, returnUrl?: string): Promise<Outcome> {
  // WeChat's page only launches WeChat. On the cross-border page the shopper may fetch a code from another app and go on.
  const result = await openExternalPage(page, { title: '点击支付', from: config.webUrl, closeOnReturn: !returnUrl, returnUrl })
  if (!result.ok) return outcomeOf(result, '该支付页面')
  return result.value ? 'returned' : 'redirected'
}

const order_type = 1 as const

const wechat: PayMethod = {
  sendsBenefits: false,
  pay: ({ order_no, onLeaving }) => prepare(call(payWechatH5, { order_type, pay_type: 2, order_no }), onLeaving, ({ mweb_url }) => payOnExternalPage({ url: mweb_url })),
}
const wechatForPoints: PayMethod = {
  sendsBenefits: true,
  sheet: 'wechat',
  pay: ({ order_no, benefits, onLeaving }) => prepare(
    withLoginCode(code => call(payPointsGoods, { code, order_no, order_type, pay_type: 1, ...benefits })),
    onLeaving,
    async payment => (await openSheet(payment)).ok ? 'paid' : 'unpaid',
  ),
}

const METHODS: Record<number, PayMethod> = {
  [PayType.wechat]: wechat,
  [PayType.wechatH5]: wechat,
  [PayType.unionPay]: {
    sendsBenefits: true,
    sheet: 'unionPay',
    pay: ({ order_no, benefits, onLeaving }) => prepare(call(payUnion, { order_no, order_type, pay_type: 3, ...benefits }), onLeaving, async ({ tn }) => outcomeOf(await host.payByUnionPay(tn), '云闪付')),
  },
  [PayType.balance]: {
    sendsBenefits: true,
    needs: 'password',
    charge: ({ order_no, benefits }, digest) => call(payBalance, { pay_password: String(digest), order_no, order_type, pay_type: 4, ...benefits }),
  },
  [PayType.crossBorder]: {
    sendsBenefits: true,
    pay: ({ order_no, benefits, callback_url, onLeaving }) => prepare(
      call(payCrossBorder, { order_type, pay_type: 6, order_no, ...benefits, callback_url, vendor: 'wechatpay' }),
      onLeaving,
      html => payOnExternalPage({ html }, callback_url),
    ),
  },
  [PayType.alipay]: {
    sendsBenefits: false,
    sheet: 'alipay',
    pay: ({ order_no, onLeaving }) => prepare(call(payAlipay, { order_no, order_type }), onLeaving, async ({ trade_no }) => outcomeOf(await host.payByAlipay(trade_no), '支付宝')),
  },
  [PayType.storedValueCard]: {
    sendsBenefits: true,
    needs: 'card',
    async charge({ order_no, benefits }, card_id) {
      const done = loading('加载中....')
      const reply = await call(payStoredValueCard, { card_id, order_type, pay_type: 14, order_no, ...storedValueCardScene, ...benefits })
      done()
      return reply
    },
  },
}

/** Undefined for a pay type that the app doesn't support. */
export function methodOf(type: number | undefined, fromPoint: boolean): PayMethod | undefined {
  const method = METHODS[type ?? 0]
  return method === wechat && fromPoint ? wechatForPoints : method
}

/** It needs a payment sheet that this device lacks. */
export const isUnavailable = (method?: PayMethod) => Boolean(method?.sheet && !host.canPay(method.sheet))
