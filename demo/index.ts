import type { Feature } from './core/features'
import { createFeatureLoader } from './core/features'
import type { Shop } from './core/shop'
import { createShop } from './core/shop'
import { draw } from './media/pictures'
import { serveVideo } from './media/videos'
import { payPage } from './pay-page'
import type { Seeds } from './seeds'
import { seed } from './seeds'
import { webPages } from './web-pages'

export interface Demo extends Shop {
  seeds: Seeds
  people: Seeds['shoppers']
  /** The state that a feature's module offers. */
  use: <State>(feature: Feature<State>) => State
}

const modules = import.meta.glob<Feature>('./features/*/index.ts', { eager: true, import: 'default' })
/** Every feature's module, by the name of its folder. */
export const allFeatures = Object.fromEntries(Object.entries(modules).map(([file, feature]) => [file.split('/')[2], feature]))

/** A fresh demo shop: the base seeds, then every feature's endpoints and data. */
export function createDemo({ log, features = allFeatures }: { log?: (text: string) => void, features?: Record<string, Feature> } = {}): Demo {
  const shop = createShop({ log })
  const seeds = seed(shop)
  const demo: Demo = {
    ...shop,
    seeds,
    people: seeds.shoppers,
    use: createFeatureLoader(features, () => demo),
    request: async (request, base = '') => serveFile(shop, request, base) ?? shop.request(request, base),
  }
  for (const feature of Object.values(features)) demo.use(feature)
  return demo
}

/** Pictures, videos, uploaded files web pages and the external payment pages. Everything else is an endpoint. */
function serveFile(shop: Shop, request: Request, base: string) {
  const { pathname, searchParams } = new URL(request.url)
  const [, kind, name = ''] = decodeURIComponent(pathname.slice(base.length)).match(/^\/(pictures|videos|uploads|pay|pages)\/(.+)$/) ?? []
  if (kind === 'pictures') return respond(draw(name.replace(/\.svg$/, ''), searchParams), 'image/svg+xml')
  if (kind === 'videos') return serveVideo(name.replace(/[^\w.]/g, ''), request)
  // The real media host cuts a video's cover out of it.
  if (kind === 'uploads' && searchParams.has('x-oss-process')) return respond(draw('clapper-board', new URLSearchParams('hue=250&w=640&h=360')), 'image/svg+xml')
  if (kind === 'uploads') return respond(shop.files.at(pathname))
  if (kind === 'pages') return respond(webPages[name], 'text/html')
  if (kind === 'pay') {
    const trade = shop.payments.trade(name)
    if (request.method === 'POST') shop.payments.report(trade)
    if (trade.state === 'paid' && trade.returnUrl) return Response.redirect(trade.returnUrl, 303)
    return respond(payPage(trade, request.url), 'text/html')
  }
}

const respond = (body: BodyInit | undefined, type?: string) => new Response(body ?? 'not found', {
  status: body ? 200 : 404,
  headers: { ...type && body ? { 'Content-Type': type } : {}, 'Cache-Control': type === 'text/html' ? 'no-store' : 'max-age=86400' },
})
