import { describe, expect, it } from 'vitest'
import { store } from '@/shell/store'
import { openApp } from '@/testing/open-app'

describe('signing in by password', () => {
  it('the first thing that is wrong is said, and nothing is sent', async () => {
    const { page, shop } = await openApp('/pages_user/login_phone/login_phone?toIndex=1')
    await page.tap('登录')
    expect(page.question()).toBe('请先阅读并同意隐私协议')
    await page.tap('取消')
    await page.tap('登录')
    await page.tap('确定')
    expect(page.toast()).toBeUndefined()

    for (const [phone, password, wrong] of [
      ['12800138000', 'lanqiao88', '请输入正确的手机号码'],
      ['1380013800', 'lanqiao88', '请输入正确的手机号码'],
      ['138001380001', 'lanqiao88', '请输入正确的手机号码'],
      ['13800138000', 'lanqi', '密码不能少于6位'],
    ]) {
      await page.fill('请输入您的手机号', phone)
      await page.fill('请输入您的登录密码', password)
      await page.tap('登录')
      expect(page.toast()).toBe(wrong)
    }
    expect(shop.received.some(({ path }) => path === '/api/v2/UserLogin')).toBe(false)
  })

  it('a refusal and a lost connection keep what was typed, and the next try leads to the home page', async () => {
    const { page, shop, storage } = await openApp('/pages_user/login_phone/login_phone')
    await page.tap('我已阅读并同意')
    await page.fill('请输入您的手机号', '138 0013 8000')
    await page.fill('请输入您的登录密码', 'lanqiao87')
    await page.tap('登录')
    expect(page.toast()).toBe('手机号或密码错误')

    shop.fail('/api/v2/UserLogin', { lost: true })
    await page.tap('登录')
    expect(page.toast()).toBe('系统错误,请稍后重试')
    expect([page.value('请输入您的手机号'), page.value('请输入您的登录密码')]).toEqual(['13800138000', 'lanqiao87'])

    await page.fill('请输入您的登录密码', 'lanqiao88')
    await page.tap('登录')
    expect([page.toast(), store.hasLogin, storage.get('token')]).toEqual(['登录成功', true, store.userInfo.token])
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })
})
