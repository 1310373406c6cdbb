import { withTimeout } from '@/common/utils/timeout'
import type { Query } from '@/kit/route'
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
import { payByWechat } from '../wechat-pay'
import type { PaymentBenefits, PayTypeOption } from './api'
import { payAlipay, payBalance, payCrossBorder, payPointsGoods, payStoredValueCard, PayType, payUnion, payWechatH5, storedValueCardScene } from './api'

export interface ToPay {
  order_no: string
  benefits: PaymentBenefits
  /** The provider's return address. */
  callback_url: string
  /** Called before an external page opens: from then on the order may be paid without the app knowing. */
  leaving: () => void
}

/** How an external payment ended. `redirected`: the browser has left for the provider's page. `returned`: the shopper is back from it. */
export type Outcome = 'paid' | 'unpaid' | 'refused' | 'away' | 'visited'

interface Way {
  /** Its request carries the benefit fields. Without them points can't be used. */
  namesBenefits: boolean
  /** The host's payment sheet that it needs. */
  sheet?: PaymentSheet
  /** What the shopper must enter first. */
  asks?: 'password' | 'card'
  /** The server takes the money itself, so this must not be sent twice. `input`: the password's digest, or the card's id. */
  charge?: (order: ToPay, given: Id) => Promise<Reply<unknown>>
  /** Else an external provider takes it. */
  pay?: (order: ToPay) => Promise<Outcome>
}

/** Requests what the provider needs. That moves no money, so it can simply be retried. */
async function prepare<Data>(asked: Promise<Reply<Data>>, pay: (data: Data) => Promise<Outcome>): Promise<Outcome> {
  const done = loading('加载中....')
  const reply = await withTimeout(asked)
  done()
  if (reply.ok) return pay(reply.data)
  toast(reply.msg)
  return reply.reason === 'refused' ? 'refused' : 'unpaid'
}

/** The outcome that the phone's payment sheet or external page reported. */
function settled(answer: ServiceResult, name: string): Outcome {
  if (answer.ok) return 'paid'
  if (answer.reason !== 'unavailable') return 'unpaid'
  toast(`当前无法使用${name}，请选择其他支付方式`)
  return 'unpaid'
}

async function outside(page: ExternalPage, leaving: ToPay['leaving']): Promise<Outcome> {
  leaving()
  // WeChat's page only launches WeChat. On the cross-border page the shopper may fetch a code from another app and go on.
  const answer = await openExternalPage(page, { title: '点击支付', from: config.webUrl, closeOnReturn: 'url' in page })
  if (!answer.ok) return settled(answer, '该支付页面')
  return answer.value ? 'visited' : 'away'
}

const order_type = 1 as const

const wechat: Way = {
  namesBenefits: false,
  pay: ({ order_no, leaving }) => prepare(call(payWechatH5, { order_type, pay_type: 2, order_no }), ({ mweb_url }) => outside({ url: mweb_url }, leaving)),
}
const wechatForPoints: Way = {
  namesBenefits: true,
  sheet: 'wechat',
  async pay({ order_no, benefits }) {
    const isPaid = await payByWechat(code => call(payPointsGoods, { code, order_no, order_type, pay_type: 1, ...benefits }))
    return isPaid ? 'paid' : 'unpaid'
  },
}

const ways: Record<number, Way> = {
  [PayType.wechat]: wechat,
  [PayType.wechatH5]: wechat,
  [PayType.unionPay]: {
    namesBenefits: true,
    sheet: 'unionPay',
    pay: ({ order_no, benefits }) => prepare(call(payUnion, { order_no, order_type, pay_type: 3, ...benefits }), async ({ tn }) => settled(await host.payByUnionPay(tn), '云闪付')),
  },
  [PayType.balance]: {
    namesBenefits: true,
    asks: 'password',
    charge: ({ order_no, benefits }, digest) => call(payBalance, { pay_password: String(digest), order_no, order_type, pay_type: 4, ...benefits }),
  },
  [PayType.crossBorder]: {
    namesBenefits: true,
    pay: ({ order_no, benefits, callback_url, leaving }) => prepare(
      call(payCrossBorder, { order_type, pay_type: 6, order_no, ...benefits, callback_url, vendor: 'wechatpay' }),
      html => outside({ html }, leaving),
    ),
  },
  [PayType.alipay]: {
    namesBenefits: false,
    sheet: 'alipay',
    pay: ({ order_no }) => prepare(call(payAlipay, { order_no, order_type }), async ({ trade_no }) => settled(await host.payByAlipay(trade_no), '支付宝')),
  },
  [PayType.storedValueCard]: {
    namesBenefits: true,
    asks: 'card',
    async charge({ order_no, benefits }, card_id) {
      const done = loading('加载中....')
      const reply = await call(payStoredValueCard, { card_id, order_type, pay_type: 14, order_no, ...storedValueCardScene, ...benefits })
      done()
      return reply
    },
  },
}

/** Undefined for a pay type that the app doesn't support. */
export function wayOf(type: number | undefined, fromPoint: boolean): Way | undefined {
  const way = ways[type ?? 0]
  return way === wechat && fromPoint ? wechatForPoints : way
}

/** It needs a payment sheet that this device lacks. */
export const isUnavailable = (way?: Way) => Boolean(way?.sheet && !host.canPay(way.sheet))

/** The pay types that cross-border goods, group buys and WeChat Channels allow. */
export function offered(options: PayTypeOption[], { address_type, collage, direct_purchase }: Query, isChannels: boolean): PayTypeOption[] {
  const { balance, alipay, storedValueCard } = PayType
  const isAbroad = address_type === '1' || address_type === '2'
  const isGroup = collage === '1' && direct_purchase === '2'
  const closed: number[] = isAbroad ? [balance, alipay, storedValueCard] : isGroup || isChannels ? [balance, alipay] : []
  return options.filter(option => !closed.includes(option.pay_type_id))
}
