import { createDemo } from '#demo/index'
import { expect, it } from 'vitest'
import { openApp } from './open-app'

const { roseParfum } = createDemo().seeds.goods

it('plays a goods video inline, floats it on scrolling, and pauses it while another slide shows', async ({ skip }) => {
  const { page } = await openApp(`/pages_user/goods_detail/goods_detail?goods_id=${roseParfum.id}`)
  const video = page.tab.locator('video')
  // Some Chromium builds lack the codec.
  skip(!await video.evaluate((element: HTMLVideoElement) => element.canPlayType('video/mp4; codecs="avc1.42001f"')), 'no H.264')
  const isPlaying = () => video.evaluate((element: HTMLVideoElement) => !element.paused && element.currentTime > 0)
  const scroll = (selector: string, to: ScrollToOptions) => page.tab.locator(`.page.top ${selector}`).evaluate((box, to) => box.scrollTo({ behavior: 'instant', ...to }), to)

  await page.tap('播放视频')
  await expect.poll(isPlaying).toBe(true)
  expect(await video.boundingBox()).toMatchObject({ width: 390, height: 390 })

  await scroll('.scroller', { top: 600 })
  await expect.poll(() => video.boundingBox()).toEqual({ x: 210, y: 75, width: 150, height: 85 })
  expect(await isPlaying()).toBe(true)
  await scroll('.scroller', { top: 0 })

  await scroll('.track', { left: 398 })
  await expect.poll(isPlaying).toBe(false)
  await scroll('.track', { left: 0 })
  await expect.poll(isPlaying).toBe(true)
})
