import { createDemo } from '#demo/index'
import { expect, it } from 'vitest'
import { openApp } from './open-app'

const { roseParfum } = createDemo().seeds.goods

it('plays a goods\' film in its place, takes it along down the page, and rests while another picture is on screen', async ({ skip }) => {
  const { page } = await openApp(`/pages_user/goods_detail/goods_detail?goods_id=${roseParfum.id}`)
  const film = page.tab.locator('video')
  // Browsers built without the patented formats have nothing to play.
  skip(!await film.evaluate((video: HTMLVideoElement) => video.canPlayType('video/mp4; codecs="avc1.42001f"')), 'no H.264')
  const isPlaying = () => film.evaluate((video: HTMLVideoElement) => !video.paused && video.currentTime > 0)
  const scroll = (selector: string, to: ScrollToOptions) => page.tab.locator(`.page.top ${selector}`).evaluate((box, to) => box.scrollTo({ behavior: 'instant', ...to }), to)

  await page.tap('播放视频')
  await expect.poll(isPlaying).toBe(true)
  expect(await film.boundingBox()).toMatchObject({ width: 390, height: 390 })

  await scroll('.scroller', { top: 600 })
  await expect.poll(() => film.boundingBox()).toEqual({ x: 210, y: 75, width: 150, height: 85 })
  expect(await isPlaying()).toBe(true)
  await scroll('.scroller', { top: 0 })

  await scroll('.track', { left: 398 })
  await expect.poll(isPlaying).toBe(false)
  await scroll('.track', { left: 0 })
  await expect.poll(isPlaying).toBe(true)
})
