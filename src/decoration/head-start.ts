import { HOME, linkedRoute } from '@/kit/route'
import { fetchEarly, sessionHeaders, toHttpRequest } from '@/shell/http'
import type { LayoutRow, Tab } from './api'
import type { Route } from './content-requests'
import { batchRequests, GOODS_PER_PAGE, singleRequests, tabParams } from './content-requests'

/** Later blocks that need a request of their own are left to the app: they would fill the browser's few connections. */
const FIRST_BLOCKS = 8
/** A later reply is left to the app. The shopper may have retried by then, and nothing would take the replies that follow from it. */
const HEAD_START = 10_000

type Stored = (key: 'userInfo') => { token: string, expiration_time: number } | undefined
type Contents = { component_data?: { GoodsOptionComponentList?: Tab[] } }[]

/**
 * Sends the home page's three dependent requests (layout, contents, first goods) before the app is running.
 * The app then makes them as usual and gets these replies. To stay small this parses nothing:
 * at a failed or odd reply it stops, and the app deals with that.
 */
export function requestHomeEarly(packageName: string, stored: Stored) {
  const pages = (history.state as { pages?: string[] } | null)?.pages ?? [linkedRoute(location) || HOME]
  if (pages.join() !== HOME) return
  const user = stored('userInfo')
  const headers = sessionHeaders(user && Date.now() / 1000 < user.expiration_time ? user.token : '')
  const deadline = Date.now() + HEAD_START

  function send<Data>(route: Route, params: object, onData?: (data: Data) => void) {
    const [method, path] = route.split(' ') as ['GET' | 'POST', string]
    fetchEarly(toHttpRequest({ method, path }, params, packageName, headers))
      .then(body => Number(body?.code) === 200 && Date.now() < deadline && onData?.(body!.data as Data))
      .catch(() => {})
  }

  function requestGoods(contents: Contents) {
    for (const { component_data } of contents) {
      const tab = component_data?.GoodsOptionComponentList?.[0]
      if (tab) send('POST /api/v3/getGoodsOptionGoodsList', { ...tabParams(tab), page: 1, limit: GOODS_PER_PAGE })
    }
  }

  send<LayoutRow[]>('GET /api/v3/componentsList', {}, (layout) => {
    for (const { route, params } of singleRequests(layout.slice(0, FIRST_BLOCKS))) send(route, params)
    for (const { name, params } of batchRequests(layout)) send(`POST /api/v3/${name}`, params, name === 'componentsThree' ? requestGoods : undefined)
  })
  // With the shell's loads at hand too, the first frame has the merchant's name, theme and tab bar.
  send('POST api/shopInfo/service', {})
  send('GET /api/v2/userCenter', {})
  send('GET api/ShopInfo/info', { user_pid: '' })
  send('GET /api/v2/showFooterSetting', {})
  send('GET /api/v2/showThemeColor', {})
}
