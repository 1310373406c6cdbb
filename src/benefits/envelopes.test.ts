/*
 * Tests the benefits hub, the red envelopes and the conversion of subsidies against the demo shop.
 * Replies are overridden or made to fail where a case needs it, and the results are read from the
 * screen, the sent requests and the shopper's balance.
 */
import { describe, expect, it } from 'vitest'
import examples from '#demo/features/benefits/examples'
import benefits from '#demo/features/benefits/index'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { marketSwitches, ownedEnvelopes } from './api'

// "0", 0, an empty string and an absent key switch an entry off; any other value, even an object,
// switches it on. The subsidy entry depends on neither switch.
it.each([
  [{ envelope: '0', coupon: 0 }, ['补贴红包']],
  [{ envelope: { id: 3 }, coupon: '' }, ['新人红包', '补贴红包']],
  [{ coupon: 2 }, ['优惠券', '补贴红包']],
])('the hub shows the entries of the switches %j', async (switches, labels) => {
  await openExample(examples.hub, { shop: shop => shop.override(marketSwitches, () => switches) })
  expect([...page.element().querySelectorAll('.link .label')].map(label => label.textContent)).toEqual(labels)
})

describe('red envelopes', () => {
  // Page 1 comes with the opening. The five scrolls then meet one refusal, load the rest and stop
  // at page 3, although the loop goes on.
  it('are paged until a page is empty, and a failed page is requested again', async () => {
    const { shop } = await openExample(examples.envelopes)
    shop.fail('/api/v2/userCenterEnvelope', { reply: { msg: '系统繁忙' } })
    for (let i = 0; i < 5; i++) await page.reachBottom()
    expect(sentTo(shop, '/api/v2/userCenterEnvelope').map(params => params.page)).toEqual(['1', '2', '3'])
    expect(page.element().querySelectorAll('.coupon-ticket')).toHaveLength(14)
  })

  // The deepest id that isn't 0 counts, and its position is the level: "12_0_0" gives 12 at level
  // 1, "1_20_300" gives 300 at level 3. A group's id is passed on as it is.
  it.each([
    [2, '12_0_0', { goods_category_id: '12', goods_category_level: '1', title: '限购分类红包', fromCoupon: '1' }],
    [2, '1_20_300', { goods_category_id: '300', goods_category_level: '3', title: '限购分类红包', fromCoupon: '1' }],
    [3, 902, { type: '1', id: '902', title: '限购分组红包' }],
  ] as const)('of type %i for %s lead to their goods', async (envelope_type, promotional_data, query) => {
    await openExample(examples.envelopes, { shop: shop => shop.override(ownedEnvelopes, () => [{ id: 1, envelope_type, promotional_data }]) })
    await page.tap('立即使用')
    expect([page.path(), Object.entries(page.query())]).toEqual(['/pages/everyday/everyday', Object.entries(query)])
  })
})

it('subsidies are converted into balance once, after a confirmation', async () => {
  const { shop } = await openExample(examples.subsidies)
  const { collector } = shop.use(benefits)
  shop.fail('/api/v2/conversionBalance', { reply: { msg: '系统维护中' } })
  // The first round is refused and must leave the subsidy in place, so the second round can still
  // convert it.
  for (const text of ['系统维护中', expect.stringContaining('成功')]) {
    await page.tap('转换余额')
    expect(page.dialog()).toBe('是否确认转换余额')
    await page.wait(500)
    await page.tap('确定')
    expect(page.toast()).toEqual(text)
  }
  expect(collector.money).toBe(1010)
  expect(page.text()).toMatch(/当前红包\(元\)0\.00.*累计补贴：¥ 30\.30/)
  await page.tap('转换余额')
  // With nothing left to convert, a toast replaces the confirmation.
  expect([page.toast(), page.dialog()]).toEqual(['暂无可转换的红包', undefined])
})
