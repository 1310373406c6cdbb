/*
 * Checks that the prices promised by the lists match the goods page, and that the checkout charges
 * what the running promotions advertise. The first test walks through the catalogue once. The
 * others open a fresh shop, move the clock forward and compare three places: the list, the
 * promotion data of the goods page and a quote from the checkout. Amounts are compared in cents,
 * so differences in how a price is written don't matter.
 */
import { describe, expect, it, vi } from 'vitest'
import { cents } from '@/common/utils/money'
import { goodsDetail } from '@/goods/api'
import { kindOf, offers } from '@/goods/detail/offers'
import type { Id } from '@/shell/schema'
import { flashSaleGroup, setFlashReminder, slotGoods, SlotStatus } from '@/showcases/flash-sale/api'
import { priceCutGoods, priceCuts } from '@/showcases/price-cut/api'
import { todaysRush } from '@/showcases/subsidy/api'
import { apiClient } from '#demo/api-client'
import { cheapest } from '#demo/core/goods'
import { createDemo } from '#demo/index'
import showcases from '.'

it('a list shows the price of the goods page', async () => {
  const shop = createDemo()
  const { get } = apiClient(shop, shop.people.lin)
  // Mismatches are collected rather than asserted one at a time, so a failing run names each goods
  // with its kind and both prices.
  const wrong = []
  for (const goods of shop.goods.all.filter(cheapest)) {
    const detail = await get(goodsDetail, { id: goods.id })
    const kind = kindOf(detail, false)
    // Their pages name a price that has to be earned: by friends' help, or by buying many.
    if (kind === 'haggle' || kind === 'shop_procurement') continue
    const [shown, listed] = [offers[kind].price(detail), shop.goods.row(goods).goods_price].map(cents)
    if (shown !== listed) wrong.push([kind, goods.name, shown, listed].join())
  }
  expect(wrong).toEqual([])
})

// The offsets try the schedules at the opening hour, later on and after more than three full days,
// since 73 hours is three days and one hour.
describe.for([0, 15, 73])('%i hours after the shop opened', (hours) => {
  function open() {
    // The shop is created before the clock moves. Promotions set up at opening must therefore
    // still hold after the jump, without being set up again.
    const shop = createDemo()
    vi.setSystemTime(Date.now() + hours * 3_600_000)
    const client = apiClient(shop, shop.people.lin)

    /** What the goods page advertises and what the checkout charges, in cents. */
    async function pricesOf(id: Id) {
      const goods = shop.goods.get(id)
      const { promotional_data } = await client.get(goodsDetail, { id })
      // One piece of the cheapest variant is quoted, so the caller must pass a goods that has one.
      // No terms are given, so the price comes from what the shop applies by itself.
      const { lines } = shop.checkout.quote(shop.people.lin, [{ goods, variant: cheapest(goods), num: 1, terms: {} }])
      return [cents(promotional_data?.promotional_goods_price), lines[0].price]
    }
    return { shop, pricesOf, ...client }
  }

  it('the flash sale has a past, a running and coming slots, at the prices of the goods page and the checkout', async () => {
    const { shop, get, send, pricesOf } = open()
    // The order is part of the check: the first three slots must be the past one, the running one
    // and a coming one.
    const slots = (await get(flashSaleGroup, { id: shop.use(showcases).flashSale.id })).flashSaleTime.slice(0, 3)
    expect(slots.map(slot => slot.status)).toEqual([SlotStatus.hot, SlotStatus.running, SlotStatus.coming])
    for (const { id, status } of slots) {
      const rows = await get(slotGoods, { flash_sale_time_id: id, is_rounding: 0, page: 1, size: 20 })
      for (const { goods_id, goods_price } of rows) {
        // A coming slot already advertises its sale price, but the checkout still charges the
        // regular price of the cheapest variant until the slot begins.
        const charged = status === SlotStatus.coming ? cheapest(shop.goods.get(goods_id)).price : cents(goods_price)
        expect(await pricesOf(goods_id)).toEqual([cents(goods_price), charged])
      }
      // A reminder makes sense for a coming slot alone, so the other two must answer 400. Reading
      // `rows[0]` also requires that each slot has goods.
      expect((await send(setFlashReminder, { flash_sale_time_id: id, goods_id: rows[0].goods_id })).code).toBe(status === SlotStatus.coming ? 200 : 400)
    }
  })

  it('subsidised and cut goods cost what their lists say', async () => {
    const { get, pricesOf } = open()
    // Goods with no subsidised stock left are skipped, because the subsidy no longer has to apply
    // to them.
    const subsidised = (await get(todaysRush, { page: 1, limit: 20 })).officeGoodsList.filter(goods => goods.subsidy_stock)
    const cut = await get(priceCutGoods, { ...(await get(priceCuts)).explosiveColumn[0], page: 1, limit: 20 })
    // For cut goods `low_price` is the amount taken off, not the final price: a `goods_price` of
    // 100 with a `low_price` of 15 must cost 85.
    const listed = [...subsidised.map(goods => [goods.goods_id, cents(goods.subsidy_price)] as const), ...cut.map(goods => [goods.goods_id, cents(goods.goods_price) - cents(goods.low_price)] as const)]
    // The counts guard against lists that are empty or too short, which would let the loop below
    // pass without checking much. The 10 comes from eleven subsidised goods, less the one that is
    // sold out for the day.
    expect(listed).toHaveLength(10 + 13)
    for (const [id, price] of listed) expect(await pricesOf(id)).toEqual([price, price])
  })
})
