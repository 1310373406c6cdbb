/*
 * Fills in the registration form, with the code read from the demo shop instead of a text message.
 * The page must be at sign-in when this is called.
 */
import type { Demo } from '#demo/index'
import type { openTab } from './tab'

/** Registers from the sign-in page, and ends there. */
export async function register(page: Awaited<ReturnType<typeof openTab>>, shop: Demo, phone: string, password: string) {
  await page.tap('免费注册')
  await page.fill('请输入手机号', phone)
  await page.tap('获取验证码')
  await page.waitForText(/已发送/)
  // The shop has a code for this number only after the page has asked for it, hence the wait
  // above.
  await page.fill('请输入6位验证码', shop.shoppers.sentCode(phone)!)
  await page.fill('请输入密码（8-20位字母+数字组合）', password)
  await page.fill('请再次输入密码', password)
  await page.tap('确认')
  await page.tap('确定')
  await page.tap('确认')
  await page.waitForRoute('/pages_user/login_phone/login_phone?toIndex=1')
}
