/*
 * Checks what reaches the shared store when the shell's replies are refused or come out of order,
 * with a demo shop answering the requests.
 */
import { expect, it, onTestFinished } from 'vitest'
import { openApp } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { SESSION_EXPIRED } from './endpoint'
import { followSession, getShopName, loadShell } from './loads'
import { shopInfo } from './shop-api'
import { store } from './store'

it('loads the shop\'s name and theme as a guest when the server has ended the stored session', async () => {
  const { page, shop } = await openApp('/pages_user/login_phone/service', { as: 'lin' })
  for (const path of ['api/v2/userCenter', 'api/ShopInfo/info', 'api/v2/showThemeColor']) shop.fail(path, { reply: { code: SESSION_EXPIRED } })
  // Losing the session changes `store.userInfo.id`, so this watcher calls `loadShell` a second
  // time, now for a guest. It is stopped after the test.
  onTestFinished(followSession())
  loadShell()
  await page.settle()
  expect(store).toMatchObject({ hasLogin: false, title: '岚桥商城', themeColor: 1 })
})

it('keeps the last sharer\'s shop name when the reply for an earlier one is late', async () => {
  const { shop } = await openApp('/pages_user/login_phone/service')
  shop.override(shopInfo, ({ user_pid }) => ({ shop_name: `${user_pid}的店`, shop_logo: '' }))
  const release = stallRequest('ShopInfo/info')
  void getShopName(1)
  // Raises the request counter past the stalled call's number, so the late reply for sharer 1 is
  // dropped before it reaches the title.
  await getShopName(2)
  await release()
  expect(store.title).toBe('2的店')
})
