/*
 * Sets up the order feature: creates the work orders, seeds the orders, starts deliveries, then
 * registers the endpoints and links. The work orders come first because both seeding and the
 * after-sales endpoints need the same instance.
 */
import { defineFeature } from '#demo/core/features'
import { afterSalesEndpoints } from './after-sales'
import { startDeliveries } from './delivery'
import { orderEndpoints } from './orders'
import { pickUpEndpoints } from './pick-up'
import { seedOrders } from './seeds'
import { createWorkOrders } from './work-orders'

export default defineFeature((shop) => {
  const workOrders = createWorkOrders(shop)
  // Before the warehouse listens, so that the seeded orders stay as they are.
  const seeded = seedOrders(shop, workOrders)
  startDeliveries(shop)
  orderEndpoints(shop)
  afterSalesEndpoints(shop, workOrders)
  // The clerk comes out of the seeding, so this can't run before it.
  pickUpEndpoints(shop, seeded.clerk)

  const { pickUp, toReview } = shop.seeds.orders
  shop.decoration.addLinks('tools', { title: '核销', url: '/pages_user/write_off/write_off', icon: 'receipt', hue: 30 })
  // The links carry ids of seeded orders, and `serves` limits the pick-up code to the shopper who
  // owns that order.
  shop.decoration.addLinks(
    'campaigns',
    { title: '一口价订单', url: '/pages_microPage/buyItNow/buyItNowOrderList', icon: 'package', hue: 28 },
    { title: '退款/售后', url: '/pages_user/order_list/order_list?status=10', icon: 'currency-exchange', hue: 205 },
    { title: '我的自提码', url: `/pages_user/write_off_code/write_off_code?order_id=${pickUp.id}`, icon: 'convenience-store', hue: 150, serves: visitor => visitor === pickUp.shopper },
    { title: '好友优品', url: `/pages_user/order_share/order_share?order_no=${toReview.no}`, icon: 'heart-with-ribbon', hue: 340 },
  )
  // This is what `shop.use(orders)` gives the examples.
  return seeded
})
