/*
 * Lists the named examples of the decoration pages: a route, a text that the page shows, and where
 * needed a query, a shopper to sign in as and a change to the shop beforehand. The home page's
 * variants share one route and differ only in that setup.
 */
import type { Demo } from '#demo/index'
import { defineExamples } from '#demo/scenario'
import decoration from '.'
import type { MicroPages } from './micro-pages'

const HOME = '/pages/index/index'
/**
 * The query is a function of the shop because a page's id is known only once the pages have been
 * created.
 */
const micro = (name: keyof MicroPages, shows: string) =>
  ({ route: '/pages_microPage/microPage/microPage', query: (shop: Demo) => ({ id: shop.use(decoration).microPages[name].id }), shows }) as const

/**
 * An entry without `as` is opened as a guest, as the user centre's login prompt shows.
 */
export default defineExamples({
  'home': { route: HOME, shows: '正品保障' },
  'home-plain': { route: HOME, shop: shop => shop.use(decoration).usePlainHome(), shows: '热销指数' },
  'home-long': { route: HOME, shop: shop => shop.use(decoration).useLongHome(), shows: '热销指数' },
  'home-sale-day': { route: HOME, shop: shop => shop.use(decoration).useSaleDayHome(), shows: '拼团返利' },
  'home-advert': { route: HOME, as: 'xin', shop: (shop) => { shop.use(decoration).advert.isRunning = true }, shows: '正品保障' },
  'micro-beauty': micro('beauty', '先领券 再下单'),
  'micro-gourmet': micro('gourmet', '寻味世界'),
  'micro-magazine': micro('magazine', '换季护肤'),
  'micro-outdoors': micro('outdoors', '离开始'),
  'micro-campaigns': micro('campaigns', '天天赢好礼'),
  'article': { route: '/pages_cart/articles_info/articles_info', as: 'lin', query: shop => ({ id: shop.use(decoration).articles.all[1].id, cid: 1 }), shows: '餐酒搭配' },
  'web-link-invalid': { route: '/pages_cart/externalLinks/externalLinks', query: { url: 'ftp://example.com' }, shows: '链接无效' },
  'user-centre': { route: '/pages/user/user', as: 'lin', shows: '林小满' },
  'user-centre-guest': { route: '/pages/user/user', shows: '去登录' },
  'user-centre-other-styles': { route: '/pages/user/user', as: 'mei', shop: shop => shop.use(decoration).userCentre.useOtherStyles(), shows: '到期' },
})
