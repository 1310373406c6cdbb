/*
 * Follows an invitation from the link to the reward: which inviter a link yields, when that
 * inviter is put into the store, and what the inviter gets once the newcomer registers. The
 * store's `sid`, `pid` and `share_type` are read together, as they are set or left empty as one.
 */
import { expect, it } from 'vitest'
import games from '#demo/features/games'
import examples from '#demo/features/games/examples'
import { store } from '@/shell/store'
import { openApp, openExample, page } from '@/testing/open-app'

const INVITE = '/pages_user/inviting/inviting'
const inviter = () => [store.scene.sid, store.scene.pid, store.share_type]

// Plain parameters and an encoded `scene` are equal sources. A missing `t`, a `u` of 0 or `abc`,
// or a `scene` that can't be decoded leaves all three values empty.
it.each([
  [`?scene=${encodeURIComponent('u=12&s=3&t=1')}`, ['3', '12', '1']],
  ['?u=12&s=3&t=1', ['3', '12', '1']],
  ['?u=12&s=3', ['', '', '']],
  ['?u=0&s=3&t=1', ['', '', '']],
  ['?scene=u%3Dabc%26s%3D3%26t%3D1', ['', '', '']],
  ['?scene=%E0%A4%A', ['', '', '']],
])('takes from %s the inviter %j', async (query, expected) => {
  await openApp(INVITE + query, { as: 'lin' })
  await page.wait(800)
  expect(inviter()).toEqual(expected)
})

it('asks a guest to sign in, again at every tap, and keeps the inviter for that', async () => {
  await openApp(`${INVITE}?u=12&s=3&t=1`)
  await page.wait(800)
  await page.tap('取消')
  // After cancelling, the page stays usable with a balance of 0, and the store has no inviter yet.
  expect([page.has('余额:0元'), inviter()[1]]).toEqual([true, ''])
  await page.tap('生成分享图')
  await page.tap('登录')
  // Only on the way to the login page is the inviter expected in the store.
  expect([page.path(), inviter()]).toEqual(['/pages_user/login_phone/login_phone', ['3', '12', '1']])
})

it('lists every invitee, a new one first, and pays the inviter', async () => {
  const { shop } = await openExample(examples.invite)
  const { regular } = shop.use(games)
  // Registers a newcomer with `regular` as the inviter, without going through the login page.
  shop.events.emit('registered', shop.people.xin, regular)
  expect([regular.money, regular.points, shop.coupons.left(regular).length]).toEqual([200, 100, 1])
  await page.tap('邀请记录')
  await page.reachBottom()
  const rows = page.element().querySelectorAll('.record-row')
  expect([rows.length, rows[0].textContent]).toEqual([14, expect.stringContaining('新来的小辛')])
})

it('leaves a closed campaign', async () => {
  await openExample(examples.invite, { shop: (shop) => { shop.use(games).invitations.isOpen = false } })
  expect(page.toast()).toBe('活动未开启')
  await page.wait(800)
  expect(page.path()).toBe('/pages/index/index')
})
