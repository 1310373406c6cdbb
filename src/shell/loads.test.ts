import { expect, it, onTestFinished } from 'vitest'
import { openApp } from '@/testing/open-app'
import { SESSION_EXPIRED } from './endpoint'
import { followSession, loadShell } from './loads'
import { store } from './store'

it('loads the shop\'s name and theme as a guest when the server has ended the stored session', async () => {
  const { page, shop } = await openApp('/pages_user/login_phone/service', { as: 'lin' })
  for (const path of ['api/v2/userCenter', 'api/ShopInfo/info', 'api/v2/showThemeColor']) shop.fail(path, { reply: { code: SESSION_EXPIRED } })
  onTestFinished(followSession())
  loadShell()
  await page.settle()
  expect(store).toMatchObject({ hasLogin: false, title: '岚桥商城', themeColor: 1 })
})
