/** A page's query: decoded texts by key. */
export type Query = Partial<Record<string, string>>
export type QueryInput = Record<string, string | number | boolean | null | undefined>

export interface Route { path: string, query: Query }

/** The app merges its route table into this interface (`src/routes.ts`), which makes a misspelt path a type error. */
export interface RouteTable {}
export type Path = keyof RouteTable
export type TabPath = { [P in Path]: RouteTable[P] extends [string, { tab: true }] ? P : never }[Path]
export type PagePath = Exclude<Path, TabPath>

export const HOME = '/pages/index/index'

/** A malformed "%" must not break a launch or a link: such a text stays undecoded. */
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
 * Parses an address, absolute ("/pages/index/index?a=1") or
 * relative to the directory of the page that opens it ("../../pages/index/index").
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
 * The route in a URL of the app: after its "#", or in its path. A bare query goes to the home page,
 * which forwards shared links. Empty when the URL names no page.
 */
export function linkedRoute({ hash, pathname, search }: Pick<URL, 'hash' | 'pathname' | 'search'>, base = import.meta.env.BASE_URL): string {
  if (hash.length > 1) return hash.slice(1)
  const path = pathname.replace(base, '/').replace(/^\/+/, '/')
  return path.startsWith('/pages') ? path + search : search && HOME + search
}

export const formatRoute = (route: Route) => route.path + formatQuery(route.query)

/** A link that opened the app, without its scheme and host: older web views take the host of a custom scheme for part of the path. */
export const parseAppLink = (url: string) => new URL(`https://localhost/${url.replace(/^[^:/]+:(?:\/\/[^/?#]*)?/, '')}`)
