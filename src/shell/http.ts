import { sleep } from '@/kit/sleep'
import { API_VERSION, config } from './config'
import type { ApiResponse, Endpoint } from './endpoint'

// The API client's lowest layer. It imports next to nothing, because the head start is built from it too.

interface HttpRequest { url: string, init: RequestInit }

export const urlOf = (path: string) => /^https?:\/\//i.test(path) ? path : config.apiHost + path.replace(/^\/+/, '')

export const sessionHeaders = (token: string) => ({ token, version: API_VERSION })

export function toHttpRequest({ method, path, priority, cache }: Pick<Endpoint, 'method' | 'path' | 'priority' | 'cache'>, params: object, packageName: string, ownHeaders: Record<string, string>): HttpRequest {
  const url = new URL(urlOf(path))
  const headers = { 'app-package-name': packageName, 'platform': 'app', ...ownHeaders }
  if (method === 'POST') return { url: url.href, init: { method, priority, headers: { ...headers, 'Content-Type': 'application/json' }, body: JSON.stringify(params) } }
  for (const [key, value] of Object.entries(params)) {
    if (value !== undefined && value !== null) url.searchParams.append(key, String(value))
  }
  return { url: url.href, init: { method, priority, cache, headers } }
}

/**
 * The body's `code` counts, not the HTTP status. But a gateway's error is no refusal, because the request
 * may have taken effect behind it: that is undefined. Rejects unless the body is a JSON object.
 */
export async function readBody(response: Response): Promise<Partial<ApiResponse> | undefined> {
  const json = await response.json()
  const marks = response.ok ? ['code', 'msg', 'error', 'data'] : ['code']
  return response.status !== 502 && response.status !== 504 && marks.some(key => key in json) ? json : undefined
}

/** On the window, because the head start and the app are separate scripts. */
const earlyReplies = (globalThis as { earlyReplies?: Map<string, Promise<unknown>> }).earlyReplies ??= new Map()
const keyOf = ({ url, init }: HttpRequest) => JSON.stringify([url, init.headers, init.body])
/** A reply that the app has not asked for by then must not answer a later reload. */
const EARLY_REPLY_LIFETIME = 30_000

/** Sends a request that the app is about to make. Its body is undefined unless the shop answered. */
export function fetchEarly(request: HttpRequest): Promise<Partial<ApiResponse> | undefined> {
  const body = fetch(request.url, request.init).then(readBody).catch(() => undefined)
  earlyReplies.set(keyOf(request), body)
  setTimeout(() => earlyReplies.delete(keyOf(request)), EARLY_REPLY_LIFETIME)
  return body
}

/** The reply to the very same request, session included, if that was sent early. It is given out once. */
export function takeEarlyReply(request: HttpRequest): Promise<unknown> | undefined {
  const body = earlyReplies.get(keyOf(request))
  earlyReplies.delete(keyOf(request))
  return body
}

/** Resolves when the early requests that are under way now have been answered, or after `ms`. */
export const earlyRepliesArrived = (ms: number) => Promise.race([Promise.all(earlyReplies.values()), sleep(ms)])
