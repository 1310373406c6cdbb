/*
 * Declares the requests for group-purchase rebates and the shapes their replies are parsed by. The
 * event and the group may be absent from a reply, so their callers have to handle an empty result.
 * Both lists come in pages.
 */
import { RebateTerms } from '@/goods/api'
import { query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, number, optional, required, text } from '@/shell/schema'

export const rebateEvent = query('GET /api/group_purchase_rebate/event')
  .returns(optional({ ...RebateTerms, id, event_name: text, event_banner: text, start_time: number, end_time: number }))

export const rebateGoodsList = query<{ event_id: Id, page: number, size: number }>('GET /api/group_purchase_rebate/event_goods_list', { shared: true })
  .returns({ data: list({ goods_id: required(id), spec_sku: text, event_price_spec: amount, goods: { image_url: text, goods_name: encodedName } }) })

const RebateGroup = {
  goods: { goods_id: id, goods_name: encodedName, image_url: text, event_price_spec: amount },
  event: required(RebateTerms),
  /** The members. The first one's `close_at` is the group's; `order_id` is 0 while a member has no order. */
  group_info: list({ user_id: id, order_id: id, close_at: number, user: { avatar: text } }),
}

export const rebateGroup = query<{ group_id: Id }>('GET /api/group_purchase_rebate/group').returns(optional(RebateGroup))

/**
 * Only the statuses that `describeOrder` tells apart; a row with another one gets an empty state
 * and no actions.
 */
export const RebateGroupStatus = { running: 1, complete: 4 } as const

/**
 * `order_status` has to stay undefined when it is missing, because 0 is a real status (`待发货`).
 * `describeOrder` turns the missing one into -1, which names no state.
 */
export const RebateOrderRow = {
  id: required(id),
  open_at: text,
  status: number,
  /** The group closed before it was complete. */
  is_closed: flag,
  is_shared: number,
  group_id: id,
  order_id: id,
  event_price: amount,
  member_list: list({ avatar: text }),
  order_info: { order_id: id, order_status: optional(number), goods_img: text, goods_name: encodedName },
}
/**
 * Type and schema share one name; inferring the type keeps the two in step.
 */
export type RebateOrderRow = Infer<typeof RebateOrderRow>

/** `type`: 0 all, 1 to share, 2 to receive, 3 failed. */
export const rebateOrderList = query<{ page: number, size: number, type: number }>('GET /api/group_purchase_rebate/order_list').returns({ data: list(RebateOrderRow) })
