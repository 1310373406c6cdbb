/*
 * Builds the result page's query in one of two shapes, depending on whether the page was opened
 * with `order_id`.
 */
import { yuan } from '@/common/utils/money'
import type { Query, QueryInput } from '@/kit/route'
import type { Bill } from './bill'

/** The result page's query. */
export function resultQuery(query: Query, { order_no, total, coupon, envelope, is_assemble }: Bill, payType?: number): QueryInput {
  const { order_id, order_ids = '', collage, direct_purchase, delivery_type, isBuyItNow } = query
  // Discounts can exceed the total: 10 less 8 and 5 counts as 0, not -3.
  const paid = { payType, payMoney: yuan(Math.max(0, total - coupon.money - envelope.money)) }
  // "0", a missing value and non-numeric text all become undefined.
  const event = Number(isBuyItNow) ? isBuyItNow : undefined
  return order_id
    ? { order_id, collage, direct_purchase, is_assemble, order_no, ...paid, delivery_type, isBuyItNow: event }
    : { order_id: order_ids.split(',')[0], collage, direct_purchase, is_assemble: query.is_assemble, order_no, fromcart: 1, ...paid, isBuyItNow: event }
}
