/*
 * Checks the three goods lists in the opened app: paging, the way to a goods page, the way out
 * without a campaign, and the handover of a trial to order submission. The handover is read from
 * storage, where the submit page's data is expected.
 */
import { expect, it } from 'vitest'
import games from '#demo/features/games'
import examples from '#demo/features/games/examples'
import { seedOrder } from '#demo/seeds/orders'
import { openExample, page } from '@/testing/open-app'
import { watermarkGoods } from './api'

const rows = () => [...page.element().querySelectorAll('.goods-row')].map(row => row.textContent)

it.each(['trial', 'watermark', 'wholesale'] as const)('the %s list pages on, and a row opens its goods', async (name) => {
  await openExample(examples[name])
  // Ten rows are the first page; reaching the bottom has to add the rest and the closing line.
  expect(rows()).toHaveLength(10)
  await page.reachBottom()
  expect([rows().length > 10, page.has('已加载完毕')]).toEqual([true, true])
  await page.tapElement('.goods-row')
  // Campaign rows also pass the spec, while a trial row names the goods alone.
  expect(Object.keys(page.query())).toEqual(name === 'trial' ? ['goods_id'] : ['goods_id', 'spec_sku'])
})

it('goes back when no campaign runs', async () => {
  // An empty array counts as no record, hence as no running campaign.
  await openExample(examples.watermark, { shop: shop => shop.override(watermarkGoods, () => []) })
  expect(page.toast()).toBe('暂无进行中的活动')
  await page.wait(800)
  expect(page.path()).toBe('/pages/index/index')
})

it('hands a trial to order submission, except that of a goods whose allowance is used up', async () => {
  const { shop, storage } = await openExample(examples['trial-per-goods'], { shop(shop) {
    // Runs the example's own setup first, then seeds a trial order for the first goods. That uses
    // up its allowance, so its row says 限领0次 while the second still says 限领1次.
    examples['trial-per-goods'].shop!(shop)
    seedOrder(shop, shop.people.lin, shop.use(games).trial.goods[0], { terms: { trial: true } })
  } })
  expect(rows().slice(0, 2)).toEqual([expect.stringMatching(/限领0次.*已领完/), expect.stringMatching(/限领1次.*￥0\.00.*付邮试用/)])
  await page.tapElement('.goods-row .app-button', 2)
  const goods = shop.use(games).trial.goods[2]
  expect(storage.get('buyGoodsInfo')).toEqual({ goods_id: goods.id, goods_sku: goods.sku, spec_sku: shop.goods.row(goods).spec_sku, buy_num: 1, promotion_type: 0, pay_postage_for_trial: 1 })
  // Both keys have to hold the same purchase.
  expect(storage.get('buyAgainGoods')).toEqual(storage.get('buyGoodsInfo'))
  expect([page.path(), page.has('付邮试用')]).toEqual(['/pages_cart/submit_order/submit_order', true])
})

it('keeps a trial for distributors from other shoppers', async () => {
  const { storage } = await openExample(examples.trial, { as: 'xin', shop: (shop) => { shop.use(games).trial.distributorsOnly = true } })
  await page.tapElement('.goods-row .app-button')
  // The refusal has to come before anything is stored, or a purchase would be left behind for the
  // submit page.
  expect([page.toast(), storage.get('buyGoodsInfo')]).toEqual(['此活动仅限分销商购买', undefined])
})
