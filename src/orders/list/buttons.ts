/*
 * Decides which buttons an order card shows and what a tap on each one does. `buttonsOf` filters
 * one table by the `when` tests, which look only at the order and a flag from the caller. The
 * chosen `run` gets the order and a context through which it opens pages or changes the loaded
 * list. Cancelling, deleting and confirming receipt ask the shopper first, then call the server,
 * and touch the list only after a good reply.
 */
import type { PagedList } from '@/common/composables/use-paged-list'
import { confirm } from '@/kit/dialog'
import type { Page } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { sameId } from '@/shell/schema'
import type { OrderListItem } from '../api'
import { cancelPaidOrder, cancelUnpaidOrder, deleteOrder, OrderStatus } from '../api'
import { buyAgain, confirmReceipt, payOrder } from '../order-actions'
import { ACTIVE_STATUSES, hasStatus } from '../status'

export interface ListContext {
  page: Page
  orders: Pick<PagedList<OrderListItem>, 'update' | 'remove'>
}

export interface OrderButton {
  text: string
  isPrimary?: boolean
  when: (order: OrderListItem, offersReviews: boolean) => boolean
  run: (order: OrderListItem, context: ListContext) => unknown
}

const { unpaid, cancelled, toShip, shipped, received } = OrderStatus
const is = (...statuses: OrderStatus[]) => (order: OrderListItem) => hasStatus(order, ...statuses)

/** By id: the list may have been loaded again while the request ran. */
const sameOrder = ({ order_id }: OrderListItem) => (row: OrderListItem) => sameId(row.order_id, order_id)

/**
 * Both cancel buttons share this flow and differ only in the endpoint. A refusal shows the
 * server's message and leaves the row as it was.
 */
const cancelWith = (endpoint: typeof cancelUnpaidOrder): OrderButton['run'] => async (order, { orders }) => {
  if (!await confirm({ text: '确定要取消订单吗 ？此操作不可逆', confirmText: '确认' })) return
  const reply = await call(endpoint, { order_id: order.order_id })
  toast(reply.msg)
  // The flag must go to 0 along with the status: the button for paid orders tests
  // `can_cancel_order` alone and would otherwise stay on the cancelled card.
  if (reply.ok) orders.update(sameOrder(order), { order_status: cancelled, can_cancel_order: 0 })
}

const receive: OrderButton['run'] = async (order, { orders }) => {
  if (!await confirmReceipt(order.order_id)) return
  orders.remove(order)
  // Another tab that was opened meanwhile keeps it.
  orders.update(sameOrder(order), { order_status: received })
}

const remove: OrderButton['run'] = async (order, { orders }) => {
  if (!await confirm({ text: '确定要删除订单吗 ？此操作不可逆', confirmText: '删除' })) return toast('已取消')
  const reply = await call(deleteOrder, { order_id: order.order_id })
  toast(reply.msg)
  if (reply.ok) orders.remove(sameOrder(order))
}

/** The buttons of an order card, from the left. */
const BUTTONS: OrderButton[] = [
  { text: '再次购买', isPrimary: true, when: is(cancelled, ...ACTIVE_STATUSES), run: (order, { page }) => buyAgain(page, order) },
  {
    text: '评论',
    isPrimary: true,
    when: (order, offersReviews) => hasStatus(order, received) && !order.comment_id && offersReviews,
    run: ({ order_id, goods_id, goods_name, goods_img, spec_sku_name }, { page }) =>
      page.navigateTo('/pages_user/Comment/comment', { order_id, goods_id, goods_name, goods_img, spec_sku_name }),
  },
  { text: '确认收货', isPrimary: true, when: is(shipped), run: receive },
  { text: '付款', isPrimary: true, when: is(unpaid), run: (order, { page }) => void payOrder(page, order) },
  {
    text: '修改地址',
    when: is(unpaid),
    run: (order, { page }) => page.navigateTo('/pages_user/address/address_list', { id: order.order_id, fromList: 1, specSku: order.spec_sku, goodsNum: order.goods_num }),
  },
  { text: '取消订单', when: is(unpaid), run: cancelWith(cancelUnpaidOrder) },
  {
    text: '查看物流',
    // Works by exclusion, so a status that is not named here, such as -3, or a missing one still
    // offers tracking.
    when: order => !hasStatus(order, unpaid, cancelled, toShip),
    run: (order, { page }) => page.navigateTo('/pages_user/logistics/logistics', { id: order.order_id, fromlist: 1 }),
  },
  { text: '删除订单', when: is(received, cancelled), run: remove },
  { text: '取消订单', when: order => order.can_cancel_order === 1, run: cancelWith(cancelPaidOrder) },
]

/**
 * Filtering keeps the order of the table. A received order without a comment gets 再次购买, 评论, 查看物流
 * and 删除订单, in that order.
 */
export const buttonsOf = (order: OrderListItem, offersReviews: boolean) => BUTTONS.filter(button => button.when(order, offersReviews))
