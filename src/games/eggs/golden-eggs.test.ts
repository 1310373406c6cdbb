/*
 * Plays the golden-eggs game through the page and checks the egg's class, the chances left, the
 * toasts and the number of draws the shop received. A result needs both the server's reply and one
 * second of animation, so the tests move the clock or stall the request to separate the two. The
 * rest covers failed draws, used-up or unknown chances, and the list of winners.
 */
import { expect, it } from 'vitest'
import games from '#demo/features/games'
import examples from '#demo/features/games/examples'
import type { Demo } from '#demo/index'
import { openExample, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { eggsWinners } from './api'

const DRAW = '/api/goldenEggs/goldenEggsPrize'
const draws = (shop: Demo) => shop.received.filter(({ path }) => path === DRAW).length
const egg = () => page.element().querySelector('.egg')!.classList
const smash = () => page.tapElement('.egg')

it('spends one chance on a burst of taps, books the prize and readies the next egg', async () => {
  const { shop } = await openExample(examples.eggs)
  const before = shop.people.lin.points
  await smash()
  await smash()
  // One millisecond short of the animation's second: the chance is already taken off, 5 to 4, but
  // the prize must not show yet.
  await page.wait(999)
  expect([page.has('剩余次数：4次'), page.has('恭喜您获得')]).toEqual([true, false])
  await page.wait(1)
  await smash()
  expect(page.text()).toContain('恭喜您获得积分奖励')
  // Three taps, one of them on the finished egg, make one draw, and its 50 points are booked once.
  expect([draws(shop), shop.people.lin.points - before]).toEqual([1, 50])

  await page.tap('收下奖品')
  expect(egg()).toContain('whole')
  await smash()
  await page.wait(1000)
  expect(page.text()).toContain('很遗憾您未中奖')
  await page.tap('再来一次')
  await page.tap('我的奖品')
  expect(page.text()).toContain('50积分奖励2026-06-01')
})

it('waits for the reply to this play, however late', async () => {
  const { shop } = await openExample(examples.eggs)
  const release = stallRequest(DRAW)
  await smash()
  // Far beyond the animation, the play is still pending. The second tap brings the notice up again
  // instead of sending another draw.
  await page.wait(20_000)
  await page.tap('我知道了')
  await smash()
  await page.tap('我知道了')
  expect(egg()).toContain('cracking')
  await release()
  expect([page.has('恭喜您获得'), draws(shop)]).toEqual([true, 1])
})

it.each([
  [{ reply: { code: 400, msg: '积分不足' } }, '积分不足'],
  [{ lost: true }, '系统错误,请稍后重试'],
] as const)('shows no result and readies the egg after %o', async (fault, text) => {
  const { shop } = await openExample(examples.eggs)
  shop.fail(DRAW, fault)
  await smash()
  await page.wait(1000)
  // A draw that fails costs nothing on screen: 5 chances as before, no prize dialog, and a whole
  // egg.
  expect([page.toast(), page.has('剩余次数：5次'), page.has('收下奖品'), egg().contains('whole')]).toEqual([text, true, false, true])
  await smash()
  expect(draws(shop)).toBe(1)
})

it('leaves the last egg broken, and lets the server say why', async () => {
  const { shop } = await openExample(examples.eggs, { shop: (shop) => { shop.use(games).eggs.perDay = 1 } })
  await smash()
  await page.wait(1000)
  await page.tap('收下奖品')
  expect(egg()).toContain('won')
  // The winners' list is set to be refused with a message of its own, which must not take the
  // place of the one about the chances.
  shop.fail('/api/goldenEggs/goldenEggsPrizeRecord', { reply: { msg: '暂无记录' } })
  await smash()
  expect([page.toast(), page.has('剩余次数：0次')]).toEqual(['今日次数已用完，明天再来吧', true])
})

// Each row gives the text in place of the number, the set-up that leads to it, and the toast after
// a tap. A daily limit of 0 means unlimited, and an event that could not be read leaves dashes.
it.each<[string, (shop: Demo) => unknown, string | undefined]>([
  ['不限次数', shop => shop.use(games).eggs.perDay = 0, undefined],
  ['0次', shop => shop.use(games).eggs.isOpen = false, '没有开启的活动'],
  ['---', shop => shop.fail('/api/goldenEggs/goldenEggsDetail', { reply: { msg: '繁忙' } }), '没有开启的活动'],
])('says that the chances are %s', async (text, shop, toast) => {
  await openExample(examples.eggs, { shop })
  await smash()
  expect([page.has(`剩余次数：${text}`), page.toast()]).toEqual([true, toast])
})

it('masks the winners, who follow ten marked samples', async () => {
  const list = [{ username: '欧阳雪', user_phone: '13912345678', prize_type: 1, prize_data: '5' }, { username: '雪', user_phone: '0211234567', prize_type: 3 }]
  await openExample(examples.eggs, { as: undefined, shop: shop => shop.override(eggsWinners, () => ({ list })) })
  expect(page.text()).toContain('张**示例')
  await page.wait(7 * 3000)
  // Names keep their first character and eleven-digit numbers lose their middle four. The
  // one-character name and the ten-digit number stay as they are. The 5 after 5678 is the amount
  // of the prize.
  expect(page.text()).toContain('欧**139****56785元现金红包雪0211234567优惠券')
  await smash()
  expect(page.dialog()).toBe('砸金蛋之前需要登录')
})
