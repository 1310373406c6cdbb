import type { IncomingMessage } from 'node:http'
import { Readable } from 'node:stream'
import type { Connect, Plugin, ViteDevServer } from 'vite'
import { createServer } from 'vite'
import type { createDemo, Demo } from './index'

const BASE = '/demo'

/** Answers what a browser asks of the shop. */
export const serveShop = (open: () => Demo | Promise<Demo>): Connect.NextHandleFunction => async (request, response, next) => {
  // The demo's own code is Vite's to serve: the app takes its payment sheet from there.
  if (!request.url?.startsWith(`${BASE}/`) || /\.ts(?:$|\?)/.test(request.url)) return next()
  try {
    // Taken hold of before anything waits: a browser that leaves meanwhile would take the body along.
    const asked = toRequest(request)
    const answer = await (await open()).request(asked, BASE)
    response.writeHead(answer.status, Object.fromEntries(answer.headers))
    response.end(Buffer.from(await answer.arrayBuffer()))
  }
  catch (error) { if (!response.destroyed) next(error) }
}

/** Hangs the demo shop into Vite's own server, so one command starts app and shop. */
export function demoShop(): Plugin {
  return {
    name: 'demo-shop',
    configureServer(server) {
      server.middlewares.use(serveShop(keep(server)))
    },
    async configurePreviewServer(server) {
      // The production build has no module loader: the shop brings its own. With a cache of its own too,
      // for what it keeps there is made for production and would break the next start of the development server.
      const loader = await createServer({ cacheDir: 'node_modules/.vite-preview', server: { middlewareMode: true, hmr: false, ws: false }, appType: 'custom', logLevel: 'error' })
      server.httpServer.once('close', () => void loader.close())
      server.middlewares.use(serveShop(keep(loader)))
    },
  }
}

/** One shop for as long as its code stays the same: a change opens a fresh one. */
function keep(server: ViteDevServer) {
  let code: unknown
  let demo: Demo
  return async () => {
    const module = await server.ssrLoadModule('/demo/index.ts') as { createDemo: typeof createDemo }
    if (module !== code) {
      demo = module.createDemo({ log: text => console.log(`  [演示商店] ${text}`) })
      code = module
    }
    return demo
  }
}

function toRequest(request: IncomingMessage) {
  const hasBody = request.method !== 'GET' && request.method !== 'HEAD'
  return new Request(`http://${request.headers.host}${request.url}`, {
    method: request.method,
    headers: request.headers as Record<string, string>,
    body: hasBody ? Readable.toWeb(request) as ReadableStream : undefined,
    duplex: 'half',
  } as RequestInit)
}
