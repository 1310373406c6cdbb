/*
 * Answers a shopper's requests about orders, from the list and detail to cancelling, receipt,
 * tracking, reviews and sharing. A handler that works on one order looks it up for the signed-in
 * shopper, checks its status with `refuse`, and then changes it or turns it into a record. An
 * order with several lines can also be shown as sub-orders, one per line, so an id may stand for a
 * line as well as for an order. Cancelling, deleting and receiving act on the whole order, while
 * detail and tracking go through `findOrder` and can narrow it to one line.
 */
import { yuan } from '@/common/utils/money'
import { cancelPaidOrder, cancelUnpaidOrder, confirmReceiptOrder, deleteOrder, orderDetail, orderList, orderShare, OrderStatus, orderTrack, publishReview, reviewSetting } from '@/orders/api'
import { config } from '@/shell/config'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime } from '#demo/core/clock'
import type { Order } from '#demo/core/orders'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { canCancel, lineRecord, listedOrders, orderItem, orderRecord, subOrder } from '#demo/records/order'
import { isUnderWay } from './work-orders'

const AFTER_SALES_FILTER = '10'

/** An order, or a line of a package as a sub-order. */
export function findOrder({ orders }: Shop, shopper: Shopper, id: Id): Order {
  // The same id is used for both lookups. A line that carries it wins and comes back as a
  // sub-order; otherwise the caller gets the whole order.
  const order = orders.get(shopper, id)
  const line = order.lines.find(line => sameId(line.id, id))
  return line ? subOrder(order, line) : order
}

function matches({ status, no, lines, receiver }: Order, filter: string, keywords: string) {
  // The empty filter must be tested before the conversion, because `Number('')` is 0 and would
  // select status 0 instead of everything. The after-sales filter ignores the order's status and
  // also keeps orders whose after-sales are already closed.
  const isInFilter = filter === AFTER_SALES_FILTER ? lines.some(line => line.afterSales !== undefined) : filter === '' || status === Number(filter)
  // One matching text is enough. Blank keywords match everything, since any string includes the
  // empty one.
  return isInFilter && [config.projectName + no, receiver.phone, ...lines.map(line => line.goods.name)].some(text => text.includes(keywords.trim()))
}

export function orderEndpoints(shop: Shop) {
  const { on, orders, reviews } = shop

  on(orderDetail, ({ order_id }, { shopper }) => orderRecord(shop, findOrder(shop, shopper, order_id)))
  // Only the list of package prices sends `pid`, and gets a package as one order.
  on(orderList, ({ order_status, keywords = '', pid, ...paging }, { shopper }) => {
    const all = orders.of(shopper)
    // Orders are split before they are filtered, so a search for one goods name finds only the
    // matching line of a package, not its neighbours.
    const found = (pid === undefined ? all.flatMap(listedOrders) : all).filter(order => matches(order, order_status, keywords))
    return paginate(found, paging, 'limit').map(order => orderItem(shop, order))
  })

  // Builds the handler for both cancel endpoints, which differ only in the check they pass in.
  const cancelIf = (isAllowed: (order: Order) => boolean) => ({ order_id }: { order_id: Id }, { shopper }: { shopper: Shopper }) => {
    const order = orders.get(shopper, order_id)
    if (!isAllowed(order)) refuse(order.status === OrderStatus.cancelled ? '订单已取消' : '订单状态已变化，不能取消')
    orders.cancel(order)
    // `payment` is read after the cancellation, so `cancel` has to leave it in place for the
    // refund message to appear.
    return withMessage(order.payment ? '订单已取消，款项将原路退回' : '订单已取消')
  }
  on(cancelUnpaidOrder, cancelIf(order => order.status === OrderStatus.unpaid))
  on(cancelPaidOrder, cancelIf(canCancel))

  on(deleteOrder, ({ order_id }, { shopper }) => {
    const order = orders.get(shopper, order_id)
    if (order.status !== OrderStatus.received && order.status !== OrderStatus.cancelled) refuse('订单尚未完成，不能删除')
    if (order.lines.some(line => isUnderWay(line.afterSales))) refuse('售后处理中，不能删除')
    // Sets a flag and removes nothing from the store.
    order.deleted = true
    return withMessage('删除成功')
  })
  // With three lines the shopper may confirm three times: the first call receives the order, the
  // next two change nothing. An order with one line is passed to `receive` whatever its status.
  on(confirmReceiptOrder, ({ order_id }, { shopper }) => {
    const order = orders.get(shopper, order_id)
    // The goods of a package arrive together, and are listed one by one.
    if (order.lines.length === 1 || order.status !== OrderStatus.received) orders.receive(order)
  })

  on(orderTrack, ({ order_id }, { shopper }) => {
    const { no, lines, parcel } = findOrder(shop, shopper, order_id)
    // An order that hasn't been shipped has no parcel, and the answer is null rather than a
    // refusal.
    if (!parcel) return null
    const content = parcel.track.map(({ context, at }) => ({ context, time: clockTime(at) }))
    // The first line stands for the whole parcel. The keys after the spread win over equal names
    // in the line's record.
    return { ...lineRecord(lines[0]), order_no: no, track_name: parcel.company, express_no: parcel.no, content }
  })

  on(reviewSetting, () => ({ id: 1 }))
  on(publishReview, ({ order_id, goods_id, goods_mark, service_mark, logistics_mark, comment_content, comment_image, spec_sku_name }, { shopper }) => {
    const order = orders.get(shopper, order_id)
    const line = order.lines.find(line => sameId(line.goods.id, goods_id)) ?? refuse('订单中没有该商品')
    if (order.status !== OrderStatus.received) refuse('确认收货后才能评价')
    if (line.reviewId) refuse('该订单已评价')
    if (![goods_mark, service_mark, logistics_mark].every(mark => mark >= 1 && mark <= 5)) refuse('请完成评分')
    // Keeping the review's id on the line is what makes the check above refuse a second review. Of
    // the three marks only the one for the goods is stored.
    line.reviewId = reviews.add({ goods: line.goods, mark: goods_mark, username: shopper.username, user_avatar: shopper.avatar, comment_content, comment_image, spec_sku_name }).id
    return withMessage('评价成功')
  })

  // Whoever has the link may look. A cart's orders are shared together, their numbers joined by commas.
  on(orderShare, ({ order_no }) => orders.all
    .filter(order => order.payment && String(order_no).split(',').includes(order.no))
    .flatMap(({ shopper, lines }) => lines.map((line) => {
      // The picture goes out under another name, and the price is the variant's, not the one the
      // buyer paid for the line.
      const { goods_img, ...record } = lineRecord(line)
      return { ...record, username: shopper.username, avatar: shopper.avatar, image_url: goods_img, goods_price: yuan(line.variant.price), sales_volume: line.goods.sold }
    })))
}
