/*
 * Runs the goods lists that blocks and coupons open, from the route to the rows on the screen. The
 * tables pin down the exact request for each kind of query, and the remaining tests override
 * single replies to check prices, paging, failures and the blocking spinner. The last group covers
 * lists whose goods come from storage instead of a request.
 */
import { describe, expect, it, vi } from 'vitest'
import examples from '#demo/features/showcases/examples'
import { navigateTo } from '@/kit/stack'
import { activeToast } from '@/kit/toast'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { groupGoods } from '../api'
import { allFlashSaleGoods, categoryAdGoods, floatingButtonGoods } from './api'

const rows = () => page.element().querySelectorAll('.goods-row').length
const GOODS_PAGE = '/pages_user/goods_detail/goods_detail'

describe('the goods lists of blocks', () => {
  // The routes without "micro" all send one request when opened. GET requests carry page and size
  // as text, POST requests as numbers, which is why the expected values differ in type.
  it.for([
    ['product_List?goods_type=1&goods_data=901', '/api/v3/showGroupGoodsList', { activity_group_id: '901', page: 1, limit: 10 }],
    ['product_List?goods_type=2&goods_data=12,34', '/api/v2/showGoodsList', { goods_ids: '12,34', page: 1, limit: 10 }],
    ['Monograph_List?goods_type=1&activity_group_id=901&id=5', '/api/v3/graphGoodsList', { goods_type: '1', activity_group_id: '901', page: '1', size: '10' }],
    ['imgtxt_list?goods_type=2&id=5', '/api/v3/imgtxtCryGoodsList', { goods_type: '2', id: '5', page: '1', size: '10' }],
    ['actuve_list?goods_type=1&id=5&activity_group_id=901', '/api/v3/mcpMagicFicsList', { goods_type: '1', id: '5', activity_group_id: '901', page: '1', size: '10' }],
    ['floatBtnList?goods_type=1&activity_group_id=901', '/api/component/component_product', { type: 'goods_group', value: '901', page: '1', size: '10' }],
    ['floatBtnList?goods_type=2&id=12,34', '/api/component/component_product', { type: 'single_goods', value: '12,34', page: '1', size: '10' }],
    ['hotspot_list?activity_group_id=901', '/api/v3/showGroupGoodsList', { activity_group_id: '901', page: 1, limit: 10 }],
    ['classifybannerlist?ad_id=5&goods_type=2&activity_group_id=0', '/api/v3/classGoodsList', { ad_id: '5', goods_type: '2', activity_group_id: '0', page: '1', size: '10' }],
  ] as const)('%s', async ([route, path, params]) => {
    const { shop } = await openApp(`/pages_cart/product_List/${route}`)
    expect(shop.received).toEqual([{ path, params }])
  })

  // The middle column is the count before the one-second wait: 20 where the further page is
  // requested at once, 10 where it waits. The last is the header expected on that request, null on
  // the home twins.
  it.for([
    ['cube-list', 10 + 10, null],
    ['cube-list-micro', 10, '1'],
    ['picture-list', 10, null],
    ['advert-list-micro', 10 + 10, '1'],
  ] as const)('%s has %i rows right after reaching the bottom, and uses its own client', async ([name, atOnce, microHeader]) => {
    await openExample(examples[name])
    // The spy starts after the first page has loaded, so it sees the further page's request alone.
    const fetch = vi.spyOn(globalThis, 'fetch')
    await page.reachBottom()
    expect(rows()).toBe(atOnce)
    await page.wait(1000)
    expect(rows()).toBe(20)
    expect(fetch.mock.calls.map(([, init]) => new Headers(init?.headers).get('X-Micro-Page'))).toEqual([microHeader])
  })

  it('cuts prices short, and opens a goods of price 0 once from its button', async () => {
    // Digits are cut off, not rounded: 9.999 shows as 9.99. A text such as "12.50" keeps its final
    // zero, and a price of 0 is shown like any other.
    const prices = [0, 30, 12.5, '12.50', 9.999]
    await openExample(examples['cube-list'], { shop: shop => shop.override(groupGoods, () => prices.map(goods_price => ({ goods_id: 1001, goods_price }))) })
    expect([...page.element().querySelectorAll('.price')].map(price => price.textContent)).toEqual(['¥0', '¥30', '¥12.5', '¥12.50', '¥9.99'])
    await page.tapElement('.goods-row .app-button')
    expect(page.path()).toBe(GOODS_PAGE)
    // If the tap had opened the goods twice, going back once would land on the goods page again
    // and no rows would be found.
    await page.back()
    expect(rows()).toBe(5)
  })

  it('reads the price and the count where each endpoint has them, and drops the stored advert', async () => {
    // The price is that of the last specification, 79.9 here. Without specifications it is empty,
    // so no currency sign may follow the second name.
    await openExample(examples['floating-button-list'], { shop: shop => shop.override(floatingButtonGoods, () => ({ list: [
      { goods_id: 1, sale_price: [{ spec_price: 99 }, { spec_price: 79.9 }] },
      { goods_id: 2, goods_name: '没有价格', sale_price: [] },
    ] })) })
    expect(page.text()).toMatch(/¥79\.9.*没有价格[^¥]*$/)

    // The advert list takes its count from `rand_num`, and opening it removes the stored `page`.
    const { storage } = await openExample(examples['advert-list'], { storage: { page: { id: 5 } }, shop: shop => shop.override(categoryAdGoods, () => [{ goods_id: 1, rand_num: 77 }]) })
    expect([page.has('热销指数:77'), storage.get('page')]).toEqual([true, undefined])
  })

  it('says why a page of chosen goods failed, and requests that page again', async () => {
    const { shop } = await openExample(examples['cube-list-micro'])
    shop.fail('/api/v2/showGoodsList', { reply: { code: 105, msg: '请先登录' } })
    await page.reachBottom()
    // The micro twin of this list waits a second before a further page, so the failure can't show
    // any earlier.
    await page.wait(1000)
    expect([page.toast(), rows()]).toEqual(['请先登录', 10])
    await page.tap('点击重试')
    await page.wait(1000)
    // The retry must ask for page 2 again and not move on to 3, or the goods of the failed page
    // would be missing.
    expect(sentTo(shop, '/api/v2/showGoodsList').map(params => params.page)).toEqual([1, 2])
  })
})

describe('the generic goods list', () => {
  // The first rows set two flags to show which one wins: `fromsnapup` beats `fromCoupon` and
  // brings its own title, and `fromgroup` beats `fromicon`. In the coupon row `type` is ignored
  // because the flag is checked earlier.
  it.for([
    ['fromsnapup=1&fromCoupon=1&title=别的', '限时抢购', '/api/v2/SmallShopFlashSale', { page: 1, size: 10 }],
    ['fromgroup=1&fromicon=1&title=拼团', '拼团', '/api/v2/showGroupGoods', { page: 1, limit: 10 }],
    ['fromicon=true&iconid=3&assembly_id=4', '', '/api/v2/SmallAssemblyGoods', { id: '3', assembly_id: '4', page: 1, size: 10 }],
    ['fromCoupon=1&type=1&goods_category_id=10&goods_category_level=1&title=券', '券', '/api/v2/categoryCouponGoods', { category_id: '10', category_level: '1', page: 1, limit: 10 }],
    ['fromCoupon=&fromGoodsCoupon=1&goods_ids=12,x,15', '', '/api/v2/showGoodsList', { goods_ids: [12, 15], page: 1, limit: 10 }],
    ['type=1&id=901&title=红包', '红包', '/api/v2/showComponentGoods', { goods_type: '1', goods_data: '901', page: 1, limit: 10 }],
  ] as const)('%s', async ([query, title, path, params]) => {
    const { shop } = await openApp(`/pages/everyday/everyday?${query}`)
    expect(shop.received).toEqual([{ path, params }])
    expect(page.element().querySelector('h1')!.textContent).toBe(title)
  })

  it('is empty, without a request or a title, for a query that names no goods', async () => {
    // Type 3 is neither 1 nor 2, so there is no source, and the title of the query is dropped with
    // it.
    const { shop } = await openApp('/pages/everyday/everyday?type=3&title=别的')
    expect([shop.received, page.text()]).toEqual([[], '暂无商品'])
  })

  it('shows the flash price, and is sold out by the normal one', async () => {
    // The normal price of 0 marks the goods as sold out although the flash price is 9.9. The tap
    // on its button must therefore leave the page where it is.
    await openExample(examples['flash-sale-list'], { shop: shop => shop.override(allFlashSaleGoods, () => ({ list: [{ goods_id: 1001, goods_price: '0.00', pro_goods_price: 9.9 }] })) })
    await page.tap('已售罄')
    expect([page.has('￥9.9'), page.path()]).toEqual([true, '/pages/everyday/everyday'])
  })

  it('blocks the screen only for the first goods, and not once the page is closed', async () => {
    await openExample(examples['coupon-list'])
    // The further page never arrives in this test, so a spinner would still be on the screen when
    // the toast is read.
    stallRequest('/categoryCouponGoods')
    await page.reachBottom()
    expect(activeToast.value).toBeUndefined()

    // Starts from another page so that the list can be closed with `back`. The first request is
    // then still held, and the spinner has to go without waiting for its reply.
    await openExample(examples['half-price'])
    stallRequest('/categoryCouponGoods')
    navigateTo('/pages/everyday/everyday?fromCoupon=1&goods_category_id=1&goods_category_level=1')
    await page.settle()
    expect(activeToast.value).toMatchObject({ text: '加载中', blocks: true })
    await page.back()
    await page.wait(500)
    expect(activeToast.value).toBeUndefined()
  })
})

describe('the lists that a block hands over', () => {
  it('opens a new-user goods on its terms, and leaves the list in storage', async () => {
    // The purchase price of 9.9 is shown ahead of the normal 30. The specification travels on to
    // the goods page with the new-user mark, and the stored list stays for the next visit.
    const { storage } = await openExample(examples['new-user-list'], { storage: { newUserGoods: [{ goods_id: 1001, spec_sku: '7_8', purchase_price: 9.9, goods_price: 30 }] } })
    expect(page.text()).toContain('￥9.9¥30')
    await page.tap('立即购买')
    expect(page.query()).toEqual({ goods_id: '1001', isNewUser: '1', spec_sku: '7_8' })
    expect(storage.get('newUserGoods')).toHaveLength(1)
  })

  it('takes today\'s picks out of storage, and is empty without them', async () => {
    // Unlike the new-user list, this one is removed from storage once read. The price is again the
    // last specification's, 69.9 rather than 80.
    const { storage } = await openExample(examples['todays-picks'], { storage: { todayRecomendGoods: [{ goods_id: 1, sale_price: [{ spec_price: 80 }, { spec_price: 69.9 }] }] } })
    expect([page.has('￥69.9'), page.has('已加载完毕'), storage.get('todayRecomendGoods')]).toEqual([true, true, undefined])
    await openExample(examples['todays-picks'], { storage: {} })
    expect(page.text()).toBe('今日推荐暂无商品')
  })
})
