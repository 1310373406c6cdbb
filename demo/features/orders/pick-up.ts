/*
 * Lets a shopper show a code for a pick-up order and lets one clerk write it off, which receives
 * the order through the same store as a normal confirmation.
 */
import { AfterSalesStatus } from '@/orders/after-sales/api'
import { OrderStatus, writeOffCode, writeOffOrder, writeOffStatus } from '@/orders/api'
import type { Order } from '#demo/core/orders'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { qrCode } from '#demo/media/pictures'
import { isUnderWay } from './work-orders'

/** Ten digits that don't reveal the order's id. */
export const codeOf = ({ id }: Order) => String(1_000_000_000 + id * 48_271 % 8_999_999_929)

export function pickUpEndpoints({ on, orders, userCentre }: Shop, clerk: Shopper) {
  const isReady = (order: Order) => order.status === OrderStatus.shipped
  const isCollected = (order: Order) => order.status === OrderStatus.received

  // The clerk is recognised by object identity, here and when a code is written off.
  userCentre.extend(shopper => ({ self_delivery_person: shopper === clerk ? 1 : 0 }))

  on(writeOffCode, ({ order_id }, { shopper }) => {
    const order = orders.get(shopper, order_id)
    if (!order.pickUp) refuse('该订单不是自提订单')
    // An unpaid order gets its own message; any other status is reported as closed.
    if (!isReady(order) && !isCollected(order)) refuse(order.status === OrderStatus.unpaid ? '付款后生成核销码' : '订单已关闭')
    return { write_off_code: codeOf(order), write_off_url: qrCode(codeOf(order)) }
  })
  on(writeOffStatus, ({ order_id }, { shopper }) => ({ write_off_status: isCollected(orders.get(shopper, order_id)) ? 1 : 0 }))
  on(writeOffOrder, ({ write_off_code }, { shopper }) => {
    if (shopper !== clerk) refuse('无核销权限')
    // Codes aren't stored but worked out again for each pick-up order. Id 1 gives 1000048271.
    const order = orders.all.find(order => order.pickUp && codeOf(order) === write_off_code.trim()) ?? refuse('核销码不存在')
    // Must come before the next check, which would also stop a collected order but with a vaguer
    // message.
    if (isCollected(order)) refuse('该核销码已使用')
    // A finished after-sales blocks the hand-over too, while a refused or cancelled one doesn't.
    if (!isReady(order) || order.lines.some(({ afterSales }) => isUnderWay(afterSales) || afterSales === AfterSalesStatus.done)) refuse('订单当前不能核销')
    orders.receive(order)
    return withMessage('核销成功')
  })
}
