/*
 * Tests how the app's clients send requests and turn whatever comes back into a `Reply`. Requests
 * run against the demo shop, with faults queued for single replies, or against a replaced `fetch`
 * where the raw HTTP answer matters. The first half covers headers, uploads, failures and the
 * options of an endpoint. The second covers the codes that end a session, where tests wait 800 ms
 * because `call` delays the change of page by that long.
 */
import { Capacitor } from '@capacitor/core'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { switchTab } from '@/kit/stack'
import { openApp, page } from '@/testing/open-app'
import { call, download, mapi, upload } from './api'
import { mutation, query } from './endpoint'
import type { Id } from './schema'
import { amount, list, required, text } from './schema'
import { login as signIn, store } from './store'

type App = Awaited<ReturnType<typeof openApp>>
/**
 * Faults are set up for `api/list`, so a path has to match whatever slashes it begins with.
 */
const words = query<{ word: string, none?: string }>('GET //api/list').returns(list(text))
const save = mutation<{ word: string }>('POST api/save').returns(text)

/** Opens the app with two test endpoints that record their request headers. */
async function open(options?: Parameters<typeof openApp>[1]) {
  const app = await openApp('/pages_user/login_phone/service', options)
  const seen: Record<string, string | undefined>[] = []
  const note = (headers: Headers) => void seen.push(Object.fromEntries([...headers].map(([name, value]) => [name.toLowerCase(), value])))
  // Both handlers return the word they received, so a reply also shows that the parameter survived
  // its encoding.
  app.shop.override(words, ({ word }, { headers }) => { note(headers); return [word] })
  app.shop.override(save, ({ word }, { headers }) => { note(headers); return word })
  return { ...app, seen }
}

describe('a request', () => {
  it('sends the session headers and encodes its parameters', async () => {
    const { seen, storage } = await open({ as: 'lin' })
    // Unencoded, the `&`, `=` and `%` in this word would split or corrupt the query string.
    expect(await call(words, { word: 'a&b=100% 香', none: undefined })).toMatchObject({ ok: true, data: ['a&b=100% 香'] })
    expect(await mapi(save, { word: '香' })).toMatchObject({ ok: true, data: '香' })
    const token = storage.get('token')
    expect(seen[0]).toMatchObject({ token, 'platform': 'app', 'version': '3.5.8', 'app-package-name': 'com.qiyun.shop' })
    expect(seen[1]).toMatchObject({ token, 'x-micro-page': '1' })
    // `mapi` sends its own short set of headers, without the app's version.
    expect(seen[1].version).toBeUndefined()
  })

  it('sends the token to the shop\'s host only', async () => {
    await open({ as: 'lin' })
    const sent: (string | null)[] = []
    // Records two entries per request: the address, then the token or null.
    globalThis.fetch = async (url, init) => { sent.push(String(url), new Headers(init?.headers).get('token')); return Response.json({ code: 200, data: '/x.jpg' }) }
    await call(query('GET https://elsewhere.example/api/list'))
    await upload('https://elsewhere.example/upload', new File(['x'], 'x.jpg'))
    await upload('api/tool/uploadImg', new File(['x'], 'x.jpg'))
    // The upload to the other host is given a token, which is removed before sending because the
    // address is not the shop's. The last one goes to the shop but is open to anybody, so it never
    // gets a token.
    expect(sent).toEqual(['https://elsewhere.example/api/list', null, 'https://elsewhere.example/upload', null, expect.stringContaining('/demo/api/tool/uploadImg'), null])
  })

  it('uploads no file that could end a phone\'s app', async () => {
    await open({ as: 'lin' })
    // Overrides only the reported size, so no file of 30 MB has to be created.
    const file = (megabytes: number) => Object.defineProperty(new File(['x'], 'x.mp4'), 'size', { value: megabytes * 1024 * 1024 })
    expect(await upload('/api/uploadMediaField', file(31))).toMatchObject({ ok: true })
    // From here on the app passes for a phone's. The limit is inclusive: 30 MB still goes through,
    // 31 MB is rejected, although it passed above.
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
    expect(await upload('/api/uploadMediaField', file(30))).toMatchObject({ ok: true })
    expect(await upload('/api/uploadMediaField', file(31))).toMatchObject({ ok: false, msg: '上传失败，请尝试压缩文件大小重新上传' })
    vi.restoreAllMocks()
  })

  // An answer that can't be read counts as a lost connection, since it doesn't show what the shop
  // decided.
  it.each([
    ['a lost connection', { lost: true }, 'offline', ''],
    ['an answer that is none', { invalidJson: true }, 'offline', ''],
    ['a refusal', { reply: { code: 500, msg: '库存不足' } }, 'refused', '库存不足'],
  ] as const)('survives %s', async (_, fault, reason, msg) => {
    const { shop } = await open()
    shop.fail('api/list', fault)
    expect(await call(words, { word: 'a' })).toMatchObject({ ok: false, reason, msg })
    // `call` shows no toast for a refusal; its text is left to the caller in `msg`.
    expect(page.toast()).toBe(reason === 'offline' ? '网络连接失败！' : undefined)
    // The same fault on a POST gives the general error instead of the network one.
    shop.fail('api/save', { lost: true })
    await call(save, { word: 'a' })
    expect(page.toast()).toBe('系统错误,请稍后重试')
  })
})

// The HTTP status alone doesn't decide. A 500 that carries the shop's own code and text is a
// refusal, while a gateway's error and even a 200 with an empty record count as offline.
it.each([
  [504, { message: 'Endpoint request timed out' }, 'offline'],
  [502, { code: 502, msg: 'Bad Gateway' }, 'offline'],
  [503, { error: 'Service Unavailable' }, 'offline'],
  [200, {}, 'offline'],
  [500, { code: 0, msg: '余额不足' }, 'refused'],
])('takes status %i with %o as %s', async (status, body, reason) => {
  await open()
  globalThis.fetch = async () => Response.json(body, { status })
  expect(await call(save, { word: 'a' })).toMatchObject({ ok: false, reason })
})

// Both content types mislead: the photo comes as HTML and the refusal as a JPEG. The first
// characters decide, here the opening brace.
it.each([['\xFF\xD8 a photo', 'text/html', true], ['{"code":400}', 'image/jpeg', false]])('a download of %s as %s is a file: %s', async (body, type, isFile) => {
  await open()
  globalThis.fetch = async () => new Response(body, { headers: { 'Content-Type': type } })
  expect(Boolean(await download(query<{ url: string }>('GET api/file'), { url: 'a' }))).toBe(isFile)
})

describe('an endpoint', () => {
  const Bill = { money: required(amount) }

  it('fails as a query without a required field, but never as a mutation', async () => {
    const { shop } = await open()
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
    const reply = { code: 200, msg: '操作成功', data: { money: null } }
    // Queues the same reply twice, once for the query and once for the mutation.
    shop.fail('api/bill', { reply }, { reply })
    // The methods are crossed, a query by POST and a mutation by GET, which shows that strictness
    // follows the kind of endpoint and not its method.
    expect(await call(query('POST api/bill').returns(Bill))).toMatchObject({ ok: false, msg: '系统错误,请稍后重试' })
    expect(warn).toHaveBeenCalledWith('The reply of api/bill lacks money')
    // The change has already been made by the time the reply is read, so a missing field must not
    // make it look failed. The data is undefined instead.
    expect(await call(mutation('GET api/bill').returns(Bill))).toEqual({ ok: true, data: undefined, msg: '操作成功' })
    warn.mockRestore()
  })

  // `refusalText` names the field to prefer. When the reply lacks it, as in the last case, the
  // other text is shown.
  it.each([
    [undefined, { msg: 'msg', error: 'error' }, 'msg'],
    ['error', { msg: 'msg', error: 'error' }, 'error'],
    ['error', { msg: 'msg' }, 'msg'],
  ] as const)('with refusal text %s shows of %o: %s', async (refusalText, reply, shown) => {
    const { shop } = await open()
    shop.fail('api/refuse', { reply })
    expect((await call(mutation('POST api/refuse', { refusalText }))).msg).toBe(shown)
  })

  // Data sent with a refusal counts only if it is readable. A record without `money` lacks a
  // required field, and an empty list has no entries, so both stay refusals.
  it.each([
    [{ money: 5 }, { ok: true, data: { money: 5 } }],
    [{ reason: 'closed' }, { ok: false, msg: '系统繁忙' }],
    [[], { ok: false, msg: '系统繁忙' }],
  ])('that ignores the code takes %o of a refusal as %o', async (data, expected) => {
    const { shop } = await open()
    shop.fail('api/bill', { reply: { code: 400, msg: '系统繁忙', data } })
    expect(await call(query('GET api/bill', { ignoreCode: true }).returns(Bill))).toMatchObject(expected)
  })

  it('takes only digits into its path', async () => {
    const { shop } = await open()
    const player = query<{ id: Id }>('GET /api/player/:id').returns(text)
    shop.on(player, ({ id }) => `player ${id}`)
    expect(await call(player, { id: 12 })).toMatchObject({ data: 'player 12' })
    // Set up after the valid call, so it counts only what the rejected one sends.
    const fetch = vi.spyOn(globalThis, 'fetch')
    // This id would turn the path into that of another endpoint, which would then receive the
    // session token. It is rejected before anything is sent.
    expect(await call(player, { id: '../user_logout' })).toMatchObject({ ok: false })
    expect(fetch).not.toHaveBeenCalled()
  })
})

describe('a session code', () => {
  let app: App
  beforeEach(async () => { app = await open({ as: 'lin' }) })
  // Queues one reply with the given code. The cast lets a test send it as text, as the shop may do
  // with `'105'`.
  const reply = (code: unknown) => app.shop.fail('api/list', { reply: { code: code as number } })

  it('105 asks to sign in, then signs out and opens the user tab', async () => {
    reply('105')
    expect(await call(words, { word: '' })).toMatchObject({ ok: false, reason: 'session', msg: '' })
    // The shopper is still signed in while the toast shows; signing out waits until the page
    // changes.
    expect([page.toast(), store.hasLogin]).toEqual(['请登录', true])
    await page.wait(800)
    expect([page.path(), store.hasLogin, app.storage.get('token')]).toEqual(['/pages/user/user', false, undefined])
  })

  it('102 signs out at once, then relaunches at the user tab', async () => {
    reply(102)
    await call(words, { word: '' })
    // Unlike 105, this code ends the session before the delay, and only the change of page waits.
    expect([page.toast(), store.hasLogin]).toEqual(['缓存失效,请重新登录并执行操作', false])
    await page.wait(800)
    expect(page.path()).toBe('/pages/user/user')
  })

  it.each([102, 105])('%i in reply to an earlier session leaves the new one alone', async (code) => {
    let answer = () => {}
    // The reply is held until `answer` is called, so that a new sign-in falls between the request
    // and its reply.
    app.shop.fail('api/list', { after: new Promise<void>((resolve) => { answer = resolve }), reply: { code } })
    const late = call(words, { word: '' })
    signIn({ ...app.shop.shoppers.signIn(app.shop.people.lin) })
    answer()
    expect(await late).toMatchObject({ reason: 'session' })
    // Outlasts the delay after which a sign-out or a change of page would have happened.
    await page.wait(800)
    expect([page.path(), store.hasLogin]).toEqual(['/pages_user/login_phone/service', true])
  })

  it.each([
    [105, '请登录', '/pages/user/user'],
    [102, '缓存失效,请重新登录并执行操作', '/pages/index/index'],
  ])('%i to a guest says "%s", then leads to %s', async (code, text, path) => {
    app = await open()
    // Starts away from the user tab, so that staying, as after 102, differs from being led there,
    // as after 105.
    switchTab('/pages/index/index')
    reply(code)
    await call(words, { word: '' })
    expect(page.toast()).toBe(text)
    await page.wait(800)
    expect(page.path()).toBe(path)
  })

  // Reaching the user tab must not discard a registration page, even when an agreement lies on top
  // of it. Going back from the agreement has to find the typed number, although the shopper is
  // signed out.
  it.each([[105, undefined], [105, 'lin'], [102, 'lin']] as const)('%i to %s keeps what is typed in a registration, also beneath an agreement', async (code, as) => {
    app = await openApp('/pages_user/register/register', { as })
    await page.fill('请输入手机号', '13900001111')
    await page.tap('《栖云隐私协议》')
    reply(code)
    await call(words, { word: '' })
    await page.wait(800)
    await page.back()
    expect([page.path(), page.value('请输入手机号'), store.hasLogin]).toEqual(['/pages_user/register/register', '13900001111', false])
  })

  it('106 opens the closed-shop page once for several requests, until a reload finds the shop open', async () => {
    reply(106)
    // One reply for each of the two requests. Both start a timer, but the second finds the
    // closed-shop page already on top and doesn't open it again.
    reply(106)
    await Promise.all([call(words, { word: '' }), call(words, { word: '' })])
    expect([page.toast(), store.isopen]).toEqual(['店铺营业状态已关闭', false])
    await page.wait(800)
    expect([page.path(), page.text()]).toEqual(['/pages_cart/white/white', ''])
    // The faults are used up, so the reloaded app finds the shop open and leaves the page for the
    // home tab.
    await openApp('/pages_cart/white/white')
    expect(page.path()).toBe('/pages/index/index')
  })

  it('is not handled for micro pages', async () => {
    reply(105)
    // The same code that makes `call` sign out comes back from `mapi` as an ordinary refusal, with
    // the code for the caller to handle.
    expect(await mapi(words, { word: '' })).toMatchObject({ reason: 'refused', code: 105 })
    await page.wait(800)
    expect(store.hasLogin).toBe(true)
  })
})
