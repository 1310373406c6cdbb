/*
 * Turns orders into the records that the app's detail page, payment page and order list receive.
 * `orderRecord` builds the full record, and `orderItem` takes that and replaces what differs in a
 * list row. `subOrder` cuts one line out of a package as an order of the same type, so the result
 * can go through the same functions. Amounts stay numbers until `yuan` formats them in the record.
 */
import { clockTime, DAY, now } from '../core/clock'
import { yuan } from '@/common/utils/money'
import type { OrderDetail, OrderListItem, PickUp } from '@/orders/api'
import { OrderStatus } from '@/orders/api'
import type { Sent } from '@/shell/schema'
import { allocate } from '../core/allocate'
import type { Order, OrderLine } from '../core/orders'
import { due, heldVouchers } from '../core/orders'
import type { Shop } from '../core/shop'
import { isOpen } from '../activities/teams'
import { variantName } from './variant-name'

/** After-sales requests are possible until then; 0 before the order is received. */
export const refundDeadline = ({ received }: Order) => received ? received + 15 * DAY : 0

/**
 * One line with an after-sales request is enough to block cancelling the whole order.
 */
export const canCancel = (order: Order) => order.status === OrderStatus.toShip && order.lines.every(line => line.afterSales === undefined)

/** A line of a package as an order of its own, with its share of every amount. */
export function subOrder(order: Order, line: OrderLine): Order {
  // An order with one line must come back as the same object, not a copy: it keeps its own id, and
  // `orderItem` looks for that very object among the shop's orders.
  if (order.lines.length === 1) return order
  // Lines are weighted by price times number: 2 × 3000 and 1 × 4000 give weights 6000 and 4000.
  // `line` must be an element of `order.lines` itself, since `indexOf` compares identity.
  const share = (amount: number) => allocate(amount, order.lines.map(({ price, num }) => price * num))[order.lines.indexOf(line)]
  const { sums, payment } = order
  return {
    ...order,
    id: line.id,
    lines: [line],
    sums: Object.fromEntries(Object.entries(sums).map(([name, amount]) => [name, share(amount)])) as Order['sums'],
    payment: payment && { ...payment, amount: share(payment.amount), points: share(payment.points), random: share(payment.random) },
  }
}

/** The orders that "我的订单" shows for it: once a package is paid, each of its goods is one. */
export const listedOrders = (order: Order) => order.payment ? order.lines.map(line => subOrder(order, line)) : [order]

/**
 * An image of the chosen variant goes before the first picture of the goods.
 */
export const lineRecord = ({ goods, variant, num }: OrderLine) => ({
  goods_id: goods.id,
  goods_img: variant.items.find(item => item.image)?.image ?? goods.pictures[0],
  goods_name: goods.name,
  spec_sku_name: variantName(goods, variant),
  goods_num: num,
})

/** An order as the detail and payment pages get it. */
export function orderRecord({ stores, promotions }: Shop, order: Order): Sent<typeof OrderDetail> {
  const { payment, receiver, pickUp, parcel, purchase } = order
  // Until a payment has named it, the coupon is not the order's.
  const sums = purchase.mustNameVouchers && !payment ? { ...order.sums, coupon: 0 } : order.sums
  // The first line stands for the whole order in the fields that hold one value, so an order needs
  // at least one line.
  const [line] = order.lines
  // Never negative, so the countdown stops at zero. With 3661 seconds left it shows 1 hour, 1
  // minute and 1 second.
  const left = Math.max(0, order.payUntil - now())
  const store = pickUp && stores.get(pickUp.storeId)
  const group = promotions.groupBuys.ofOrder(order)
  const rebate = promotions.groupRebates.ofOrder(order)
  // Pairs of a type code and an amount. Zero amounts drop out, so a coupon of 500 and a full
  // reduction of 1000 leave just the types 1 and 3.
  const reduced = ([[1, sums.coupon], [2, sums.envelope], [3, sums.full], [4, sums.first], [6, line.terms.trial ? line.variant.price : 0], [8, payment?.points ?? 0]] as const)
    .filter(([, amount]) => amount > 0)
  // Order matters among the spreads: the name for several goods must follow `lineRecord`, whose
  // `goods_name` it replaces. `is_refund` is 1 here only if all lines have a request, while each
  // entry of `subOrder` reports its own line.
  return {
    order_id: order.id,
    order_no: order.no,
    order_status: order.status,
    order_type: 1,
    promotion_type: rebate ? 4 : Number(line.terms.type ?? 0),
    // A rebate group has an id here only once it is complete.
    group_activity_id: group?.id ?? (rebate?.state === 'complete' ? rebate.id : 0),
    is_assemble: line.activity === promotions.groupBuys.activity ? 1 : 0,
    is_refund: order.lines.every(line => line.afterSales !== undefined) ? 1 : 0,
    post_sale_status: line.afterSales ?? 0,
    is_not_refund: order.isFinalSale ? 1 : 0,
    refund_time: refundDeadline(order),

    ...lineRecord(line),
    ...order.lines.length > 1 && { goods_name: `${line.goods.name} 等${order.lines.length}件商品` },
    spec_quantity: line.variant.pieces,
    goods_type: line.goods.trade,
    promotional_title: line.activity?.kind ?? '',

    goods_money: yuan(sums.goods),
    deliver_money: yuan(sums.freight),
    coupon_money: yuan(sums.coupon),
    envelope_money: yuan(sums.envelope),
    reduced_amount: yuan(sums.full),
    first_reduced_amount: yuan(sums.first),
    random_reduce: yuan(payment ? payment.random : sums.random),
    real_total_money: yuan(sums.goods + sums.freight),
    reducedMoney: reduced.map(([type, amount]) => ({ type, reduced_amount: yuan(amount) })),

    pay_type: payment?.type ?? 0,
    pay_time: payment?.at ?? 0,
    create_time: clockTime(order.created),
    surplus_pay_pime: `${Math.floor(left / 3600)}小时${Math.floor(left / 60) % 60}分钟${left % 60}秒`,
    end_pay_time: clockTime(order.payUntil),

    self_delivery_order: pickUp && store
      ? {
          store_name: store.name,
          store_address: `${store.region.map(node => node.name).join('')}${store.street}`,
          store_business_day: store.days,
          store_business_time: store.hours,
          self_delivery_person: pickUp.person,
          self_delivery_phone: pickUp.phone,
        }
      : [],
    username: receiver.username,
    phone: receiver.phone,
    associated_path: receiver.region.map(node => node.name).join(''),
    address: receiver.street,
    content: parcel && { context: parcel.track[0].context, time: clockTime(parcel.track[0].at) },
    track_name: parcel?.company ?? null,
    express_no: parcel?.no ?? '',
    remark: order.remark,
    subOrder: order.lines.map(line => ({
      ...lineRecord(line),
      order_id: subOrder(order, line).id,
      real_total_money: yuan(line.price * line.num),
      order_status: order.status,
      is_refund: line.afterSales === undefined ? 0 : 1,
    })),
  }
}

/** An order as a row of the order list. */
export function orderItem(shop: Shop, order: Order): Sent<typeof OrderListItem> {
  // The pick-up data is taken out because the detail record has an empty list where a list row
  // needs null.
  const { self_delivery_order, ...record } = orderRecord(shop, order)
  const group = shop.promotions.groupBuys.ofOrder(order)
  // The fields after `...record` override it. The total becomes the amount paid or, before
  // payment, what is due with the vouchers held, but at least 1 cent. A line cut from a package is
  // a new object that `shop.orders.all` does not include, so it cannot be cancelled alone.
  return {
    ...record,
    real_total_money: yuan(order.payment?.amount ?? Math.max(1, due(order, heldVouchers(order.purchase)))),
    spec_sku: order.lines[0].variant.key,
    group_status: group && isOpen(group) ? 1 : 0,
    self_delivery_order: order.pickUp ? self_delivery_order as PickUp : null,
    // A package is cancelled as a whole.
    can_cancel_order: canCancel(order) && shop.orders.all.includes(order) ? 1 : 0,
    comment_id: order.lines[0].reviewId ?? 0,
  }
}
