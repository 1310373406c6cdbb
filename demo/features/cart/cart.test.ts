/*
 * Tests the cart through its endpoints on a fresh demo shop per test, signed in as one of its
 * people. The first test checks how the totals follow the selection; the second checks merging,
 * quantity limits and the limit on promotional goods, comparing the responses with the entries
 * that the shop itself holds.
 */
import { expect, it } from 'vitest'
import type { CartTotals } from '@/cart/api'
import { addToCart, changeCartNum, editCartSpec, selectCartLine, selectNothing, selectWholeCart, showCart } from '@/cart/api'
import { sum } from '@/common/utils/money'
import { apiClient } from '#demo/api-client'
import { createDemo } from '#demo/index'

/**
 * Together these four amounts make up the undiscounted price of the selected lines, which the
 * first test relies on when it sums them.
 */
const shown = ({ money, discount_money, reduction_amount, first_reduction_amount }: CartTotals) =>
  [money, discount_money, reduction_amount, first_reduction_amount]

it('totals the lines that are selected and in stock', async () => {
  const shop = createDemo()
  const { get } = apiClient(shop, shop.people.lin)
  const { lists } = await get(showCart, {})
  const buyable = lists.filter(line => Number(line.spec_stock))
  expect(lists).toHaveLength(5)

  const all = await get(selectWholeCart, {})
  // `lists` was fetched before the selection, and lines without stock are left out of the expected
  // sum although "select all" marks them too.
  expect(sum(shown(all))).toBe(buyable.reduce((total, line) => total + sum([line.spec_total_price]) * line.num, 0))
  expect(sum(shown(await get(selectNothing, {})))).toBe(0)
  // 699 for the shoes, minus the reduction for 399 or more.
  expect(shown(await get(selectCartLine, { cart_id: buyable[0].cart_id, is_select: 1 }))).toEqual(['669.00', '0.00', '30.00', '0.00'])
})

it('merges lines of one variant, and refuses invalid quantities', async () => {
  const shop = createDemo()
  const { lin } = shop.people
  const { get, send } = apiClient(shop, lin)
  const { mask, flashSale } = shop.seeds.goods
  // These are the shop's own entries, not copies, so `double.num` below shows what the requests
  // have changed.
  const [single, double] = shop.carts.lines(lin).filter(entry => entry.goods === mask)
  const ids = { goods_id: mask.id, goods_sku: mask.sku }

  await get(editCartSpec, { cart_id: single.id, spec_sku: double.variant.key })
  // The edited line is gone, and the one that already had this variant carries both quantities.
  expect(shop.carts.lines(lin).filter(entry => entry.goods === mask)).toMatchObject([{ id: double.id, num: 3 }])
  // Zero, negative, fractional, non-numeric and one more than the stock.
  for (const num of [0, -1, 1.5, 'x', double.variant.stock + 1]) {
    expect((await send(changeCartNum, { ...ids, spec_sku: double.variant.key, num: num as number })).code, `${num}`).toBe(400)
  }
  expect(double.num).toBe(3)

  const flash = { goods_id: flashSale.id, goods_sku: flashSale.sku, spec_sku: flashSale.variants[0].key, num: 1 }
  await get(addToCart, flash)
  expect(await send(addToCart, flash)).toMatchObject({ msg: '营销商品限购一件' })
  // Cross-border goods are bought through a separate temporary line.
  expect((await get(addToCart, { ...flash, not_merge_sku: 1 })).cart_id).toBeGreaterThan(double.id)
})
