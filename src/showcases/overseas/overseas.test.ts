/*
 * Runs the overseas area as an opened app against a demo shop, and checks both what the page shows
 * and which requests the shop received. The usual path is to override, fail or stall a reply, open
 * an example, tap, and then compare. Replies that matter to the first load have to be prepared
 * before the page opens, through the `shop` option or by opening another page first. The second
 * group covers the pages that list goods in sections.
 */
import { describe, expect, it } from 'vitest'
import examples from '#demo/features/showcases/examples'
import { navigateTo } from '@/kit/stack'
import { openExample, page } from '@/testing/open-app'
import { errors } from '@/testing/console'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { overseasBrands, overseasColumnGoods, overseasColumns, overseasIconPage } from './api'

const API = '/api/OverseasDirectMail'
/**
 * Counts the cards of one section, from 0. It throws if the page has no such section, so 0 means a
 * section without goods.
 */
const cardsOf = (section: number) => page.element().querySelectorAll('.goods-sections section')[section].querySelectorAll('.goods-card').length

describe('the overseas area', () => {
  it('loads only the columns that are set up, and shows only those that are switched on', async () => {
    const { shop } = await openExample(examples.overseas, { launch: false, shop: shop => shop.override(overseasColumns, () => ({ GlobalBrands: { status: 0 }, GoodsRecommendColumn: { status: 0 } })) })
    // The comparison includes the order: the statuses come first, then the two configured columns
    // in the key order of `content`. A column with status 0 is still loaded, because being set up
    // is enough.
    expect(shop.received.map(({ path }) => path).filter(path => path.startsWith(API))).toEqual([`${API}/allCulomnStatus`, `${API}/getGetGlobalBrands`, `${API}/getFirstRecommend`])
    // The brands stay hidden with status 0, but the recommended goods ignore theirs. Their three
    // tiles also keep the page from counting as closed.
    expect([page.has('全球品牌'), page.has('暂未开启'), page.element().querySelectorAll('.price-tile').length]).toEqual([false, false, 3])

    // Without recommended goods, a single column that is switched off leaves nothing to show, so
    // the closed notice appears.
    await openExample(examples.overseas, { shop: shop => shop.override(overseasColumns, () => ({ GlobalBrands: { status: 0 } })) })
    expect(page.has('暂未开启')).toBe(true)

    await openExample(examples['overseas-none'])
    expect(page.toast()).toBe('请先设置海外直邮')
  })

  it('shows the other columns when one fails, and loads that one again', async () => {
    await openExample(examples.overseas, { shop: shop => shop.fail(`${API}/getGetGlobalBrands`, { reply: { msg: '品牌维护中' } }) })
    expect([page.toast(), page.has('限时特惠'), page.has('全球品牌')]).toEqual(['品牌维护中', true, false])
    // Only the failed column is requested again, and this time its reply is not made to fail.
    await page.tap('点击重试')
    expect([page.has('全球品牌'), page.has('点击重试')]).toEqual([true, false])
  })

  it('shows the columns together, but waits only a second for a slow one', async () => {
    // The content is in the document from the start and only its wrapper is hidden, so the style
    // has to be checked, not the element's presence.
    const isHidden = () => page.element().querySelector('.overseas-top')!.parentElement!.style.display === 'none'
    // Another page is opened first, so that the stall is in place before the area sends its
    // requests.
    await openExample(examples['half-price'])
    const release = stallRequest('/getGetGlobalBrands')
    navigateTo(examples.overseas.route)
    await page.settle()
    expect(isHidden()).toBe(true)
    // This matches `LONGEST_WAIT`: the page appears after it without the brands, which join once
    // their reply is released.
    await page.wait(1000)
    expect([isHidden(), page.has('全球品牌')]).toEqual([false, false])
    await release()
    expect(page.has('全球品牌')).toBe(true)
  })

  it.for([['热销商品', 'TopPublicity'], ['美妆馆', 'VajraDistrict'], ['查看更多 >', 'TimeSpecial']])('%s opens %s with goods', async ([text, name]) => {
    await openExample(examples.overseas)
    await page.tap(text)
    expect([page.path(), cardsOf(0)]).toEqual([`/pages_cart/OverseasDirectMail/${name}`, 9])
  })

  it('searches for a brand without an id by its name', async () => {
    // The `&` and `%` would break the query if the name were put into the address unencoded.
    await openExample(examples.overseas, { shop: shop => shop.override(overseasBrands, () => ({ list: [{ name: 'A&B 100%', brand_id: null }] })) })
    await page.tap('A&B 100%')
    expect(page.query()).toEqual({ keywords: 'A&B 100%' })
  })

  it('brings a column\'s next page on a tap on its tab', async () => {
    const { shop } = await openExample(examples.overseas)
    await page.tap('法国直邮')
    await page.tap('日本直邮')
    // Each tap brings page 2 of its own column, so the two ids follow the order of the taps.
    expect(sentTo(shop, `${API}/getGoodsColumnLimit`).filter(params => params.page === '2').map(params => params.id)).toEqual(['61', '62'])
  })

  describe('adding to the cart', () => {
    // Makes one row for each sku, all of the same goods. An undefined sku stands for a row that
    // can't go into the cart directly.
    const withGoods = (...skus: (string | undefined)[]): Parameters<typeof openExample>[1] => ({
      shop: shop => shop.override(overseasColumnGoods, () => ({ list: skus.map(goods_sku => ({ goods_id: shop.seeds.goods.oliveOil.id, goods_sku, spec_sku: shop.seeds.goods.oliveOil.variants[0].key })) })),
    })

    it('sends once for two taps on one goods, and another goods meanwhile, and shows a refusal', async () => {
      const { shop } = await openExample(examples.overseas, withGoods('LQ1', 'LQ2'))
      const release = stallRequest('/addGoods')
      // Two taps on the first row and one on the second, all while the first request is held back.
      for (const row of [0, 0, 1]) await page.tapElement('.columns .action button', row)
      await release()
      expect(page.toast()).toBe('加入成功')
      const user_id = shop.people.lin.id
      // LQ2 comes first because LQ1 was stalled until the release. The second tap on LQ1 sent
      // nothing.
      expect(sentTo(shop, '/api/cart/addGoods')).toMatchObject([{ goods_sku: 'LQ2', num: 1, user_id }, { goods_sku: 'LQ1', num: 1, user_id }])

      shop.fail('/api/cart/addGoods', { reply: { msg: '库存不足' } })
      await page.tap('加入购物车')
      expect([page.toast(), page.path()]).toEqual(['库存不足', examples.overseas.route])
    })

    it('opens a goods without a sku, but asks a guest to sign in first', async () => {
      // `as: undefined` makes the visitor a guest, who is asked to sign in even though this goods
      // has no sku. A signed-in shopper gets to the goods page instead.
      await openExample(examples.overseas, { ...withGoods(undefined), as: undefined })
      await page.tap('加入购物车')
      expect(page.dialog()).toBe('请先登录账号')

      await openExample(examples.overseas, withGoods(undefined))
      await page.tap('加入购物车')
      expect(page.path()).toBe('/pages_user/goods_detail/goods_detail')
    })
  })
})

describe('goods in sections', () => {
  it('requests a group or the last category of a path, even while the sections are switched off', async () => {
    const { shop } = await openExample(examples['overseas-hall'], { shop: shop => shop.override(overseasIconPage, () => ({ cate_list: { status: 0, list: [
      { name: '分组', cate_type: 1, cate_id: 901 },
      { name: '分类', cate_type: 2, cate_path: '12,34,56' },
    ] } })) })
    // The group's type and id are passed on as they are. Of "12,34,56" the last id is used, and
    // the number of ids gives the level: category 56, level 3.
    expect(sentTo(shop, '/api/v2/showComponentGoods')).toEqual([{ goods_type: 1, goods_data: 901, page: 1, limit: 9 }])
    expect(sentTo(shop, '/api/v2/categoryCouponGoods')).toEqual([{ category_id: 56, category_level: 3, page: 1, limit: 9 }])
    expect(page.has('分组')).toBe(false)
  })

  it('shows the other sections when one fails', async () => {
    await openExample(examples['own-brand'], { shop: shop => shop.fail('/api/v2/showComponentGoods', { lost: true }) })
    expect([cardsOf(0), cardsOf(1)]).toEqual([0, 9])
    await page.tap('点击重试')
    expect(cardsOf(0)).toBe(9)
  })

  // Code 201 would normally be a refusal. With a list its one goods is shown; with `{}` the
  // required list is missing, so the section offers a retry.
  it.for([[{ list: [{ goods_id: 1 }] }, 1, false], [{}, 0, true]] as const)('takes the offers of a reply whatever its code, unless it has none: %j', async ([data, cards, isFailed]) => {
    await openExample(examples['overseas-offers'], { shop: shop => shop.fail(`${API}/TimeSpecialOfferGoods`, { reply: { code: 201, data } }) })
    expect([cardsOf(0), page.has('点击重试')]).toEqual([cards, isFailed])
  })

  it('does not take a reply without a list for the end of its section', async () => {
    await openExample(examples['overseas-offers'], { shop: shop => shop.fail(`${API}/TimeSpecialOfferGoods`, { reply: { code: 200, data: { total: 9 } } }) })
    // The tap needs the retry button, so it already proves that the reply counted as a failure.
    // Read as an empty list, it would have ended the paging.
    await page.tap('点击重试')
    expect(cardsOf(0)).toBe(9)
    // Emptied in place, because an imported binding can't be assigned to.
    errors.length = 0
  })

  it('pages one section on a tap, not on scrolling', async () => {
    const { shop } = await openExample(examples['overseas-offers'])
    await page.reachBottom()
    await page.tap('查看更多')
    // Scrolling to the bottom added nothing; the tap took only the second section from 9 to 18.
    expect([cardsOf(0), cardsOf(1)]).toEqual([9, 18])
    expect(sentTo(shop, '/api/goodsSearch/goodsList').at(-1)).toEqual({ isRecommend: '1', page: '2', limit: '9' })
  })
})
