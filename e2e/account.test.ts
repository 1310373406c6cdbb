/*
 * Drives the account pages in a browser and checks the outcome on the page, in local storage and
 * in the shop's log of requests. Both tests get a page and its shop from `openApp`. The second
 * holds back the shop's reply to see what repeated key presses do meanwhile.
 */
import { expect, it } from 'vitest'
import { openApp } from './open-app'
import { enterSmsCode, register, signIn } from './steps'

it('a new shopper registers, signs in, signs out, and signs in by SMS code', async () => {
  const { page, shop } = await openApp('/pages_user/login_phone/login_phone?toIndex=1')
  const phone = '13900001111'

  await register(page, shop, phone)
  await signIn(page, phone)

  await page.open('/pages_user/edit_msg/edit_msg')
  await page.waitForText('139****1111')
  await page.tap('退出登录')
  await page.waitForRoute('/pages/user/user')

  await page.open('/pages_user/verification_login/verification_login')
  await page.fill('请输入手机号', phone)
  await enterSmsCode(page, shop, phone)
  await page.tap('我已阅读并同意')
  await page.tap('确认')
  await page.waitForRoute('/pages/index/index')
  expect(await page.tab.evaluate(() => localStorage.getItem('userInfo'))).toContain(phone)
})

it('a refused sign-in leaves the focus on its button, which sends once however often Enter is pressed', async () => {
  const { page, shop } = await openApp('/pages_user/login_phone/login_phone')
  await page.fill('请输入您的手机号', '13900001111')
  await page.fill('请输入您的登录密码', 'wrong1234')
  await page.tap('我已阅读并同意')
  let reply!: () => void
  const replied = new Promise<void>((resolve) => { reply = resolve })
  // Emptied here, so that the count at the end leaves out the requests made while the page opened.
  shop.received.length = 0
  // The sign-in stays pending until `reply()` is called, so both later presses of Enter fall
  // within the wait.
  shop.failEvery(() => ({ after: replied }))

  const button = page.tab.getByRole('button', { name: '登录', exact: true })
  await button.press('Enter')
  await page.tab.locator('button[aria-busy=true]').waitFor()
  await button.press('Enter')
  await page.tab.getByPlaceholder('请输入您的登录密码').press('Enter')
  // Pressing Enter in the password field moved the focus there. It goes back before the reply, so
  // that the last check shows whether the refusal takes it away.
  await button.focus()
  reply()
  await page.tab.locator('button[aria-busy=true]').waitFor({ state: 'detached' })
  expect([await button.evaluate(element => element === document.activeElement), shop.received.length]).toEqual([true, 1])
})
