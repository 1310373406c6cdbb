/*
 * Plays the coupon-splitting game through the page: opening a team, joining one by link, claiming,
 * and starting again after a missed or unknown team. Friends join as the clock advances, and the
 * page learns of it when it is shown again. Replies are overridden or failed to reach the rarer
 * cases.
 */
import { expect, it } from 'vitest'
import games from '#demo/features/games'
import { FRIEND_DELAY } from '#demo/features/games/carve-up'
import examples from '#demo/features/games/examples'
import { copiedRoute, openAs } from '@/testing/buying'
import { openApp, openExample, page } from '@/testing/open-app'
import { carveUpTeam, joinTeam } from './api'

const ROUTE = examples['carve-up'].route

it('opens a team, claims once friends have joined, and starts another', async () => {
  const { shop } = await openExample(examples['carve-up'])
  await page.tap('领取')
  await page.wait(1000)
  // Only the opener is in this team of four, hence three plus signs. One second of the 24-hour
  // lifetime has passed.
  expect(page.text()).toMatch(/\+ \+ \+ 还差3人即可瓜分50元礼包.*23:59:59 结束/)

  await page.tap('马上抢')
  // Long enough for three friends to join. Going back shows the page again, which reloads the team
  // and brings up the claim button.
  await page.wait(3 * FRIEND_DELAY * 1000)
  await page.back()
  shop.fail('/api/divided_voucher/claim', { reply: { msg: '繁忙' } })
  await page.tap('立即领取')
  expect(page.toast()).toBe('繁忙')
  await page.tap('立即领取')
  expect(page.text()).toContain('满99元可用恭喜，已成功获得20元')
  expect(shop.coupons.left(shop.people.lin)[0]).toMatchObject({ amount: 2000, minimum: 9900 })

  await page.tap('瓜分新优惠')
  expect([page.has('还差3人'), page.has('已成功获得')]).toEqual([true, false])
})

it.each([[joinTeam, 0, '开团失败，请稍后再试'], [carveUpTeam, 3000, '提交失败，请重新提交']])('takes no finished team for a new one, whether the reply is lost or not', async (endpoint, wait, toast) => {
  const { shop } = await openExample(examples['carve-up'])
  const user = { id: shop.people.lin.id }
  // Status 2 is not below 1, so `isNewTeam` rejects this team, be it the reply to opening or the
  // answer to the check after a lost reply. The override follows `openExample`, so the page still
  // offers to open a team.
  shop.override(endpoint, () => ({ id: 7, user, status: 2, create_time: '2026-01-01 10:00:00' }))
  if (endpoint === carveUpTeam) shop.fail('/api/divided_voucher/join', { lost: true })
  await page.tap('领取')
  await page.wait(wait)
  expect(page.toast()).toBe(toast)
})

it('names the sharer, or else the opener, to a friend who joins', async () => {
  await openExample(examples['carve-up-invited'])
  expect(page.text()).toContain('陈一诺邀请你瓜分50元礼包')
  await openApp((shop) => {
    const { id, members } = shop.use(games).carveUp.gathering
    return `${ROUTE}?carve_up_coupon=${id}&u_id=${members[1].id}&s_id=1`
  }, { as: 'lin', launch: true })
  await page.tap('立即参与瓜分礼包')
  expect(page.text()).toMatch(/你已加入小鹿妈妈的瓜分团.*还差1人即可瓜分/)
})

it('a link shared before a team is opened leads to the event', async () => {
  const { shop } = await openExample(examples['carve-up'])
  await page.tap('分享')
  await openAs(shop, shop.people.xin, await copiedRoute())
  expect(page.text()).toContain('点击领取开始瓜分')
})

it('offers a new pack in place of a closed team', async () => {
  await openExample(examples['carve-up-missed'])
  await page.tap('点击瓜分新礼包')
  expect(page.text()).toContain('点击领取开始瓜分')
})

// Team 999 is refused by the server, which is toasted once and then counts as having no team.
it.each([['abc', undefined], ['0', undefined], ['999', '该瓜分团不存在']])('starts afresh from a link to team %s', async (id, toast) => {
  await openApp(`${ROUTE}?carve_up_coupon=${id}`)
  expect(page.toast()).toBe(toast)
  await page.tap('领取')
  expect(page.dialog()).toBe('请先登录')
})

it('shows five places of a large team, one of them taken by a deleted account, and a name that would reverse the amount', async () => {
  // The opener and the deleted account take two of min(8, 5) = 5 places, leaving three plus signs,
  // and the dots stand for the places beyond five. A member without a user gets an empty avatar,
  // which differs from a free place.
  const team = { id: 1, user: { id: 1, username: '\u202E甲' }, group: [{ status: 0 }], create_time: '2026-05-01 10:00:00', event_snapshot: { amount: '5.50', number_of_friends: 8 } }
  await openExample(examples['carve-up'], { shop: shop => shop.override(carveUpTeam, () => team) })
  expect(page.text()).toMatch(/[^+] \+ \+ \+ ··· 甲邀请你瓜分5\.5元礼包 ?00:00:00 结束/)
})
