/*
 * Turns the status numbers of an order into the texts shown for it, and provides the status test
 * that the button rules build on. `orderLabel` takes the first text that applies: after-sales, a
 * group still forming, pick-up wording, then the plain status name. The tables are partial, so a
 * lookup can come back empty and needs a fallback.
 */
import { PromotionType } from '@/goods/api'
import type { OrderListItem } from './api'
import { OrderStatus } from './api'

type Texts = Partial<Record<number, string>>

const ORDER_LABELS: Texts = {
  [OrderStatus.abnormal]: '异常订单',
  [OrderStatus.unpaid]: '待付款',
  [OrderStatus.cancelled]: '已取消',
  [OrderStatus.toShip]: '待发货',
  [OrderStatus.shipped]: '待收货',
  [OrderStatus.received]: '已收货',
  [OrderStatus.customs]: '海关审核中',
  [OrderStatus.toReview]: '待审核',
}
/**
 * Replaces only these two names for pick-up orders; the other statuses fall back to the general
 * table.
 */
const PICK_UP_LABELS: Texts = { [OrderStatus.shipped]: '待自提', [OrderStatus.received]: '已核销' }

/** By `post_sale_status`: the label in the list, and the header of the detail. */
export const POST_SALE_TEXTS: Partial<Record<number, { label?: string, header: string }>> = {
  [-1]: { label: '已取消', header: '已取消' },
  0: { label: '待受理', header: '待受理' },
  1: { label: '售后中', header: '受理中' },
  2: { label: '拒绝售后', header: '拒绝售后' },
  3: { label: '完成售后', header: '已完结(已退款)' },
  4: { label: '售后中', header: '等待买家退货' },
  5: { label: '售后中', header: '已退货待收货' },
  6: { label: '售后中', header: '已收货换货中' },
  7: { label: '售后中', header: '商家已补发' },
  8: { header: '已收货待退款' },
}

export const PAY_TYPE_NAMES: Texts = {
  0: '未支付',
  1: '微信支付',
  2: 'H5',
  3: '云闪付',
  4: '余额支付',
  5: '视频号支付',
  6: '跨境（JPN）支付',
  7: 'PC支付',
  8: '支付宝支付',
  14: '储值卡支付',
  20: '易宝支付',
  21: '支付宝支付',
}

/** Paid, and neither cancelled nor held back. */
export const ACTIVE_STATUSES = [OrderStatus.toShip, OrderStatus.shipped, OrderStatus.received, OrderStatus.customs]

/**
 * The cast only satisfies the type checker. A missing or unknown status matches nothing and gives
 * false, so a negated test lets it through.
 */
export const hasStatus = ({ order_status }: { order_status?: number }, ...statuses: OrderStatus[]) => statuses.includes(order_status as OrderStatus)

type Row = Pick<OrderListItem, 'order_status' | 'is_refund' | 'post_sale_status' | 'group_activity_id' | 'group_status' | 'promotion_type' | 'self_delivery_order'>

/** The package-price list knows nothing of group rebates. */
const isRebate = (order: Row, isPackage: boolean) => !isPackage && order.promotion_type === PromotionType.groupRebate

/**
 * A group id counts in both lists, a rebate only outside the package-price list.
 */
export const isGroupOrder = (order: Row, isPackage = false) => Boolean(order.group_activity_id) || isRebate(order, isPackage)

export function orderLabel(order: Row, isPackage = false): string {
  // `NaN` stands in for a missing number and matches no key, so the lookups find nothing and the
  // label can end up empty.
  const { order_status: status = Number.NaN, post_sale_status = Number.NaN } = order
  // Status 8 has no list label, so such an order keeps its ordinary one, such as 待收货. Without
  // `is_refund` a post-sale status of 0 is ignored, although the table has a text for it.
  const afterSales = order.is_refund && POST_SALE_TEXTS[post_sale_status]?.label
  if (afterSales) return afterSales
  // With a group id, only `group_status` 1 means the group is still forming, even for a rebate. A
  // rebate without an id counts as forming.
  const isForming = order.group_activity_id ? order.group_status === 1 : isRebate(order, isPackage)
  // An unpaid order in a forming group, status -2, therefore still reads 待付款.
  if (isForming && !hasStatus(order, OrderStatus.abnormal, OrderStatus.unpaid, OrderStatus.cancelled)) return '待成团'
  return (order.self_delivery_order && PICK_UP_LABELS[status]) ?? ORDER_LABELS[status] ?? ''
}
