/*
 * Mounts players and reads the state of their video elements after taps, a pause of the page stack
 * and media events. The first test is about players affecting each other, the second about one
 * player following its own video.
 */
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { pauseStack } from '@/kit/stack'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import VideoPlayer from './VideoPlayer.vue'

it('plays one video at a time, and none in the background', async () => {
  await openComponent(defineComponent(() => () => [h(VideoPlayer, { src: '/a.mp4' }), h(VideoPlayer, { src: '/b.mp4' })]))
  const playing = () => [...page.element().querySelectorAll('video')].map(video => !video.paused)
  await page.tapElement('.video-player:first-child button')
  expect(playing()).toEqual([true, false])
  await page.tapElement('.video-player:last-child button')
  expect(playing()).toEqual([false, true])
  // Pausing the stack stands for the app going to the background; the second film was still
  // playing until here.
  pauseStack(true)
  expect(playing()).toEqual([false, false])
})

it('shows that a film without controls has run out of data, until it goes on', async () => {
  await openComponent(defineComponent(() => () => h(VideoPlayer, { src: '/a.mp4', mode: 'bare', playing: true })))
  const states = []
  for (const event of ['waiting', 'playing']) {
    // The events are sent by hand: `waiting` must bring up the status element, and `playing` must
    // remove it again.
    page.element().querySelector('video')!.dispatchEvent(new Event(event))
    await page.settle()
    states.push(Boolean(page.element().querySelector('[role=status]')))
  }
  expect(states).toEqual([true, false])
})
