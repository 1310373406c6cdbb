import { expect, it } from 'vitest'
import { openApp } from './open-app'
import { register } from './register'

it('a new shopper registers, signs in, signs out, and signs in by SMS code', async () => {
  const { page, shop } = await openApp('/pages_user/login_phone/login_phone?toIndex=1')
  const phone = '13900001111'

  await register(page, shop, phone, 'haitun2026')

  await page.fill('请输入您的手机号', phone)
  await page.fill('请输入您的登录密码', 'haitun2026')
  await page.tap('我已阅读并同意')
  await page.tap('登录')
  await page.waitForRoute('/pages/index/index')

  await page.open('/pages_user/edit_msg/edit_msg')
  await page.waitForText('139****1111')
  await page.tap('退出登录')
  await page.waitForRoute('/pages/user/user')

  await page.open('/pages_user/verification_login/verification_login')
  await page.fill('请输入手机号', phone)
  await page.tap('获取验证码')
  await page.waitForText(/已发送/)
  await page.fill('请输入6位验证码', shop.shoppers.sentCode(phone)!)
  await page.tap('我已阅读并同意')
  await page.tap('确认')
  await page.waitForRoute('/pages/index/index')
  expect(await page.tab.evaluate(() => localStorage.getItem('userInfo'))).toContain(phone)
})
