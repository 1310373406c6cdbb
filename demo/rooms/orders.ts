/*
 * Answers the order detail call with the record of the order fetched for the calling shopper.
 */
import { orderDetail } from '@/orders/api'
import type { Room } from '../core/shop'
import { orderRecord } from '../records/order'

const orderRoom: Room = (shop) => {
  const { on, orders } = shop
  on(orderDetail, ({ order_id }, { shopper }) => orderRecord(shop, orders.get(shopper, order_id)))
}
export default orderRoom
