import { redirectTo, reLaunch, switchTab, topPage } from '@/kit/page'
import { host } from '@/kit/services/host'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { API_VERSION, config, NETWORK_TIMEOUT } from './config'
import { packageName } from './edition'
import type { ApiResponse, Endpoint } from './endpoint'
import { SESSION_EXPIRED, SHOP_CLOSED, SIGNED_OUT } from './endpoint'
import { logout, store } from './store'

/** `msg` says why there is no data; it is empty where the shopper has been told already, so it can always go into a toast. */
export type Reply<Data>
  = | { ok: true, data: Data, msg: string }
    | { ok: false, reason: 'refused', msg: string, code: number, data?: unknown }
    | { ok: false, reason: 'session' | 'offline', msg: '', code?: number, data?: undefined }

export type Call = <Data, Params>(endpoint: Endpoint<Data, Params>, ...params: Params extends void ? [] : [Params]) => Promise<Reply<Data>>

/** Asks the shop. Never throws; session codes and a lost connection are dealt with here, for all pages. */
export const call: Call = async (endpoint, ...[params]) => {
  const token = storage.get<string>('homeAuthKey') ?? ''
  const body = await send(endpoint, params, { token, version: API_VERSION })
  if (!body) {
    toast(endpoint.method === 'GET' ? '网络连接失败！' : '系统错误,请稍后重试', { kind: 'error' })
    return { ok: false, reason: 'offline', msg: '' }
  }
  if (endSession(Number(body.code), token)) return { ok: false, reason: 'session', msg: '', code: Number(body.code) }
  return answer(body)
}

/** The decorated micro pages ask this way: every code is theirs, and nothing is said when the connection is gone. */
export const mapi: Call = async (endpoint, ...[params]) => {
  const body = await send(endpoint, params, { 'token': storage.get<string>('token') ?? '', 'X-Micro-Page': '1' })
  return body ? answer(body) : { ok: false, reason: 'offline', msg: '' }
}

/** Stores pictures for anybody, so it is told nothing of who sends them. */
const OPEN_UPLOAD = 'api/tool/uploadImg'

/** Sends one file; the answer is its address. */
export async function upload(path: string, file: Blob, headers: Record<string, string> = path === OPEN_UPLOAD ? {} : uploadHeaders()): Promise<Reply<string>> {
  const form = new FormData()
  form.append('file', file, file instanceof File ? file.name : 'picture.jpg')
  const body = await exchange<string>(address(path), { method: 'POST', body: form, headers })
  return body ? answer(body) : { ok: false, reason: 'refused', code: 0, msg: '上传失败，请重试' }
}

/** What uploads tell of their sender. */
export const uploadHeaders = () => ({
  token: storage.get<string>('token') ?? '',
  appid: storage.get<string>('appid') ?? '',
  platform: 'wx',
})

const answer = <Data>(body: ApiResponse<Data>): Reply<Data> => Number(body.code) === 200
  ? { ok: true, data: body.data, msg: body.msg }
  : { ok: false, reason: 'refused', msg: body.msg || body.error || '系统错误,请稍后重试', code: Number(body.code), data: body.data }

/** A path of the shop's, unless it is a complete address itself. */
const address = (path: string) => /^https?:\/\//i.test(path) ? path : config.apiHost + path.replace(/^\/+/, '')

function send<Data, Params>({ method, path }: Endpoint<Data, Params>, params: unknown, headers: Record<string, string>) {
  const url = new URL(address(path))
  const init: RequestInit = { method, headers: { 'app-package-name': packageName(), 'platform': 'app', ...headers } }
  if (method === 'GET') {
    for (const [key, value] of Object.entries(params ?? {})) {
      if (value !== undefined && value !== null) url.searchParams.append(key, String(value))
    }
  }
  else {
    Object.assign(init.headers!, { 'Content-Type': 'application/json' })
    init.body = JSON.stringify(params ?? {})
  }
  return exchange<Data>(url.href, init)
}

/** The HTTP status says nothing here: the body does. Nothing comes back when there was no body to read. */
async function exchange<Data>(url: string, init: RequestInit): Promise<ApiResponse<Data> | undefined> {
  const headers = new Headers(init.headers)
  // The session is for the shop alone.
  if (!url.startsWith(config.apiHost)) headers.delete('token')
  try {
    const response = await fetch(url, { ...init, headers, signal: AbortSignal.timeout(NETWORK_TIMEOUT) })
    const body = await response.json() as ApiResponse<Data> | null
    return body && typeof body === 'object' ? body : undefined
  }
  catch { return undefined }
}

const CLOSED = '/pages_cart/white/white'

/** A code that ends the session or the visit. The shopper has time to read why before the page changes. */
function endSession(code: number, token: string): boolean {
  // An answer to an earlier session must not end the one that runs now.
  const isCurrent = () => (storage.get<string>('homeAuthKey') ?? '') === token
  if (code === SIGNED_OUT) {
    if (isCurrent()) {
      toast('请登录')
      setTimeout(() => {
        if (!isCurrent()) return
        logout()
        switchTab('/pages/user/user')
      }, 800)
    }
  }
  else if (code === SHOP_CLOSED) {
    toast('店铺营业状态已关闭')
    store.isopen = false
    setTimeout(() => { if (topPage().path !== CLOSED) redirectTo(CLOSED) }, 800)
  }
  else if (code === SESSION_EXPIRED) {
    if (isCurrent()) {
      logout()
      toast('缓存失效,请重新登录并执行操作')
      setTimeout(() => {
        storage.set('appid', host.appId())
        reLaunch('/pages/user/user')
      }, 800)
    }
  }
  else { return false }
  return true
}
