// npm run measure [-- feature …]: compares speed and size with their budgets. With names of features or examples, only how far their pages jump while they load.
import { spawnSync } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { layoutShifts } from './layout-shifts.js'
import { pageSizes } from './page-sizes.js'
import { installChromium, installPackages, stop } from './setup.js'

// A mid-range phone on an average mobile network.
const CPU_SLOWDOWN = 4
const ROUNDS = 7
const NETWORK = { offline: false, latency: 100, downloadThroughput: 9e6 / 8, uploadThroughput: 3e6 / 8 }

installPackages()
const executablePath = installChromium()
const names = process.argv.slice(2)
const { preview } = await import('vite')
const { chromium } = await import('playwright-core')
const { default: compression } = await import('compression')

/** @type {Buffer | undefined} */
let photo
if (spawnSync('npx', ['vite', 'build', '--manifest', '--logLevel', 'warn'], { stdio: 'inherit', shell: process.platform === 'win32', env: { ...process.env, VITE_API_HOST: '' } }).status) stop('The app could not be built.')
const server = await preview({
  logLevel: 'error',
  preview: { port: 0 },
  // Compressed, as a real host would serve it.
  plugins: [{
    name: 'real-host',
    enforce: 'pre',
    configurePreviewServer({ middlewares }) {
      middlewares.use(/** @type {any} */ (compression()))
      middlewares.use('/limit', (_, response) => response.setHeader('Content-Type', 'text/html').end(readFileSync(new URL('measure-limit.html', import.meta.url))))
      // The demo shop's SVG pictures are far slower to render than a real shop's photos.
      middlewares.use('/demo/pictures', (_, response, next) => photo ? response.setHeader('Content-Type', 'image/jpeg').end(photo) : next())
    },
  }],
})
const address = `http://localhost:${/** @type {import('node:net').AddressInfo} */ (server.httpServer.address()).port}/`
const browser = await chromium.launch({ executablePath })

const MAX_SHIFT = 0.1
const shifts = await layoutShifts(browser, names)
for (const { id, shift, moved } of shifts.filter(({ shift }, i) => i < 5 || shift > MAX_SHIFT)) {
  console.log(`${shift > MAX_SHIFT ? '!' : ' '} ${id} shifts by ${shift.toFixed(3)} while it loads`)
  if (shift > MAX_SHIFT) console.log(`    ${moved.join('\n    ')}`)
}
if (names.length) process.exit(shifts[0]?.shift > MAX_SHIFT ? 1 : 0)

const camera = await browser.newPage({ viewport: { width: 400, height: 400 } })
await camera.goto(`${address}demo/pictures/lipstick.svg?w=400&h=400`)
photo = await camera.screenshot({ type: 'jpeg', quality: 80 })
await camera.close()

/** A browser context with empty caches. */
async function openPhone() {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  return { page, devtools, slowDown: (/** @type {number} */ rate) => devtools.send('Emulation.setCPUThrottlingRate', { rate }), close: () => context.close() }
}

const goods = '.page.top button:has-text("￥")'
const kilobyte = 1024

/**
 * The time of a performance mark in the page, in milliseconds.
 * @type {(page: import('playwright-core').Page, name: string) => Promise<number>}
 */
async function markTime(page, name) {
  const found = await page.waitForFunction(name => performance.getEntriesByName(name)[0]?.startTime, name)
  return /** @type {number} */ (await found.jsonValue())
}

/** Gives the demo shop the home page of one of the decoration examples. */
const useHome = (/** @type {string} */ example) => fetch(`${address}demo/example/decoration/${example}`)

async function firstLoad(path = '') {
  const { page, devtools, slowDown, close } = await openPhone()
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', NETWORK)
  await slowDown(CPU_SLOWDOWN)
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
    const check = () => {
      const isVisible = [...document.querySelectorAll('button')].some(button => button.textContent.includes('￥') && button.getBoundingClientRect().top < innerHeight)
      if (isVisible) console.log(performance.now())
      else requestAnimationFrame(check)
    }
    requestAnimationFrame(check)
  })
  // Reported through the console: polling would first load Playwright's own script into the page, on the slowed processor.
  const [message] = await Promise.all([page.waitForEvent('console', message => message.type() === 'log'), page.goto(address + path)])
  const time = Number(message.text())
  const { Script: script, Stylesheet: style } = bytes
  await page.waitForLoadState('networkidle')
  const shift = await page.evaluate(() => performance.getEntriesByName('shift').reduce((sum, entry) => sum + /** @type {PerformanceMark} */ (entry).detail, 0))
  await close()
  return { script: script / kilobyte, style: style / kilobyte, time, shift }
}

/** From the tap to the first frame of the new page, before its data has loaded. */
async function tapToPage() {
  const { page, slowDown, close } = await openPhone()
  await page.goto(address)
  await page.locator(goods).first().waitFor()
  await page.waitForTimeout(3000) // By now the next page's code has been prefetched.
  await slowDown(CPU_SLOWDOWN)
  await page.evaluate(() => {
    const top = document.querySelector('.page.top')
    addEventListener('click', ({ timeStamp }) => {
      const check = () => {
        if (document.querySelector('.page.top') === top) requestAnimationFrame(check)
        else requestAnimationFrame(now => performance.mark('page', { startTime: now - timeStamp }))
      }
      check()
    }, { capture: true, once: true })
  })
  await page.locator(goods).first().tap()
  const time = await markTime(page, 'page')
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
  await slowDown(CPU_SLOWDOWN)
  const [frames] = await Promise.all([
    page.evaluate(() => new Promise((resolve) => {
      const startedAt = performance.now()
      let frames = 0
      const count = (/** @type {number} */ now) => {
        frames++
        if (now - startedAt < 4000) requestAnimationFrame(count)
        else resolve(frames / (now - startedAt) * 1000)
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
      // A sliding page takes no taps, and Playwright's retries would scroll the goods away.
      await page.waitForFunction(() => !document.querySelector('.sliding') && document.querySelectorAll('.page').length === 1)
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

/** @param {number[]} results */
const median = results => results.toSorted((a, b) => a - b)[Math.floor(results.length / 2)]

// In turn, so that a busy moment of the machine slows all three alike. The first round warms up the server.
const rounds = []
for (let round = 0; round <= ROUNDS; round++) {
  await useHome('home-long')
  const long = await firstLoad()
  await useHome('home-plain')
  const [app, limit] = [await firstLoad(), await firstLoad('limit')]
  if (round) rounds.push({ app, long, limit })
}
const loads = rounds.map(({ app }) => app)
const ratios = rounds.map(({ app, limit }) => app.time / limit.time)
console.log(`First goods after ${Math.round(median(loads.map(({ time }) => time)))} ms, the limit being ${Math.round(median(rounds.map(({ limit }) => limit.time)))} ms.`)
console.log(`The ratio in each round: ${ratios.map(ratio => ratio.toFixed(2)).join(', ')}\n`)

const heaviest = pageSizes().slice(0, 5)
console.log(`The heaviest pages: ${heaviest.map(({ name, size }) => `${name} ${Math.round(size)} KB`).join(', ')}\n`)

const taps = [await tapToPage(), await tapToPage(), await tapToPage()]
/** @type {[name: string, value: number, unit: string, budget: number, isMinimum?: boolean][]} */
const results = [
  ['Script of the first load, compressed', loads[0].script, 'KB', 100],
  ['Style of the first load, compressed', loads[0].style, 'KB', 25],
  ['Own script of the heaviest page', heaviest[0].size, 'KB', 60],
  ['First goods, against the limit', median(ratios), '×', 1.5],
  ['First goods of 60 blocks, against 4', median(rounds.map(({ app, long }) => long.time / app.time)), '×', 1.15],
  ['Layout shift of the worst page', shifts[0].shift, '', MAX_SHIFT],
  ['Layout shift while the home page loads', loads[0].shift, '', 0.01],
  ['A page\'s frame after the tap', median(taps), 'ms', 100],
  ['Frames a second in a list of 500 goods', await scrolling(), '', 55, true],
  ['Memory kept after 30 pages', await memory(), 'MB', 1],
]
await browser.close()
await server.close()

for (const [name, value, unit, budget, isMinimum = false] of results) {
  const isMet = isMinimum ? value >= budget : value <= budget
  const text = (/** @type {number} */ number) => `${Number(number.toPrecision(3))} ${unit}`.padStart(8)
  console.log(`${isMet ? ' ' : '!'} ${name.padEnd(40)} ${text(value)}   ${isMinimum ? 'at least' : 'at most '} ${text(budget)}`)
  if (!isMet) process.exitCode = 1
}
