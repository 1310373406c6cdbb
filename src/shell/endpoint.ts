import type { Affected } from './changes'
import type { Infer, Sent, Shape } from './schema'
import { anything, optional } from './schema'

type Method = 'GET' | 'POST'

interface Options {
  /** The field of a refusal that holds its text; the other one is used when it is empty. Default: `msg`. */
  refusalText?: 'msg' | 'error'
  /** A reply with readable data succeeds whatever its code. For one call only: `call({ ...endpoint, ignoreCode: true })`. */
  ignoreCode?: true
  /** No toast when the connection is lost: for a poll, which would repeat it without end. */
  quiet?: true
  /** Where the browser's connections are all busy, this request waits for the others. */
  priority?: 'low'
  /** For a reply with identity or account numbers: the browser would keep it on disk, unless the server forbids that. */
  cache?: 'no-store'
  /** A step of signing in: its reply counts also after somebody has signed in or out meanwhile. */
  signsIn?: true
}

interface QueryOptions extends Options {
  /** A list of this doesn't read itself again: it is the same for every shopper, as goods are, or its page updates the rows. */
  shared?: true
}

interface MutationOptions extends Options {
  /** What is read again after it. `nothing`: a page view, a text message. Default: `all`. */
  affects?: Affected | 'nothing'
}

/** One endpoint of the shop server, declared once for the app and the demo shop. */
export interface Endpoint<Data = unknown, Params = void, SentData = unknown> extends QueryOptions, MutationOptions {
  method: Method
  /** May end in `/:id`, which is filled from the parameter `id`. */
  path: string
  reply: Shape
  /** Never set: it only carries the types. */
  types?: { data: Data, params: Params, sent: SentData }
}

export type ParamsOf<E extends { types?: { params: unknown } }> = NonNullable<E['types']>['params']

function define(route: `${Method} ${string}`, options: QueryOptions & MutationOptions, wrap: (reply: Shape) => Shape) {
  const [method, path] = route.split(' ') as [Method, string]
  const endpoint = { ...options, method, path, reply: anything }
  return { ...endpoint, returns: (reply: Shape) => ({ ...endpoint, reply: wrap(reply) }) }
}

/** A request that only reads, by GET or POST. It fails when the reply lacks a required field. */
export function query<Params = void>(route: `${Method} ${string}`, options: QueryOptions = {}): Endpoint<unknown, Params> & {
  returns: <S extends Shape>(reply: S) => Endpoint<Infer<S>, Params, Sent<S>>
} {
  return define(route, options, reply => reply)
}

/** A request that changes something, by POST or GET. Code 200 means that it happened: absent or unreadable data is undefined, never a failure. */
export function mutation<Params = void>(route: `${Method} ${string}`, { affects = 'all', ...options }: MutationOptions = {}): Endpoint<unknown, Params> & {
  returns: <S extends Shape>(reply: S) => Endpoint<Infer<S> | undefined, Params, Sent<S> | null | readonly []>
} {
  return define(route, { ...options, affects }, optional)
}

/** The body of every reply. */
export interface ApiResponse<Data = unknown> {
  code: number
  msg: string
  data: Data
  /** A few endpoints put their refusal text here. */
  error?: string
}

export const SIGNED_OUT = 105
export const SHOP_CLOSED = 106
export const SESSION_EXPIRED = 102
