/*
 * Drives the lottery page with taps against a demo shop, while requests or replies get lost or
 * held back, and compares what the shopper sees with what the shop counted. The last case calls
 * `winnerLines` directly, without a page.
 */
import { expect, it } from 'vitest'
import { apiClient } from '#demo/api-client'
import points from '#demo/features/points'
import examples from '#demo/features/points/examples'
import { shareTask } from '@/goods/api'
import { reLaunch } from '@/kit/stack'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { winnerLines } from './prizes'

const DRAW = '/api/v2/LuckyDraw/draw'
const INDEX = '/api/v2/LuckyDraw/index'
/**
 * Has to outlast the longest spin of 2800 ms: stop cell 8 makes 41 steps, 36 of them at 50 ms and
 * the last five at 100 to 300 ms.
 */
const SPIN = 3000
const prize = () => page.element().querySelector('.gift-box [role=status]')?.textContent

async function draw() {
  await page.tap('抽 奖')
  await page.wait(SPIN)
}

it.each(['lottery', 'lottery-yellow', 'lottery-captioned'] as const)('%s spends one chance however often it is tapped, and shows the server\'s prize', async (name) => {
  const { shop } = await openExample(examples[name], { as: 'lin' })
  const release = stallRequest(DRAW)
  await page.tap('抽 奖')
  await page.wait(500)
  expect(page.element().querySelectorAll('.lit')).toHaveLength(1)
  // This tap falls into the running spin, and the next one into the wait for the stalled reply.
  // Both must be ignored.
  await draw()
  await draw()
  await release()
  expect([sentTo(shop, DRAW).length, prize(), page.has('还有0次')]).toEqual([1, '88积分奖励', true])

  await page.tap('关闭')
  expect(sentTo(shop, '/api/v2/LuckyDraw/getShopRecord')).toHaveLength(2)
  await page.tap('抽 奖')
  expect(page.toast()).toBe('没有抽奖机会了亲,可以做任务获得抽奖机会 ！')
  await page.wait(SPIN)
  expect([sentTo(shop, DRAW).length, shop.use(points).lottery.player(shop.people.lin).chances]).toEqual([1, 0])
})

it('finds out what became of a draw whose connection was lost', async () => {
  const { shop } = await openExample(examples.lottery)
  // The first draw never arrives, so the counter stands still and the draw is reported as failed.
  // The second arrives without its reply, so the counter has moved and the prize is read from the
  // own prizes.
  shop.fail(DRAW, { lost: true }, { replyLost: true })
  await draw()
  await page.wait(3000)
  expect([page.toast(), prize()]).toEqual(['抽奖失败，请重新抽奖', undefined])
  await draw()
  expect([prize(), page.has('还有4次')]).toEqual(['88积分奖励', true])
})

it('finds the prize of a lost draw after the page was reopened', async () => {
  const { shop } = await openExample(examples.lottery)
  shop.fail(DRAW, { replyLost: true })
  // While the index can't be loaded, the check ends as 'unknown' and no prize may show. The
  // reopened page settles the question.
  shop.fail(INDEX, { lost: true }, { lost: true })
  await draw()
  expect(prize()).toBeUndefined()
  reLaunch(examples.lottery.route)
  await page.wait(1000)
  expect(prize()).toBe('88积分奖励')
})

it('tells a shopper who has left the page where the prize is', async () => {
  await openExample(examples.lottery)
  // The reply is held until another page is open, so `onSuccess` finds its page closed and only
  // leaves a toast.
  const release = stallRequest(DRAW)
  await draw()
  await page.tap('首页')
  await release()
  expect([page.path(), page.toast()]).toEqual(['/pages/index/index', '已开奖，请在我的奖品中查看'])
})

it('never shows the previous prize for a draw that did not arrive', async () => {
  const { shop } = await openExample(examples.lottery)
  // The reload after the first draw fails, which leaves the counters out of date. The second draw
  // therefore goes out without a reading; otherwise the first draw's change would pass for its own
  // and show the old prize again.
  shop.fail(INDEX, { lost: true })
  await draw()
  await page.tap('关闭')
  expect(page.has('抽奖次数未能更新')).toBe(true)
  shop.fail(DRAW, { lost: true })
  await draw()
  expect([prize(), page.dialog()]).toEqual([undefined, '抽奖结果尚未确认，请勿重复抽奖'])
})

it('starts the own prizes over after a draw', async () => {
  await openExample(examples.lottery)
  await page.tap('我的奖品')
  await page.reachBottom()
  await page.tap('关闭')
  await draw()
  await page.tap('关闭')
  await page.tap('我的奖品')
  await page.reachBottom()
  // Fifteen rows take two pages of ten, so the list has to start again at page 1 and then load
  // page 2.
  expect(page.element().querySelectorAll('.own-prizes b')).toHaveLength(15)
  expect(page.text()).toMatch(/我的奖品 ——88积分奖励.*谢谢惠顾/)
})

it('gives chances for points and for tasks, up to the daily limit', async () => {
  const { shop } = await openExample(examples.lottery, { as: 'mei' })
  await page.tap('去兑换')
  expect([shop.people.mei.points, page.has('还有2次')]).toEqual([700, true])
  await page.tap('去分享')
  // The third share is over the daily limit: three shares raise the chances from 2 to 4, not to 5.
  for (let n = 0; n < 3; n++) await apiClient(shop, shop.people.mei).send(shareTask)
  await page.back()
  await page.tap('去分享')
  expect([page.toast(), page.has('还有4次')]).toEqual(['今日领取次数已达上限！', true])
})

it('masks the winners, and adds marked samples to fewer than twenty', () => {
  const winner = (user_name: string, user_phone = '') => ({ user_name, user_phone, prize_type: 1, prize_num: '2' })
  const lines = winnerLines([winner('林满', '13800138000'), winner('欧阳小满', '1380013800'), winner('林'), winner('林**', '138****8000'), winner('')])
  expect(lines.slice(0, 5).map(({ name, phone }) => `${name} ${phone}`)).toEqual(['林* 138****8000', '欧** 138****800', '林 ', '林** 138****8000', ' '])
  expect(lines.map(line => Number(line.isSample ?? 0)).join('')).toBe('00000111111111')
  // 19 winners get the 9 samples, which makes 28, while 20 winners get none.
  expect([19, 20].map(length => winnerLines(Array.from({ length }, () => winner('林'))).length)).toEqual([28, 20])
})
