import { beforeEach, describe, expect, it } from 'vitest'
import { openApp, page } from '@/testing/open-app'
import { call, mapi, upload } from './api'
import { get, post } from './endpoint'
import { login as signIn, store } from './store'

type App = Awaited<ReturnType<typeof openApp>>
const list = get<string[], { word: string, none?: string }>('//api/list')
const save = post<string, { word: string }>('api/save')

/** Endpoints of its own, with what each request carried. */
async function open(options?: Parameters<typeof openApp>[1]) {
  const app = await openApp('/pages_user/login_phone/service', options)
  const seen: Record<string, string | undefined>[] = []
  const note = (headers: Headers) => void seen.push(Object.fromEntries([...headers].map(([name, value]) => [name.toLowerCase(), value])))
  app.shop.override(list, ({ word }, { headers }) => { note(headers); return [word] })
  app.shop.override(save, ({ word }, { headers }) => { note(headers); return word })
  return { ...app, seen }
}

describe('a request', () => {
  it('says who asks, and carries its values unharmed', async () => {
    const { seen, storage } = await open({ as: 'lin' })
    expect(await call(list, { word: 'a&b=100% 香', none: undefined })).toMatchObject({ ok: true, data: ['a&b=100% 香'] })
    expect(await mapi(save, { word: '香' })).toMatchObject({ ok: true, data: '香' })
    const token = storage.get('token')
    expect(seen[0]).toMatchObject({ token, 'platform': 'app', 'version': '3.5.8', 'app-package-name': 'com.qiyun.shop' })
    expect(seen[1]).toMatchObject({ token, 'x-micro-page': '1' })
    expect(seen[1].version).toBeUndefined()
  })

  it('tells the session to the shop only', async () => {
    await open({ as: 'lin' })
    const sent: (string | null)[] = []
    const answer = globalThis.fetch
    globalThis.fetch = async (url, init) => { sent.push(String(url), new Headers(init?.headers).get('token')); return answer(url, init) }
    await call(get('https://elsewhere.example/api/list'))
    await upload('https://elsewhere.example/upload', new File(['x'], 'x.jpg'))
    await upload('api/tool/uploadImg', new File(['x'], 'x.jpg'))
    expect(sent).toEqual(['https://elsewhere.example/api/list', null, 'https://elsewhere.example/upload', null, expect.stringContaining('/demo/api/tool/uploadImg'), null])
  })

  it.each([
    ['a lost connection', { lost: true }, 'offline', ''],
    ['an answer that is none', { invalidJson: true }, 'offline', ''],
    ['a refusal', { reply: { code: 500, msg: '库存不足' } }, 'refused', '库存不足'],
  ] as const)('survives %s', async (_, fault, reason, msg) => {
    const { shop } = await open()
    shop.fail('api/list', fault)
    expect(await call(list, { word: 'a' })).toMatchObject({ ok: false, reason, msg })
    expect(page.toast()).toBe(reason === 'offline' ? '网络连接失败！' : undefined)
    shop.fail('api/save', { lost: true })
    await call(save, { word: 'a' })
    expect(page.toast()).toBe('系统错误,请稍后重试')
  })
})

describe('a session code', () => {
  let app: App
  beforeEach(async () => { app = await open({ as: 'lin' }) })
  const reply = (code: unknown) => app.shop.fail('api/list', { reply: { code: code as number } })

  it('105 asks to sign in, then signs out and opens the user tab', async () => {
    reply('105')
    expect(await call(list, { word: '' })).toMatchObject({ ok: false, reason: 'session', msg: '' })
    expect([page.toast(), store.hasLogin]).toEqual(['请登录', true])
    await page.wait(800)
    expect([page.path(), store.hasLogin, app.storage.get('token')]).toEqual(['/pages/user/user', false, undefined])
  })

  it('102 signs out at once, then starts again at the user tab', async () => {
    reply(102)
    await call(list, { word: '' })
    expect([page.toast(), store.hasLogin]).toEqual(['缓存失效,请重新登录并执行操作', false])
    await page.wait(800)
    expect(page.path()).toBe('/pages/user/user')
  })

  it.each([102, 105])('%i to an earlier session leaves the new one alone', async (code) => {
    let answer = () => {}
    app.shop.fail('api/list', { after: new Promise<void>((resolve) => { answer = resolve }), reply: { code } })
    const late = call(list, { word: '' })
    signIn({ ...app.shop.shoppers.signIn(app.shop.people.lin) })
    answer()
    expect(await late).toMatchObject({ reason: 'session' })
    await page.wait(800)
    expect([page.path(), store.hasLogin]).toEqual(['/pages_user/login_phone/service', true])
  })

  it('106 closes the shop, once for all that asked', async () => {
    reply(106)
    reply(106)
    await Promise.all([call(list, { word: '' }), call(list, { word: '' })])
    expect([page.toast(), store.isopen]).toEqual(['店铺营业状态已关闭', false])
    await page.wait(800)
    expect([page.path(), page.text()]).toEqual(['/pages_cart/white/white', ''])
  })

  it('is left to micro pages themselves', async () => {
    reply(105)
    expect(await mapi(list, { word: '' })).toMatchObject({ reason: 'refused', code: 105 })
    await page.wait(800)
    expect(store.hasLogin).toBe(true)
  })
})
