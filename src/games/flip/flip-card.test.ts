/*
 * Plays the card game through the opened app against the demo shop, whose replies are stalled,
 * refused or overridden to reach the awkward moments: taps during a draw, leaving during the
 * animation, a refusal, and an event at the edge of its time.
 */
import { expect, it, vi } from 'vitest'
import examples from '#demo/features/games/examples'
import { openExample, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { flipEvent } from './api'

const DRAW = '/api/flipping_event/flipping'
const turned = () => page.element().querySelector('.turned')

it('turns the tapped card only, with one draw for each result', async () => {
  const { shop } = await openExample(examples.flip)
  for (const face of ['恭喜获得50积分', '谢谢参与未中奖', '恭喜获得10元优惠券', '恭喜获得1.88元现金红包']) {
    // Holds the reply back, so the tap on card 1 falls into a pending draw and the one on card 2
    // between reply and dialog. Neither may turn a card.
    const release = stallRequest(DRAW)
    await page.tap('翻开第5张牌')
    await page.tap('翻开第1张牌')
    await release()
    await page.tap('翻开第2张牌')
    expect([turned()?.getAttribute('aria-label'), turned()?.textContent, page.has('确定')]).toEqual(['翻开第5张牌', face, false])
    await page.wait(600)
    await page.tap('确定')
    expect(turned()).toBeNull()
  }
  // Four rounds of three card taps make 12 taps, but only 4 draws.
  expect(shop.received.filter(({ path }) => path === DRAW)).toHaveLength(4)
  await page.tap('我的奖品')
  expect(page.text()).toMatch(/1\.88元现金红包.*10元优惠券.*50积分/)
})

it.each([[examples.flip, '.table button'], [examples.eggs, '.egg']])('says where the prize is when the shopper leaves during the animation', async (example, control) => {
  await openExample(example)
  await page.tapElement(control)
  await page.tap('首页')
  await page.wait(1000)
  expect([page.path(), page.toast()]).toEqual(['/pages/index/index', '已开奖，请在我的奖品中查看'])
})

it('turns no card when the draw is refused', async () => {
  await openExample(examples.flip, { shop: shop => shop.fail(DRAW, { reply: { msg: '次数已用完' } }) })
  await page.tap('翻开第1张牌')
  expect([page.toast(), turned()]).toEqual(['次数已用完', null])
})

// Both cases put the current second exactly on a bound, first the end and then the start, and
// either way the event is closed.
it.each([[-10, 0], [0, 10]])('is closed from %i to %i seconds from now', async (from, until) => {
  vi.advanceTimersByTime(500)
  const now = Math.floor(Date.now() / 1000)
  await openExample(examples.flip, { shop: shop => shop.override(flipEvent, () => ({ id: 1, start_time: now + from, end_time: now + until })) })
  expect(page.toast()).toBe('活动未开启')
  await page.wait(800)
  expect(page.path()).toBe('/pages/index/index')
})
