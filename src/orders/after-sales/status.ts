/*
 * Words a work order's state in two ways, from one table keyed by status: `formatStatus` for the
 * state itself and `opinionStatus` for how it was handled. An absent status gives an empty text in
 * both.
 */
import type { OrderSale } from './api'
import { AfterSalesKind, AfterSalesStatus } from './api'

const TEXTS: Record<AfterSalesStatus, { status: string, opinion: string }> = {
  [AfterSalesStatus.cancelled]: { status: '已取消', opinion: '已取消' },
  [AfterSalesStatus.waiting]: { status: '待受理', opinion: '未处理' },
  [AfterSalesStatus.accepted]: { status: '受理中', opinion: '受理中' },
  [AfterSalesStatus.refused]: { status: '拒绝', opinion: '拒绝' },
  [AfterSalesStatus.done]: { status: '已完结', opinion: '已退款' },
  [AfterSalesStatus.toReturn]: { status: '等待买家退货', opinion: '消费者未处理' },
  [AfterSalesStatus.returned]: { status: '已退货待收货', opinion: '商家未处理' },
  [AfterSalesStatus.exchanging]: { status: '已收货换货中', opinion: '商家未处理' },
  [AfterSalesStatus.resent]: { status: '商家已补发', opinion: '商家已处理' },
  [AfterSalesStatus.toRefund]: { status: '已收货待退款', opinion: '' },
}

export function formatStatus({ post_type, status }: OrderSale) {
  // Status 6 is shared by exchanges and resends, so the kind decides between 补发中 and 已收货换货中.
  if (post_type === AfterSalesKind.resend && status === AfterSalesStatus.exchanging) return '补发中'
  // Compared with undefined, not tested for truth, because status 0 is 待受理.
  return status === undefined ? '' : TEXTS[status].status
}

export const opinionStatus = ({ status }: OrderSale) => status === undefined ? '' : TEXTS[status].opinion
