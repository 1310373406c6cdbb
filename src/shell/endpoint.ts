/**
 * One endpoint of the shop server, typed once for the app and for the demo shop.
 * The two type members are never set: they only carry the types.
 */
export interface Endpoint<Data = unknown, Params = void> {
  method: 'GET' | 'POST'
  path: string
  data?: Data
  params?: Params
}

export const get = <Data, Params = void>(path: string): Endpoint<Data, Params> => ({ method: 'GET', path })
export const post = <Data, Params = void>(path: string): Endpoint<Data, Params> => ({ method: 'POST', path })

/** The body of every reply. */
export interface ApiResponse<Data = unknown> {
  code: number
  msg: string
  data: Data
  /** A few endpoints say no here instead. */
  error?: string
}

export const SIGNED_OUT = 105
export const SHOP_CLOSED = 106
export const SESSION_EXPIRED = 102

/** Ids travel as numbers in records and as texts in routes; compare them with `same`. */
export type Id = number | string
/** A mark that the server sends as a number or as its text. */
export type Flag = 0 | 1 | '0' | '1'
