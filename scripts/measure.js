import { spawnSync } from 'node:child_process'
import { installChromium, installPackages, stop } from './setup.js'

// A middling phone on a middling line.
const PROCESSOR = 4
const LINE = { offline: false, latency: 100, downloadThroughput: 9e6 / 8, uploadThroughput: 3e6 / 8 }

installPackages()
const executablePath = installChromium()
const { preview } = await import('vite')
const { chromium } = await import('playwright-core')
const { default: compression } = await import('compression')

/** @type {Buffer | undefined} */
let photo
if (spawnSync('npx', ['vite', 'build', '--logLevel', 'warn'], { stdio: 'inherit', shell: process.platform === 'win32', env: { ...process.env, VITE_API_HOST: '' } }).status) stop('The app could not be built.')
const server = await preview({
  logLevel: 'error',
  preview: { port: 0 },
  // Bytes are counted as a real host sends them.
  plugins: [{
    name: 'real-host',
    enforce: 'pre',
    configurePreviewServer({ middlewares }) {
      middlewares.use(/** @type {any} */ (compression()))
      // The demo shop draws its pictures; a real one has photos, which cost a phone far less.
      middlewares.use('/demo/pictures', (_, response, next) => photo ? response.setHeader('Content-Type', 'image/jpeg').end(photo) : next())
    },
  }],
})
const address = `http://localhost:${/** @type {import('node:net').AddressInfo} */ (server.httpServer.address()).port}/`
const browser = await chromium.launch({ executablePath })

const camera = await browser.newPage({ viewport: { width: 400, height: 400 } })
await camera.goto(`${address}demo/pictures/lipstick.svg?w=400&h=400`)
photo = await camera.screenshot({ type: 'jpeg', quality: 80 })
await camera.close()

/** A phone that has never seen the shop. */
async function openPhone() {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  return { page, devtools, slowDown: (/** @type {number} */ rate) => devtools.send('Emulation.setCPUThrottlingRate', { rate }), close: () => context.close() }
}

const goods = '.page.top button:has-text("￥")'
const kilobyte = 1024

/**
 * When the page itself saw something happen, in milliseconds.
 * @type {(page: import('playwright-core').Page, name: string) => Promise<number>}
 */
async function marked(page, name) {
  const found = await page.waitForFunction(name => performance.getEntriesByName(name)[0]?.startTime, name)
  return /** @type {number} */ (await found.jsonValue())
}

async function firstLoad() {
  const { page, devtools, slowDown, close } = await openPhone()
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', LINE)
  await slowDown(PROCESSOR)
  /** @type {Map<string, string>} */
  const types = new Map()
  /** @type {Record<string, number>} */
  const bytes = { Script: 0, Stylesheet: 0 }
  devtools.on('Network.responseReceived', ({ requestId, type }) => types.set(requestId, type))
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => { bytes[types.get(requestId) ?? ''] += encodedDataLength })
  await page.addInitScript(() => {
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries()) performance.mark('shift', { detail: 'value' in entry && entry.value })
    }).observe({ type: 'layout-shift', buffered: true })
    const look = () => {
      const isThere = [...document.querySelectorAll('button')].some(button => button.textContent.includes('￥') && button.getBoundingClientRect().top < innerHeight)
      if (isThere) performance.mark('goods')
      else requestAnimationFrame(look)
    }
    requestAnimationFrame(look)
  })
  await page.goto(address)
  const time = await marked(page, 'goods')
  const { Script: script, Stylesheet: style } = bytes
  await page.waitForLoadState('networkidle')
  const shift = await page.evaluate(() => performance.getEntriesByName('shift').reduce((sum, entry) => sum + /** @type {PerformanceMark} */ (entry).detail, 0))
  await close()
  return { script: script / kilobyte, style: style / kilobyte, time, shift }
}

/** From the finger to the frame that shows the new page, before its data are there. */
async function tapToPage() {
  const { page, slowDown, close } = await openPhone()
  await page.goto(address)
  await page.locator(goods).first().waitFor()
  await page.waitForTimeout(3000) // The line is idle, the next page's code is there.
  await slowDown(PROCESSOR)
  await page.evaluate(() => {
    const top = document.querySelector('.page.top')
    addEventListener('click', ({ timeStamp }) => {
      const look = () => {
        if (document.querySelector('.page.top') === top) requestAnimationFrame(look)
        else requestAnimationFrame(now => performance.mark('page', { startTime: now - timeStamp }))
      }
      look()
    }, { capture: true, once: true })
  })
  await page.locator(goods).first().tap()
  const time = await marked(page, 'page')
  await close()
  return time
}

async function scrolling() {
  const { page, devtools, slowDown, close } = await openPhone()
  await page.route('**/getGoodsOptionGoodsList', async (route) => {
    const response = await route.fetch()
    const body = await response.json()
    const { list } = body.data
    body.data.list = Array.from({ length: 500 }, (_, i) => ({ ...list[i % list.length], goods_id: i + 1 }))
    await route.fulfill({ response, json: body })
  })
  await page.goto(address)
  await page.locator(goods).nth(499).waitFor({ state: 'attached' })
  await page.waitForTimeout(1000)
  await slowDown(PROCESSOR)
  const [frames] = await Promise.all([
    page.evaluate(() => new Promise((resolve) => {
      const began = performance.now()
      let frames = 0
      const count = (/** @type {number} */ now) => {
        frames++
        if (now - began < 4000) requestAnimationFrame(count)
        else resolve(frames / (now - began) * 1000)
      }
      requestAnimationFrame(count)
    })),
    devtools.send('Input.synthesizeScrollGesture', { x: 195, y: 600, yDistance: -12000, speed: 3000, gestureSourceType: 'touch' }),
  ])
  await close()
  return /** @type {number} */ (frames)
}

async function memory() {
  const { page, devtools, close } = await openPhone()
  await page.goto(address)
  const visit = async (/** @type {number} */ times) => {
    for (let i = 0; i < times; i++) {
      await page.locator(goods).nth(i % 4).tap()
      await page.waitForURL(/goods_detail/)
      await page.waitForLoadState('networkidle')
      await page.goBack()
      await page.waitForURL(/index/)
    }
    await page.waitForTimeout(1000)
    await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize / kilobyte / kilobyte
  }
  const before = await visit(4)
  const after = await visit(30)
  await close()
  return after - before
}

/** @param {number[]} figures */
const middle = figures => figures.sort((a, b) => a - b)[Math.floor(figures.length / 2)]
const loads = [await firstLoad(), await firstLoad(), await firstLoad()]
const taps = [await tapToPage(), await tapToPage(), await tapToPage()]
/** @type {[name: string, figure: number, unit: string, budget: number, isLeast?: boolean][]} */
const figures = [
  ['Script of the first load, compressed', loads[0].script, 'KB', 100],
  ['Style of the first load, compressed', loads[0].style, 'KB', 25],
  ['First goods on screen', middle(loads.map(({ time }) => time)), 'ms', 1500],
  ['Layout shift while the home page loads', loads[0].shift, '', 0.01],
  ['A page\'s frame after the tap', middle(taps), 'ms', 100],
  ['Frames a second in a list of 500 goods', await scrolling(), '', 55, true],
  ['Memory kept after 30 pages', await memory(), 'MB', 1],
]
await browser.close()
await server.close()

for (const [name, figure, unit, budget, isLeast = false] of figures) {
  const isKept = isLeast ? figure >= budget : figure <= budget
  const text = (/** @type {number} */ number) => `${Number(number.toPrecision(3))} ${unit}`.padStart(8)
  console.log(`${isKept ? ' ' : '!'} ${name.padEnd(40)} ${text(figure)}   ${isLeast ? 'at least' : 'at most '} ${text(budget)}`)
  if (!isKept) process.exitCode = 1
}
