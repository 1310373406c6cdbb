/*
 * Answers requests for a shopper's order details and order list. Both read through that shopper's
 * orders; the list is filtered first and then cut into pages, so that only the orders on the page
 * become records.
 */
import { orderDetail, orderList } from '@/orders/api'
import { pageOf } from '../core/goods'
import type { DemoFeature } from '../core/shop'
import { orderItem, orderRecord } from '../records/order'

const orderFeature: DemoFeature = (shop) => {
  const { on, orders } = shop
  on(orderDetail, ({ order_id }, { shopper }) => orderRecord(shop, orders.get(shopper, order_id)))
  on(orderList, ({ order_status, keywords = '', ...paging }, { shopper }) => {
    // The keyword is matched, case-sensitive, as part of the order number or of a line's product
    // name.
    const found = orders.of(shopper).filter(({ status, no, lines }) =>
      (order_status === '' || status === Number(order_status)) && [no, ...lines.map(line => line.goods.name)].some(text => text.includes(keywords)))
    return pageOf(found, paging).map(order => orderItem(shop, order))
  })
}
export default orderFeature
