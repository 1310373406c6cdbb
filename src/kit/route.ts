/** What a route carries to its page: texts by key. A key that was not given is absent. */
export type Query = Partial<Record<string, string>>
export type QueryInput = Record<string, string | number | boolean | null | undefined>

export interface Route { path: string, query: Query }

/** A malformed "%" must not stop a launch or a link: such a text is taken as it stands. */
export function decode(text: string): string {
  try { return decodeURIComponent(text) }
  catch { return text }
}

export function parseQuery(text: string): Query {
  const query: Query = {}
  for (const pair of text.replace(/^\?/, '').split('&')) {
    const at = pair.indexOf('=')
    const key = decode(at < 0 ? pair : pair.slice(0, at))
    if (key) query[key] = at < 0 ? '' : decode(pair.slice(at + 1))
  }
  return query
}

/** Each value is encoded once; absent ones are left out, so that no page ever reads the text "undefined". */
export function formatQuery(query: QueryInput): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
  return pairs.length ? `?${pairs.join('&')}` : ''
}

/**
 * Reads a target as pages and the server write it: from the root ("/pages/index/index?a=1")
 * or relative to the directory of the page that opens it ("../../pages/index/index").
 */
export function resolveRoute(target: string, from = '/', extra: QueryInput = {}): Route {
  const at = target.indexOf('?')
  const written = at < 0 ? target : target.slice(0, at)
  const base = written.startsWith('/') ? [] : from.split('/').slice(1, -1)
  for (const step of written.split('/')) {
    if (step === '..') base.pop()
    else if (step && step !== '.') base.push(step)
  }
  const query = at < 0 ? {} : parseQuery(target.slice(at + 1))
  for (const [key, value] of Object.entries(extra)) {
    if (value !== undefined && value !== null) query[key] = String(value)
  }
  return { path: `/${base.join('/')}`, query }
}

/**
 * What a web address of the app opens: the page named behind its "#" or in its path. A query alone is for the home page,
 * which leads on from shared links. Nothing: the address names no page.
 */
export function linkedRoute({ hash, pathname, search }: Pick<URL, 'hash' | 'pathname' | 'search'>): string {
  if (hash.length > 1) return hash.slice(1)
  const path = pathname.replace(/^\/+/, '/')
  return path.startsWith('/pages') ? path + search : search && `/pages/index/index${search}`
}

export const formatRoute = (route: Route) => route.path + formatQuery(route.query)
