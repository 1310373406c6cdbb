/*
 * Tests the list of live rooms through the demo app, from the tab that opens first to the poster
 * that invites others. `open` starts the page against a demo shop whose data a test may change
 * beforehand. `shop.fail` spoils one request, so the same step succeeds when it is repeated, and
 * `sentTo` lists what the shop accepted.
 */
import { afterEach, expect, it, vi } from 'vitest'
import community from '#demo/features/community'
import examples from '#demo/features/community/examples'
import { drawPoster } from '@/common/poster/draw'
import { host } from '@/kit/services/host'
import { success } from '@/kit/services/result'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { firstTab, LIVE_TABS } from './live-tabs'

// Nothing is really drawn: the poster test reads the description that was passed to this mock.
vi.mock('@/common/poster/draw', () => ({ drawPoster: vi.fn(async () => new Blob()) }))
afterEach(() => vi.restoreAllMocks())

async function open(options?: Parameters<typeof openExample>[1]) {
  const app = await openExample(examples.live, options)
  await page.wait(1000)
  return app
}
async function makePoster() {
  await page.tap('分享')
  await page.tap('生成分享图片')
}

// [0, 3, 5] opens on the upcoming tab although it is empty, because past and live rooms exist.
// Equal answers for the three tabs, even three empty ones, open the live tab.
it.each([
  [[2, 3, 5], '正在直播'],
  [[0, 0, 0], '正在直播'],
  [[undefined, undefined, 1], '正在直播'],
  [[0, 0, 4], '精彩回放'],
  [[0, 3, 5], '即将开播'],
  [[2, 3, 0], '即将开播'],
])('with %j upcoming, live and past rooms it opens on %s', (counts, label) => {
  expect(LIVE_TABS[firstTab(counts)].label).toBe(label)
})

it('loads a tab when it is shown, repeats a refused page, and ends at the count', async () => {
  const { shop } = await open()
  await page.tap('精彩回放')
  shop.fail('api/Live/index', { reply: { msg: '系统繁忙' } })
  await page.reachBottom()
  await page.tap('点击重试')
  await page.reachBottom()
  // The first three requests are skipped, as they precede the first page of rooms. Page 2 was
  // asked for twice but is listed once.
  const pages = sentTo(shop, '/api/Live/index').slice(3).map(({ status, page, limit }) => `${status} ${page} ${limit}`)
  expect(pages).toEqual(['101 1 6', '103 1 10', '103 2 10', '103 3 10'])
  expect(page.text()).toContain('没有更多了')
})

it('says that a tab has no rooms', async () => {
  // Leaves no upcoming rooms. That tab still opens first, so its empty text shows without a tap.
  await open({ shop: shop => void shop.use(community).rooms.splice(7, 8) })
  expect(page.text()).toContain('暂时还没有可以订阅的直播哦~')
})

it('says that watching and subscribing are unavailable', async () => {
  await open()
  await page.tap('大牌美妆专场')
  expect(page.toast()).toBe('当前环境暂不支持观看直播')
  await page.tap('即将开播')
  await page.tap('开播提醒')
  expect(page.toast()).toBe('当前环境暂不支持订阅直播')
})

it('draws the poster with the code and a shortened name, once there is a profile', async () => {
  const { shop } = await open({ as: undefined })
  await makePoster()
  expect(page.dialog()).toBe('请先登录')
  await page.tap('取消')

  // The shopper is still signed out; this profile from the host is what lets the poster go ahead.
  vi.spyOn(host, 'userProfile').mockResolvedValue(success({ nickName: '一二三四五六七八九十', avatarUrl: '/me.png' }))
  shop.fail('api/Live/share', { lost: true })
  await makePoster()
  expect(page.toast()).toBe('您的网络开小差啦~刷新一下试试')

  await makePoster()
  expect(sentTo(shop, '/api/Live/share')).toEqual([{ page: 'pages/live_list/live_list' }])
  expect(vi.mocked(drawPoster).mock.lastCall![0].items).toEqual(expect.arrayContaining([
    expect.objectContaining({ text: '一二三四五六七八...' }),
    expect.objectContaining({ picture: expect.stringContaining('qr.svg') }),
  ]))
})
