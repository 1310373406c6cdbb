/*
 * Checks how the production build starts and what it ships. Some tests open the app and hold back
 * or drop its scripts to see what happens meanwhile; the others measure or search the files in
 * dist, which must have been built before.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { expect, it } from 'vitest'
import { openApp, openExample } from './open-app'

it('opens the shop at its home page, with the tab bar in the merchant\'s colour', async () => {
  const { page } = await openApp()
  await page.tap('分类')
  await page.waitForRoute('/pages/classify/classify')
  const label = page.tab.locator('nav [aria-current=page] span').last()
  expect(await label.evaluate(element => getComputedStyle(element).color)).toBe('rgb(255, 161, 137)')
})

it('sends the home page\'s requests while the script downloads, and none of them twice', async () => {
  const { page, shop } = await openApp('/pages/cart/cart', { as: 'lin' })
  await page.waitForText('全选')
  await page.tab.goto(new URL('/demo/pages/cross-border', page.tab.url()).href)
  const received = () => shop.received.map(({ path, params }) => path + JSON.stringify(params))
  expect(received().join()).not.toContain('componentsList')

  let release = () => {}
  // The executor runs at once, so release is the real resolver by the time it is called.
  const released = new Promise<void>((resolve) => { release = resolve })
  await page.tab.route(/assets\/index-.*\.js/, route => released.then(() => route.continue()))
  // Emptied in place, because the shop keeps adding to this same array.
  shop.received.length = 0
  // Not awaited yet, since the script is held until release is called.
  const opened = page.open('')
  // The goods are requested while the main script is still held, so that script cannot be the
  // sender.
  await expect.poll(() => received().join(), { timeout: 20_000 }).toContain('getGoodsOptionGoodsList')
  release()
  await opened
  await page.waitForText('正品保障')
  await expect.poll(() => received().join()).toContain('BuriedPoint')
  // A request counts as repeated when path and parameters are both equal; the set drops repeats,
  // so the lists match only if there were none.
  expect(received()).toEqual([...new Set(received())])
})

it('offers to load again when the app\'s script is lost', async () => {
  // The route aborts one request and then steps aside, which lets the reload succeed.
  const { page } = await openExample({ route: '/pages/index/index', shows: '正品保障' }, async (tab) => { await tab.route(/assets\/index-.*\.js/, route => route.abort(), { times: 1 }) })
  await page.waitForText('页面加载失败，请检查网络')
  page.errors.length = 0
  await page.tap(page.tab.getByRole('button', { name: '重新加载' }))
  await page.waitForText('正品保障')
})

it('keeps the scripts and styles of the first screen within budget', async () => {
  // The prefetch of the next page stays unanswered: on a slow machine it would start before the first goods show.
  const { page } = await openExample({ route: '/pages/index/index', shows: '￥' }, async (tab) => { await tab.route(/assets\/pages-/, () => {}) })
  await page.waitForText('￥')
  const files = await page.tab.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname))
  // A path such as /assets/a.js is read from dist/assets/a.js and compressed here; files of 30,720
  // and 20,480 bytes after gzip add up to 50.
  const kilobytes = (ending: string) => files.filter(file => file.endsWith(ending)).reduce((sum, file) => sum + gzipSync(readFileSync(`dist${file}`)).length, 0) / 1024
  // The lower bound catches an empty list of files, which would pass any upper limit.
  expect(kilobytes('.css')).toBeGreaterThan(1)
  expect(kilobytes('.css')).toBeLessThan(25)
  expect(kilobytes('.js')).toBeGreaterThan(1)
  expect(kilobytes('.js')).toBeLessThan(100)
})

it('keeps the chunk that all pages share small, and Vant out of it', () => {
  const [file] = readdirSync('dist/assets').filter(name => /^common-.*\.js$/.test(name))
  const code = readFileSync(`dist/assets/${file}`, 'utf8')
  expect(code).not.toContain('van-')
  // Exactly one import is allowed, from the index or start chunk, so loading the shared chunk
  // pulls in no other directly.
  expect(code.match(/(?:from|import)"\.\/[^"]+"/g)).toEqual([expect.stringMatching(/\/(?:index|start)-/)])
  expect(gzipSync(code).length / 1024).toBeLessThan(30)
})

it('ships the licence notices of packages, native plugins and icon sets', () => {
  const notices = readFileSync('dist/licenses.txt', 'utf8')
  const expected = ['\n@vue/runtime-core ', '\n@capacitor/android ', '\n@capacitor/keyboard ', 'Copyright (c) Paweł Kuna\n\nPermission is hereby granted', 'Copyright (c) Google Inc\n\nApache License']
  // Collects the texts that are absent, so a failure names them.
  expect(expected.filter(text => !notices.includes(text))).toEqual([])
})
