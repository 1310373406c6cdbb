import { orderDetail, orderList } from '@/orders/api'
import { paginate } from '#demo/core/paginate'
import { defineFeature } from '#demo/core/features'
import { orderItem, orderRecord } from '#demo/records/order'

export default defineFeature((shop) => {
  const { on, orders } = shop
  on(orderDetail, ({ order_id }, { shopper }) => orderRecord(shop, orders.get(shopper, order_id)))
  on(orderList, ({ order_status, keywords = '', ...paging }, { shopper }) => {
    const found = orders.of(shopper).filter(({ status, no, lines }) =>
      (order_status === '' || status === Number(order_status)) && [no, ...lines.map(line => line.goods.name)].some(text => text.includes(keywords)))
    return paginate(found, paging, 'limit').map(order => orderItem(shop, order))
  })
})
