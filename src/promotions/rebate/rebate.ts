/*
 * Builds the invitation to a rebate group and turns an order row into its state text and the
 * actions to offer. `describeOrder` returns at the first case that fits, so the order of its
 * checks matters.
 */
import type { Id } from '@/shell/schema'
import type { ShareContent } from '@/shell/share'
import { sharerIds } from '@/shell/sharer'
import type { RebateOrderRow } from './api'
import { RebateGroupStatus } from './api'

export const rebateInvitation = (group_id: Id): ShareContent => ({
  title: '超值商品一起拿！',
  text: '超值商品一起拿',
  path: '/pages_microPage/groupRebate/groupRebateInfo',
  query: { group_id, ...sharerIds('u'), isShare: 1 },
})

export type OrderAction = 'track' | 'receive' | 'again' | 'invite'

/** By `order_status`. */
const ORDER_STATES = ['待发货', '待收货', '已收货', '海关审核中', '待审核']
/**
 * The index of `待收货` in `ORDER_STATES`; the two have to change together.
 */
const SHIPPED = 1

export function describeOrder({ status, is_closed, is_shared, order_info: { order_status = -1 } }: RebateOrderRow): { state: string, actions: OrderAction[], showsMembers?: true } {
  if (status === RebateGroupStatus.complete) return { state: ORDER_STATES[order_status] ?? '', actions: order_status === SHIPPED ? ['track', 'receive'] : [], showsMembers: true }
  // Has to precede the check of `is_shared`: a closed group that was never shared would otherwise
  // still offer an invitation.
  if (status === RebateGroupStatus.running && is_closed) return { state: '拼团失败', actions: ['again'] }
  if (status === RebateGroupStatus.running && !is_shared) return { state: '待分享', actions: ['invite'], showsMembers: true }
  return { state: '', actions: [] }
}
