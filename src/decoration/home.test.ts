/*
 * Opens the app against a demo shop and follows the home page through loading, failure, retry and
 * return. A test prepares the shop, often with replies that are lost, refused or held back, then
 * acts as the shopper or announces an event, and compares the visible text with the requests that
 * the shop received. Requests set to be lost or refused are left out of those counts. A failure
 * has to be set up before the action that sends its request.
 */
import { describe, expect, it, vi } from 'vitest'
import decoration from '#demo/features/decoration'
import { coupons } from '#demo/features/decoration/blocks/goods'
import type { createDemo } from '#demo/index'
import { paginate } from '#demo/core/paginate'
import { navigateBack, navigateTo, switchTab } from '@/kit/stack'
import { REQUEST_TIMEOUT } from '@/kit/toast'
import { receiveCoupon } from '@/goods/coupons/api'
import { call } from '@/shell/api'
import { announce } from '@/shell/events'
import { login, store } from '@/shell/store'
import { scrollIntoView } from '@/testing/intersection'
import { openApp as open, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { componentsList, componentsTwo, goodsOfTab, popUpAds } from './api'

type Shop = ReturnType<typeof createDemo>
const HOME = '/pages/index/index'

/**
 * The plain home page is set up first and the test's own changes follow, so that these have the
 * last word.
 */
const openApp: typeof open = (route, options) => open(route, { ...options, shop(shop) {
  shop.use(decoration).usePlainHome()
  options?.shop?.(shop)
} })
const layouts = (shop: Shop) => sentTo(shop, '/api/v3/componentsList').length
const searchBar = (shop: Shop, title: string) => shop.override(componentsTwo, () => [
  { component_id: String(shop.use(decoration).searchBar.id), component_name: 'search_com', component_data: { SearchComponentStyle: { bg_color: '' }, SearchComponentInfo: { search_title: title } } },
])
async function visit(path: string) {
  navigateTo(path)
  await page.settle()
  navigateBack()
  await page.settle()
}

describe('the blocks of a page', () => {
  const layout = ['search_com', 'goods_option', 'newuser_com', 'floor_com', 'customer_server_com', 'never_heard_of']
  const composed = (shop: Shop) => shop.override(componentsList, () => layout.map((component_name, i) => ({ id: i + 1, component_name, template_view_id: 1 })))

  it('are requested in parallel, unbatched ones first', async () => {
    const { shop } = await openApp(HOME, { shop: composed })
    const item = (component_id: number, component_name: string) => ({ component_id, template_view_id: 1, component_name })
    // The pattern leaves out the layout (componentsList) but matches floorComponents, as it
    // ignores case. Ids follow from the position in layout: floor_com is fourth, so 4.
    // componentsOne goes out although no block here belongs to it, since just a retry skips empty
    // batches.
    expect(shop.received.filter(({ path }) => /components(?!List)|new_user/i.test(path))).toEqual([
      { path: '/api/new_user_only', params: { component_id: '3', id: '3' } },
      { path: '/api/v3/componentsOne', params: { componentsOneData: [] } },
      { path: '/api/v3/componentsThree', params: { componentsThreeData: [item(2, 'goods_option')] } },
      { path: '/api/v3/floorComponents', params: { componentsFloorData: [item(4, 'floor_com')] } },
      { path: '/api/v3/componentsTwo', params: { componentsTwoData: [item(1, 'search_com'), item(5, 'customer_server_com')] } },
    ])
  })

  it('render even when others fail', async () => {
    const { page, storage } = await openApp(HOME, { shop: (shop) => {
      shop.fail('/api/v3/componentsThree', { reply: { code: 500 } })
      // This batch succeeds, but with a number where the banner's list of pictures belongs. The
      // search bar thus has to survive unusable content as well as a refused batch.
      shop.fail('/api/v3/componentsOne', { reply: { code: 200, data: { componentsData: [{ component_id: shop.use(decoration).banners.id, component_name: 'exchange_picture_com', component_data: { bannerImageList: 5 } }] } } })
    } })
    expect(page.has('搜索进口好物')).toBe(true)
    expect(page.text()).not.toMatch(/推荐|重试/)
    expect(storage.get('searchData')).toMatchObject({ component_name: 'search_com', component_data: { SearchComponentInfo: { customer_status: 1 } } })
  })

  it('that failed are requested again, and no others', async () => {
    const { page, shop } = await openApp(HOME, { shop: shop => shop.fail('/api/v3/componentsThree', { lost: true }) })
    await page.tap('部分内容加载失败，点击重试')
    expect(page.text()).toMatch(/搜索进口好物.*热销指数/)
    expect(page.has('点击重试')).toBe(false)
    // The retry sent neither the layout nor the batch that had already arrived a second time.
    expect([layouts(shop), sentTo(shop, '/api/v3/componentsOne').length]).toEqual([1, 1])
  })

  it('keep their content when a reload fails, and are requested again on the next visit', async () => {
    const { page, shop } = await openApp(HOME)
    // The new title waits behind the lost reply: the reload fails, so the old text has to stay
    // until the visit brings the new one.
    searchBar(shop, '新的搜索')
    shop.fail('/api/v3/componentsTwo', { lost: true })
    announce('reflashIndex', true)
    await page.settle()
    expect(page.text()).toMatch(/搜索进口好物/)
    await visit('/pages_cart/search/search')
    expect(page.text()).toMatch(/新的搜索/)
    // One layout on opening and one for the reload. The visit asks for the missing contents alone.
    expect(layouts(shop)).toBe(2)
  })

  it('stay as they are when the server refuses their contents, and are not requested again', async () => {
    const { page, shop } = await openApp(HOME)
    for (const batch of ['Two', 'Three']) shop.fail(`/api/v3/components${batch}`, { reply: { code: 500 } })
    announce('reflashIndex', true)
    await page.settle()
    // Long enough for an unanswered request to become overdue, which a refused one must not.
    await page.wait(REQUEST_TIMEOUT)
    await visit('/pages_cart/search/search')
    expect(page.text()).toMatch(/搜索进口好物.*热销指数/)
    expect(page.has('重试')).toBe(false)
    // The refused requests are not counted.
    expect(['Two', 'Three'].map(batch => sentTo(shop, `/api/v3/components${batch}`).length)).toEqual([1, 1])
  })

  it('that hang get a retry, and still show if they arrive after all', async () => {
    // The first layout is lost so that the three batches can be held back before the retry asks
    // for them.
    const { page } = await openApp(HOME, { shop: shop => shop.fail('/api/v3/componentsList', { lost: true }) })
    const arrive = ['One', 'Two', 'Three'].map(batch => stallRequest(`/api/v3/components${batch}`))
    await page.tap('重新加载')
    expect(page.has('重新加载')).toBe(false)
    await page.wait(REQUEST_TIMEOUT)
    expect(page.has('重新加载')).toBe(true)
    // Replies after the timeout are still accepted, and the offer to retry goes away with them.
    for (const release of arrive) await release()
    expect(page.has('热销指数')).toBe(true)
    expect(page.text()).not.toMatch(/重新加载|重试/)
  })

  it('far below wait for the first paint, and are not overdue meanwhile in a background tab', async () => {
    const { page, shop } = await openApp('/pages/cart/cart')
    const frames: FrameRequestCallback[] = []
    // Frames are collected and not run, as in a tab that is not visible, so the first paint does
    // not come. push returns the new length, which serves as the frame's handle.
    const hidden = vi.spyOn(globalThis, 'requestAnimationFrame').mockImplementation(frame => frames.push(frame))
    // newuser_com lies below the first screen and has a request of its own, which is the kind that
    // waits for the paint.
    shop.override(componentsList, () => ['goods_option', 'floor_com', 'newuser_com'].map((component_name, i) => ({ id: i + 1, component_name, template_view_id: 1 })))
    switchTab(HOME)
    await page.settle()
    await page.wait(REQUEST_TIMEOUT)
    expect(sentTo(shop, '/api/new_user_only')).toHaveLength(0)
    expect(page.text()).not.toContain('加载失败')
    // The real function is back before the held frames run, so frames requested from then on do
    // come.
    hidden.mockRestore()
    frames.forEach(frame => frame(0))
    await page.wait(100)
    expect(sentTo(shop, '/api/new_user_only')).toHaveLength(1)
  })

  it('far below render only when they come near', async () => {
    const { page } = await openApp(HOME, { shop(shop) {
      for (let i = 0; i < 56; i++) shop.decoration.addBlock({ position: 2000, component_name: 'notice_com', component_data: { NoticeComponentList: [{ title: `公告${i}` }], NoticeComponentStyle: [] } })
    } })
    expect(page.has('公告')).toBe(false)
    scrollIntoView(page.element().querySelector('.column > :last-child > :last-child')!)
    await page.settle()
    // The notices are numbered 0 to 55. The last one is drawn, and those skipped on the way to it
    // are not.
    expect(page.text().match(/公告\d+/g)).toEqual(['公告55'])
  })

  it('come from the latest load, whichever reply arrives last', async () => {
    let answer = () => {}
    const { page, shop } = await openApp(HOME)
    shop.fail('/api/v3/componentsList', { after: new Promise<void>((resolve) => { answer = resolve }) })
    announce('refreshData')
    announce('reflashIndex', false)
    announce('reflashIndex', true)
    searchBar(shop, '新的搜索')
    answer()
    await page.settle()
    // The whole list of matches is compared, so the old title may not appear beside the new one.
    expect(page.text().match(/搜索进口好物|新的搜索/g)).toEqual(['新的搜索'])
    expect(layouts(shop)).toBe(3)
    // Once on opening and once after the three announcements: a layout that was overtaken is not
    // followed by its contents.
    expect(sentTo(shop, '/api/v3/componentsOne')).toHaveLength(2)
  })
})

describe('the home page', () => {
  it('loads once, and counts every visit', async () => {
    const { shop } = await openApp(HOME, { as: 'lin' })
    await visit('/pages_cart/search/search')
    expect(layouts(shop)).toBe(1)
    expect(sentTo(shop, '/api/v2/BuriedPoint')).toEqual([{ type: 'index', platform: '3' }, { type: 'index', platform: '3' }])
    expect(sentTo(shop, '/api/v2/issueRedEnvelopes')).toEqual([{ user_id: String(store.userInfo.id) }])
  })

  // The numbers are the layouts received while the share target is open and after going back: 0
  // then 1 for goods_id=1001, 1 then 2 for toShareCoupon=1.
  it.each([
    ['waits with loading', 'goods_id=1001', [0, 1]],
    ['loads meanwhile and once more', 'toShareCoupon=1', [1, 2]],
  ])('under a share target %s until the shopper comes back', async (_, query, [before, after]) => {
    const { page, shop } = await openApp(`${HOME}?${query}`)
    expect(layouts(shop)).toBe(before)
    await page.back()
    expect(layouts(shop)).toBe(after)
    expect(page.has('推荐')).toBe(true)
    await visit('/pages_cart/search/search')
    expect(layouts(shop)).toBe(after)
  })

  it('keeps its tab bar and offers a retry when the layout fails', async () => {
    // Two losses, one for the opening and one for the retry, leave the visit as the first load
    // that gets through.
    const { page, shop } = await openApp(HOME, { shop: shop => shop.fail('/api/v3/componentsList', { lost: true }, { lost: true }) })
    expect(store.showTabbar).toBe(true)
    await page.tap('重新加载')
    expect(page.has('重新加载')).toBe(true)
    await visit('/pages_cart/search/search')
    expect(page.has('推荐')).toBe(true)
    expect(layouts(shop)).toBe(1)
  })

  it('says so when its shop\'s name is missing, and gets it on the next visit', async () => {
    const { page } = await openApp(HOME, { launch: true, shop: shop => shop.fail('api/ShopInfo/info', { lost: true }) })
    expect([page.has('岚桥商城'), page.has('内容可能不是最新')]).toEqual([false, true])
    await visit('/pages_cart/search/search')
    expect([page.has('岚桥商城'), page.has('内容可能不是最新')]).toEqual([true, false])
  })

  it('repeats the loads of the shell on a retry', async () => {
    const { page, shop } = await openApp(HOME, { launch: true, shop: shop => shop.failEvery(() => ({ lost: true })) })
    shop.failEvery(undefined)
    await page.tap('重新加载')
    expect(page.text()).toMatch(/岚桥商城.*热销指数.*购物车/)
    // Both values belong to the shell and not to the blocks, so they show that the retry reached
    // its loads too.
    expect([store.themeColor, store.tscanshow]).toEqual([1, true])
  })

  it('shows an advert until it is taken or closed, and not again when it is sent anew or somebody signs in', async () => {
    const { page, shop } = await openApp(HOME, { shop: shop => shop.override(popUpAds, () => ({ is_show: true, image: '', url_type: 5, url: '', goods_id: '', activity_id: 3 })) })
    await vi.dynamicImportSettled()
    // Without a signed-in shopper the tap ends in a call to sign in, and the advert stays for the
    // next tap.
    await page.tap('查看活动')
    expect(page.toast()).toBe('请登录')
    shop.fail('/api/v3/userCenter/getRedEnvelopes', { reply: { code: 200, msg: '领取成功' } })
    const arrive = stallRequest('/api/v3/userCenter/getRedEnvelopes')
    await page.tap('查看活动')
    await page.tap('查看活动')
    await arrive()
    expect(page.toast()).toBe('领取成功')
    announce('reflashIndex', true)
    await page.settle()
    expect(page.element().querySelector('[role=dialog]')).toBeNull()
    expect(sentTo(shop, '/api/v3/setPopUpAdsLog')).toHaveLength(3)

    navigateTo('/pages_user/login_phone/login_phone')
    login(shop.shoppers.signIn(shop.people.lin))
    navigateBack()
    await page.settle()
    expect(page.element().querySelector('[role=dialog]')).toBeNull()
  })
})

describe('coupons', () => {
  it('that were taken elsewhere, or with a lost reply, are no longer offered', async () => {
    const { page, shop } = await openApp(HOME, { as: 'xin', shop(shop) { shop.decoration.addBlock({ ...coupons(shop, 1), position: 1 }) } })
    const taken = () => page.element().querySelectorAll('.coupon.taken').length
    const before = taken()
    navigateTo('/pages_cart/search/search')
    await page.settle()
    // Sends the request directly, so the home page learns of it no sooner than when it is shown
    // again.
    await call(receiveCoupon, { coupon_id: shop.coupons.open().find(offer => !shop.coupons.holds(shop.people.xin, offer))!.id })
    await page.back()
    expect(taken()).toBe(before + 1)

    // Here the shop carries out the request and just the reply is lost, so the coupon has to show
    // as taken all the same.
    shop.fail('/api/v2/receiveCoupon', { replyLost: true })
    await page.tap('点击领取')
    expect(taken()).toBe(before + 2)
    expect(layouts(shop)).toBe(1)
  })

  it('that the server refuses to send again stay without a retry', async () => {
    const { page, shop } = await openApp(HOME, { as: 'xin', shop(shop) { shop.decoration.addBlock({ ...coupons(shop, 1), position: 1 }) } })
    // The reload loses the batch, which brings up the message. The retry is then refused, which
    // has to remove it.
    shop.fail('/api/v3/componentsThree', { lost: true }, { reply: { code: 500 } })
    announce('reflashIndex', true)
    await page.settle()
    await page.tap('内容可能不是最新')
    expect([page.has('点击领取'), page.has('内容可能不是最新'), page.has('重试')]).toEqual([true, false, false])
  })
})

describe('goods under tabs', () => {
  // Pairs of tab and page. The last two digits of the id give the tab's position, so [1, 2] is
  // page 2 of the second tab.
  const pages = (shop: Shop) => sentTo(shop, '/api/v3/getGoodsOptionGoodsList').map(({ goods_option_id, page }) => [Number(goods_option_id) % 100, page])
  const cards = () => page.element().querySelectorAll('.slide:not([inert]) .card').length

  it('load page by page and retry a failed page', async () => {
    const { page, shop } = await openApp(HOME, { shop: shop =>
      shop.override(goodsOfTab, paging => ({ list: paginate(shop.goods.all.slice(0, 25), paging, 'limit').map(goods => ({ ...shop.goods.row(goods), hot_sales: 7 })) })) })
    expect(cards()).toBe(10)
    shop.fail('/api/v3/getGoodsOptionGoodsList', { lost: true })
    await page.reachBottom()
    expect(cards()).toBe(10)
    await page.tap('点击重试')
    await page.reachBottom()
    await page.reachBottom()
    expect(cards()).toBe(25)
    expect(page.has('已加载完毕')).toBe(true)
    // The lost request for page 2 is missing here, and its retry is the second entry. 25 goods
    // make pages of 10, 10 and 5, and reaching the bottom after the third sends nothing.
    expect(pages(shop)).toEqual([[0, 1], [0, 2], [0, 3]])
    // After a payment.
    announce('reflashIndex', true)
    await page.settle()
    // A reload brings back as many goods as were shown, not just the first page.
    expect(cards()).toBe(25)
  })

  it('hold up the first screen only for a moment', async () => {
    const { page } = await openApp('/pages/cart/cart')
    const release = stallRequest('/api/v3/getGoodsOptionGoodsList')
    switchTab(HOME)
    await page.settle()
    expect(page.has('美妆')).toBe(false)
    // As long as GOODS_WAIT and shorter than CONTENT_WAIT, so it is the wait for goods that ends
    // here.
    await page.wait(400)
    expect(page.has('美妆')).toBe(true)
    await release()
    expect(cards()).toBe(10)
  })

  it('reload in the current tab after signing in', async () => {
    const { page, shop } = await openApp(HOME)
    await page.tap('美妆')
    await page.tap('推荐')
    await page.tap('美妆')
    login(shop.shoppers.signIn(shop.people.lin))
    await page.settle()
    await page.tap('推荐')
    // After the sign-in come both loaded pages of the current tab, [1, 1] and [1, 2]. The other
    // tab starts over with [0, 1] when it is opened, not before.
    expect(pages(shop)).toEqual([[0, 1], [1, 1], [0, 2], [1, 2], [1, 1], [1, 2], [0, 1]])
  })
})
