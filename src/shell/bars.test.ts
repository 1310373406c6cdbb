/*
 * Mounts the shell's bars, or opens the whole app, and checks them by what the page then shows:
 * its path, text, icons and colours. The tab bar tests put their state straight into the shared
 * `store`, which the bar draws from. Vue renders after a change, not during it, so `page.settle()`
 * or an awaited helper comes before the look at the page.
 */
import { describe, expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { onPullDownRefresh, useWayBack } from '@/kit/page'
import { runHooks, topPage } from '@/kit/stack'
import GoTop from '@/common/components/GoTop.vue'
import { openComponent } from '@/testing/mount'
import { openApp, page } from '@/testing/open-app'
import H5Navigation from './H5Navigation.vue'
import { parse } from './schema'
import { Tabbar } from './shop-api'
import { store } from './store'
import { getTabbar } from './tabbar'

describe('the navigation bar', () => {
  // The return value decides: the path string counts as handled, so the page stays at
  // `/component`, while `false` lets it close, just as without a function.
  it.each([
    ['closes the page', undefined, '/below'],
    ['does what the page declares', () => page.path(), '/component'],
    ['closes the page that declines', () => false, '/below'],
  ])('its arrow %s, as the back key does', async (_, wayBack, path) => {
    for (const goBack of [() => page.tap('返回'), page.back]) {
      const run = vi.fn(wayBack)
      await openComponent(defineComponent(() => {
        if (wayBack) useWayBack(run)
        return () => h(H5Navigation, { title: '订单' })
      }))
      await goBack()
      expect([page.path(), run.mock.calls.length]).toEqual([path, wayBack ? 1 : 0])
    }
  })

  it('goes home from the only page of the stack', async () => {
    await openApp('/pages_user/login_phone/service')
    await page.tap('首页')
    expect(page.path()).toBe('/pages/index/index')
  })
})

describe('the tab bar', () => {
  const entry = (id: number, navigation_name: string, navigation_link: string) => ({ id, navigation_name, navigation_link, navigation_icon: '/grey.png', navigation_icon_activate: '/lit.png' })
  const navigation = [entry(1, '首页', '/pages/index/index'), entry(2, '会员', '/pages_user/login_phone/service?isFrom=tab')]

  // Style 1 draws text and icons, '2' icons alone, 3 text alone. With font colour 2 the current
  // entry takes `select_color`; with '1' it gets `#FC4F1F`, which none of the settings contain.
  // Style '2' has no span to colour, hence `undefined`.
  it.each([
    [1, 2, '首页会员', ['/lit.png', '/grey.png'], '#111111'],
    ['2', 1, '', ['/lit.png', '/grey.png'], undefined],
    [3, '1', '首页会员', [], '#FC4F1F'],
  ])('draws the merchant\'s style %s with colours %s, also after a lost reply', async (footer_setting, font_color, text, icons, color) => {
    const { shop } = await openApp('/pages/index/index')
    Object.assign(store, { showTabbar: true, tabCurrent: 1, tabbar: parse(Tabbar, { footer_setting: { footer_setting, font_color, select_color: '#111111', default_color: '#222222' }, footer_navigation: navigation }) })
    // The reply to this request gets lost, so `getTabbar` must leave the bar in the store as it
    // was.
    shop.fail('api/v2/showFooterSetting', { lost: true })
    await getTabbar()
    await page.settle()
    const bar = page.element().querySelector('nav[aria-label=主导航]')!
    expect(bar.textContent).toBe(text)
    expect([...bar.querySelectorAll('img')].map(image => image.getAttribute('src'))).toEqual(icons)
    expect(bar.querySelector<HTMLElement>('[aria-current] span')?.style.color).toBe(color)
  })

  it('pushes a page that is not a tab, and highlights its entry until a tab is shown', async () => {
    await openApp('/pages/index/index')
    // Entry 1 belongs to the home page. The tap moves `tabCurrent` to 2, and going back must
    // restore it to 1.
    Object.assign(store, { showTabbar: true, indexCurrent: 1, tabbar: { footer_setting: { footer_setting: 1 }, footer_navigation: navigation } })
    await page.settle()
    await page.tap('会员')
    expect([page.path(), page.query(), store.tabCurrent]).toEqual(['/pages_user/login_phone/service', { isFrom: 'tab' }, 2])
    await page.back()
    expect(store.tabCurrent).toBe(1)
  })

  it('highlights the current tab, also one that opened before the bar loaded', async () => {
    await openApp('/pages/cart/cart')
    store.showTabbar = true
    await getTabbar()
    await page.settle()
    expect(page.element().querySelector('[aria-current]')?.textContent).toBe('购物车')
  })
})

it('the back-to-top button appears once the page is scrolled far enough', async () => {
  await openComponent(defineComponent(() => () => h(GoTop, { top: 600 })))
  // 599 is one short of `top`; 600 equals it and already shows the button.
  runHooks(topPage(), 'scroll', 599)
  await page.settle()
  expect(page.element().querySelector('button')).toBeNull()
  runHooks(topPage(), 'scroll', 600)
  await page.settle()
  expect(page.element().querySelector('button')).not.toBeNull()
})

it('pull to refresh reloads once, and only after a long enough pull', async () => {
  const reload = vi.fn(async () => {})
  await openComponent(defineComponent(() => { onPullDownRefresh(reload); return () => h('p', '名单') }), undefined, { pullDown: true })
  const finger = (type: string, clientY = 0, clientX = 0) => {
    const touch = { clientX, clientY } as Touch
    // It bubbles to reach handlers on the elements around the paragraph. A lifted finger leaves no
    // touches.
    page.element().querySelector('p')!.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { touches: type === 'touchend' ? [] : [touch] }))
    return page.settle()
  }
  const pull = async (...way: [y: number, x?: number][]) => {
    await finger('touchstart', 100)
    for (const [y, x] of way) await finger('touchmove', y, x)
    // Read while the finger is still down, because letting go can change the label.
    const said = page.text()
    await finger('touchend')
    return said
  }
  // The finger starts at y 100, so 179 is 79 pixels of travel and too short; 181 makes 81, which
  // is enough.
  expect(await pull([120], [179])).toContain('下拉刷新')
  // The first move goes 20 down but 90 sideways, so this is no pull, even when it later reaches
  // 200 down.
  expect(await pull([120, 90], [300, 90])).toBe('名单')
  expect(reload).not.toHaveBeenCalled()
  expect(await pull([120], [181])).toContain('释放更新')
  // The previous pull's reload still shows as loading, so this long pull must not start a second
  // one.
  expect(await pull([300])).toContain('加载中')
  expect(reload).toHaveBeenCalledOnce()
  await page.wait(400)
  expect(page.text()).toBe('名单')
})
