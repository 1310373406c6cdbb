/*
 * Drives the page stack through its exported navigation functions and compares the open addresses,
 * the rendered text and the order of the page hooks. A single component stands in for every path,
 * and the settings table decides how each path may be reached. Each test starts from a fresh stack
 * with only the home page and an empty event log.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { openApp, page } from '@/testing/open-app'
import { onHide, onShow, onUnload, usePage } from './page'
import type { Pages, PageSettings } from './stack'
import { choose, confirm } from './dialog'
import { HOME } from './route'
import { alivePages, linkTarget, navigateBack, navigateTo, openLaunchLink, redirectTo, reLaunch, stack, startStack, switchTab } from './stack'

const events: string[] = []
/**
 * The name is the id in the query, or else the first part of the path: "1" for /goods/detail?id=1,
 * "home" for /home. The count is the state that shows whether an instance survived.
 */
const Page = defineComponent(() => {
  const { query, path } = usePage()
  const name = query.id ?? path.split('/')[1]
  const count = ref(0)
  onShow(() => events.push(`${name} shown`))
  onHide(() => events.push(`${name} hidden`))
  onUnload(() => events.push(`${name} closed`))
  return () => h('button', { onClick: () => count.value++ }, `${name} ${count.value}`)
})
const settings: Record<string, PageSettings> = {
  '/home': { tab: true },
  '/user': { tab: true },
  '/goods/detail': {},
  '/goods/list': { internal: ['chosen'] },
  '/pay': { internal: true },
  '/web': { merchantOnly: true },
}
const pages: Pages = {
  settings: path => settings[path],
  load: async () => Page,
}
const open = () => stack.map(({ address }) => address)

beforeEach(async () => {
  await openApp('/pages/index/index')
  // Emptied after the app has opened, so the log begins with the events of the stack started next.
  events.length = 0
  startStack(pages, ['/home'])
  await page.settle()
})

describe('the page stack', () => {
  it('keeps the state of a covered page, and runs the hooks in order', async () => {
    navigateTo('/goods/detail', { id: 1 })
    await page.settle()
    await page.tap('1 0')
    navigateTo('/goods/detail', { id: 2 })
    await page.settle()
    expect(page.text()).toBe('2 0')
    await page.back()
    expect(page.text()).toBe('1 1')
    expect(events).toEqual(['home shown', 'home hidden', '1 shown', '1 hidden', '2 shown', '2 hidden', '2 closed', '1 shown'])
  })

  it.each([
    ['an unknown path', () => navigateTo('/nowhere')],
    ['a tab page by opening', () => navigateTo('/user')],
    ['a tab page by redirecting', () => redirectTo('/user')],
    ['a page by switching', () => switchTab('/goods/list')],
    ['an unknown path by relaunching', () => reLaunch('/nowhere')],
  ])('refuses %s and changes nothing', (_, step) => {
    navigateTo('/goods/detail?id=1')
    step()
    expect(open()).toEqual(['/home', '/goods/detail?id=1'])
  })

  it('keeps one instance of each tab page; a relaunch closes them all', async () => {
    await page.tap('home 0')
    navigateTo('/goods/list')
    switchTab('/user')
    await page.settle()
    // The switch drops the list page from the stack, while the covered home page lives on and
    // later still shows its count of 1.
    expect(open()).toEqual(['/user'])
    switchTab('/home')
    await page.settle()
    expect(page.text()).toBe('home 1')
    reLaunch('/goods/list')
    await page.settle()
    expect(alivePages.value.map(({ path }) => path)).toEqual(['/goods/list'])
    expect(events).toContain('user closed')
  })

  // Nothing settles between the steps, so each must build on the one before. The redirect replaces
  // id=2 with the list, id=3 makes four pages, and going back 2 leaves home and id=1. Going back 9
  // stops at the first page.
  it('handles navigations in quick succession', () => {
    navigateTo('/goods/detail?id=1')
    navigateTo('../goods/detail?id=2')
    redirectTo('list')
    navigateTo('/goods/detail?id=3')
    navigateBack(2)
    expect(open()).toEqual(['/home', '/goods/detail?id=1'])
    navigateBack(9)
    expect(open()).toEqual(['/home'])
  })

  it('lets the back key exit the app only from the last page', async () => {
    expect(await page.back()).toBe(false)
    navigateTo('/goods/list')
    expect(await page.back()).toBe(true)
    expect(open()).toEqual(['/home'])
  })
})

// An internal page is closed to both kinds of link, and an internal parameter closes its page only
// when present. A link from outside also loses the title and logo, and can't open a page for the
// merchant only.
it.each([
  ['/goods/detail?id=1&title=热线&logo=/a.png', '/goods/detail?id=1&title=热线&logo=/a.png', '/goods/detail?id=1'],
  ['/goods/../web?url=https://a.example', '/web?url=https://a.example', HOME],
  ['/goods/list?id=1', '/goods/list?id=1', '/goods/list?id=1'],
  ['/goods/list?chosen=1', HOME, HOME],
  ['/pay?money=1', HOME, HOME],
])('%s leads the merchant\'s link to %s, and one from outside to %s', (link, merchant, outside) => {
  expect(decodeURIComponent(linkTarget(link, 'merchant'))).toBe(merchant)
  expect(decodeURIComponent(linkTarget(link, 'outside'))).toBe(outside)
})

it('a launch link cancels the dialogs of the pages that it closes', async () => {
  // Not awaited yet, since both dialogs stay open until the launch link closes their page.
  const answers = Promise.all([confirm('是否确认收货?'), choose('选择', ['一', '二'])])
  openLaunchLink('/goods/detail?id=1')
  expect(await answers).toEqual([false, undefined])
  expect(open()).toEqual(['/goods/detail?id=1'])
})
