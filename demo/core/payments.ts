import { md5 } from 'js-md5'
import type { PaymentBenefits, WxPayParams } from '@/checkout/payment/api'
import { PayType } from '@/checkout/payment/api'
import { OrderStatus } from '@/orders/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { refuse } from './router'
import type { Order, Payment } from './orders'
import { due, releaseVouchers } from './orders'
import { now } from './clock'
import { idSequence } from './ids'
import { allocate } from './allocate'
import type { Shop } from './shop'
import type { Shopper } from './shoppers'
import { sumBy } from './sum'
import { isExpired } from './wallets'

/** A payment made through an external provider. */
export interface Trade {
  id: string
  amount: number
  state: 'open' | 'paid' | 'refunded'
  /** Where the provider's page leads once it is paid. */
  returnUrl?: string
  /** Delivers what was paid for. Returns false if that is no longer possible, and the payment is refunded. */
  settle: () => boolean
}

interface PayTypeRule {
  type: PayType
  name: string
  /** Gives the order's random reduction. */
  random?: boolean
  /** Not allowed for cross-border goods, whose payment has to be reported to customs. */
  domesticOnly?: boolean
}

export const CROSS_BORDER = new Set(['保税直供', '香港直邮', '海外直邮'])

export function createPayments(shop: Shop) {
  const trades = new Map<string, Trade>()
  const nextTradeId = idSequence(10_000)
  const types: PayTypeRule[] = []

  const ruleOf = (type: number) => types.find(rule => rule.type === type) ?? refuse('暂不支持该支付方式')

  /** Validates a payment of these orders and returns its amounts. */
  function charge(orders: Order[], type: number, benefits: PaymentBenefits = {}) {
    for (const order of orders) {
      if (order.status === OrderStatus.cancelled) refuse('订单已取消，请重新下单')
      if (order.status !== OrderStatus.unpaid) refuse('订单已支付，请勿重复支付')
    }
    const rule = ruleOf(type)
    if (rule.domesticOnly && orders.some(order => order.lines.some(line => CROSS_BORDER.has(line.goods.trade)))) refuse(`跨境商品不支持${rule.name}`)
    for (const { purchase } of orders) {
      if (benefits.coupon_id && !purchase.coupon) purchase.takeCoupon?.(benefits.coupon_id)
      // Vouchers are bound when the order is placed. A payment that names another was shown too low an amount.
      if (benefits.coupon_id && !sameId(purchase.coupon?.id, benefits.coupon_id)) refuse('优惠券与订单不符，请核对金额后重新支付')
      if (benefits.envelope_id && !sameId(purchase.envelope?.id, benefits.envelope_id)) refuse('红包与订单不符，请核对金额后重新支付')
    }
    const points = benefits.point_set_off ? sumBy(orders, order => order.sums.points) : 0
    if (points > orders[0].shopper.points) refuse('积分不足，请重新选择')
    const random = rule.random ? sumBy(orders, order => order.sums.random) : 0
    return { benefits, points, random, amount: Math.max(1, sumBy(orders, order => due(order, benefits)) - random) }
  }

  /** Marks the orders paid, and spends the vouchers and points that the payment named. */
  function settle(orders: Order[], type: PayType, charged: ReturnType<typeof charge>, cardId?: number) {
    const amounts = allocate(charged.amount, orders.map(order => Math.max(0, due(order, charged.benefits) - (charged.random && order.sums.random))))
    const at = now()
    orders.forEach((order, i) => {
      const payment: Payment = {
        type,
        at,
        amount: amounts[i],
        points: charged.points ? order.sums.points : 0,
        random: charged.random ? order.sums.random : 0,
        earned: Math.floor(amounts[i] / 100),
        cardId,
      }
      shop.wallets.points(order.shopper, -payment.points, '积分抵现')
      shop.wallets.points(order.shopper, payment.earned, '购物奖励')
      order.payment = payment
      order.status = order.pickUp ? OrderStatus.shipped : OrderStatus.toShip
      const { purchase, sums } = order
      if (!charged.benefits.coupon_id) sums.coupon = 0
      else if (purchase.coupon) purchase.coupon.spent ??= at
      if (!charged.benefits.envelope_id) sums.envelope = 0
      else if (purchase.envelope) purchase.envelope.spent ??= at
      releaseVouchers(purchase)
      for (const { goods, num } of order.lines) goods.sold += num
      for (const activity of new Set(order.lines.map(line => line.activity))) activity?.paid?.(order)
      shop.events.emit('orderPaid', order)
    })
  }

  /** Opens an external payment. Nothing is reserved or spent until the provider reports it. */
  function open(amount: number, settle: Trade['settle']): Trade {
    const trade: Trade = { id: `T${now()}${nextTradeId()}`, amount, state: 'open', settle }
    trades.set(trade.id, trade)
    return trade
  }

  return {
    types,
    charge,
    openTrade: open,
    trade: (id: unknown) => trades.get(String(id)) ?? refuse('支付单不存在'),
    /** For an order that costs nothing: not even the smallest payment, one cent. */
    settleFree: (order: Order) => settle([order], PayType.wechat, { benefits: {}, points: 0, random: 0, amount: 0 }),
    /** Opens an external payment for orders. */
    openFor(orders: Order[], type: PayType, benefits?: PaymentBenefits): Trade {
      const charged = charge(orders, type, benefits)
      return open(charged.amount, () => {
        // Meanwhile the orders may have been paid another way, or closed.
        if (orders.some(order => order.status !== OrderStatus.unpaid) || charged.points > orders[0].shopper.points) return false
        settle(orders, type, charged)
        return true
      })
    },
    /** The provider reports a payment. A repeated report is ignored. */
    report(trade: Trade) {
      if (trade.state === 'open') trade.state = trade.settle() ? 'paid' : 'refunded'
      return trade
    },
    /** The parameters for WeChat's payment sheet. `package` identifies the trade. */
    wechatParams: (trade: Trade): WxPayParams => ({ nonceStr: md5(trade.id).slice(0, 16), package: `prepay_id=${trade.id}`, paySign: md5(`${trade.id}${trade.amount}`), signType: 'MD5', timeStamp: String(now()) }),

    payFromBalance(shopper: Shopper, orders: Order[], password: string, benefits?: PaymentBenefits) {
      if (!shopper.payPassword) refuse('请先设置支付密码')
      if (md5(shopper.payPassword) !== password) refuse('支付密码错误')
      const charged = charge(orders, PayType.balance, benefits)
      shop.wallets.money(shopper, -charged.amount, `订单支付 ${orders[0].no}`)
      settle(orders, PayType.balance, charged)
    },
    payByCard(shopper: Shopper, orders: Order[], id: Id, benefits?: PaymentBenefits) {
      const card = shop.wallets.card(shopper, id)
      const charged = charge(orders, PayType.storedValueCard, benefits)
      if (isExpired(card)) refuse('储值卡已过期')
      if (card.balance < charged.amount) refuse('储值卡余额不足')
      card.balance -= charged.amount
      settle(orders, PayType.storedValueCard, charged, card.id)
    },
    /** Refunds money to its source, and points to the shopper. External providers do their own refunds. `share` is the part of the order that is given back. */
    refund(order: Order, amount: number, why: string, share = 1) {
      const { payment, shopper } = order
      if (!payment) return
      if (payment.type === PayType.balance) shop.wallets.money(shopper, amount, why)
      if (payment.type === PayType.storedValueCard) shop.wallets.card(shopper, payment.cardId).balance += amount
      // Earned points are taken back, as far as the shopper still has them.
      const [spent, earned] = [payment.points, payment.earned].map(points => Math.floor(points * share))
      shop.wallets.points(shopper, spent - Math.min(earned, shopper.points + spent), why)
      payment.earned -= earned
    },
  }
}
