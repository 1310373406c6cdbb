/*
 * Answers the payment pages: it lists the ways to pay, takes payments and reports their results.
 * An external payment takes two requests, one that opens a trade and returns its id or page, and
 * reportPaid, which settles that trade. Balance and card payments finish in one. Most endpoints
 * find their orders by order_no for the current shopper, and one number field may cover several
 * orders. Amounts stay in cents until a reply turns them into yuan.
 */
import { DAY, now } from '#demo/core/clock'
import { sumAmounts, sumBy } from '#demo/core/sum'
import type { payBalance, PaymentBenefits, PaymentGift, payStoredValueCard, PayTypeOption } from '@/checkout/payment/api'
import { groupOfOrder, ordersToPay, payAlipay, payCrossBorder, paymentCoupons, paymentGift, paymentPoints, payPointsGoods, PayType, payTypes, payUnion, payWechatH5, payBalance as payWithBalance, queryPayment, storedValueCards } from '@/checkout/payment/api'
import { yuan } from '@/common/utils/money'
import type { ParamsOf } from '@/shell/endpoint'
import type { Sent } from '@/shell/schema'
import { heldVouchers } from '#demo/core/orders'
import { reportPaid, tradeToPay } from '#demo/payment-callback'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { covers } from '#demo/core/vouchers'
import { isExpired } from '#demo/core/wallets'
import { payPage } from '#demo/pay-page'

export function paymentEndpoints(shop: Shop) {
  const { on, orders, payments, wallets, promotions, rewards, coupons } = shop
  // Keeps only the three benefit fields of a form. Points are used only for the number 1; any
  // other value becomes undefined.
  const benefits = ({ coupon_id, envelope_id, point_set_off }: PaymentBenefits) => ({ coupon_id, envelope_id, point_set_off: point_set_off === 1 ? 1 as const : undefined })
  /** Opens a payment with an external provider. */
  const openExternal = (shopper: Shopper, type: PayType, form: { order_no: string } & PaymentBenefits) => payments.openFor(orders.byNo(shopper, form.order_no), type, benefits(form))
  // For requests that rely on the vouchers already held for the purchase. The first order is
  // enough as long as all the orders come from one purchase.
  const withVouchers = (shopper: Shopper, { order_no }: { order_no: string }) => ({ order_no, ...heldVouchers(orders.byNo(shopper, order_no)[0].purchase) })

  function gift(shopper: Shopper): Sent<typeof PaymentGift> {
    const { coupon, share } = rewards
    // Stays undefined when no share reward is set up, and the reply then carries no share
    // settings.
    const lines = share && {
      couponList: share.coupons.map(({ amount, minimum }) => ({ money: yuan(amount), threshold: minimum ? 1 : 0, threshold_money: yuan(minimum) })),
      config: { description: share.rules },
    }
    if (!coupon) return { share_send_voucher_config: lines }
    const { scope, amount, minimum, valid } = coupon
    // All goods the coupon covers are collected, but the reply shows the first three.
    const goods = shop.goods.all.filter(goods => covers(scope, goods))
    // The type is tested in the order group, category, goods, and 1 means no such limit. A coupon
    // has either a fixed end or a number of days: with 7 days it ends at now() + 7 * DAY.
    return {
      share_send_voucher_config: lines,
      payGift: { coupon_id: coupon.id, is_receive: coupons.holds(shopper, coupon) ? 1 : 0, activity_picture_type: 1, activity_picture_url: '' },
      couponInfo: {
        type: scope.group ? 2 : scope.category ? 3 : scope.goods ? 4 : 1,
        money: yuan(amount),
        threshold: minimum ? 1 : 0,
        threshold_money: yuan(minimum),
        end_time: 'until' in valid ? valid.until : now() + valid.days * DAY,
        activity_group_id: scope.group?.id ?? 0,
        goods_id: scope.goods?.[0].id ?? 0,
      },
      couponGoodsData: goods.slice(0, 3).map(shop.goods.row).map(({ goods_id, image_url, goods_price }) => ({ goods_id, image_url, goods_price })),
    }
  }

  on(payTypes, () => {
    // Without icons the app uses its own.
    const options = payments.types.map(({ type, name, random }, i): PayTypeOption => ({ id: i + 1, pay_type_id: type, pay_name: name, icon: '', is_random_reduce: random ? 1 : 0 }))
    // The first type is preselected, so the order of payments.types matters.
    return { pay_list: options, pay_default: options[0] }
  })
  // Goods and freight are added without taking off the random reduction, which is sent separately
  // because it depends on the way of paying.
  on(ordersToPay, ({ orderIds }, { shopper }) => orderIds.split(',').map(id => orders.get(shopper, id)).map(order => ({
    order_no: order.no,
    random_reduce: yuan(order.sums.random),
    real_total_money: yuan(order.sums.goods + order.sums.freight),
  })))

  // Balance and stored-value cards share one endpoint.
  on(payWithBalance, (form: ParamsOf<typeof payBalance | typeof payStoredValueCard>, { shopper }) => {
    const bought = orders.byNo(shopper, form.order_no)
    // The presence of card_id decides, not its value. Only the balance needs the password.
    if ('card_id' in form) payments.payByCard(shopper, bought, form.card_id, benefits(form))
    else payments.payFromBalance(shopper, bought, form.pay_password, benefits(form))
    return withMessage('支付成功')
  })
  on(storedValueCards, (form, { shopper }) => {
    // Works out the amount due without paying, to mark which cards suffice. Expired cards are
    // dropped, while a card with too little is listed with is_effective 0. A balance equal to the
    // amount is enough.
    const { amount } = payments.charge(orders.byNo(shopper, form.order_no), PayType.storedValueCard, withVouchers(shopper, form))
    return wallets.cards(shopper).filter(card => !isExpired(card)).map(({ id, code, name, balance }) => ({ id, code, card: { name }, remaining_amount: yuan(balance), is_effective: balance >= amount ? 1 : 0 }))
  })

  on(payPointsGoods, (form, { shopper }) => payments.wechatParams(openExternal(shopper, PayType.wechat, form)))
  // withVouchers replaces the form, so the benefits come from the purchase and not from the
  // request. Alipay below does the same.
  on(payWechatH5, (form, { shopper, baseUrl }) => ({ mweb_url: `${baseUrl}/pay/${openExternal(shopper, PayType.wechat, withVouchers(shopper, form)).id}` }))
  on(payUnion, (form, { shopper }) => ({ tn: openExternal(shopper, PayType.unionPay, form).id }))
  on(payAlipay, (form, { shopper }) => ({ trade_no: openExternal(shopper, PayType.alipay, withVouchers(shopper, form)).id }))
  on(payCrossBorder, (form, { shopper, baseUrl }) => {
    const trade = openExternal(shopper, PayType.crossBorder, form)
    // Must be set before payPage builds the page from this trade.
    trade.returnUrl = form.callback_url
    return payPage(trade, `${baseUrl}/pay/${trade.id}`)
  })

  on(tradeToPay, ({ trade }) => ({ amount: yuan(payments.trade(trade).amount) }))
  on(reportPaid, ({ trade }) => {
    // The refund has already been made when this refuses; the refusal only tells the payer. It
    // happens when the order was paid another way first.
    if (payments.report(payments.trade(trade)).state === 'refunded') refuse('订单已关闭，款项已原路退回')
    return withMessage('支付成功')
  })
  // One unpaid order keeps the whole purchase at NOTPAY.
  on(queryPayment, ({ order_no }, { shopper }) => ({ trade_state: orders.byNo(shopper, order_no).every(order => order.payment) ? 'SUCCESS' : 'NOTPAY' }))

  on(paymentGift, ({ order_no }, { shopper }): Sent<typeof PaymentGift> => {
    const bought = orders.byNo(shopper, order_no)
    // Stops at the first unpaid order, so the sum below sees real payments only.
    const paid = bought.map(order => order.payment ?? refuse('订单尚未支付'))
    // The first line of the first order stands for the purchase's promotion, unless a group rebate
    // applies, which is sent as type 4.
    const { lines: [{ terms }] } = bought[0]
    const rebate = promotions.groupRebates.ofOrder(bought[0])
    return {
      amount: yuan(sumAmounts(paid)),
      pay_type: paid[0].type,
      promotion_type: rebate ? 4 : Number(terms.type ?? 0),
      promotion_id: rebate?.id ?? terms.id ?? 0,
      ...gift(shopper),
    }
  })
  // Here order_no is a list and has to be joined for byNo. With nothing earned the reply is an
  // empty list, not an object with 0.
  on(paymentPoints, ({ order_no }, { shopper }) => {
    const integral = sumBy(orders.byNo(shopper, order_no.join(',')), order => order.payment?.earned ?? 0)
    return integral ? { integral } : []
  })
  on(paymentCoupons, () => null)
  // 0 means that the order belongs to no group.
  on(groupOfOrder, ({ order_id }, { shopper }) => ({ group_activity_id: promotions.groupBuys.ofOrder(orders.get(shopper, order_id))?.id ?? 0 }))
}
