/*
 * Sends launches through `onAppShow` and checks what the shell makes of them: the requests the
 * shop receives, the shared `store`, and the page that ends up on top. A link names its sharer in
 * several spellings, plainly or packed into `scene`, and the launch and the privacy page both have
 * to read them. `host` stands for the surrounding app, so tests replace its login code and consent
 * callback.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { openApp, page } from '@/testing/open-app'
import { parseQuery } from '@/kit/route'
import { success, unavailable } from '@/kit/services/result'
import { host } from '@/kit/services/host'
import { onAnnounced } from './events'
import { consentQuery, onAppShow } from './lifecycle'
import { followSession } from './loads'
import { logout, store } from './store'

const HOME = '/pages/index/index'
// `host` is shared by the tests, so a login code must not outlast its test: the promotion test
// begins by expecting none.
afterEach(() => { host.loginCode = async () => unavailable })

async function show(query: Record<string, string>, options?: Parameters<typeof openApp>[1]) {
  const app = await openApp('/pages_user/login_phone/service', options)
  // Emptied in place, so that `show` returns the requests of the launch without those of opening
  // the app.
  app.shop.received.length = 0
  onAppShow({ path: HOME, query })
  await page.settle()
  return app.shop.received.map(({ path, params }) => [path, params] as const)
}

describe('the sharer of a launch link', () => {
  // The columns are the query, the stored `pid` and `sid`, and the `user_pid` that is sent.
  // `inviter_id=7` wins over `u=9`. For `0` and `abc` the store keeps an empty `pid`, while the
  // request still carries them. `scene=%25` decodes to a lone percent sign, which is no valid
  // escape and must not stop the launch.
  it.each([
    ['u_id=7&s_id=2', '7', '2', '7'],
    ['inviter_id=7&sid=2&u=9', '7', '2', '7'],
    ['u=7&s=2&t=1', '7', '2', '7'],
    ['scene=shop_id%3D12%26user_pid%3D34', '34', '12', '34'],
    ['scene=relay_id%3D5%26s%3D12%26u%3D34', '34', '12', '34'],
    ['scene=u%3D34%26s%3D12%26t%3D1', '34', '12', '34'],
    ['scene=g%3D1%26s%3D12%26u%3D34%26in%3D3', '', '', ''],
    ['u_id=0', '', '', '0'],
    ['u=abc', '', '', 'abc'],
    ['scene=%25', '', '', ''],
    ['', '', '', ''],
  ])('%s', async (query, pid, sid, user_pid) => {
    host.loginCode = async () => success('code')
    const requests = await show(parseQuery(query) as Record<string, string>)
    expect(store.scene).toEqual({ pid, sid })
    expect(requests).toContainEqual(['/api/ShopInfo/info', { user_pid }])
    expect(requests.filter(([path]) => path === '/api/createTourist')).toEqual(pid ? [['/api/createTourist', { user_id: pid, code: 'code' }]] : [])
    // The tab bar and theme load whatever the link contains.
    expect(requests).toContainEqual(['/api/v2/showFooterSetting', {}])
  })

  // Some packed names change: `g=8` becomes `goods_id`, but `g=1` beside `in=3` is dropped.
  it.each([
    ['scene=relay_id%3D5%26s%3D12%26u%3D34', { id: '5', u_id: '34', s_id: '12', isShare: '1' }],
    ['scene=isPuzzies%3D1%26s%3D12%26u%3D34', { isPuzzies: '1', u_id: '34', s_id: '12', isShare: '1' }],
    ['scene=u%3D34%26s%3D12%26t%3D1', { u: '34', s: '12', t: '1' }],
    ['scene=g%3D8%26s%3D12%26u%3D34', { goods_id: '8', u_id: '34', s_id: '12' }],
    ['scene=g%3D1%26s%3D12%26u%3D34%26in%3D3', { u: '34', s: '12', in: '3' }],
    ['scene=shop_id%3D12%26user_pid%3D34', {}],
    ['goods_id=8&title=A%26B', { goods_id: '8', title: 'A&B' }],
  ])('is still known after the privacy page: %s', (query, expected) => {
    // Comparing entries as lists makes the order of the keys count too.
    expect(Object.entries(consentQuery(parseQuery(query)))).toEqual(Object.entries(expected))
  })
})

it('registers a promotion visitor only with a login code from the host', async () => {
  expect(await show({ tx_cps_id: '9' })).not.toContainEqual(expect.arrayContaining(['/api/createCpsTourist']))
  host.loginCode = async () => success('code')
  expect(await show({ tx_cps_id: '9' })).toContainEqual(['/api/createCpsTourist', { tx_cps_id: '9', code: 'code' }])
})

it('reloads the user-centre record on sign-out, and survives empty replies', async () => {
  const empty = { reply: { code: 200, data: null } }
  await show({}, { as: 'lin', shop: shop => ['api/ShopInfo/info', 'api/v2/showFooterSetting', 'api/v2/showThemeColor', 'api/shopInfo/service'].forEach(path => shop.fail(path, empty)) })
  expect(store.userCenter.baseInfo.user_money).not.toBe('')
  // From here on the sign-out makes the record load again. `stop` ends that, so it doesn't run on
  // into later tests.
  const stop = followSession()
  logout()
  await page.settle()
  expect(store.userCenter.baseInfo.user_money).toBe('')
  stop()
})

describe('the tab bar', () => {
  it.each(['showThemeColor', 'showFooterSetting'])('takes the merchant\'s colour, with %s answering last', async (last) => {
    const { shop } = await openApp('/pages_user/login_phone/service')
    const replies = { showThemeColor: { theme_color: '3' }, showFooterSetting: { footer_setting: {}, footer_navigation: [] } }
    for (const [name, data] of Object.entries(replies)) {
      // The reply named by `last` is held for 100 ms while the other goes out at once, so the two
      // rows cover both orders.
      const after = new Promise<void>(resolve => name === last ? setTimeout(resolve, 100) : resolve())
      shop.fail(`api/v2/${name}`, { after, reply: { code: 200, data } })
    }
    onAppShow({ path: HOME, query: {} })
    await page.wait(100)
    // An empty navigation gives way to four default entries. The empty `footer_setting` brings no
    // colour, so the expected one has to come from theme '3', whichever reply is later.
    expect(store.tabbar.footer_navigation.map(entry => entry.navigation_name)).toEqual(['首页', '分类', '购物车', '我的'])
    expect(store.tabbar.footer_setting.select_color).toBe('#fd72a2')
    expect([store.indexCurrent, store.classifyCurrent, store.cartCurrent, store.userCurrent]).toEqual([53, 54, 55, 56])
  })
})

it('the network-error page reloads the shell\'s data and goes back without waiting', async () => {
  const { shop } = await openApp('/pages/netError/netError')
  const heard = vi.fn()
  onAnnounced('refreshData', heard)
  shop.received.length = 0
  await page.tap('网络连接错误，点击重试')
  expect(heard).toHaveBeenCalledOnce()
  expect(shop.received.map(({ path }) => path)).toEqual(expect.arrayContaining(['/api/ShopInfo/info', '/api/v2/showFooterSetting', '/api/v2/showThemeColor']))
  expect(page.path()).toBe(HOME)
})

it('the privacy page passes the launch query on, and reports the decision to the host', async () => {
  const decided = vi.fn()
  // Hands `decided` over as soon as the page starts listening, so the mock has to be in place
  // before the page opens.
  vi.spyOn(host, 'onConsentAsked').mockImplementation(listen => void listen(decided))
  await openApp('/pages/privacyPage/privacyPage?nothing=1&title=A%26B')
  await page.tap('不同意,退出')
  expect(decided).toHaveBeenLastCalledWith({ event: 'disagree' })
  await page.tap('同意并继续')
  expect(decided).toHaveBeenLastCalledWith({ event: 'agree', buttonId: 'agree-btn' })
  // The title's `&` has to be encoded again on the way home, or the query would be split there and
  // the title cut to `A`.
  expect([page.path(), page.query()]).toEqual([HOME, { nothing: '1', title: 'A&B' }])
})
