/** Before each reply and picture, in milliseconds: whatever moves the page when it arrives late then does. */
const DELAY = 150
/** How many demo shops are used side by side. */
const SHOPS = 4

/** @typedef {{ id: string, shift: number, moved: string[] }} PageShift What moved, and from where to where. */

/**
 * Opens every example of a page in the built app, and adds up how far its content jumps while it loads. The largest comes first.
 * Unlike the other figures, this one hardly depends on the machine.
 * @param {import('playwright-core').Browser} browser
 * @param {string[]} names Of features, or of examples such as "cart/filled". All if empty.
 */
export async function layoutShifts(browser, names) {
  // Not at the top of the file: a fresh clone has no packages yet.
  const { createServer, preview } = await import('vite')
  const loader = await createServer({ cacheDir: 'node_modules/.vite-preview', server: { middlewareMode: true, hmr: false, ws: false }, appType: 'custom', logLevel: 'error' })
  const { examples } = /** @type {typeof import('../demo/examples')} */ (await loader.ssrLoadModule('/demo/examples.ts'))
  await loader.close()
  const waiting = Object.keys(examples).filter(id => !names.length || names.some(name => `${id}/`.startsWith(`${name}/`)))
  /** @type {PageShift[]} */
  const results = []

  await Promise.all(Array.from({ length: SHOPS }, async () => {
    const server = await preview({ logLevel: 'error', preview: { port: 0 }, plugins: [{
      name: 'late-replies',
      enforce: 'pre',
      configurePreviewServer: ({ middlewares }) => void middlewares.use('/demo', (_, __, next) => void setTimeout(next, DELAY)),
    }] })
    const address = `http://localhost:${/** @type {import('node:net').AddressInfo} */ (server.httpServer.address()).port}/`
    for (let id = waiting.shift(); id; id = waiting.shift()) results.push(await openExample(browser, address, id))
    await server.close()
  }))
  return results.sort((a, b) => b.shift - a.shift)
}

/** @type {(browser: import('playwright-core').Browser, address: string, id: string) => Promise<PageShift>} */
async function openExample(browser, address, id) {
  const launchScript = await (await fetch(`${address}demo/example/${id}`)).text()
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' })
  await page.addInitScript(launchScript)
  await page.addInitScript(recordShifts)
  await page.goto(address)
  await page.waitForLoadState('networkidle')
  const shifts = await page.evaluate(() => /** @type {{ value: number, moved: string[] }[]} */ (Reflect.get(window, 'shifts')))
  await page.close()
  return { id, shift: shifts.reduce((sum, { value }) => sum + value, 0), moved: shifts.flatMap(({ moved }) => moved) }
}

/** Runs in the browser. */
function recordShifts() {
  const place = (/** @type {DOMRectReadOnly} */ { x, y, width, height }) => [x, y, width, height].map(Math.round).join(' ')
  /** @type {{ value: number, moved: string[] }[]} */
  const shifts = []
  Reflect.set(window, 'shifts', shifts)
  new PerformanceObserver((list) => {
    for (const { value, sources } of /** @type {any[]} */ (list.getEntries())) {
      shifts.push({ value, moved: sources.map((/** @type {any} */ { node, previousRect, currentRect }) =>
        `${value.toFixed(3)}  ${node?.parentElement?.className ?? ''} > ${node?.className ?? node?.nodeName} "${node?.textContent.trim().slice(0, 20)}": ${place(previousRect)} -> ${place(currentRect)}`) })
    }
  }).observe({ type: 'layout-shift', buffered: true })
}
