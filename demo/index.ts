import { createShop } from './core/shop'
import { payPage } from './pay-page'
import { draw } from './media/pictures'
import { seed } from './seeds'
import { serveVideo } from './media/videos'

/** The shop with everything in it, and its pictures. */
export function createDemo({ log }: { log?: (text: string) => void } = {}) {
  const shop = createShop({ log })
  const seeds = seed(shop)

  /** Pictures, films, uploaded files and the pages of payment channels; everything else is an endpoint. */
  async function request(incoming: Request, base = ''): Promise<Response> {
    const { pathname, searchParams } = new URL(incoming.url)
    const [, kind, name = ''] = decodeURIComponent(pathname.slice(base.length)).match(/^\/(pictures|videos|uploads|pay)\/(.+)$/) ?? []
    if (kind === 'pictures') return answer(draw(name.replace(/\.svg$/, ''), searchParams), 'image/svg+xml')
    if (kind === 'videos') return serveVideo(name.replace(/[^\w.]/g, ''), incoming)
    if (kind === 'uploads') return answer(shop.files.at(pathname))
    if (kind === 'pay') {
      const trade = shop.payments.trade(name)
      if (incoming.method === 'POST') shop.payments.report(trade)
      return answer(payPage(trade, incoming.url), 'text/html')
    }
    return shop.request(incoming, base)
  }
  return { ...shop, seeds, people: seeds.shoppers, request }
}

const answer = (body: BodyInit | undefined, type?: string) => new Response(body ?? 'not found', {
  status: body ? 200 : 404,
  headers: { ...type && body ? { 'Content-Type': type } : {}, 'Cache-Control': type === 'text/html' ? 'no-store' : 'max-age=86400' },
})
