/*
 * Runs the app as it would run on a phone, with native plugins answered by stubs and the shop's
 * server reached through the native HTTP client. Tests act in two ways: they tap and fill the
 * page, and they emit plugin events such as the back key or a launch link. They then check both
 * what the page shows and what the app asked of the plugins or sent to the server. The first block
 * runs once per platform; the tests after it need just one.
 */
import { describe, expect, it, vi } from 'vitest'
import { PASSWORD } from '#demo/seeds/people'
import { openPhone } from './open-phone'

const HOME = '/pages/index/index'
const link = (route: string) => `com.qiyun.shop://open${route}`
/**
 * For effects that follow a tap or an event with a delay: the function is read again until the
 * matcher holds or 20 seconds pass. Pass a function, not a value, or each attempt would see the
 * same old result.
 */
const soon = <T>(read: () => T) => expect.poll(read, { timeout: 20_000 })

describe.each(['android', 'ios'] as const)('on %s', (platform) => {
  it('starts, hides the splash screen, and loads the home page through the native HTTP client', async () => {
    const { page, phone } = await openPhone(platform)
    await page.waitForText('￥')
    await soon(() => phone.calls('SplashScreen', 'hide')).toHaveLength(1)
    // The set folds repeated origins into one, so a single request to another host fails the
    // comparison.
    expect(new Set(phone.requests.map(({ url }) => new URL(url).origin))).toEqual(new Set(['https://api.example.com']))
    expect(new Set(phone.requests.map(({ method }) => method))).toEqual(new Set(['GET', 'POST']))
    // The phone's own package name, not the build's.
    expect(new Set(phone.requests.map(({ headers }) => headers.get('app-package-name')))).toEqual(new Set(['com.fenghe.shop']))
  })

  it('keeps the session over a restart', async () => {
    const { page, phone } = await openPhone(platform, { link: () => link('/pages_user/login_phone/login_phone?toIndex=1') })
    await page.fill('请输入您的手机号', '13800138000')
    await page.fill('请输入您的登录密码', PASSWORD)
    await page.tap('我已阅读并同意')
    await page.tap('登录')
    // The restart must wait for this, since the route shows that the sign-in has finished.
    await page.waitForRoute(HOME)

    await phone.restart()
    await page.waitForText('￥')
    await phone.emit('App', 'appUrlOpen', { url: link('/pages_user/edit_msg/edit_msg') })
    // The account's masked number, here ****8000, shows that the restarted app still knows who
    // signed in.
    await page.waitForText(`****${'13800138000'.slice(-4)}`)
  })

  it('opens the goods of a shared link; the back key leads home, then out of the app', async () => {
    // This link has a query but no path of a page; goods_id alone selects the goods page, and the
    // other parameters travel along.
    const { page, shop, phone } = await openPhone(platform, { link: ({ seeds }) => link(`/?goods_id=${seeds.goods.nuts.id}&u_id=34&s_id=12`) })
    const { id, name } = shop.seeds.goods.nuts
    await page.waitForRoute(`/pages_user/goods_detail/goods_detail?goods_id=${id}&u_id=34&s_id=12`)
    await page.waitForText(name)

    // The link opened the goods page with no home page before it in this run, so this press has to
    // lead to home instead of out of the app.
    await phone.emit('App', 'backButton')
    await page.waitForText('正品保障')
    expect(phone.calls('App', 'exitApp')).toHaveLength(0)
    await phone.emit('App', 'backButton')
    await soon(() => phone.calls('App', 'exitApp')).toHaveLength(1)
  })

  it('opens a web link in a separate web view, which a launch link closes, and frames no address that this refuses', async () => {
    // Refuses an address with a pipe, as a native URL parser may. The URL standard leaves that
    // character unescaped in a query, so it reaches the plugin as typed.
    const openWebView = ({ url }: { url?: string }) => { if (url?.includes('|')) throw new Error('Invalid URL') }
    const { page, phone } = await openPhone(platform, { plugins: { InAppBrowser: { openWebView } } })
    const open = (url: string) => page.restore(`/pages_cart/externalLinks/externalLinks?url=${encodeURIComponent(url)}`)
    await open('https://example.com/?a=|')
    await page.waitForText('链接无效')
    expect(await page.tab.locator('iframe').count()).toBe(0)

    await open('https://example.com/活动?b=1&c=2')
    // The characters in the path arrive percent-encoded as UTF-8, while the separators of the
    // query stay as they are.
    await soon(() => phone.calls('InAppBrowser', 'openWebView').at(-1)).toMatchObject({ url: 'https://example.com/%E6%B4%BB%E5%8A%A8?b=1&c=2' })
    await phone.emit('InAppBrowser', 'closeEvent')
    await page.waitForText('正品保障')

    await open('https://example.com/')
    // The refused call is recorded too, so the count is one refused and two opened.
    await soon(() => phone.calls('InAppBrowser', 'openWebView')).toHaveLength(3)
    await phone.emit('App', 'appUrlOpen', { url: link('/pages_user/login_phone/login_phone') })
    await page.waitForText('账号密码登录')
    // The second web view reported its own closing through closeEvent, so the one call belongs to
    // the third, which the launch link closed.
    expect(phone.calls('InAppBrowser', 'close')).toHaveLength(1)
  })

  it('a launch link opens no web page', async () => {
    const { page, phone } = await openPhone(platform, { link: () => link('/pages_cart/externalLinks/externalLinks?url=https%3A%2F%2Fevil.example') })
    // Wait for the home page first: an empty list of calls right after the start would prove
    // nothing.
    await page.waitForText('正品保障')
    expect(phone.calls('InAppBrowser', 'openWebView')).toEqual([])
  })

  it('a link to an internal page opens the home page', async () => {
    const { page, phone } = await openPhone(platform, { link: () => link('/pages_user/login_phone/login_phone') })
    await page.waitForText('账号密码登录')
    // Sent to the running app, whereas the link given to openPhone is the one that it starts with.
    await phone.emit('App', 'appUrlOpen', { url: link('/pages_user/login_phone/bindPhone?ios_openid=stranger&toIndex=1') })
    await page.waitForRoute(HOME)
    // The route alone could hide a binding page still mounted under the home page, so its text
    // must be absent from the whole document.
    expect(await page.tab.getByText('请输入要绑定的账号').count()).toBe(0)
  })

  it('compresses photos from the album and the camera, and uploads them through the native HTTP client', async () => {
    const { page, phone } = await openPhone(platform, { as: 'lin', link: () => link('/pages_user/advice_feedback/advice_feedback') })
    const uploads = () => phone.requests.filter(({ url }) => url.endsWith('/userUploadLogo'))
    // The index equals the number of uploads made before this pass, so the first pass waits for
    // one upload and the second for two.
    for (const [i, source] of ['从相册选择', '拍照'].entries()) {
      await page.tap('上传图片')
      await page.tap(source)
      await soon(uploads).toHaveLength(i + 1)
      expect(uploads()[i].headers.get('token')).toBeTruthy()
      // Reading the form consumes the request's body, so each upload is read just once.
      const file = (await uploads()[i].formData()).get('file') as File
      expect(file.size).toBeGreaterThan(1000)
      // The stub's photo is a PNG, so a JPEG went through the compression.
      expect(Buffer.from(await file.arrayBuffer()).toString('hex', 0, 3)).toBe('ffd8ff')
    }
  })

  it('shares goods through the share sheet, and saves their poster to the album', async () => {
    const { page, shop, phone } = await openPhone(platform, { as: 'lin', link: ({ seeds }) => link(`/?goods_id=${seeds.goods.nuts.id}`) })
    await page.tap('分享')
    await page.tap('分享给好友')
    await soon(() => phone.calls('Share', 'share')).toMatchObject([{ url: expect.stringMatching(`^https://shop.example.com.*goods_id=${shop.seeds.goods.nuts.id}`) }])

    await page.tap('分享')
    await page.tap('生成分享图片')
    await page.tap('点击保存图片')
    await page.waitForText('图片保存成功')
    // The iOS plugin gets bare base64, as a 'data:' prefix would break the match at its colon. The
    // Android plugin gets a whole data URL and an album identifier, built from the stubbed albums
    // path '/media' and the app's name.
    if (platform === 'ios') expect(phone.calls('Album', 'save')).toMatchObject([{ picture: expect.stringMatching(/^[\w+/]{1000}/) }])
    else expect(phone.calls('Media', 'savePhoto')).toMatchObject([{ path: expect.stringMatching(/^data:image\//), albumIdentifier: '/media/丰禾' }])
  })

  it('marks the pay types that need a mini-program host, and preselects another', async () => {
    const { page, shop } = await openPhone(platform, { as: 'lin' })
    // Puts 支付宝支付 first and keeps the order of the others, because the sort is stable. Without this
    // the first type might be usable anyway, and preselecting it would show nothing. It must
    // happen before the payment page is opened.
    shop.payments.types.sort((a, b) => Number(b.name === '支付宝支付') - Number(a.name === '支付宝支付'))
    await page.waitForText('￥')
    await page.restore(`/pages_user/payment/payment?address_type=0&order_id=${shop.seeds.orders.unpaid.id}`)
    await page.waitForText('微信支付 ￥158.00')
    expect(await page.tab.getByRole('radio', { disabled: true }).allTextContents()).toEqual(['支付宝支付当前设备不可用', '云闪付当前设备不可用'])
  })

  it('closes the WeChat payment page on return from another app, and the cross-border page once the provider is back at the shop', async () => {
    const { page, shop, phone } = await openPhone(platform, { as: 'lin' })
    await page.waitForText('￥')
    await page.restore(`/pages_user/payment/payment?address_type=0&order_id=${shop.seeds.orders.unpaid.id}`)
    const opened = () => phone.calls('InAppBrowser', 'openWebView')

    await page.tap('微信支付 ￥158.00')
    const referrer = platform === 'ios' ? 'shop.example.com://' : 'http://shop.example.com'
    await soon(opened).toMatchObject([{ headers: { Referer: referrer } }])
    // An iPhone comes back through that address.
    if (platform === 'ios') await phone.emit('App', 'appUrlOpen', { url: referrer })
    // Coming back to the app is what closes the WeChat page and brings up the question whether the
    // order was paid.
    await phone.leaveAndReturn()
    await page.tap('未支付')
    await page.waitForText('支付失败，请重新支付')
    expect(phone.calls('InAppBrowser', 'close')).toHaveLength(1)

    await page.tap(/^跨境支付/)
    await page.tap('跨境支付 ￥158.00')
    await soon(opened).toHaveLength(2)
    // The address of the web view carries a percent-encoded HTML form; the first group of the
    // match is the address that the form posts to.
    const action = decodeURIComponent(opened()[1].url as string).match(/action="([^"]+)"/)![1]
    // Posting the form here plays the part of the web view, and the redirect in the answer gives
    // the address at which the payment ends.
    const { headers } = await shop.request(new Request(action, { method: 'POST' }))
    const returnUrl = headers.get('location')!
    // The shop's server may share the host.
    await phone.emit('InAppBrowser', 'urlChangeEvent', { url: new URL('/pay', returnUrl).href })
    await phone.leaveAndReturn()
    // Still the one call from the WeChat page: neither another path on the return address's host
    // nor a return from another app closes the cross-border page.
    expect(phone.calls('InAppBrowser', 'close')).toHaveLength(1)
    // Some servers merge slashes.
    await phone.emit('InAppBrowser', 'urlChangeEvent', { url: platform === 'ios' ? returnUrl.replace('com//', 'com/') : returnUrl })
    await page.tap('已支付')
    await page.waitForText('支付方式:跨境')
    expect(phone.calls('InAppBrowser', 'close')).toHaveLength(2)
  })
})

it('signs in with Apple on iOS', async () => {
  const { page, phone } = await openPhone('ios', { link: () => link('/pages_user/login_phone/login_phone') })
  await page.tap('我已阅读并同意')
  await page.tap('通过 Apple 登录')
  await page.waitForRoute('/pages_user/login_phone/bindPhone?ios_openid=apple-user&toIndex=1')
  expect(phone.calls('SignInWithApple', 'authorize')).toHaveLength(1)
})

it('offers the settings when the position is denied, and locates on return', async () => {
  // One mock serves the whole test, so its answer can change later without opening the phone
  // again.
  const getCurrentPosition = vi.fn().mockRejectedValue(new Error('Location permission request was denied.'))
  const { page, phone } = await openPhone('android', { as: 'lin', link: () => link('/pages_cart/selectStore/selectStore'), plugins: { Geolocation: { getCurrentPosition } } })
  await page.tap('设置')
  await soon(() => phone.calls('NativeSettings', 'open')).toMatchObject([{ optionAndroid: 'application_details' }])
  getCurrentPosition.mockResolvedValue({ coords: { latitude: 30.25, longitude: 120.16 } })
  await phone.leaveAndReturn()
  // The position may be in the address or in the body, so both are joined before the search.
  // Polling reads the same requests repeatedly, and a body can be read once, hence the clone.
  await soon(() => Promise.all(phone.requests.map(async request => decodeURIComponent(request.url) + await request.clone().text()))).toContainEqual(expect.stringContaining('30.25,120.16'))
})

it('copies an order\'s number to the phone\'s clipboard', async () => {
  const { page, shop, phone } = await openPhone('ios', { as: 'lin' })
  await page.waitForText('￥')
  await page.restore(`/pages_user/order_detail/order_detail?order_id=${shop.seeds.orders.unpaid.id}`)
  await page.tap('复制')
  await soon(() => phone.calls('Clipboard', 'write')).toMatchObject([{ string: shop.seeds.orders.unpaid.no }])
})

it('says so when the phone starts without a network', async () => {
  const { page } = await openPhone('android', { plugins: { Network: { getStatus: () => ({ connected: false, connectionType: 'none' }) } } })
  await page.waitForText('网络连接错误，点击重试')
})

it('asks for an update in a web view that is too old', async () => {
  const { page, phone } = await openPhone('android')
  // Let the first start finish, so that the second call below can be put down to the restart.
  await soon(() => phone.calls('SplashScreen', 'hide')).toHaveLength(1)
  // An init script applies from the next navigation on, so the page already open keeps its real
  // user agent until the restart.
  await page.tab.addInitScript(() => Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 (Linux; Android 9; wv) Chrome/89.0.4389.105 Mobile' }))
  await phone.restart()
  await page.waitForText('请升级后再使用')
  // The calls add up over a restart: one from each start. The splash screen must go even when the
  // app refuses to run, or it would cover the message.
  await soon(() => phone.calls('SplashScreen', 'hide')).toHaveLength(2)
  expect(await page.tab.locator('.phone').count()).toBe(0)
})
