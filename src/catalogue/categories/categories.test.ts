/*
 * Plays a shopper on the category tab against a demo shop, and checks both what the page shows and
 * what it requested. The tests bend the shop's replies by overriding, failing or stalling them.
 * Storage is an input too: a category left there is picked up when the tab loads or is shown
 * again.
 */
import { describe, expect, it, vi } from 'vitest'
import examples from '#demo/features/catalogue/examples'
import catalogue from '#demo/features/catalogue'
import type { Demo } from '#demo/index'
import { switchTab } from '@/kit/stack'
import { categoryAdGoods } from '@/showcases/lists/api'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { categoryContent, topCategories } from './api'

const TAB = '/pages/classify/classify'
const TREE = '/api/v3/cateGoryList'
const CONTENT = '/api/v3/cateGoryDetail'

const selected = () => page.element().querySelector('[role=tab][aria-selected=true]')?.textContent?.trim()
/**
 * Hides the tab and shows it again, because stored choices are taken and failed loads repeated in
 * its show hook. `meanwhile` runs while the cart is in front.
 */
async function returnToTab(meanwhile: () => void) {
  switchTab('/pages/cart/cart')
  await page.settle()
  meanwhile()
  switchTab(TAB)
  await page.settle()
}

describe('the category tab', () => {
  it('opens the results of a third-level cell, and of the second level from elsewhere in its section', async () => {
    const { shop } = await openExample(examples['section-names'])
    const second = shop.goods.categories[0].children[0]
    const searched = () => sentTo(shop, '/api/goodsSearch/goodsList').at(-1)
    await page.tap('面霜')
    expect(page.query()).toEqual({ catPath: `cat${second.children[1].id}` })
    // The stored path decides the rank: three ids above 0 give 3. The second-level path further
    // down ends in an id of 0, so its rank is 2.
    expect(searched()).toMatchObject({ category_ids: String(second.children[1].id), category_rank: '3' })
    await page.back()
    expect(page.element().querySelector('[aria-pressed=true]')?.textContent).toBe('面霜')

    await page.tap('面部护肤')
    expect(page.query()).toEqual({ dogPath: `dog${second.id}` })
    expect(searched()).toMatchObject({ category_ids: String(second.id), category_rank: '2' })
  })

  // Content comes ten entries at a time, so the eleventh needs a second page.
  it('reaches an eleventh category, and says "no more" only after a short page', async () => {
    await openExample(examples.cells)
    expect(page.text()).not.toMatch(/葡萄酒|没有更多了/)
    await page.reachBottom()
    expect([page.has('葡萄酒'), page.has('没有更多了')]).toEqual([true, false])
    await page.reachBottom()
    expect(page.has('没有更多了')).toBe(true)
  })

  it('shows prices as sent, and opens a goods without price or picture', async () => {
    const rows = ['12.5', 12, '0.00'].map((goods_price, i) => ({ goods_name: `商品${i}`, goods_price, GetGoodsImg: { goods_id: 1001 + i } }))
    await openExample(examples['goods-rows'], { shop(shop) {
      examples['goods-rows'].shop!(shop)
      shop.override(categoryContent, () => rows)
    } })
    // The zero price of the third row is left out, not shown as ￥0.
    expect([...page.element().querySelectorAll('.price')].map(price => price.textContent)).toEqual(['￥12.5', '￥12'])
    expect(page.element().querySelector('.goods-row .picture')).toBeNull()
    await page.tap('商品2')
    expect(page.query()).toEqual({ goods_id: '1003' })
  })

  it('follows a changed layout at the next choice, and drops the late content of the category before', async () => {
    const { shop } = await openApp(TAB)
    const release = stallRequest(CONTENT)
    await page.tap('香水香氛')
    // No layout is listed under "9,9", so `layoutOf` falls back to the goods cards under tabs.
    shop.use(catalogue).categoryTab.layout = { layout_category: 9, layout_type: 9 }
    await page.tap('母婴用品')
    await release()
    // The tab's own name starts with 香水 too; the trailing space keeps it from matching.
    expect([selected(), page.has('立即购买'), page.has('奶粉'), page.has('香水 ')]).toEqual(['母婴用品', true, true, false])
  })

  it('takes over the category of a strip, before and after its first load', async () => {
    const { shop, storage } = await openApp(TAB, { storage: shop => ({ cpid: String(shop.goods.categories[4].id), cid: 1 }) })
    expect([selected(), page.has('红葡萄酒')]).toEqual(['酒水饮料', true])
    await returnToTab(() => storage.set('cpid', shop.goods.categories[1].id))
    expect([selected(), page.has('女士香水')]).toEqual(['香水香氛', true])
    await returnToTab(() => storage.set('cpid', 99_999))
    // An unknown id leaves the choice alone and requests nothing: the two content requests come
    // from the opening and from the first hand-off. Both keys are gone all the same, since taking
    // a value removes it whether or not it matches.
    expect([selected(), sentTo(shop, CONTENT).length, storage.get('cpid'), storage.get('cid')]).toEqual(['香水香氛', 2, undefined, undefined])
  })

  it('requests a failed tree again on the next show, and on a tap', async () => {
    const { shop } = await openApp(TAB, { shop: shop => shop.fail(TREE, { lost: true }) })
    await returnToTab(() => {})
    expect(page.has('面部护肤')).toBe(true)
    // The tapped category becomes the current one before the request, so the reload after this
    // failure brings its content, not that of the category before.
    shop.fail(TREE, { reply: { msg: '系统繁忙' } })
    await page.tap('香水香氛')
    expect([page.has('系统繁忙'), page.has('面部护肤')]).toEqual([true, false])
    await page.tap('重新加载')
    expect(page.has('女士香水')).toBe(true)
  })
})

describe('a category\'s advert', () => {
  const LIST = '/pages_cart/product_List/classifybannerlist'
  const ad = (link: object) => ({ id: 7, ad_image: '/ad.png', ...link })
  const withAd = (classad: unknown, goodsCount = 0) => ({ shop(shop: Demo) {
    // The real id of the first category lets its usual content load below the advert. Without
    // `classCate` the default layout applies, sections with pictures.
    shop.override(topCategories, () => ({ cateList: [{ id: shop.goods.categories[0].id, name: '甲', classad }] }))
    shop.override(categoryAdGoods, () => shop.goods.all.slice(0, goodsCount).map(({ id }) => ({ GetGoodsImg: { goods_id: id } })))
  } })
  const chosen = { link_type: 3, goods_type: 2, goods_type_id: '1,2' }

  // Each row holds the link, the number of goods behind the advert, the expected path and query,
  // and whether the advert is stored for the next page. Chosen goods depend on that number: two
  // open the list, a single one opens directly, none stays on the tab.
  it.each([
    [{ link_type: 1, url: '/pages/cart/cart' }, 0, '/pages/cart/cart', {}, false],
    [{ link_type: 4, url: 'micropage://xxx_micropage_url?template_view_id=2' }, 0, '/pages_microPage/microPage/microPage', { id: '2' }, false],
    [{ link_type: 4, url: '/demo/pages/x?a=1&b=2' }, 0, '/pages_cart/externalLinks/externalLinks', { url: '/demo/pages/x?a=1&b=2' }, false],
    [{ link_type: 3, goods_type: 1, goods_type_id: 901 }, 1, LIST, { ad_id: '7', goods_type: '1', activity_group_id: '901' }, false],
    [chosen, 2, LIST, { ad_id: '7', goods_type: '2', activity_group_id: '1,2' }, true],
    [chosen, 1, '/pages_user/goods_detail/goods_detail', { goods_id: '1001' }, false],
    [chosen, 0, TAB, {}, false],
  ])('%j with %i goods leads to %s', async (link, count, path, query, isStored) => {
    const { storage } = await openApp(TAB, withAd(JSON.stringify(ad(link)), count))
    // Watching the writes shows what was stored even if the opened page has removed it again.
    const set = vi.spyOn(storage, 'set')
    await page.tap('分类活动')
    expect([page.path(), page.query()]).toEqual([path, query])
    expect(set.mock.calls.filter(([key]) => key === 'page')).toEqual(isStored ? [['page', ad(link)]] : [])
    set.mockRestore()
  })

  // Text that doesn't parse and an advert without its required picture are both dropped; an advert
  // sent as an object instead of JSON text is accepted. The category's content must appear in all
  // three cases.
  it.each([['{"id":', false], [{ id: 7 }, false], [ad({}), true]])('%j is shown: %s', async (classad, isShown) => {
    await openApp(TAB, withAd(classad))
    expect([Boolean(page.element().querySelector('.advert')), page.has('面部护肤')]).toEqual([isShown, true])
  })
})
