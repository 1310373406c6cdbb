/*
 * Drives the sign-in, registration, password reset and Apple binding pages against a test shop,
 * and checks what the shopper sees, which requests went out and whose session is stored. A typical
 * test opens the app, fills fields by their placeholder, taps buttons by their label and waits out
 * the delay before the next page. The tests in the middle hold back requests or replies and
 * release them in a chosen order, to prove that the session requested last wins. A stall or
 * failure has to be set up before the tap that sends the request.
 */
import { defineComponent, h, ref } from 'vue'
import { describe, expect, it, vi } from 'vitest'
import { HOME } from '@/kit/route'
import { navigateTo, stack } from '@/kit/stack'
import { logout, store } from '@/shell/store'
import { openComponent } from '@/testing/mount'
import { openApp, page } from '@/testing/open-app'
import { stallReply, stallRequest } from '@/testing/stall'
import GetPhoneNumber from '../GetPhoneNumber.vue'

const SIGN_IN = '/pages_user/login_phone/login_phone'

describe('signing in by password', () => {
  it('shows the first validation error and sends nothing', async () => {
    const { page, shop } = await openApp('/pages_user/login_phone/login_phone?toIndex=1')
    await page.tap('登录')
    expect(page.dialog()).toBe('请先阅读并同意隐私协议')
    await page.tap('取消')
    await page.tap('登录')
    // Confirming the dialog only ticks the checkbox. Had it also submitted the empty form, a
    // validation toast would show here.
    await page.tap('确定')
    expect(page.toast()).toBeUndefined()

    // One rule is broken at a time: 12 is no mobile prefix, then the number has ten digits, then
    // twelve, and last the password has five characters.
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

  it('keeps the input after a refusal or network failure; a retry opens the home page', async () => {
    const { page, shop, storage } = await openApp('/pages_user/login_phone/login_phone')
    await page.tap('我已阅读并同意')
    // The spaces are dropped from the number, as the value read back below shows.
    await page.fill('请输入您的手机号', '138 0013 8000')
    await page.fill('请输入您的登录密码', 'lanqiao87')
    await page.tap('登录')
    expect(page.toast()).toBe('手机号或密码错误')

    // The failure hits one request only, so the next tap with the right password gets through.
    shop.fail('/api/v2/UserLogin', { lost: true })
    await page.tap('登录')
    expect(page.toast()).toBe('系统错误,请稍后重试')
    expect([page.value('请输入您的手机号'), page.value('请输入您的登录密码')]).toEqual(['13800138000', 'lanqiao87'])

    await page.fill('请输入您的登录密码', 'lanqiao88')
    await page.tap('登录')
    // The session is stored and the toast shown at once; the home page follows only after the 800
    // ms that `enterShop` sleeps.
    expect([page.toast(), store.hasLogin, storage.get('token')]).toEqual(['登录成功', true, store.userInfo.token])
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })
})

describe('signing in by code', () => {
  it('a code works once, and the number is validated before the agreement', async () => {
    const { page, shop } = await openApp('/pages_user/verification_login/verification_login?toIndex=9')
    // The agreement is still unchecked here, so a dialog instead of the toast would mean that the
    // two checks had changed places.
    await page.tap('确认')
    expect([page.toast(), page.dialog()]).toEqual(['请输入正确的手机号码', undefined])

    await page.fill('请输入手机号', '13800138000')
    await page.tap('获取验证码')
    expect(page.toast()).toBe('验证码已发送')
    expect(page.has('已发送(60)')).toBe(true)

    await page.fill('请输入6位验证码', '000000')
    // Three taps make one submission: the first opens the agreement dialog, the second ticks the
    // checkbox, the third sends the wrong code.
    await page.tap('确认')
    await page.tap('确定')
    await page.tap('确认')
    expect(page.toast()).toBe('验证码错误')

    const code = shop.shoppers.sentCode('13800138000')!
    await page.fill('请输入6位验证码', code)
    await page.tap('确认')
    await page.wait(800)
    expect([page.path(), store.userInfo.username]).toEqual(['/pages/index/index', '林小满'])
    // Signing in has used up the code, so the shop must refuse it a second time.
    expect(() => shop.shoppers.useCode('13800138000', code)).toThrow('验证码已失效')
  })
})

/**
 * Leaves a sign-in request pending and returns the function that lets it continue. It expects an
 * open sign-in page with the agreement unchecked, since its first tap would otherwise clear the
 * checkbox.
 */
async function signInSlowly(phone: string) {
  await page.tap('我已阅读并同意')
  await page.fill('请输入您的手机号', phone)
  await page.fill('请输入您的登录密码', 'lanqiao88')
  const release = stallRequest('/api/v2/UserLogin')
  await page.tap('登录')
  return release
}

// If the first reply comes first, its session is stored and then replaced by the second. If the
// second comes first, the late reply has a lower id than `accepted` and is dropped. Both orders
// end with the second number.
it.each(['the first', 'the second'])('whoever asked last is signed in when %s reply comes first', async (first) => {
  const { page } = await openApp('/pages_user/login_phone/login_phone')
  await page.tap('我已阅读并同意')
  const releases = []
  for (const phone of ['13800138000', '13900139000']) {
    await page.fill('请输入您的手机号', phone)
    await page.fill('请输入您的登录密码', 'lanqiao88')
    releases.push(stallRequest('/api/v2/UserLogin'))
    await page.tap('登录')
    // After this wait the form takes another tap although the first request is still pending.
    await page.wait(15_000)
  }
  if (first === 'the second') releases.reverse()
  for (const release of releases) await release()
  await page.wait(800)
  expect([page.path(), store.userInfo.user_phone]).toEqual(['/pages/index/index', '13900139000'])
})

// Each row gives the order in which the replies arrive and the index of the request whose session
// must remain. In the last row request 1 is refused after request 0 has signed in, so the refusal
// must not even show its message.
it.each([
  ['in order', [0, 1], 1],
  ['in reverse', [1, 0], 1],
  ['a refusal last', [0, 1], 0],
])('a repeated request signs in once and keeps the newest session: %s', async (_, order, expected) => {
  const { page, shop } = await openApp(SIGN_IN)
  const signIn = vi.spyOn(shop.shoppers, 'signIn')
  await page.tap('我已阅读并同意')
  await page.fill('请输入您的手机号', '13800138000')
  await page.fill('请输入您的登录密码', 'lanqiao88')
  const releases = []
  for (const request of [0, 1]) {
    // With `expected` 1 no request fails; with 0, request 1 does.
    if (request > expected) shop.fail('/api/v2/UserLogin', { reply: { msg: '请求过于频繁' } })
    // Replies are held rather than requests, so the shop handles the requests in the order sent
    // and the spy's results can be looked up by request index.
    releases.push(stallReply('/api/v2/UserLogin'))
    await page.tap('登录')
    await page.wait(15_000)
  }
  for (const request of order) await releases[request]()
  expect([page.toast(), store.userInfo.token]).toEqual(['登录成功', signIn.mock.results[expected].value.token])
  await page.wait(800)
  expect(page.path()).toBe(HOME)
})

it('leads home after an agreement that was opened meanwhile has been read', async () => {
  const { page } = await openApp(SIGN_IN)
  const release = await signInSlowly('13800138000')
  await page.tap('《栖云隐私协议》')
  await release()
  await page.wait(800)
  // The agreement covers the sign-in page, so `enterShop` keeps waiting after its 800 ms until
  // that page is on top again.
  expect(page.path()).toBe('/pages_user/login_phone/privacy')
  await page.back()
  // A stack of one shows that the sign-in page does not remain beneath the home page.
  expect([page.path(), stack.length]).toEqual([HOME, 1])
})

// The sign-in page is already closed when the reply arrives, so `enterShop` does not switch pages.
// Replacing the shopper must itself close the address list, which still shows the former shopper's
// name.
it('a late sign-in closes the page of the shopper whom it replaces', async () => {
  const { page } = await openApp('/pages_user/address/address_list', { as: 'lin' })
  navigateTo(SIGN_IN)
  await page.settle()
  const release = await signInSlowly('13900139000')
  await page.back()
  expect(page.has('林小满')).toBe(true)
  await release()
  expect([page.path(), store.userInfo.user_phone, page.has('林小满')]).toEqual([HOME, '13900139000', false])
})

// Replies are judged by the order of sign-in requests alone, so a logout in between must not
// discard one.
it('a late sign-in counts though the earlier session has ended meanwhile', async () => {
  const { page } = await openApp(SIGN_IN, { as: 'lin' })
  const release = await signInSlowly('13900139000')
  logout()
  await release()
  await page.wait(800)
  expect([page.path(), store.userInfo.user_phone]).toEqual([HOME, '13900139000'])
})

describe('registration', () => {
  // The code starts out empty, which the first submission below needs for its refusal. Six
  // characters are enough for the password, whatever the placeholder says.
  const entries = { '请输入手机号': '13900001111', '请输入6位验证码': '', '请输入密码（8-20位字母+数字组合）': 'abc123', '请再次输入密码': 'abc123' }

  it('shows validation errors in order', async () => {
    const { page, shop } = await openApp('/pages_user/register/register')
    await page.tap('确认')
    await page.tap('确定')
    // Later rows repair the earlier mistakes, which proves the order: number, password format,
    // repetition, length. A space or a 21st character counts as a format error, and `abc12`
    // against `abc13` reports the mismatch before the missing sixth character.
    for (const [phone, password, repeated, wrong] of [
      ['1390000111', 'a b', 'c', '请输入正确的手机号'],
      ['139000011112', 'abc 1234', 'c', '密码格式必须字母和数字组合'],
      ['139000011112', 'abcdefghij12345678901', 'c', '密码格式必须字母和数字组合'],
      ['139000011112', 'abc12', 'abc13', '密码和确认密码不一致'],
      ['139000011112', 'abc12', 'abc12', '密码不能少于6位'],
    ]) {
      await page.fill('请输入手机号', phone)
      await page.fill('请输入密码（8-20位字母+数字组合）', password)
      await page.fill('请再次输入密码', repeated)
      await page.tap('确认')
      expect(page.toast()).toBe(wrong)
    }
    expect(shop.received.some(({ path }) => path === '/api/v2/UserRegister')).toBe(false)
  })

  it('keeps the referrer until registration succeeds', async () => {
    // `sid` and `pid` are the stored shop and referrer. They are sent as `shop_id` and `user_pid`,
    // and must survive a refused attempt so that the next one still carries them.
    const { page, shop, storage } = await openApp('/pages_user/register/register', { storage: { sid: '7', pid: '1001' } })
    for (const [name, value] of Object.entries(entries)) await page.fill(name, value)
    await page.tap('获取验证码')
    await page.tap('我已阅读并同意')
    await page.tap('确认')
    expect(page.toast()).toBe('验证码错误')
    expect(storage.get('pid')).toBe('1001')

    await page.fill('请输入6位验证码', shop.shoppers.sentCode('13900001111')!)
    await page.tap('确认')
    expect(page.toast()).toBe('注册成功')
    expect(shop.received.at(-1)!.params).toMatchObject({ shop_id: '7', user_pid: '1001', sur_type: 4 })
    expect([storage.get('sid'), storage.get('pid')]).toEqual([undefined, undefined])
    await page.wait(1200)
    expect([page.path(), page.query()]).toEqual(['/pages_user/login_phone/login_phone', { toIndex: '1' }])
  })

  it('requests no code while submitting', async () => {
    const { page, shop } = await openApp('/pages_user/register/register')
    for (const [name, value] of Object.entries(entries)) await page.fill(name, value)
    await page.tap('我已阅读并同意')
    let answer = () => {}
    // The reply waits for this promise, which keeps the form submitting until `answer` is called.
    shop.fail('/api/v2/UserRegister', { after: new Promise<void>((resolve) => { answer = resolve }) })
    // Neither tap is awaited, because the reply is still held. The `setImmediate` turn between
    // them lets the submission start before a code is asked for.
    void page.tap('确认')
    await new Promise((resolve) => { setImmediate(resolve) })
    void page.tap('获取验证码')
    answer()
    await page.settle()
    expect(shop.shoppers.sentCode('13900001111')).toBeUndefined()
    expect(page.isDisabled('确认')).toBe(false)
  })
})

it('a password reset invalidates the old password', async () => {
  const { page, shop } = await openApp('/pages_user/pwd_reset/pwd_reset')
  await page.fill('请输入手机号', '13800138000')
  await page.tap('获取验证码')
  await page.fill('请输入6位验证码', shop.shoppers.sentCode('13800138000')!)
  await page.fill('请输入新密码（8-20位字母+数字组合）', 'newpass99')
  await page.fill('请再次输入新密码', 'newpass99')
  await page.tap('确认')
  expect(page.toast()).toBe('操作成功')
  // The reset leads back to the sign-in page, where both passwords are now tried.
  await page.wait(1200)
  await page.tap('我已阅读并同意')
  await page.fill('请输入您的手机号', '13800138000')
  await page.fill('请输入您的登录密码', 'lanqiao88')
  await page.tap('登录')
  expect(page.toast()).toBe('手机号或密码错误')
  await page.fill('请输入您的登录密码', 'newpass99')
  await page.tap('登录')
  expect(page.toast()).toBe('登录成功')
})

describe('signing in with Apple', () => {
  it('asks for the agreement, then for a phone number once', async () => {
    const { page, shop } = await openApp('/pages_user/login_phone/login_phone?toIndex=1')
    await page.tap('通过 Apple 登录')
    expect(page.toast()).toBe('请先阅读隐私协议')
    await page.tap('我已阅读并同意')
    await page.tap('通过 Apple 登录')
    await page.tap('one@example.com')
    // The Apple account has no number yet, so `enterWithApple` shows the refusal and opens the
    // binding page 500 ms later.
    expect(page.toast()).toBe('请先绑定手机号')
    await page.wait(500)
    expect(page.query()).toEqual({ ios_openid: 'one@example.com', toIndex: '1' })

    await page.fill('请输入手机号', '13800138000')
    await page.tap('发送验证码')
    // 16 is `CodeFor.signIn`; it arrives as a string.
    expect(shop.received.at(-1)!.params).toMatchObject({ user_phone: '13800138000', state: '16' })
    await page.fill('请输入验证码', shop.shoppers.sentCode('13800138000')!)
    await page.tap('绑定')
    expect(page.toast()).toBe('登录成功')
    await page.wait(800)
    expect([page.path(), store.userInfo.username]).toEqual(['/pages/index/index', '林小满'])
    expect(shop.people.lin.apple_openid).toBe('one@example.com')
  })

  it('frees the button when the server does not answer', async () => {
    const { page } = await openApp('/pages_user/login_phone/login_phone')
    // The request is never released, so only the time limit can free the button.
    stallRequest('/api/appleLogin')
    await page.tap('我已阅读并同意')
    await page.tap('通过 Apple 登录')
    await page.tap('one@example.com')
    expect(page.isDisabled('通过 Apple 登录')).toBe(true)
    await page.wait(15_000)
    expect(page.isDisabled('通过 Apple 登录')).toBe(false)
  })

  // The id in the page's query must equal the one kept in `appleId`. Neither no id nor `mine`
  // matches `stranger`, so the page sends nothing and leads home. The fields are left empty, which
  // shows that the id is checked before them.
  it.each([undefined, 'mine'])('binds no id that this phone\'s Apple service did not give (it gave: %s)', async (appleId) => {
    const { page, shop } = await openApp('/pages_user/login_phone/bindPhone?ios_openid=stranger&toIndex=1', { storage: { appleId } })
    await page.tap('绑定')
    expect([page.toast(), shop.received.some(({ path }) => path === '/api/appleBindPhone')]).toEqual(['请重新通过 Apple 登录', false])
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })

  // The logout happens while the binding request is pending; the new session must still be stored.
  it('binds a number though the earlier session has ended meanwhile', async () => {
    const { page, shop } = await openApp('/pages_user/login_phone/bindPhone?ios_openid=a&toIndex=1', { as: 'lin', storage: { appleId: 'a' } })
    await page.fill('请输入手机号', '13900139000')
    await page.tap('发送验证码')
    await page.fill('请输入验证码', shop.shoppers.sentCode('13900139000')!)
    const release = stallRequest('/api/appleBindPhone')
    await page.tap('绑定')
    logout()
    await release()
    await page.wait(800)
    expect([page.path(), store.userInfo.user_phone]).toEqual([HOME, '13900139000'])
  })

  it('prompts again while the server has no number, then opens the home page', async () => {
    const { page, shop } = await openApp('/pages_user/login_phone/bindPhone?ios_openid=a&toIndex=1', { storage: { appleId: 'a' } })
    // The reply reports success although no number is stored for `a`, so the binding page is
    // expected again with the same id.
    shop.fail('/api/appleBindPhone', { reply: { code: 200, msg: '绑定成功' } })
    await page.tap('绑定')
    await page.wait(500)
    expect([page.path(), page.query()]).toEqual(['/pages_user/login_phone/bindPhone', { ios_openid: 'a', toIndex: '1' }])
  })
})

it('the mini-program authorization dialog is opened and closed only by its host', async () => {
  const component = ref<InstanceType<typeof GetPhoneNumber>>()
  const { page } = await openComponent(defineComponent(() => () => h(GetPhoneNumber, { ref: component })))
  expect(page.has('授权登录')).toBe(false)
  component.value!.popup.open()
  await page.settle()
  // Neither a tap on the backdrop nor one on the button may close the dialog; the button only
  // becomes disabled.
  await page.tapElement('.backdrop')
  await page.tap('去授权')
  expect([page.has('授权登录'), page.isDisabled('去授权')]).toEqual([true, true])
  component.value!.popup.close()
  await page.settle()
  expect(page.has('授权登录')).toBe(false)
})
