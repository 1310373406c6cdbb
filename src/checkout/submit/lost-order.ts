import type { CheckResult } from '@/common/composables/use-send-once'
import { callWithTimeout } from '@/common/utils/timeout'
import type { OrderListItem } from '@/orders/api'
import { orderList, OrderStatus } from '@/orders/api'
import type { Id } from '@/shell/schema'
import { isSentList, sameId, sentLength } from '@/shell/schema'
import type { OrderedGoods } from './preview'

const PAGE_SIZE = 10

/** How an order whose reply was lost is recognised among the unpaid ones. */
export interface OrderTrace {
  goods: Pick<OrderedGoods, 'goods_id' | 'spec_sku' | 'num'>[]
  isPackage: boolean
  /** The unpaid orders from before it was sent. Absent: they could not be loaded. */
  earlier?: Id[]
}

/**
 * Undefined if a page fails, or if the server sends no list: that may mean that there are no orders (`nullIsEmpty`), but is no proof.
 * Package orders have their own list, without their sub-orders.
 */
export async function unpaidOrders(isPackage: boolean, { nullIsEmpty = false } = {}): Promise<OrderListItem[] | undefined> {
  const orders = new Map<string, OrderListItem>()
  for (let page = 1; ; page++) {
    const reply = await callWithTimeout(orderList, { order_status: String(OrderStatus.unpaid), limit: PAGE_SIZE, page, keywords: '', group: '', ...isPackage && { pid: 0 } })
    if (!reply.ok || (page === 1 && !nullIsEmpty && !isSentList(reply.data))) return undefined
    const known = orders.size
    for (const order of reply.data) orders.set(String(order.order_id), order)
    if (sentLength(reply.data) < PAGE_SIZE || orders.size === known) return [...orders.values()]
  }
}

type Counted = OrderTrace['goods'][number]
const isFor = (order: OrderListItem, { goods_id, spec_sku }: Counted) => sameId(order.goods_id, goods_id) && (!order.spec_sku || order.spec_sku === spec_sku)
const sum = (numbers: number[]) => numbers.reduce((all, number) => all + number, 0)

/** The ids of the orders that the request has created: the new unpaid ones for its goods. */
export async function findOrders({ goods, isPackage, earlier }: OrderTrace): Promise<CheckResult<Id[]>> {
  const unpaid = await unpaidOrders(isPackage)
  if (!unpaid) return 'unknown'
  const added = unpaid.filter(order => !earlier?.some(id => sameId(id, order.order_id)))
  const found = added.filter(order => goods.some(line => isFor(order, line)))
  // A row without its goods could be anything.
  if (!found.length) return added.every(order => order.goods_id) ? 'not-done' : 'unknown'
  const missing = isPackage ? 0 : sum(goods.map(line => line.num)) - sum(found.map(order => order.goods_num))
  // The server makes the orders of a purchase one after the other.
  return earlier && missing >= 0 ? { data: found.map(order => order.order_id), isPartial: missing > 0 } : 'unknown'
}
