/*
 * Runs after-sales requests from the form to the return parcel. A new request is checked against a
 * sub-order holding just the line concerned, opened as a work order and handed to
 * `workOrders.handle`. Later requests find it through `get`, which searches only the shopper's own
 * work orders. Submitting a waybill moves a work order from `toReturn` to `returned` and has it
 * handled again.
 */
import { cents, yuan } from '@/common/utils/money'
import type { AfterSalesRequest } from '@/orders/after-sales/api'
import * as api from '@/orders/after-sales/api'
import { AfterSalesKind, AfterSalesStatus } from '@/orders/after-sales/api'
import { OrderStatus } from '@/orders/api'
import type { Id, Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime, dayOf, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import type { Order, OrderLine } from '#demo/core/orders'
import { due } from '#demo/core/orders'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { lineRecord, refundDeadline, subOrder } from '#demo/records/order'
import { findOrder } from './orders'
import type { WorkOrder, WorkOrders } from './work-orders'
import { NO_REASON, payout } from './work-orders'

/**
 * Ids follow the position, from 1 to 10, and `check` wants the id and the title to agree.
 * Inserting a reason in the middle renumbers those after it.
 */
const REASONS = ['商品破损', '商品漏发/少件', '商品与描述不符', '临期/过期', '拍错/多拍', NO_REASON, '奶粉瘪罐', '奶粉爆罐', '奶粉发错段数', '奶粉发错效期']
  .map((reason_title, i) => ({ id: i + 1, reason_title }))
const COURIERS = ['顺丰速运', '中通快递', '圆通速递', '韵达快递', '申通快递', '极兔速递', '德邦快递', '中国邮政']

/**
 * Own stock is shop 0, and `check` relies on that being falsy when it decides whether a photo is
 * required.
 */
export const shopOf = (goods: Goods) => goods.ownStock ? 0 : 7

/**
 * The later fields override those of `lineRecord`, so `spec_total_price` is the line's own price
 * here.
 */
export const goodsRow = (line: OrderLine, order_status: OrderStatus) =>
  ({ ...lineRecord(line), id: line.id, spec_total_price: yuan(line.price), order_status, getGoods: { shop_info_id: shopOf(line.goods) } })

/** The most that can be refunded for some pieces of an order with one line, in cents. Freight is not refunded. */
export function refundable(order: Order, pieces: number) {
  // Only the first line is read, so an order with several lines has to be split with `subOrder`
  // first.
  const [{ num, variant }] = order.lines
  const { sums, payment } = order
  // With 10000 cents due, 1000 of freight and a coupon of 500, 8500 remain. For 2 items of 3
  // pieces each, returning 2 of the 6 pieces gives 2833. The minimum keeps the base at one cent or
  // more. `payment` must exist, which `check` makes sure of before it calls this.
  const paid = Math.max(1, due(order) - sums.freight - sums.coupon - sums.envelope - payment!.points - payment!.random)
  return Math.round(paid * pieces / (num * variant.pieces))
}

/**
 * Expects a sub-order with one line and refuses at the first rule that is broken. The payment test
 * has to stay ahead of the amount test, because `refundable` reads the payment.
 */
function check(order: Order, request: AfterSalesRequest) {
  const [{ afterSales, goods, num, variant }] = order.lines
  const { post_type: kind, damage_type1, damage_type2, damage_type3 } = request
  const isRefund = kind === AfterSalesKind.refund || kind === AfterSalesKind.returnAndRefund
  if (!order.payment || order.isFinalSale || order.status < OrderStatus.toShip) refuse('该订单不能申请售后')
  if (order.received && now() > refundDeadline(order)) refuse('已超过售后期限')
  // A line can be claimed again only after its last request was refused or cancelled; one in any
  // other state blocks a second.
  if (afterSales !== undefined && afterSales !== AfterSalesStatus.refused && afterSales !== AfterSalesStatus.cancelled) refuse('不能重复售后申请')
  if (order.status === OrderStatus.toShip && kind !== AfterSalesKind.refund) refuse('订单尚未发货，只能申请退款')
  if (!REASONS.some(reason => sameId(reason.id, request.refund_reason_id) && reason.reason_title === request.refund_reasons)) refuse('请选择售后原因')
  // The range is written as a negation so that a quantity that isn't a number fails too. The limit
  // is in pieces: 2 items of 3 pieces allow up to 6.
  if (!(request.num >= 1 && request.num <= num * variant.pieces) || damage_type1 + damage_type2 + damage_type3 > request.num) refuse('售后数量有误')
  // The client's amount has to equal the one computed here to the cent, and must be zero for kinds
  // that refund nothing.
  if (cents(request.refund_money) !== (isRefund ? refundable(order, request.num) : 0)) refuse('退款金额有误')
  // Each damaged piece has a fixed rate by degree: two of the first and one of the third make 2 ×
  // 5 + 20 = 30.
  if (request.gather_money !== 5 * damage_type1 + 10 * damage_type2 + 20 * damage_type3) refuse('补偿金额有误')
  if (!shopOf(goods) && kind !== AfterSalesKind.refund && !request.express_img) refuse('请上传凭证照片')
}

const workOrderRecord = ({ id, order, line, request, status, created }: WorkOrder): Sent<typeof api.OrderSale> => ({
  id,
  order_id: subOrder(order, line).id,
  post_sale_sn: `SH${dayOf(created).replaceAll('-', '')}${id}`,
  post_type: request.post_type,
  status,
  create_time: clockTime(created),
  num: request.num,
  refund_money: yuan(payout(request)),
  refund_reasons: request.refund_reasons,
  refund_description: request.refund_description,
  OrderGoodsDetail: { ...lineRecord(line), spec_total_price: yuan(line.price) },
})

export function afterSalesEndpoints(shop: Shop, workOrders: WorkOrders) {
  const { on } = shop
  const of = (shopper: Shopper) => workOrders.all.filter(work => work.order.shopper === shopper)
  // A work order of another shopper gets the same refusal as an id that doesn't exist.
  const get = (shopper: Shopper, id: Id) => of(shopper).find(work => sameId(work.id, id)) ?? refuse('工单不存在')
  // Counts just the work orders that still have a next status, so finished ones drop out of the
  // number.
  shop.decoration.orderCounts.afterSale = shopper => of(shopper).filter(work => workOrders.nextStatus(work) !== undefined).length

  on(api.afterSalesGoods, ({ order_id }, { shopper }) => {
    const { lines, status } = findOrder(shop, shopper, order_id)
    return lines.map(line => goodsRow(line, status))
  })
  on(api.reasonsAndCouriers, ({ goods_id }) => {
    // Without a `goods_id` the reasons for milk powder are left out, as for other products.
    const isMilkPowder = goods_id && shop.goods.get(goods_id).name.includes('奶粉')
    return { SaleList: REASONS.filter(reason => isMilkPowder || !reason.reason_title.startsWith('奶粉')), ExpressList: COURIERS.map(logistic_name => ({ logistic_name })) }
  })
  on(api.createWorkOrder, (request, { shopper }) => {
    const line = findOrder(shop, shopper, request.order_id).lines.find(line => sameId(line.id, request.order_goods_id)) ?? refuse('订单中没有该商品')
    // The work order is opened on the order that holds this line, while `check` sees the
    // sub-order. The search compares by identity, so `findOrder` has to hand out the stored line
    // objects and not copies.
    const order = shop.orders.all.find(order => order.lines.includes(line))!
    check(subOrder(order, line), request)
    workOrders.handle(workOrders.open(order, line, request, now()), now())
    return withMessage('申请成功')
  })

  on(api.workOrderList, (paging, { shopper }) => {
    const rows = paginate(of(shopper), paging, 'size')
    // An empty page is answered with null instead of an empty list.
    return rows.length ? rows.map(workOrderRecord) : null
  })
  on(api.workOrderDetail, ({ id }, { shopper }) => workOrderRecord(get(shopper, id)))
  on(api.workOrderLog, ({ id }, { shopper }) => get(shopper, id).log.map(({ author, at, text, pictures }) => ({ post_author: author, modify_time: at, post_description: text, post_image: pictures })))
  on(api.workOrderPhotos, ({ id }, { shopper }) => {
    const { request } = get(shopper, id)
    return { ...request, post_category: request.shop_info_id ? 1 : 0, addenda_img: request.addenda_img.length ? request.addenda_img : null }
  })

  on(api.sendReturnWaybill, ({ id, logistic_company, logistic_sn, logistic_money, logistic_img }, { shopper }) => {
    const work = get(shopper, id)
    // The status changes below, so a second waybill for the same return is refused here.
    if (work.status !== AfterSalesStatus.toReturn) refuse('该工单无需提交运单')
    if (!/^[a-z\d]{8,}$/i.test(logistic_sn.trim())) refuse('快递单号格式不正确')
    // Accepts 12, 12.5 and 12.50, but not 12. or .5 or a sign.
    if (!/^\d+(?:\.\d\d?)?$/.test(logistic_money)) refuse('运费格式不正确')
    // The move comes first, because `handle` has to find the work order already in its new status.
    workOrders.moveTo(work, AfterSalesStatus.returned, now(), { text: `已寄回商品：${logistic_company} ${logistic_sn}，运费￥${logistic_money}`, pictures: [logistic_img] })
    workOrders.handle(work, now())
    return withMessage('提交成功')
  })
}
