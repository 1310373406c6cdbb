import { readdirSync, readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { expect, it } from 'vitest'
import { openApp } from './open-app'

it('opens the shop at its home page, with the tab bar in the merchant\'s colour', async () => {
  const { page } = await openApp()
  await page.tap('分类')
  await page.waitForRoute('/pages/classify/classify')
  const label = page.tab.locator('nav [aria-current=page] span').last()
  expect(await label.evaluate(element => getComputedStyle(element).color)).toBe('rgb(255, 161, 137)')
})

it('keeps the scripts and styles of the first screen within budget', async () => {
  const { page } = await openApp()
  await page.waitForText('￥')
  const files = await page.tab.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname))
  const kilobytes = (ending: string) => files.filter(file => file.endsWith(ending)).reduce((sum, file) => sum + gzipSync(readFileSync(`dist${file}`)).length, 0) / 1024
  expect(kilobytes('.css')).toBeGreaterThan(1)
  expect(kilobytes('.css')).toBeLessThan(25)
  expect(kilobytes('.js')).toBeGreaterThan(1)
  expect(kilobytes('.js')).toBeLessThan(100)
})

it('keeps the chunk that all pages share small, and Vant out of it', () => {
  const [file] = readdirSync('dist/assets').filter(name => /^common-.*\.js$/.test(name))
  const code = readFileSync(`dist/assets/${file}`, 'utf8')
  expect(code).not.toContain('van-')
  expect(code.match(/(?:from|import)"\.\/[^"]+"/g)).toEqual([expect.stringMatching(/\/(?:index|start)-/)])
  expect(gzipSync(code).length / 1024).toBeLessThan(30)
})
