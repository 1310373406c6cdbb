/*
 * Checks that promotion pages which find their event closed say so in a toast and then return to
 * the page they were opened from. Each row names a page, the request for its event, the reply and
 * the toast.
 */
import { expect, it } from 'vitest'
import { navigateTo } from '@/kit/stack'
import { openApp, page } from '@/testing/open-app'

const GUIDE = '/pages_cart/groupGuide/groupGuide'
/**
 * Event times are in seconds, hence the division.
 */
const NOW = new Date('2026-06-01T10:00:00+08:00').getTime() / 1000
const JUST_ENDED = { id: 1, number_of_people: 2, package_price: 99, num: 3, start_time: NOW - 100, end_time: NOW }

// The windows touch `NOW` at one edge, the ended ones with their end and the pre-sale with its
// start. Null stands for no event at all.
it.for([
  ['/pages_microPage/groupRebate/groupRebate', '/api/group_purchase_rebate/event', JUST_ENDED, '活动暂未开启'],
  ['/pages_microPage/goodsPreSale/goodsPreSale', '/api/pre_sale/event', { start_time: NOW, end_time: NOW + 100 }, '活动暂未开启'],
  ['/pages_microPage/buyItNow/buyItNow', '/api/package_price_event/event', JUST_ENDED, '活动暂未开启'],
  ['/pages_microPage/ktt/activeList', '/api/ktt/going_event', null, '暂无活动'],
  ['/pages_cart/groupChainsPage/regimentalCommander', '/api/liveRelay/detail', null, '活动未开启'],
] as const)('%s goes back when its event is closed', async ([route, path, data, text]) => {
  const { shop } = await openApp(GUIDE, { as: 'lin' })
  // The reply itself succeeds with code 200, so the page must judge the event and not a failed
  // request.
  shop.fail(path, { reply: { code: 200, data } })
  navigateTo(route)
  await page.settle()
  expect(page.toast()).toBe(text)
  await page.wait(800)
  expect([page.path(), shop.received]).toEqual([GUIDE, []])
})
