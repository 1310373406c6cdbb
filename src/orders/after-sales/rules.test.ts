/*
 * Checks the rules of after-sales requests without a page: the kinds offered, the amounts and
 * refusals of `buildRequest`, and the words for a work order's state. Orders and work orders go
 * through `parse` first, so the rows can hold raw server values such as null, "6" or "0.80".
 */
import { expect, it } from 'vitest'
import type { Sent } from '@/shell/schema'
import { parse } from '@/shell/schema'
import { OrderDetail } from '../api'
import { Evidence, OrderSale } from './api'
import { offeredKinds } from './kinds'
import type { RequestForm } from './request'
import { buildRequest } from './request'
import { formatStatus, opinionStatus } from './status'

// Shop 7 in the fifth row loses compensation (2), and status 2 loses the refund (1) for
// cross-border goods but not for 完税进口.
it.each([
  [0, '保税直供', 0, [1]],
  [0, undefined, 0, []],
  [1, '海外直邮', 0, [1, 2, 3, 4, 5]],
  [2, '海外直邮', 0, [2, 3, 4, 5]],
  [2, '完税进口', 7, [1, 3, 4, 5]],
  [-1, '别的', 0, [2, 3, 4]],
])('offers kinds for status %i, trade type %s and shop %i', (order_status, goods_type, shop_info_id, kinds) => {
  expect(offeredKinds({ order_status, getGoods: { shop_info_id } }, goods_type)).toEqual(kinds)
})

/**
 * The defaults pass every check: a description of one space is not empty, and shop 7 needs no
 * photos. Two units of two pieces make a whole quantity of 4, so a row states just what it varies.
 */
function build(form: Partial<RequestForm>, order: Partial<Sent<typeof OrderDetail>> = {}) {
  return buildRequest({
    order_id: 1,
    order_goods_id: 2,
    post_type: 3,
    shop_info_id: 7,
    reason: { id: 4, reason_title: '商品破损' },
    refund_description: ' ',
    addenda_img: [],
    damage: { damage_type1: 0, damage_type2: 0, damage_type3: 0 },
    evidence: parse(Evidence, {}),
    ...form,
  }, parse(OrderDetail, { order_id: 1, order_no: 'A', real_total_money: 0, goods_money: 100, deliver_money: 0, goods_num: 2, spec_quantity: 2, ...order }))
}
const points = (...amounts: number[]) => amounts.map(reduced_amount => ({ type: 8, reduced_amount }))
/**
 * 10 yuan less 8 and 3 is below zero, so the refund is held at one cent for all 3 pieces. For one
 * piece, a third of a cent rounds to 0.
 */
const overReduced = { goods_money: 10, coupon_money: 8, reducedMoney: points(3), goods_num: 3, spec_quantity: 1 }

// With points of 5 and 50 the first entry counts: 100 - 10 - 5 = 85, and one of 4 pieces gets
// 21.25. In the fourth row 0.80 less 0.50 gives 0.30, and the freight of 9 adds nothing. Two
// lightly and one badly damaged piece give 2 × 5 + 20 = 30.
it.each<[Partial<RequestForm>, Partial<Sent<typeof OrderDetail>>, object]>([
  [{}, { coupon_money: 10, reducedMoney: points(5, 50) }, { refund_money: 85, num: 4 }],
  [{ num: 1 }, { coupon_money: 10, reducedMoney: points(5) }, { refund_money: 21.25, num: 1 }],
  [{ num: 1 }, { goods_money: 10, goods_num: 3, spec_quantity: null }, { refund_money: 3.33 }],
  [{ post_type: 1 }, { goods_money: '0.80', envelope_money: 0.1, reduced_amount: 0.2, first_reduced_amount: 0.1, random_reduce: 0.1, deliver_money: 9 }, { refund_money: 0.3 }],
  [{}, overReduced, { refund_money: 0.01 }],
  [{ num: 1 }, { ...overReduced, deliver_money: 6 }, { refund_money: 0 }],
  [{ num: 1 }, { ...overReduced, deliver_money: null }, { refund_money: 0 }],
  [{ post_type: 4 }, {}, { refund_money: 0, gather_money: 0 }],
  [{ post_type: 2, damage: { damage_type1: 2, damage_type2: 0, damage_type3: 1 } }, {}, { refund_money: 0, gather_money: 30, num: 4 }],
])('computes the amounts of %o on %o', (form, order, expected) => {
  expect(build(form, order)).toMatchObject(expected)
})

const five = { express_img: 'a', package_img: 'a', product_img: 'a', defect_product_img: 'a', product_shelf_life_img: 'a' }
// The first three rows break more than one check, which fixes the order: reason, description,
// damage, then photos. The five ordinary photos do not suffice for a milk powder reason, which
// needs seven.
it.each<[Partial<RequestForm>, string]>([
  [{ reason: undefined, refund_description: '' }, '请选择售后原因'],
  [{ refund_description: '', post_type: 2 }, '请填写退款说明'],
  [{ post_type: 2, shop_info_id: 0 }, '请选择损坏数量'],
  [{ shop_info_id: 0, evidence: parse(Evidence, { ...five, product_img: '' }) }, '请按要求上传5张快递、商品照片'],
  [{ shop_info_id: 0, evidence: parse(Evidence, five), reason: { id: 9, reason_title: '奶粉爆罐' } }, '请按要求上传7张快递、商品照片'],
  [{ num: 1 }, '退款金额为0，请重新提交'],
])('refuses %o', (form, text) => {
  expect(build(form, overReduced)).toBe(text)
})

it.each([
  [5, 6, '补发中', '商家未处理'],
  [4, '6', '已收货换货中', '商家未处理'],
  [3, 8, '已收货待退款', ''],
  [3, -1, '已取消', '已取消'],
  [3, null, '', ''],
])('words a work order of kind %i in status %s', (post_type, status, text, opinion) => {
  const sale = parse(OrderSale, { id: 1, post_type, status })
  expect([formatStatus(sale), opinionStatus(sale)]).toEqual([text, opinion])
})
