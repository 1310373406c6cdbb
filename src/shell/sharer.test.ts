/*
 * Opens the app on shared links in several forms and checks which sharer stays in storage and in
 * `store.scene`. The last test goes the other way, from the signed-in shopper to the ids for a new
 * link.
 */
import { expect, it } from 'vitest'
import { openApp, page } from '@/testing/open-app'
import { sharerIds } from './sharer'
import { store } from './store'

const scene = (text: string) => `?scene=${encodeURIComponent(text)}`

// In the last row `abc` is no user id, so `keepSharer` returns before it writes anything, and the
// well-formed shop id 12 is dropped with it.
it.each([
  [`/pages/index/index${scene('shop_id=12&user_pid=34')}`, ['34', '12']],
  ['/pages/index/index?inviter_id=34&sid=12', ['34', '12']],
  [`/pages_microPage/microPage/microPage${scene('shop_id=12&user_pid=34')}&id=1`, ['34', '12']],
  [`/pages_user/inviting/inviting${scene('u=34&s=12&t=1')}`, ['34', '12']],
  [`/pages_microPage/linkMarketing/generalizationPage${scene('in=5&u=34&g=1&s=12')}`, ['34', '12']],
  [`/pages_microPage/linkMarketing/generalizationPage${scene('in=5&u=abc&g=1&s=12')}`, [undefined, undefined]],
])('%s leaves the sharer %j for a registration after a restart', async (route, [pid, sid]) => {
  const { storage } = await openApp(route, { as: 'lin' })
  await page.wait(800)
  expect([storage.get('pid'), storage.get('sid')]).toEqual([pid, sid])
  // A missing key reads as undefined from storage, whereas the scene holds an empty string.
  expect(store.scene).toEqual({ pid: pid ?? '', sid: sid ?? '' })
})

it('names the shopper and their shop in each spelling of a link', async () => {
  await openApp('/pages/index/index', { as: 'lin' })
  store.userInfo = { ...store.userInfo, id: 34, shop_id: 12 }
  expect([sharerIds('u'), sharerIds('u_id'), sharerIds('inviter_id')]).toEqual([{ u: 34, s: 12 }, { u_id: 34, s_id: 12 }, { inviter_id: 34, sid: 12 }])
})
