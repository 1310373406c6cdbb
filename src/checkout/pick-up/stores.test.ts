/*
 * Checks the store search on the opened page while the request for the position stays pending, so
 * nothing here can depend on a position.
 */
import { expect, it, vi } from 'vitest'
import { openApp, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'

// The shopper leaves the permission prompt unanswered.
vi.mock('@/kit/services/location', () => ({ locate: () => new Promise(() => {}) }))

it('searches for stores without waiting for the position; a reply without data is an empty list', async () => {
  const { shop } = await openApp('/pages_cart/selectStore/selectStore', { as: 'lin' })
  await page.fill('输入您要查找的门店名称', '静安')
  await page.wait(500)
  // With no position yet, the request carries the bare comma.
  expect(sentTo(shop, '/api/selfDeliveryList').at(-1)).toMatchObject({ store_name: '静安', locations: ',' })
  expect(page.text()).toContain('上海静安店')

  shop.fail('/api/selfDeliveryList', { reply: { code: 200, data: null } })
  await page.fill('输入您要查找的门店名称', '火星')
  await page.wait(500)
  expect(page.text()).toContain('暂无数据')
})
