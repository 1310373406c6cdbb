/*
 * Plays the games with a simulated finger and follows their shared codes to a friend's
 * registration. `finger` sends touch events along a list of points, which serves both for
 * scratching and for a long press. The scratch card's test also counts requests, to show that a
 * double tap draws one prize. The table at the end runs one sharing test for each game page.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import games from '#demo/features/games'
import examples from '#demo/features/games/examples'
import { openAsFriend, openExample } from './open-app'
import { doubleTap, POSTER, register, scanCode } from './steps'

/** Touches the screen at the first point, moves along the others and lifts once `hold` has ended. */
async function finger(tab: Page, points: { x: number, y: number }[], hold?: () => Promise<unknown>) {
  const session = await tab.context().newCDPSession(tab)
  // The first point starts the touch and the later ones move it, so a single point is a press
  // without movement.
  for (const [i, point] of points.entries()) await session.send('Input.dispatchTouchEvent', { type: i ? 'touchMove' : 'touchStart', touchPoints: [point] })
  await hold?.()
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

it('scratches a card under a finger', async () => {
  const { page, shop } = await openExample(examples.scratch)
  await page.waitForText('天天刮好礼')
  const { x, y, width } = (await page.tab.locator('#scratch-card').boundingBox())!
  // A stroke across the card at the given distance from its top, 5 px short of either edge.
  const line = (row: number) => [{ x: x + 5, y: y + row }, { x: x + width - 5, y: y + row }]

  await finger(page.tab, line(10))
  await page.waitForText('恭喜获得50积分')
  // One stroke uncovers too little to finish the card, so the button for another try must not be
  // there yet. Two more strokes bring it up.
  expect(await page.tab.getByText('再刮一次').count()).toBe(0)
  await finger(page.tab, [...line(40), ...line(70)])
  await doubleTap(page.tab.getByRole('button', { name: '再刮一次' }))
  await page.tab.getByText('再刮一次').waitFor({ state: 'detached' })
  await page.waitForText(/您还有\s4\s次/)
  expect(shop.received.filter(({ path }) => path.endsWith('/scratchPrize'))).toHaveLength(1)

  // Six points, two for each row, drawn as one zigzag without lifting the finger.
  const wholeCard = [10, 40, 70].flatMap(line)
  await finger(page.tab, wholeCard)
  const again = page.tab.getByRole('button', { name: '再刮一次' })
  // Measured before the tap, because the button goes away with it.
  const button = (await again.boundingBox())!
  await again.tap()
  // At once, from where the button was: no second tap.
  await finger(page.tab, [{ x: button.x + button.width / 2, y: button.y + button.height / 2 }, ...wholeCard])
  await again.waitFor()
})

it('starts the quiz on a long press, whose end selects no answer', async () => {
  const { page } = await openExample(examples.quiz)
  const { x, y } = (await page.tab.getByLabel('开始答题').boundingBox())!
  // The finger stays down until the quiz has opened, so it lifts over a question. The prompt to
  // choose an answer first then proves that lifting chose none.
  await finger(page.tab, [{ x: x + 50, y: y + 50 }], () => page.waitForText('下一题'))
  await page.tap('下一题')
  await page.waitForText('请先选择答案')
})

// Each row gives the example, the button that brings up the code, the picture to scan and a text
// on the page it opens. The quiz has no button, as its code is already on the page.
it.each([
  ['invite', '生成分享图', POSTER, '如何邀请'],
  ['vote-enrolling', /^分享$/, POSTER, '距离报名结束还有'],
  ['vote-voting', /^分享$/, POSTER, '大家好，我是游小乐'],
  ['quiz', undefined, '.code img', '长按/扫码参与活动'],
] as const)('the code of %s opens its page, and a registration there credits the sharer', async (name, button, picture, shows) => {
  const { page, shop } = await openExample({ ...examples[name], as: shop => shop.use(games).regular })
  await page.waitForText(examples[name].shows)
  if (button) await page.tap(button)

  const friend = await openAsFriend(await scanCode(page, picture))
  await friend.waitForText(shows)
  if (name === 'invite') await friend.tap('登录')
  else await friend.open('/pages_user/login_phone/login_phone?toIndex=1')

  // Collects the inviter of every registration from here on. The exact comparison also fails if
  // the event comes twice or without an inviter.
  const inviters: unknown[] = []
  shop.events.on('registered', (_, inviter) => inviters.push(inviter?.id))
  await register(friend, shop, '13900001111')
  expect(inviters).toEqual([shop.use(games).regular.id])
})
