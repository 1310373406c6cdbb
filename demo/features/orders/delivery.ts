import { OrderStatus } from '@/orders/api'
import { MINUTE, now } from '#demo/core/clock'
import type { Order } from '#demo/core/orders'
import { CROSS_BORDER } from '#demo/core/payments'
import type { Shop } from '#demo/core/shop'

/** Seconds between two steps of an order or a work order: short enough to watch. */
export const STEP = 30

/** What the courier reports after a parcel has left the warehouse. */
export function courierEvents({ receiver: { region: [province, city, district] } }: Order) {
  return [
    `快件已到达【${province.name}转运中心】`,
    `快件已到达【${city.name}${district.name}营业点】`,
    '快递员王师傅正在为您派送，请保持电话畅通',
    '快件已送达，请当面验货后确认收货',
  ]
}

/** The warehouse and the courier: a paid order is shipped after a minute, then travels step by step. */
export function startDeliveries({ events, scheduler, orders, promotions }: Shop) {
  function ship(order: Order, time: number) {
    const team = promotions.groupBuys.ofOrder(order) ?? promotions.groupRebates.ofOrder(order)
    const isWaiting = order.status === OrderStatus.toShip || order.status === OrderStatus.customs
    if (!isWaiting || order.lines.every(line => line.afterSales !== undefined)) return
    if (team && team.state !== 'complete') {
      if (time < team.until) scheduler.at(Math.max(time, now()) + STEP, next => ship(order, next))
      return
    }
    if (order.status === OrderStatus.toShip && CROSS_BORDER.has(order.lines[0].goods.trade)) {
      order.status = OrderStatus.customs
      return scheduler.at(time + STEP, next => ship(order, next))
    }
    orders.ship(order, { at: time })
    for (const [i, context] of courierEvents(order).entries()) {
      scheduler.at(time + (i + 1) * STEP, (at) => {
        if (order.status === OrderStatus.shipped) order.parcel!.track.unshift({ context, at })
      })
    }
  }

  events.on('orderPaid', order => scheduler.at(now() + MINUTE, time => ship(order, time)))
}
