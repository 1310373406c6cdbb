/*
 * Plays the scratch game in the opened app against the demo shop and counts the draws that reach
 * it. `touch` begins a card, which sends its draw, and `reveal` uses the button that lays the
 * result open. Stalled, lost and refused replies then show which card a result belongs to and what
 * becomes of the chances. The measuring of the coating is tested on its own with made-up pixels.
 */
import { expect, it } from 'vitest'
import games from '#demo/features/games'
import examples from '#demo/features/games/examples'
import type { Demo } from '#demo/index'
import { openExample, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { isScratchedEnough } from './coating'

const DRAW = '/api/scratchPrize/scratchPrize'
const draws = (shop: Demo) => shop.received.filter(({ path }) => path === DRAW).length
/**
 * Undefined as long as no result is on the page, which the cases use to tell a covered card from a
 * revealed one.
 */
const result = () => page.element().querySelector('.result')?.textContent

// There is no canvas here: e2e/games.test.ts scratches with a finger.
async function touch() {
  for (const type of ['pointerdown', 'pointerup', 'click']) page.element().querySelector('#scratch-card')!.dispatchEvent(new PointerEvent(type, { bubbles: true, detail: 1 }))
  await page.settle()
}
const reveal = () => page.tap('刮开涂层')

it.each([[2999, false], [3000, true]])('with %i of 10,000 pixels scratched, complete is %s', (scratched, isComplete) => {
  // 40,000 values are 10,000 pixels of four. A pixel counts as scratched when its fourth value,
  // alpha, is below 128, so 127 and 128 test that edge too: 2999 pixels are 29.99 percent, 3000
  // are the 30 that suffice.
  expect(isScratchedEnough(Array.from({ length: 40_000 }, (_, i) => i < scratched * 4 ? 127 : 128))).toBe(isComplete)
})

it('draws once for each card, and keeps a late reply off the next one', async () => {
  const { shop } = await openExample(examples.scratch)
  const release = stallRequest(DRAW)
  await touch()
  await touch()
  await reveal()
  // The reply is still held back, so there is no result yet, but the chance is already taken off:
  // 4 of 5 are left.
  expect([result(), page.has('您还有 4 次')]).toEqual([undefined, true])
  await page.tap('再刮一次')
  await release()
  // Two touches and a reveal made one draw. Its reply now belongs to a card that is gone, so it
  // goes to a toast and the new card stays covered.
  expect([result(), page.toast(), draws(shop)]).toEqual([undefined, '上一张刮刮卡：恭喜获得50积分', 1])
  await reveal()
  expect([result(), page.has('您还有 3 次')]).toEqual(['谢谢参与，再接再厉', true])
})

it('says what was drawn when the shopper leaves before scratching it free', async () => {
  await openExample(examples.scratch)
  await touch()
  await page.tap('首页')
  expect(page.toast()).toBe('上一张刮刮卡：恭喜获得50积分')
})

it('gives a fresh card after a lost connection, and reveals a refusal', async () => {
  // The failures are used up in order: the first draw is lost and leaves all 5 chances, the second
  // gets the refusal as its result.
  await openExample(examples.scratch, { shop: shop => shop.fail(DRAW, { lost: true }, { reply: { msg: '奖品已发完' } }) })
  await reveal()
  expect([page.has('再刮一次'), page.has('您还有 5 次')]).toEqual([false, true])
  await reveal()
  expect(result()).toBe('奖品已发完')
})

it('does not call an event that failed to load a lack of chances', async () => {
  const { shop } = await openExample(examples.scratch, { shop: shop => shop.fail('/api/scratchPrize/scratchPrizeDetail', { lost: true }) })
  await touch()
  expect([page.toast(), page.has('您还有 0 次'), draws(shop)]).toEqual(['活动加载失败，请重新加载', false, 0])
  await page.tap('重新加载')
  expect(page.has('您还有 5 次')).toBe(true)
})

it('draws nothing without a chance, and shows no count without an event', async () => {
  // With one chance a day the first card uses it up, so touching the second must leave the count
  // of draws at 1.
  const { shop } = await openExample(examples.scratch, { shop: (shop) => { shop.use(games).scratch.perDay = 1 } })
  await reveal()
  await page.tap('再刮一次')
  await touch()
  expect([page.toast(), draws(shop)]).toEqual(['刮奖次数不足', 1])

  await openExample(examples.scratch, { shop: (shop) => { shop.use(games).scratch.isOpen = false } })
  await reveal()
  expect([result(), page.has('刮奖机会')]).toEqual(['活动未开启', false])
})
