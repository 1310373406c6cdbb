/*
 * Checks which promotion fields a buy-now purchase sends for each kind of goods and way of
 * reaching them. Only purchaseTerms runs, on hand-made choices, so no page or shop is needed.
 */
import { expect, it } from 'vitest'
import type { GoodsActivityKind, GoodsDetail, TradeTypeName } from '../api'
import type { GoodsTerms } from '../terms'
import { purchaseTerms } from './actions'

interface Case { kind?: GoodsActivityKind, trade?: TradeTypeName, num?: number, terms?: GoodsTerms & { relay_id?: number }, inGroup?: boolean }

// The order of the checks in purchaseTerms shows in these cases. Two cross-border pieces normally
// give undefined, yet in a group chain they keep their terms, because relay_id is looked at first.
it.each<[string, Case, ReturnType<typeof purchaseTerms>]>([
  ['ordinary goods', {}, { promotion_type: 0 }],
  ['one piece from abroad', { trade: '海外直邮' }, { promotion_type: 0 }],
  ['several pieces from abroad: a line of the cart', { trade: '保税直供', num: 2 }, undefined],
  ['new-user goods', { kind: 'new_user_only' }, { direct_purchase: 1, promotion_type: 0 }],
  ['new-user goods from the new users\' zone', { kind: 'new_user_only', terms: { isNewUser: '1' } }, { direct_purchase: 2, promotion_type: 0 }],
  ['group goods alone', { kind: 'join_group' }, { direct_purchase: 1, promotion_type: 0 }],
  ['group goods in a group', { kind: 'join_group', inGroup: true }, { direct_purchase: 2, promotion_type: 0 }],
  ['a group chain', { terms: { relay_id: 8 }, trade: '保税直供', num: 2 }, { promotion_type: 2, promotion_id: 8 }],
  ['a group rebate', { kind: 'group_purchase_rebate', terms: { isGroupRebate: '1', promotion_id: '51' } }, { promotion_type: 4, promotion_id: '51' }],
  ['rebate goods from a pre-sale list', { kind: 'group_purchase_rebate', terms: { isGroupRebate: '1', promotion_id: '51', isPreSale: '1' } }, { promotion_type: 5 }],
  ['rebate goods from anywhere else', { kind: 'group_purchase_rebate' }, {}],
])('buys %s', (_, { kind, trade = '国内贸易', num = 1, terms = {}, inGroup = false }, expected) => {
  // The cast allows a record with just the two fields that decide the terms.
  const goods = { trade_type_name: trade, promotional_data: kind ? { promotional_goods_title: kind } : null } as GoodsDetail
  // toEqual ignores keys that are undefined, so {} also accepts terms whose fields are present but
  // unset.
  expect(purchaseTerms({ goods, terms, offer: { goodsType: kind ?? 'default' }, spec_sku: '1', buy_num: num }, inGroup)).toEqual(expected)
})
