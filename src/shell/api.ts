import { ref } from 'vue'
import { appNavigation } from '@/kit/navigation'
import { isPhone } from '@/kit/platform'
import { host } from '@/kit/services/host'
import { topPage } from '@/kit/stack'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { followChange } from './changes'
import { config, NETWORK_TIMEOUT } from './config'
import { packageName } from './edition'
import type { Endpoint } from './endpoint'
import { SESSION_EXPIRED, SHOP_CLOSED, SIGNED_OUT } from './endpoint'
import { readBody, sessionHeaders, takeEarlyReply, toHttpRequest, urlOf } from './http'
import type { Infer } from './schema'
import { anything, isRecord, number, parse, required, text, tryParse } from './schema'
import { untilSessionEnds } from './session'
import { logout, store } from './store'
import { showUserTab } from './user-tab'

/** `msg` says why there is no data. It is empty where the client has shown a toast itself, so it can always go into one. */
export type Reply<Data>
  = | { ok: true, data: Data, msg: string }
    /** `code` is 0 where the client rejected the request or its reply. */
    | { ok: false, reason: 'refused', msg: string, code: number, data?: unknown }
    /** 'session' without a `code`: somebody signed in or out before the reply came, so the request may have taken effect. */
    | { ok: false, reason: 'session' | 'offline', msg: '', code?: number, data?: undefined }

/** A guest has signed in before the reply came. A page that is still open asks again, as the shopper. */
export const isEndedBySignIn = (reply: Reply<unknown>) => !reply.ok && reply.reason === 'session' && !reply.code && store.hasLogin

export type Call = <Data, Params>(endpoint: Endpoint<Data, Params>, ...params: Params extends void ? [] : [Params]) => Promise<Reply<Data>>

const Body = { code: number, msg: text, error: text, data: anything }
type Body = Infer<typeof Body>

export const SYSTEM_ERROR = '系统错误,请稍后重试'
const ENDED = { ok: false, reason: 'session', msg: '' } as const
const rejected = (msg: string) => ({ ok: false, reason: 'refused', code: 0, msg }) as const

let isQuiet = false
/** What `run` requests at once shows no toast when the connection is lost: nobody asked for it. */
export function quietly<Result>(run: () => Result): Result {
  isQuiet = true
  try { return run() }
  finally { isQuiet = false }
}

/** Sends a request and parses its reply. Never throws; session codes and a lost connection are handled here for all pages. */
export const call: Call = async (endpoint, ...[params]) => {
  const request = fillPath(endpoint.path, params)
  if (!request) return rejected('参数错误')
  const token = storage.get('homeAuthKey') ?? ''
  const quiet = isQuiet || endpoint.quiet
  const sent = send(endpoint, request, sessionHeaders(token))
  const body = await (endpoint.signsIn ? sent : untilSessionEnds(sent))
  if (body === 'ended') return ENDED
  if (!body) {
    if (!quiet) toast(endpoint.method === 'GET' ? '网络连接失败！' : SYSTEM_ERROR, { kind: 'error' })
    return { ok: false, reason: 'offline', msg: '' }
  }
  if (handleSessionCode(body.code, token)) return { ok: false, reason: 'session', msg: '', code: body.code }
  return toReply(endpoint, body)
}

/** The client of the decorated micro pages: it leaves session codes to the caller and shows no toast when the connection is lost. */
export const mapi: Call = async (endpoint, ...[params]) => {
  const request = fillPath(endpoint.path, params)
  if (!request) return rejected('参数错误')
  const body = await untilSessionEnds(send(endpoint, request, { 'token': storage.get('token') ?? '', 'X-Micro-Page': '1' }))
  if (body === 'ended') return ENDED
  return body ? toReply(endpoint, body) : { ok: false, reason: 'offline', msg: '' }
}

/** Open to anybody, so it gets no session headers. */
const OPEN_UPLOAD = 'api/tool/uploadImg'

/** In a phone's app a file is sent as one long text, and the text of a larger one can end the app. */
const PHONE_UPLOAD_LIMIT = 30 * 1024 * 1024
export const UPLOAD_TOO_LARGE = '上传失败，请尝试压缩文件大小重新上传'

/** Uploads one file; the reply's data is its URL. */
export async function upload(path: string, file: Blob, headers: Record<string, string> = path === OPEN_UPLOAD ? {} : uploadHeaders()): Promise<Reply<string>> {
  if (isPhone() && file.size > PHONE_UPLOAD_LIMIT) return rejected(UPLOAD_TOO_LARGE)
  const form = new FormData()
  form.append('file', file, file instanceof File ? file.name : 'picture.jpg')
  const body = await untilSessionEnds(fetchBody(urlOf(path), { method: 'POST', body: form, headers }))
  if (body === 'ended') return ENDED
  return body ? toReply({ method: 'POST', path, reply: required(text) }, body) : rejected('上传失败，请重试')
}

/** Fetches a private upload, past the HTTP cache. Undefined after a refusal or a lost connection, and when the session ends. */
export async function download<Params extends Record<string, string>>(endpoint: Endpoint<unknown, Params>, params: Params): Promise<Blob | undefined> {
  const file = await untilSessionEnds(fetchFile(endpoint, params))
  return file === 'ended' ? undefined : file
}

async function fetchFile({ path }: Pick<Endpoint, 'path'>, params: Record<string, string>): Promise<Blob | undefined> {
  try {
    const response = await fetch(`${urlOf(path)}?${new URLSearchParams(params)}`, { headers: uploadHeaders(), cache: 'no-store' })
    const file = await response.blob()
    // A refusal is JSON or HTML. The content type can't tell: a server may send a file under its default type.
    const isRefusal = /^\s*[{<]/.test(await file.slice(0, 16).text())
    return response.ok && file.size && !isRefusal ? file : undefined
  }
  catch { return undefined }
}

export const uploadHeaders = () => ({
  token: storage.get('token') ?? '',
  appid: storage.get('appid') || config.miniProgramAppId,
  platform: 'wx',
})

const hasEntries = (data: unknown) => typeof data === 'object' && data !== null && Object.keys(data).length > 0

function toReply<Data, Params>({ path, reply, refusalText = 'msg', ignoreCode }: Endpoint<Data, Params>, body: Body): Reply<Data> {
  const { code, msg, error, data } = body
  if (code !== 200) {
    // It has to be readable: anything else would pass for an empty record or list.
    const readable = ignoreCode && hasEntries(data) && tryParse(required(reply), data)
    return readable && 'value' in readable
      ? { ok: true, data: readable.value as Data, msg }
      : { ok: false, reason: 'refused', msg: body[refusalText] || msg || error || SYSTEM_ERROR, code, data }
  }
  const parsed = tryParse(reply, data)
  if ('value' in parsed) return { ok: true, data: parsed.value as Data, msg }
  console.warn(`The reply of ${path} lacks ${parsed.missing}`)
  return rejected(SYSTEM_ERROR)
}

interface FilledRequest { path: string, params: Record<string, unknown> }

/** Moves the parameter `id` into a path that ends in `/:id`. Anything but digits could lead the session token to another endpoint. */
function fillPath(path: string, given: unknown): FilledRequest | undefined {
  const params: Record<string, unknown> = { ...given as object }
  if (!path.endsWith('/:id')) return { path, params }
  const { id, ...rest } = params
  return /^\d+$/.test(String(id)) ? { path: path.replace(':id', String(id)), params: rest } : undefined
}

/** How many replies the app is waiting for. */
export const pendingRequests = ref(0)

async function send(endpoint: Pick<Endpoint, 'method' | 'priority' | 'cache' | 'affects'>, { path, params }: FilledRequest, ownHeaders: Record<string, string>) {
  const request = toHttpRequest({ ...endpoint, path }, params, packageName(), ownHeaders)
  const { affects = 'nothing' } = endpoint
  const reportOutcome = affects !== 'nothing' && followChange(affects)
  pendingRequests.value++
  const body = await (takeEarlyReply(request)?.then(toBody) ?? fetchBody(request.url, request.init)).finally(() => { pendingRequests.value-- })
  if (reportOutcome) reportOutcome(!body ? 'lost' : body.code === 200 ? 'done' : 'refused')
  return body
}

const toBody = (json: unknown) => isRecord(json) ? parse(Body, json) : undefined

/** Undefined unless the shop itself answered. */
async function fetchBody(url: string, init: RequestInit): Promise<Body | undefined> {
  const headers = new Headers(init.headers)
  // The session token goes to the shop's own host only.
  if (!url.startsWith(config.apiHost)) headers.delete('token')
  const aborter = new AbortController()
  const timer = setTimeout(() => aborter.abort(), NETWORK_TIMEOUT)
  try {
    return toBody(await readBody(await fetch(url, { ...init, headers, signal: aborter.signal })))
  }
  catch { return undefined }
  finally { clearTimeout(timer) }
}

const CLOSED = '/pages_cart/white/white'

/** True for a code that ends the session or the visit. The shopper gets time to read why before the page changes. */
function handleSessionCode(code: number, token: string): boolean {
  // A late reply to an earlier session must not end the current one.
  const isCurrent = () => (storage.get('homeAuthKey') ?? '') === token
  if (code === SIGNED_OUT) {
    if (isCurrent()) {
      toast('请登录')
      setTimeout(() => {
        if (!isCurrent()) return
        logout()
        showUserTab()
      }, 800)
    }
  }
  else if (code === SHOP_CLOSED) {
    toast('店铺营业状态已关闭')
    store.isopen = false
    setTimeout(() => { if (topPage().path !== CLOSED) appNavigation.redirectTo(CLOSED) }, 800)
  }
  else if (code === SESSION_EXPIRED) {
    if (isCurrent()) {
      logout()
      toast('缓存失效,请重新登录并执行操作')
      // A guest stays: the user tab, opened anew, would get the same reply without end.
      if (token) {
        setTimeout(() => {
          storage.set('appid', host.appId())
          showUserTab(appNavigation.reLaunch)
        }, 800)
      }
    }
  }
  else { return false }
  return true
}
