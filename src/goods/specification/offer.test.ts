/*
 * Runs raw replies through the schemas and checks what the popup makes of them: the prices shown
 * for each kind of activity before and after a choice, and the quantity allowed under each kind of
 * limit. The normal, promotional, pre-sale and link amounts differ, so an expected price tells
 * which of these sources it came from.
 */
import { expect, it } from 'vitest'
import { parse } from '@/shell/schema'
import type { GoodsActivityKind } from '../api'
import { GoodsDetail, SkuPrice } from '../api'
import type { Offer } from './offer'
import { offerOf } from './offer'
import { limitQuantity } from './quantity'

/**
 * The remaining count is text here, as a reply may carry it. The pre-sale without limit passes
 * because parsing makes it the number -1, which limitsOf compares strictly.
 */
const activity = {
  promotional_goods_title: 'user_level',
  promotional_goods_price: '80.00',
  promotional_spec_price: '80.00',
  promotional_total_price: '160.00',
  pre_sale: { goods: { pre_sale_price: '85.00', deposit: '10', deposit_deduction: '20' }, event: { id: 7, end_time: 0, remaining_start_time: 0, description: '', remainingNumberOfTimes: '-1' } },
}
/**
 * `more` overrides fields of the activity and is parsed with them; without a kind there is no
 * activity and it is ignored.
 */
const goods = (kind?: GoodsActivityKind, more: object = {}) =>
  parse(GoodsDetail, { goods_id: 1, spec_price: '99.00-129.00', spec_stock: 40, promotional_data: kind ? { ...activity, promotional_goods_title: kind, ...more } : null })
const price = (kind?: GoodsActivityKind) => parse(SkuPrice, {
  spec_price: '99.00',
  spec_total_price: '198.00',
  spec_sku: '1',
  spec_stock: 9,
  spec_img: '',
  promotional_goods_title: kind,
  promotional_spec_price: '79.00',
  promotional_total_price: '158.00',
  promotional_spec_limit_sale_quantity: 2,
  promotional_data: activity,
})
const terms = { isNewUser: false, atNormalPrice: false }
/**
 * The order of the expected rows: total, unit price, then both struck-through prices.
 */
const shown = ({ newPrice, unitPrice, newPromotionPrice, unitPromotionPrice }: Offer) => [newPrice, unitPrice, newPromotionPrice, unitPromotionPrice]

// A flash sale shows 80.00 from the goods at first, then 158.00 for the quantity and 79.00 a
// piece, with 198.00 and 99.00 struck through. New-user goods for other shoppers and group goods
// bought alone fall back to the normal prices.
it.each<[GoodsActivityKind | undefined, Partial<typeof terms>, string, unknown[]]>([
  [undefined, {}, '99.00-129.00', ['198.00', '99.00']],
  ['flash_sale', {}, '80.00', ['158.00', '79.00', '198.00', '99.00']],
  ['pre_sale', {}, '85.00', ['85.00', '79.00', '198.00', '99.00']],
  ['two_plus_one_link', {}, '160.00', ['160.00', '79.00', '198.00', '99.00']],
  ['new_user_only', {}, '99.00-129.00', ['198.00', '99.00']],
  ['new_user_only', { isNewUser: true }, '80.00', ['158.00', '79.00', '198.00', '99.00']],
  ['join_group', {}, '80.00', ['158.00', '79.00', '198.00', '99.00']],
  ['join_group', { atNormalPrice: true }, '99.00-129.00', ['198.00', '99.00']],
])('shows the prices of %s (%j) before and after a choice', (kind, more, before, after) => {
  expect(shown(offerOf(goods(kind), undefined, { ...terms, ...more }))).toEqual([before, undefined, undefined, undefined])
  const offer = offerOf(goods(kind), price(kind), { ...terms, ...more })
  // Rows without struck-through prices list two values; padding and cutting to four makes the test
  // demand undefined for the other two.
  expect(shown(offer)).toEqual([...after, undefined, undefined].slice(0, 4))
  // The stock must be the choice's 9, not the goods' 40, and the kind stays even where normal
  // prices apply.
  expect(offer).toMatchObject({ goodsType: kind ?? 'default', goodsStock: 9 })
})

// The third column changes the finished offer, the fourth the raw activity. Rows that leave the
// stock alone still have the goods' 40 as a limit, so they want fewer than that.
it.each<[string, GoodsActivityKind | undefined, Partial<Offer>, object, wanted: number, num: number, text?: string]>([
  ['stock', undefined, { goodsStock: 5 }, {}, 8, 5, '库存不足'],
  ['stock that the shop does not tell', undefined, { goodsStock: undefined }, {}, 800, 800],
  ['nothing left', undefined, { goodsStock: 0 }, {}, 1, 1, '库存不足'],
  ['an emptied field', undefined, {}, {}, 0, 1],
  ['a fraction', undefined, {}, {}, 2.9, 2],
  ['a flash sale', 'flash_sale', {}, {}, 3, 1, '营销商品限购一件'],
  ['the stock of the activity', 'watermark', { marketing_goods_stock: 3 }, {}, 5, 3, '活动库存不足'],
  ['new users', 'new_user_only', { promotional_spec_limit_sale_quantity: 2 }, {}, 3, 2, '该商品限购2件'],
  ['new users whose limit is not known yet', 'new_user_only', { promotional_spec_limit_sale_quantity: undefined }, {}, 3, 3],
  ['a pre-sale', 'pre_sale', {}, { pre_sale: { ...activity.pre_sale, event: { ...activity.pre_sale.event, remainingNumberOfTimes: '2' } } }, 3, 2, '该商品限购2件'],
  ['a pre-sale without limit', 'pre_sale', {}, {}, 30, 30],
  ['a group rebate', 'group_purchase_rebate', {}, { group_purchase_rebate: { group_info: null, event: { number_of_people: 2, rebate_type: 1, rebate_value: 1, limit_quantity: 4 } } }, 9, 4, '该商品限购4件'],
  ['a group rebate without limit', 'group_purchase_rebate', {}, { group_purchase_rebate: { group_info: null, event: { number_of_people: 2, rebate_type: 1, rebate_value: 1, limit_quantity: '0' } } }, 9, 9],
  ['an incomplete pre-sale', 'pre_sale', {}, { pre_sale: { goods: [] } }, 3, 3],
  ['an incomplete group rebate', 'group_purchase_rebate', {}, { group_purchase_rebate: { group_info: null } }, 3, 3],
  ['the tightest of two limits', 'watermark', { goodsStock: 2, marketing_goods_stock: 3 }, {}, 5, 2, '库存不足'],
])('limits the quantity for %s', (_, kind, offer, more, wanted, num, text) => {
  const on = goods(kind, more)
  // Spread last, so an explicit undefined also removes a value that offerOf had set, such as the
  // stock of 40.
  const limited = limitQuantity(wanted, on, { ...offerOf(on, undefined, terms), ...offer })
  expect([limited.num, limited.exceeded?.text]).toEqual([num, text])
})
