import { topPage } from '@/kit/stack'
import { call } from './api'
import { footerSetting, themeColor } from './shop-api'
import type { Tabbar, TabbarEntry } from './shop-api'
import { store } from './store'
import { tabIcon } from './tab-icons'
import { paletteOf } from './theme'

const entries = [
  { id: 53, navigation_name: '首页', navigation_link: '/pages/index/index', icon: 'home' },
  { id: 54, navigation_name: '分类', navigation_link: '/pages/classify/classify', icon: 'category' },
  { id: 55, navigation_name: '购物车', navigation_link: '/pages/cart/cart', icon: 'cart' },
  { id: 56, navigation_name: '我的', navigation_link: '/pages/user/user', icon: 'user' },
] as const

const currents = {
  '/pages/index/index': 'indexCurrent',
  '/pages/classify/classify': 'classifyCurrent',
  '/pages/cart/cart': 'cartCurrent',
  '/pages/user/user': 'userCurrent',
} as const

const isTab = (link: string): link is keyof typeof currents => link in currents

/** For a merchant who has configured no entries. */
function defaultBar(color: number): Tabbar {
  const { accentLight } = paletteOf(color)
  return {
    footer_setting: { footer_setting: 1, bottom_background: '#fff', font_color: 2, default_color: '#8A8A8A', select_color: accentLight },
    footer_navigation: entries.map(({ icon, ...entry }): TabbarEntry => ({
      ...entry,
      navigation_icon: tabIcon(icon),
      navigation_icon_activate: tabIcon(icon, accentLight),
    })),
  }
}

let isDefault = false

function show(tabbar: Tabbar) {
  for (const entry of tabbar.footer_navigation) {
    if (!isTab(entry.navigation_link)) continue
    store[currents[entry.navigation_link]] = entry.id
    if (entry.navigation_link === '/pages/index/index' && store.tabCurrent === '') store.tabCurrent = entry.id
  }
  store.tabbar = tabbar
  // The tab page may have opened before the bar was loaded.
  const path = topPage()?.path ?? ''
  if (isTab(path)) lightTab(path)
}

export async function getTabbar() {
  const reply = await call(footerSetting)
  // After a failure, a bar that was loaded earlier stays. Without any bar a tab page would be a dead end.
  if (!reply.ok && store.tabbar.footer_navigation.length) return
  const configured = reply.ok && reply.data.footer_navigation.length ? reply.data : undefined
  isDefault = !configured
  show(configured ?? defaultBar(store.themeColor))
}

export async function getThemeColor() {
  const reply = await call(themeColor)
  if (!reply.ok) return
  const color = reply.data.theme_color
  // The two loads race: rebuild a default bar that was built before the theme was known.
  if (!store.tabbar.footer_navigation.length || (isDefault && color !== store.themeColor)) {
    isDefault = true
    show(defaultBar(color))
  }
  store.themeColor = color
}

/** Highlights a tab page's entry; the page calls it whenever it is shown. */
export const lightTab = (path: keyof typeof currents) => { store.tabCurrent = store[currents[path]] }
