/*
 * Tests the video feed and the posts of the community. For the feed, `swipe` sends raw touch
 * events, and `players` reads the state of each video element, which `expectPlaying` compares with
 * the shop's list of videos. The post goes through its whole life on the pages, and is checked in
 * the shop's data after the edit and after the deletion.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import community from '#demo/features/community'
import type { Demo } from '#demo/index'
import { openApp } from './open-app'

/**
 * Passed as `as`, so the person is looked up in the shop that the test has opened.
 */
const blogger = (shop: Demo) => shop.use(community).blogger
const poll = <Value>(read: () => Promise<Value>) => expect.poll(read, { timeout: 20_000 })

/** A finger's drag over most of the screen: 1 to the next video, -1 to the one before. */
async function swipe(tab: Page, step: 1 | -1) {
  const device = await tab.context().newCDPSession(tab)
  // With step 1 the finger goes up from y 610 to 110, and with -1 down from 110 to 610. `share` is
  // the part of the way covered so far.
  const at = (share: number) => [{ x: 150, y: 360 + step * (250 - share * 500) }]
  await device.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
  for (let i = 1; i <= 10; i++) await device.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(i / 10) })
  // The list of points is empty because no finger is left on the screen.
  await device.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

it('the feed snaps from video to video, plays one, has the next ready and stops when covered', async () => {
  const { page, shop } = await openApp('/pages_cart/find/find', { as: blogger })
  const { videos } = shop.use(community)
  // Distances are in screen heights, rounded to hundredths. Adding 0 turns a rounded -0 into 0,
  // which `toEqual` would otherwise tell apart.
  const players = () => page.tab.locator('video').evaluateAll((all: HTMLVideoElement[]) => all.map(video => ({
    film: video.src.match(/(\w+)\.mp4/)![1],
    plays: !video.paused && video.currentTime > 0,
    isReady: video.readyState >= video.HAVE_CURRENT_DATA,
    screensAway: Math.round(video.getBoundingClientRect().top / innerHeight * 100) / 100 + 0,
  })))
  // Exactly three players are expected, in order: the video before, the current one and the next.
  // All have a frame to show, but only the middle one plays. For position 3 these are videos 2, 3
  // and 4.
  const expectPlaying = (position: number) => poll(players)
    .toEqual([-1, 0, 1].map(step => ({ film: videos[position + step].film.name, plays: !step, isReady: true, screensAway: step })))

  await page.tap(videos[1].title)
  await expectPlaying(1)
  for (const position of [2, 3, 4]) {
    await swipe(page.tab, 1)
    await expectPlaying(position)
  }
  await swipe(page.tab, -1)
  await expectPlaying(3)

  await page.tap(videos[3].goods[0].name)
  await page.waitForRoute(`/pages_user/goods_detail/goods_detail?goods_id=${videos[3].goods[0].id}`)
  // Holds whether the covered players are paused or removed, as long as none plays.
  await poll(async () => (await players()).some(({ plays }) => plays)).toBe(false)
  await page.back()
  await expectPlaying(3)
})

it('a shopper publishes a post with a picture and a place, edits it and deletes it', async () => {
  const { page, shop } = await openApp('/pages_distribution/microcommunity/microcommunity', { as: 'lin' })
  // The tag, the percent sign and the ampersand must come through as plain text. The title is
  // later looked up on the page and compared in the shop exactly as typed.
  const title = '<b>50% & 更多?</b> #好物'
  await page.tab.context().grantPermissions(['geolocation'])
  await page.tab.context().setGeolocation({ latitude: 31.22, longitude: 121.45 })
  await page.tap('发布帖子')
  // The wait has to begin before the tap that opens the file chooser, or the event could be
  // missed.
  const chooser = page.tab.waitForEvent('filechooser')
  await page.tap('上传图片')
  await (await chooser).setFiles('demo/media/videos/perfume.jpg')
  await page.tab.getByLabel('查看图片1').waitFor()
  await page.fill('填写标题会有更多赞哦', title)
  await page.fill('添加正文', 'a=1&b=2')
  await page.tap('添加地点')
  await page.tap('静安公园')
  await page.tap('发布帖子')
  await page.waitForRoute('/pages_distribution/microcommunity/microcommunity')

  await page.tap('我的主页')
  await page.tap(title)
  await page.waitForText('静安公园')
  await page.tap('编辑')
  expect(await page.value('添加正文')).toBe('a=1&b=2')
  await page.fill('添加正文', '改过的正文')
  await page.tap('发布帖子')
  await page.waitForText('改过的正文')
  // The same array is read again after the deletion, when another post must have taken the first
  // place.
  const { posts } = shop.use(community).network
  expect(posts[0]).toMatchObject({ title, location: '静安公园', images: [expect.stringContaining('/uploads/')] })

  await page.tap('删除')
  await page.tap('确定')
  await page.waitForText('删除成功')
  expect(posts[0].title).not.toBe(title)
})
