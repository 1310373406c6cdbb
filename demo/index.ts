import { createShop } from './core/shop'
import { draw } from './pictures'
import { seed } from './seeds'

/** The shop with everything in it, and its pictures. */
export function createDemo({ say }: { say?: (text: string) => void } = {}) {
  const shop = createShop({ say })
  const seeds = seed(shop)

  async function request(incoming: Request, base = ''): Promise<Response> {
    const { pathname, searchParams } = new URL(incoming.url)
    const file = shop.files.at(pathname)
    if (file) return new Response(file, { headers: { 'Content-Type': file.type } })
    const name = pathname.slice(base.length).match(/^\/pictures\/(.+)\.svg$/)?.[1]
    if (!name) return shop.request(incoming, base)
    const svg = draw(decodeURIComponent(name), searchParams)
    return new Response(svg ?? 'no such picture', { status: svg ? 200 : 404, headers: { 'Content-Type': svg ? 'image/svg+xml' : 'text/plain', 'Cache-Control': 'max-age=86400' } })
  }
  return { ...shop, seeds, people: seeds.shoppers, request }
}
