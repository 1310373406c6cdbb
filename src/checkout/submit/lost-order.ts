import { callWithTimeout } from '@/common/utils/timeout'
import { toast } from '@/kit/toast'
import { orderList, OrderStatus } from '@/orders/api'
import type { Id } from '@/shell/schema'

const unpaid = async () => {
  const reply = await callWithTimeout(orderList, { order_status: String(OrderStatus.unpaid), limit: 10, page: 1, keywords: '', group: '' })
  if (!reply.ok) toast(reply.msg)
  return reply.ok ? reply.data.map(({ order_id }) => order_id) : undefined
}

/**
 * When the answer to an order gets lost, the order may have been made all the same. Before it is sent again, the shop is asked:
 * unpaid orders that were not there before are the ones.
 */
export function orderWatch() {
  let before: Id[] | undefined
  return {
    /** Before an order is sent. False: the shop can't be reached. */
    async start() {
      before ??= await unpaid()
      return Boolean(before)
    },
    /** Orders that came since; nothing where the shop can't be asked yet. */
    async madeSince(): Promise<Id[] | undefined> {
      return (await unpaid())?.filter(id => !before?.includes(id))
    },
  }
}
