/*
 * Checks the order rules as plain functions, without opening a page: labels, buttons, amounts and
 * the offer of after-sales. `row` and `detail` build a valid order from a few defaults, and each
 * table row overrides only the fields it is about. Because the data goes through the same `parse`
 * and schemas, values may be written as a number or as text.
 */
import { expect, it } from 'vitest'
import type { Sent } from '@/shell/schema'
import { parse } from '@/shell/schema'
import { OrderDetail, OrderListItem } from './api'
import { amountLines, amountPaid } from './detail/amounts'
import { goodsLines } from './detail/goods-lines'
import { buttonsOf } from './list/buttons'
import { orderLabel } from './status'

const row = (fields: Partial<Sent<typeof OrderListItem>>) => parse(OrderListItem, { order_id: 1, order_status: 0, ...fields })
const detail = (fields: Partial<Sent<typeof OrderDetail>>) => parse(OrderDetail, { order_id: 1, order_no: 'A', order_status: 1, real_total_money: 100, pay_time: 1, ...fields })
const reduced = (...entries: [type: number, amount: number | string][]) => entries.map(([type, reduced_amount]) => ({ type, reduced_amount }))

// After the fields come the label in the normal list and the one in the package-price list. They
// differ only for a group rebate without a group id, which the package list does not know.
it.each([
  [{ order_status: -2, is_refund: 1, post_sale_status: 3 }, '完成售后', '完成售后'],
  [{ order_status: 1, is_refund: 1, post_sale_status: 8 }, '待收货', '待收货'],
  [{ order_status: 1, is_refund: 0, post_sale_status: 0 }, '待收货', '待收货'],
  [{ group_activity_id: 12, group_status: 1 }, '待成团', '待成团'],
  [{ group_activity_id: 12, group_status: 1, order_status: -2 }, '待付款', '待付款'],
  [{ group_activity_id: '0', promotion_type: 4, order_status: 2 }, '待成团', '已收货'],
  [{ group_activity_id: 12, promotion_type: 4 }, '待发货', '待发货'],
  [{ self_delivery_order: { store_name: '静安店' }, order_status: 2 }, '已核销', '已核销'],
  [{ order_status: 9 }, '', ''],
])('labels %o', (fields, label, packageLabel) => {
  expect([orderLabel(row(fields)), orderLabel(row(fields), true)]).toEqual([label, packageLabel])
})

// Status -2 with the cancel flag gives 取消订单 twice, since one button tests the status and the other
// only the flag.
it.each([
  [{ order_status: -3 }, '查看物流'],
  [{ order_status: -2, can_cancel_order: 1 }, '付款 修改地址 取消订单 取消订单'],
  [{ order_status: -1 }, '再次购买 删除订单'],
  [{ order_status: 0 }, '再次购买'],
  [{ order_status: 1 }, '再次购买 确认收货 查看物流'],
  [{ order_status: 2, comment_id: '0' }, '再次购买 评论 查看物流 删除订单'],
  [{ order_status: 2, comment_id: 5 }, '再次购买 查看物流 删除订单'],
  [{ order_status: 3 }, '再次购买 查看物流'],
])('offers buttons for %o', (fields, texts) => {
  // Reviews are switched on for all rows, so 评论 depends here only on the status and the comment
  // id.
  expect(buttonsOf(row(fields), true).map(button => button.text).join(' ')).toBe(texts)
})

// The second row gives 100 - 0.35 - 10 - 5 - 1.10 - 2 - 20 = 61.55, or 6155 cents. Of the two
// entries of type 1 the later counts, and types 6 and 7 are not subtracted. In the third row 120
// exceeds 100, and the result stops at 1 cent.
it.each([
  ['unpaid', { pay_time: 0 }, 0],
  ['with every reduction', { random_reduce: '0.35', reducedMoney: reduced([1, 99], [1, 10], [2, 5], [3, '1.10'], [4, 2], [8, 20], [6, 50], [7, 50]) }, 6155],
  ['whose reductions exceed its total', { reducedMoney: reduced([1, 120]) }, 1],
])('computes the amount paid of an order %s', (_, fields, paid) => {
  expect(amountPaid(detail(fields))).toBe(paid)
})

it('lists the rarer reductions only where they apply', () => {
  // Three entries yield four reduction lines, so a common reduction is listed with 0.00 even
  // without an entry of its own. Amounts keep the form they were sent in.
  expect(amountLines(detail({ goods_money: 10.1, deliver_money: '2.20', reducedMoney: reduced([2, 5], [4, 0], [8, '1.50']) })).map(line => line.join('')))
    .toEqual(['商品总价:￥10.1', '运费:+￥2.20', '优惠券:-￥0.00', '红包:-￥5', '满减金额:-￥0.00', '积分抵现:-￥1.50'])
})

// `refund_time` acts as a deadline for received orders: once past, it ends the offer for both. The
// order's type, promotion and refund flags affect only the order itself, and a cancelled sub-order
// loses only its own offer.
it.each([
  [{}, true, true],
  [{ order_status: 2, refund_time: 4_000_000_000 }, true, true],
  [{ order_status: 2, refund_time: 1 }, false, false],
  [{ reducedMoney: reduced([6, 39]) }, false, false],
  [{ order_type: 6 }, false, true],
  [{ promotion_type: 4 }, false, true],
  [{ is_not_refund: 1 }, false, true],
  [{ is_refund: 1 }, false, true],
  [{ subOrder: [{ order_id: 2, order_status: -1 }] }, true, false],
])('offers after-sales for %o: %s, and for its sub-order: %s', (fields, forOrder, forSubOrder) => {
  // The fields are spread last, so the final row can replace the default sub-order.
  const order = detail({ subOrder: [{ order_id: 2, order_status: 1 }], ...fields })
  expect([false, true].map(isPackage => goodsLines(order, isPackage)[0].offersAfterSales)).toEqual([forOrder, forSubOrder])
})
