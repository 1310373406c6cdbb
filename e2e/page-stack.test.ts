import { fileURLToPath } from 'node:url'
import { build } from 'vite'
import { describe, expect, it } from 'vitest'
import { HOME } from '@/kit/route'
import { openTab, serve } from './tab'

// The page stack alone, with dummy pages, against a real browser's history.
const path = (to: string) => fileURLToPath(new URL(to, import.meta.url))
const config = { root: path('page-stack'), build: { outDir: path('../node_modules/.cache/page-stack'), emptyOutDir: true } }
await build({ ...config, configFile: path('../vite.config.ts'), logLevel: 'warn' })
const origin = await serve(config)

async function openPages(route = '') {
  const page = await openTab(origin)
  await page.open(route)
  await page.waitForText('{')
  return { ...page, act: (steps: () => void) => page.tab.evaluate(steps) }
}

describe('the browser\'s history', () => {
  it('follows rapid navigations, and goes back and forward through them', async () => {
    const page = await openPages()
    await page.act(() => {
      const { navigateTo, navigateBack, redirectTo } = window.kit
      navigateTo('/goods', { id: 1 })
      navigateTo('/goods', { id: 2 })
      navigateBack()
      navigateTo('/goods', { id: 3 })
      redirectTo('/cart', { id: 4 })
      navigateTo('/goods', { id: 5 })
      navigateTo('/goods', { id: 6 })
      navigateBack(2)
      navigateTo('/goods', { id: 7 })
    })
    await page.waitForRoute('/goods?id=7')
    for (const [step, route] of [['back', '/cart?id=4'], ['back', '/goods?id=1'], ['forward', '/cart?id=4'], ['back', '/goods?id=1'], ['back', HOME]] as const) {
      await page[step]()
      await page.waitForRoute(route)
      await page.waitForText(route.replace('?id=', ' '))
    }
  })

  it('keeps the state and scroll position of a covered page', async () => {
    const page = await openPages('/goods?id=1')
    await page.tap('taps: 0')
    const place = () => page.tab.locator('.top .scroller').evaluate(box => box.scrollTop)
    const before = await place()
    expect(before).toBeGreaterThan(500)
    await page.act(() => window.kit.navigateTo('/goods?id=2'))
    await page.waitForText('taps: 0')
    await page.back()
    await page.waitForText('taps: 1')
    expect(await place()).toBe(before)
  })

  it('restores the stack after a reload', async () => {
    const page = await openPages()
    await page.act(() => {
      window.kit.navigateTo('/goods?id=1')
      window.kit.navigateTo('/goods?id=2')
    })
    await page.waitForRoute('/goods?id=2')
    await page.reload()
    await page.waitForText('/goods 2')
    await page.back()
    await page.waitForText('/goods 1')
    await page.act(() => window.kit.reLaunch('/user'))
    await page.waitForRoute('/user')
    expect(await page.tab.evaluate(() => window.kit.stack.length)).toBe(1)
  })

  it('opens a typed address on top, a tab page alone, and ignores an unknown one', async () => {
    const page = await openPages('/goods?id=1')
    await page.tap('taps: 0')
    await page.open('/goods?id=2')
    await page.waitForText('/goods 2')
    await page.open('/nowhere')
    await page.waitForRoute('/goods?id=2')
    await page.back()
    await page.waitForText('taps: 1')
    await page.forward()
    await page.waitForText('/goods 2')
    await page.open('/user')
    await page.waitForText('/user')
    expect(await page.tab.evaluate(() => window.kit.stack.length)).toBe(1)
  })

  it('lets a page handle back itself, and leaves it with the next one', async () => {
    const page = await openPages()
    await page.act(() => window.kit.navigateTo('/goods?popup=1'))
    await page.waitForText('a popup')
    await page.back()
    await page.waitForRoute('/goods?popup=1')
    expect(await page.tab.getByText('a popup').count()).toBe(0)
    await page.back()
    await page.waitForRoute(HOME)
  })

  it('leads home from a stack that has replaced the home page, and out of the site from there or from the page of entry', async () => {
    const page = await openPages()
    await page.act(() => {
      window.kit.navigateTo('/goods?id=1')
      window.kit.navigateTo('/goods?id=2')
      window.kit.reLaunch('/cart?popup=1')
    })
    await page.waitForText('a popup')
    await page.forward()
    await page.reload()
    await page.waitForText('a popup')
    await page.back()
    await page.waitForRoute('/cart?popup=1')
    expect(await page.tab.getByText('a popup').count()).toBe(0)
    await page.back()
    await page.waitForRoute(HOME)
    await page.waitForText(HOME)
    await page.act(() => window.kit.switchTab('/user'))
    await page.waitForRoute('/user')
    await page.back()
    await page.waitForRoute(HOME)
    await page.back()
    expect(page.tab.url()).toBe('about:blank')

    await page.open('/goods?id=3')
    await page.waitForText('/goods 3')
    await page.act(() => window.kit.navigateTo('/cart'))
    await page.waitForRoute('/cart')
    await page.back()
    await page.waitForRoute('/goods?id=3')
    await page.back()
    expect(page.tab.url()).toBe('about:blank')
    // The blank page has no storage for the set-up in `openTab`.
    page.errors.length = 0
  })

  it('does not go forward to what lay on a page that has been replaced', async () => {
    const page = await openPages()
    await page.act(() => {
      window.kit.navigateTo('/goods?id=1')
      window.kit.navigateTo('/goods?id=2')
    })
    await page.waitForRoute('/goods?id=2')
    await page.back()
    await page.waitForRoute('/goods?id=1')
    await page.act(() => window.kit.redirectTo('/cart'))
    await page.waitForRoute('/cart')
    await page.forward()
    await page.waitForRoute('/cart')
    await page.waitForText('/cart')
    await page.back()
    await page.waitForRoute(HOME)
  })

  it('opens no pages of a shopper whose session has ended, neither by forward nor by a reload', async () => {
    const page = await openPages('/user')
    await page.act(() => {
      sessionStorage.setItem('visitor', '7')
      window.kit.navigateTo('/goods?id=1&title=Lin')
    })
    await page.waitForText('Lin')
    await page.act(() => {
      sessionStorage.removeItem('visitor')
      window.kit.reLaunch('/user')
    })
    await page.waitForRoute('/user')
    await page.forward()
    await page.waitForRoute('/user')
    await page.reload()
    await page.waitForText('/user')
    await page.forward()
    await page.waitForRoute('/user')

    await page.act(() => {
      sessionStorage.setItem('visitor', '7')
      window.kit.navigateTo('/goods?id=2&title=Lin')
    })
    await page.waitForText('Lin')
    await page.reload()
    await page.waitForText('Lin')
    await page.act(() => sessionStorage.removeItem('visitor'))
    await page.reload()
    await page.waitForRoute('/goods?id=2')
    await page.waitForText('/goods 2')
    await page.back()
    await page.waitForRoute(HOME)
  })

  it('follows a stack that is deeper than the browser\'s history', async () => {
    const page = await openPages()
    await page.act(() => { for (let id = 1; id <= 60; id++) window.kit.navigateTo('/goods', { id }) })
    await page.waitForRoute('/goods?id=60')
    for (const id of [59, 58]) {
      await page.back()
      await page.waitForRoute(`/goods?id=${id}`)
    }
    await page.reload()
    await page.waitForText('/goods 58')
    await page.act(() => window.kit.switchTab('/user'))
    await page.waitForRoute('/user')
    await page.act(() => window.kit.navigateTo('/cart'))
    await page.waitForRoute('/cart')
    await page.back()
    await page.waitForRoute('/user')
  })

  it('keeps special characters in a query', async () => {
    const query = { text: 'Q&A = 50% #1 a+b/？ 中文 "\' %41', empty: '' }
    const page = await openPages()
    await page.tab.evaluate(query => window.kit.navigateTo('/goods', query), query)
    const arrived = async () => JSON.parse(await page.tab.locator('.top pre').textContent() ?? '')
    await page.waitForText('中文')
    expect(await arrived()).toEqual(query)
    await page.reload()
    await page.waitForText('中文')
    expect(await arrived()).toEqual(query)
  })
})
