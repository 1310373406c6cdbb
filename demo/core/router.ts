import type { ApiResponse, Endpoint } from '@/shell/endpoint'
import { SIGNED_OUT } from '@/shell/endpoint'

/** A refused request. The app shows the message to the shopper. */
class Refusal extends Error {
  constructor(message: string, readonly code = 400, readonly data: unknown = null) { super(message) }
}
export function refuse(message: string, code?: number, data?: unknown): never {
  throw new Refusal(message, code, data)
}

/** A successful reply with its own `msg`: `withMessage('验证码已发送')`. */
class MessageReply<Data> { constructor(readonly msg: string, readonly data: Data) {} }
export const withMessage = <Data = null>(msg: string, data: Data = null as Data) => new MessageReply(msg, data)

/** A handler's second argument. Reading `shopper` refuses a guest's request as not signed in. */
interface RequestContext<Shopper> {
  readonly shopper: Shopper
  /** The shopper or undefined, for endpoints that guests may call. */
  readonly visitor: Shopper | undefined
  headers: Headers
  /** The shop's base URL, for links that leave the app. */
  baseUrl: string
}

/** How a test makes a request fail. */
export type Fault
  = | { lost: true }
    /** The shop handles the request, but the reply never arrives. */
    | { replyLost: true }
    | { after: Promise<unknown> }
    | { reply: Partial<ApiResponse> }
    | { invalidJson: true }

type Answer<Data> = Data | MessageReply<Data>
type Handler = (params: never, context: RequestContext<never>) => unknown

interface RouterOptions<Shopper> {
  shopperOf: (token: string) => Shopper | undefined
  /** Turns a reply's data into the real server's loose types. */
  loosen: (data: unknown) => unknown
}

/** Routes requests to handlers and wraps their results in the server's reply format. */
export function createRouter<Shopper>({ shopperOf, loosen }: RouterOptions<Shopper>) {
  const handlers = new Map<string, Handler>()
  const uploads = new Map<string, (file: File, context: RequestContext<Shopper>) => Promise<string>>()
  const faults = new Map<string, Fault[]>()
  let faultFor: ((path: string) => Fault | undefined) | undefined
  let isLoose = false
  const received: { path: string, params: Record<string, unknown> }[] = []

  const normalize = (path: string) => `/${path.replace(/^\/+/, '').replace(/\/{2,}/g, '/')}`

  const keyOf = ({ method, path }: { method: string, path: string }) => `${method} ${normalize(path)}`

  // `Result` keeps the handler's literals and stops it from widening what the endpoint declares.
  function override<Data, Params, const Result extends Answer<Data>>(endpoint: Endpoint<unknown, Params, Data>, handle: (params: Params, context: RequestContext<Shopper>) => Result | Promise<Result>) {
    handlers.set(keyOf(endpoint), handle as Handler)
  }
  const on: typeof override = (endpoint, handle) => {
    if (handlers.has(keyOf(endpoint))) throw new Error(`${keyOf(endpoint)} already has a handler: extend that one, or in a test use override()`)
    override(endpoint, handle)
  }

  async function answer(request: Request, path: string, baseUrl: string): Promise<unknown> {
    const url = new URL(request.url)
    const visitor = shopperOf(request.headers.get('token') ?? '')
    const context: RequestContext<Shopper> = {
      visitor,
      get shopper() { return visitor ?? refuse('请登录', SIGNED_OUT) },
      headers: request.headers,
      baseUrl,
    }
    const upload = uploads.get(path)
    if (upload) {
      const file = (await request.formData()).get('file') as File
      received.push({ path, params: { file } })
      return upload(file, context)
    }
    // A path that ends in digits may belong to an endpoint declared with `/:id`.
    const id = path.match(/\/(\d+)$/)?.[1]
    const handle = handlers.get(`${request.method} ${path.replace(/\/\d+$/, '/:id')}`)
    if (!handle) throw new Error(`the demo shop has no handler for ${request.method} ${path}`)
    const params = request.method === 'GET' ? Object.fromEntries(url.searchParams) : JSON.parse(await request.text() || '{}')
    if (id) params.id = id
    received.push({ path, params })
    return handle(params as never, context as never)
  }

  /** Handles a request. `base` is the prefix of its path. */
  async function request(incoming: Request, base = ''): Promise<Response> {
    const path = normalize(new URL(incoming.url).pathname.slice(base.length))
    const fault = faults.get(path)?.shift() ?? faultFor?.(path)
    if (fault && 'lost' in fault) throw new TypeError('the connection was lost')
    if (fault && 'invalidJson' in fault) return new Response('<html>502 Bad Gateway</html>', { status: 502 })
    if (fault && 'after' in fault) await fault.after
    let body: ApiResponse
    if (fault && 'reply' in fault) { body = { code: 400, msg: '', data: null, ...fault.reply } }
    else {
      try {
        const result = await answer(incoming, path, `${new URL(incoming.url).origin}${base}`)
        if (result instanceof Blob) return new Response(result, { headers: { 'Content-Type': result.type, 'Cache-Control': 'no-store' } })
        body = { code: 200, ...result instanceof MessageReply ? result : { msg: '操作成功', data: result ?? null } }
      }
      catch (error) {
        if (!(error instanceof Refusal)) {
          // A bug, not a refusal: the log line fails a page test, and the status fails an e2e test.
          console.error(error)
          return Response.json({ code: 500, msg: `演示商店出错：${(error as Error).message}`, data: null }, { status: 500 })
        }
        // Some callers look for the reason in `error`.
        body = { code: error.code, msg: error.message, data: error.data, error: error.message } as ApiResponse
      }
    }
    if (fault && 'replyLost' in fault) throw new TypeError('the connection was lost')
    if (isLoose && !(fault && 'reply' in fault)) body.data = loosen(body.data)
    return Response.json(body, { headers: { 'Cache-Control': 'no-store' } })
  }

  return {
    /** Registers an endpoint's one handler. A `Blob` that it returns is sent as it is. */
    on,
    /** For tests and examples: replaces an endpoint's handler. */
    override,
    /** Registers an upload path. The reply is the stored file's URL. */
    onUpload(path: string, save: (file: File, context: RequestContext<Shopper>) => Promise<string>) { uploads.set(normalize(path), save) },
    request,
    /** For tests: the requests received, in order. */
    received,
    /** For tests: from now on, reply with the real server's loose types. */
    answerLoosely() { isLoose = true },
    /** For tests: makes the next requests to a path fail, one fault each. */
    fail(path: string, ...next: Fault[]) { faults.set(normalize(path), [...faults.get(normalize(path)) ?? [], ...next]) },
    /** For tests: decides for every request from now on whether it fails. */
    failEvery(pick: typeof faultFor) { faultFor = pick },
  }
}
