/*
 * Fills the demo shop with a clerk and a buyer whose orders cover the states that the order and
 * after-sales pages can show. Orders are placed in the past, and shipping, receipt and after-sales
 * steps get times counted from the order's creation, so that the histories read in a believable
 * sequence. Work orders aren't written directly in their final status: they are opened and then
 * moved along their path, which leaves a complete log. The orders and work orders are returned by
 * name, so that a caller can pick a particular case.
 */
import { PayType } from '@/checkout/payment/api'
import { PromotionType } from '@/goods/api'
import { AfterSalesKind, AfterSalesStatus } from '@/orders/after-sales/api'
import { OrderStatus } from '@/orders/api'
import { DAY, HOUR } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import type { Order } from '#demo/core/orders'
import type { Demo } from '#demo/index'
import { picture } from '#demo/media/pictures'
import { seedOrder } from '#demo/seeds/orders'
import { addAccount, avatar } from '#demo/seeds/people'
import { refundable, shopOf } from './after-sales'
import { courierEvents } from './delivery'
import type { WorkOrders } from './work-orders'
import { NO_REASON } from './work-orders'

/** A store clerk, and a shopper with several pages of orders and a work order in every status. */
export function seedOrders(shop: Demo, workOrders: WorkOrders) {
  const { goods } = shop.seeds
  const clerk = addAccount(shop, 'a store clerk who writes pick-up codes off', { username: '何店员', user_phone: '13600136000', avatar: avatar('man', 210) })
  const buyer = addAccount(shop, 'several pages of orders, and after-sales in every state', { username: '唐小棠', user_phone: '13612001200', avatar: avatar('girl', 20), money: 300_000 })
  // The options are spread last, so they can override `daysAgo`.
  const order = (goods: Goods, daysAgo: number, options?: Parameters<typeof seedOrder>[3]) => seedOrder(shop, buyer, goods, { daysAgo, ...options })

  // Ships an order three hours after it was created and, unless told otherwise, has it received
  // after two days.
  function deliver(order: Order, { isReceived = true } = {}) {
    const shipped = order.created + 3 * HOUR
    shop.orders.ship(order, { at: shipped })
    // The first event happens 7 hours after shipping, the second after 14, and so on. Times are
    // given out in that order and the list is reversed afterwards, so the newest event ends up at
    // the front of the track.
    order.parcel!.track.unshift(...courierEvents(order).map((context, i) => ({ context, at: shipped + (i + 1) * 7 * HOUR })).reverse())
    if (isReceived) shop.orders.receive(order, order.created + 2 * DAY)
    return order
  }

  // Shared by the calls of `workOrder`, each of which takes one day off: the first order is 15
  // days old, the twelfth 4.
  let daysAgo = 15
  function workOrder(goods: Goods, post_type: AfterSalesKind, status: AfterSalesStatus, [refund_reason_id, refund_reasons] = [1, '商品破损']) {
    const bought = order(goods, daysAgo--, { num: 2 })
    const isRefund = post_type === AfterSalesKind.refund
    // A plain refund is for an order that hasn't been sent; the other kinds need goods that have
    // arrived.
    if (!isRefund) deliver(bought)
    const [line] = bought.lines
    // The request counts pieces, not variants: two of a three-piece variant make 6.
    const num = line.num * line.variant.pieces
    // Used as a count and as a factor: a compensation claims one piece for each of the first two
    // damage types and 15 yuan, the other kinds claim 0.
    const damaged = post_type === AfterSalesKind.compensation ? 1 : 0
    // Gives an empty string where no photo is wanted: for a plain refund, for goods with a shop of
    // their own, or when the caller passes false. `product_img` relies on that to stay empty as
    // well.
    const photo = (icon: string, isAsked = true) => isAsked && !isRefund && !shopOf(goods) ? picture(icon, { hue: 35 }) : ''
    const isMilk = refund_reasons.startsWith('奶粉')
    // The request holds yuan, so the refundable cents are divided by 100. A plain refund is opened
    // an hour after the order, the others an hour after receipt, which `deliver` put at two days.
    const work = workOrders.open(bought, line, {
      order_id: bought.id,
      order_goods_id: line.id,
      post_type,
      refund_money: isRefund || post_type === AfterSalesKind.returnAndRefund ? refundable(bought, num) / 100 : 0,
      num,
      refund_reason_id,
      refund_reasons,
      refund_description: refund_reason_id === 1 || isMilk ? '收到时外箱已经压坏，里面的商品也变形了。' : '买重复了，麻烦帮忙处理一下。',
      shop_info_id: shopOf(goods),
      addenda_img: isRefund ? [] : goods.pictures.slice(1, 3),
      express_img: photo('receipt'),
      package_img: photo('package'),
      product_img: photo('package') && goods.pictures[0],
      defect_product_img: photo('magnifying-glass-tilted-left'),
      product_shelf_life_img: photo('tear-off-calendar'),
      packing_img: photo('bubbles', isMilk),
      package_product_img: photo('canned-food', isMilk),
      damage_type1: damaged,
      damage_type2: damaged,
      damage_type3: 0,
      gather_money: damaged * 15,
    }, bought.created + (isRefund ? HOUR : 2 * DAY + HOUR))
    // Each step comes 5 hours after the newest log entry. Cancelled is on no path and is set
    // directly. Any other target must be reachable from waiting for this kind, reason and goods,
    // or the loop never ends; that's why the refused case needs `NO_REASON`, a parcel and
    // cross-border goods.
    while (work.status !== status) workOrders.moveTo(work, status === AfterSalesStatus.cancelled ? status : workOrders.nextStatus(work)!, work.log[0].at + 5 * HOUR)
    return work
  }

  /** Three goods for one price: one order with three lines. */
  function packageOrder() {
    const [event] = shop.promotions.packagePrices.events
    // `reviewed` is a constant declared further down, so this function may only be called after
    // that order has been made.
    const { receiver, idCard } = reviewed
    // Each line keeps the event's id in its terms, which ties the goods to the package price.
    const lines = event.goods.slice(0, event.num).map(line => ({ ...line, num: 1, terms: { type: PromotionType.packagePrice, id: event.id } }))
    const [bought] = shop.checkout.place(buyer, lines, { receiver, idCard, remark: '请放在前台，谢谢', home: receiver.region }, { coupon: 0, envelope: 0, full: 0, first: 0, total: 0 })
    shop.payments.report(shop.payments.openFor([bought], PayType.wechat))
    for (const { goods, variant } of lines) {
      // One up and one down, because the lines above hold one piece each. A larger `num` there
      // needs the same amount here.
      variant.stock++
      goods.sold--
    }
    return bought
  }

  const reviewed = deliver(order(goods.roseParfum, 30))
  // Marks the line as reviewed, so that publishing another review is refused.
  reviewed.lines[0].reviewId = 1
  const { refund, compensation, returnAndRefund, exchange, resend } = AfterSalesKind
  // The order of these entries matters. They run from the oldest to the newest, and `open` puts
  // each new work order at the front, so the finished list starts with the waiting one.
  const cases = {
    refunded: workOrder(goods.tea, refund, AfterSalesStatus.done, [5, '拍错/多拍']),
    compensated: workOrder(goods.babyMilk, compensation, AfterSalesStatus.done, [7, '奶粉瘪罐']),
    cancelled: workOrder(goods.scarf, exchange, AfterSalesStatus.cancelled),
    resent: workOrder(goods.babyBottle, resend, AfterSalesStatus.resent),
    exchanging: workOrder(goods.runningShoes, exchange, AfterSalesStatus.exchanging),
    resending: workOrder(goods.oliveOil, resend, AfterSalesStatus.exchanging),
    toRefund: workOrder(goods.sunglasses, returnAndRefund, AfterSalesStatus.toRefund),
    returned: workOrder(goods.handCream, returnAndRefund, AfterSalesStatus.returned),
    refused: workOrder(goods.cream, returnAndRefund, AfterSalesStatus.refused, [6, NO_REASON]),
    toReturn: workOrder(goods.redWine, returnAndRefund, AfterSalesStatus.toReturn),
    accepted: workOrder(goods.butterCookies, compensation, AfterSalesStatus.accepted),
    waiting: workOrder(goods.mask, refund, AfterSalesStatus.waiting, [5, '拍错/多拍']),
  }

  // A pick-up order is received without being shipped first, so `deliver` isn't used.
  const collected = order(goods.redWine, 3, { pickUp: true })
  shop.orders.receive(collected)
  // Where no normal step leads to the wanted state, a property is set on the finished order, as
  // for `finalSale` and `held`. `travelling` stops after shipping.
  const orders = {
    reviewed,
    collected,
    finalSale: Object.assign(deliver(order(goods.roseParfum, 3)), { isFinalSale: true }),
    milkPowder: deliver(order(goods.babyMilk, 3, { num: 3 })),
    halfPrice: deliver(order(goods.halfPrice, 3, { num: 2 })),
    domestic: deliver(order(goods.redWine, 3, { num: 3 })),
    travelling: deliver(order(goods.handbag, 2), { isReceived: false }),
    held: Object.assign(order(goods.camera, 1), { status: OrderStatus.toReview }),
    trial: order(goods.trial, 1, { terms: { trial: true } }),
    package: packageOrder(),
  }
  return { clerk, buyer, orders, workOrders: cases }
}
