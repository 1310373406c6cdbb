import type { IncomingMessage } from 'node:http'
import { Readable } from 'node:stream'
import type { Connect, Plugin, ViteDevServer } from 'vite'
import { createServer } from 'vite'
import type { Demo } from './index'

const BASE = '/demo'

/** Middleware that passes the browser's requests to a demo shop. */
export const serveShop = (getShop: () => Demo | Promise<Demo>): Connect.NextHandleFunction => async (request, response, next) => {
  // Vite serves the demo's source files: the app loads the mock payment sheet from there.
  if (!request.url?.startsWith(`${BASE}/`) || /\.ts(?:$|\?)/.test(request.url)) return next()
  try {
    // Before the first await: if the browser disconnects meanwhile, the body is gone.
    const webRequest = toWebRequest(request)
    const reply = await (await getShop()).request(webRequest, BASE)
    response.writeHead(reply.status, Object.fromEntries(reply.headers))
    response.end(Buffer.from(await reply.arrayBuffer()))
  }
  catch (error) { if (!response.destroyed) next(error) }
}

/** On an address "#/example/feature/name", loads that example's launch script ahead of the app. */
const EXAMPLE_LOADER = `{
  const example = () => location.hash.match(/^#\\/example\\/([\\w/-]+)/)?.[1]
  if (example()) document.write('<script src="${BASE}/example/' + example() + '"></' + 'script>')
  addEventListener('popstate', (event) => { if (example()) { event.stopImmediatePropagation(); location.reload() } })
}`

/** Runs the demo shop inside Vite's server, so that one command starts app and shop. */
export function demoShop(): Plugin {
  return {
    name: 'demo-shop',
    configureServer: server => serveDemo(server.middlewares, server),
    transformIndexHtml: (_, { server }) => server && [{ tag: 'script', children: EXAMPLE_LOADER, injectTo: 'head' }],
    async configurePreviewServer(server) {
      // The preview server has no module loader. This one needs its own cache: production output there would break the next dev start.
      const loader = await createServer({ cacheDir: 'node_modules/.vite-preview', server: { middlewareMode: true, hmr: false, ws: false }, appType: 'custom', logLevel: 'error' })
      server.httpServer.once('close', () => void loader.close())
      serveDemo(server.middlewares, loader)
    },
  }
}

function serveDemo(middlewares: Connect.Server, loader: ViteDevServer) {
  const shop = loadShop(loader)
  middlewares.use(`${BASE}/example/`, async (request, response, next) => {
    try {
      const { launchScript } = await loader.ssrLoadModule('/demo/examples.ts') as typeof import('./examples')
      // An example looks the same every time, so it starts with a fresh shop.
      const script = launchScript(request.url!.slice(1), await shop({ fresh: true }))
      response.writeHead(200, { 'Content-Type': 'text/javascript; charset=utf-8', 'Cache-Control': 'no-store' }).end(script)
    }
    catch (error) { next(error) }
  })
  middlewares.use(serveShop(shop))
}

/** Keeps one shop until its code changes or a fresh one is asked for. */
function loadShop(server: ViteDevServer) {
  let loaded: unknown
  let shop: Demo
  return async ({ fresh = false } = {}) => {
    const module = await server.ssrLoadModule('/demo/index.ts') as typeof import('./index')
    if (fresh || module !== loaded) {
      shop = module.createDemo({ log: text => console.log(`  [演示商店] ${text}`) })
      loaded = module
    }
    return shop
  }
}

function toWebRequest(request: IncomingMessage) {
  const hasBody = request.method !== 'GET' && request.method !== 'HEAD'
  return new Request(`http://${request.headers.host}${request.url}`, {
    method: request.method,
    headers: request.headers as Record<string, string>,
    body: hasBody ? Readable.toWeb(request) as ReadableStream : undefined,
    duplex: 'half',
  } as RequestInit)
}
