/*
 * Builds the rows of the goods box with their prices, and decides for each row whether after-sales
 * is offered. The row's own status and request flag count, together with conditions taken from the
 * whole order.
 */
import { cents } from '@/common/utils/money'
import { PromotionType } from '@/goods/api'
import type { OrderDetail } from '../api'
import { OrderStatus, ReducedMoneyType } from '../api'
import { ACTIVE_STATUSES, hasStatus } from '../status'
import { reduction } from './amounts'

const NO_AFTER_SALES_TYPE = 6

/** The rows of the goods box: the order's one goods, or the sub-orders of a package. */
export function goodsLines(order: OrderDetail, isPackage: boolean) {
  // `refund_time` is in seconds and `Date.now()` in milliseconds. The period can end only once the
  // order has the received status.
  const isPeriodOver = hasStatus(order, OrderStatus.received) && Date.now() > order.refund_time * 1000
  const isTrial = cents(reduction(order, ReducedMoneyType.postageTrial)) !== 0
  const isRebatePending = order.promotion_type === PromotionType.groupRebate && !order.group_activity_id
  // These three exclusions do not apply to a package.
  const isExcluded = !isPackage && (order.is_not_refund || order.order_type === NO_AFTER_SALES_TYPE || isRebatePending)

  return (isPackage ? order.subOrder : [order]).map(line => ({
    line,
    price: isPackage ? line.real_total_money : order.goods_money,
    offersAfterSales: hasStatus(line, ...ACTIVE_STATUSES) && !line.is_refund && !isPeriodOver && !isTrial && !isExcluded,
  }))
}
