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
