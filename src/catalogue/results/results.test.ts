/*
 * Drives the results page through its search field, sort bar and filter drawer, and compares the
 * last request with what was chosen. The central rule is when a choice counts: sort and trade type
 * at once, a typed word on submit, the drawer's choices on "确认". Links and stored category paths
 * are tried as presets, and a brand zone is checked last, as it has its own endpoint and fewer
 * criteria.
 */
import { describe, expect, it } from 'vitest'
import examples from '#demo/features/catalogue/examples'
import type { Demo } from '#demo/index'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'

const RESULTS = '/pages_cart/DomeStictrade/DomeStictrade'
const GOODS = '/api/goodsSearch/goodsList'
const FIELD = '全球优质好物  供你选择'

const texts = (selector: string) => [...page.element().querySelectorAll(selector)].map(element => element.textContent?.trim())
const cards = () => texts('.goods-card .name')
const lastSearch = (shop: Demo) => sentTo(shop, GOODS).at(-1)
/**
 * Submits the form directly; filling the field alone must not start a search.
 */
async function pressSearchKey() {
  page.element().querySelector('form')!.dispatchEvent(new Event('submit'))
  await page.settle()
}

describe('the search results', () => {
  it('page on with the confirmed word, and request a failed page again', async () => {
    const { shop } = await openExample(examples.results)
    await page.fill(FIELD, '奶粉')
    shop.fail(GOODS, { lost: true })
    await page.reachBottom()
    await page.tap('点击重试')
    // The typed 奶粉 isn't confirmed yet, so page 2 still belongs to 法国. Two full pages of 16 make
    // 32 cards.
    expect([lastSearch(shop), cards().length]).toMatchObject([{ page: '2', limit: '16', keywords: '法国', brand_id: '', origin_id: '' }, 32])
    await pressSearchKey()
    expect(lastSearch(shop)).toMatchObject({ page: '1', keywords: '奶粉' })
  })

  it('let the newest sort or trade type replace a running search, and ignore the active one', async () => {
    const { shop } = await openApp(RESULTS)
    await page.tap('综合')
    expect(sentTo(shop, GOODS)).toHaveLength(1)

    // Holds back the reply to the sales sort until a trade type has been chosen as well.
    const release = stallRequest(GOODS)
    await page.tap('销量')
    await page.tap('贸易类型')
    await page.tap('香港直邮')
    await release()
    const expected = shop.goods.all.filter(({ trade }) => trade === '香港直邮').sort((a, b) => b.sold - a.sold).slice(0, 16)
    // A card's name element starts with the trade type, hence the joined text.
    expect(cards()).toEqual(expected.map(({ trade, name }) => trade + name))

    await page.tapElement('[aria-expanded]')
    await page.tap('全部类型')
    expect([lastSearch(shop), page.has('贸易类型')]).toMatchObject([{ trade_type_id: '0', sort: 'sale_num' }, true])
  })

  it('apply the drawer\'s choices and its reset only on "确认"', async () => {
    const { shop } = await openApp(`${RESULTS}?keywords=霜`)
    await page.tap('筛选')
    for (const choice of ['美妆护肤', '面部护肤', '面霜', '星野 HOSHINO']) await page.tap(choice)
    expect(sentTo(shop, GOODS)).toHaveLength(1)
    await page.tap('确认')
    expect(lastSearch(shop)).toMatchObject({ category_rank: '3', brand_id: '304' })
    expect(cards()).toContainEqual(expect.stringContaining('星野 温泉水保湿面霜'))

    await page.tap('筛选')
    // Choosing a level again drops the levels below it, so the rank falls from 3 to 1.
    await page.tap('美妆护肤')
    await page.tap('确认')
    expect(lastSearch(shop)).toMatchObject({ category_ids: String(shop.goods.categories[0].id), category_rank: '1' })

    await page.tap('筛选')
    await page.tap('重置')
    await page.tap('确认')
    // The keyword isn't one of the drawer's choices and survives the reset.
    expect(lastSearch(shop)).toMatchObject({ category_ids: '0', category_rank: '0', brand_id: '0', origin_id: '0', keywords: '霜' })
  })

  it('offer the countries past the twentieth, and put a chosen one first in the row', async () => {
    const { shop } = await openApp(RESULTS)
    await page.tap('筛选')
    await page.tapElement('[aria-label=国家] .more')
    await page.reachBottom()
    expect(page.has('没有更多了')).toBe(true)
    await page.tap('智利')
    // 智利 is past the first five countries, so only four from the start of the list follow it; the
    // row stays at five.
    expect(texts('[aria-label=国家] .chip')).toEqual(['智利', '法国', '意大利', '瑞士', '德国', '查看更多'])
    await page.tap('确认')
    expect(lastSearch(shop)).toMatchObject({ origin_id: '22' })
  })

  it('search the deepest level of a stored path, and remove the record', async () => {
    // Upper levels may be empty: the rank is the position of the last id above 0, here 3.
    const { shop, storage } = await openApp(`${RESULTS}?catPath=cat12`, { storage: { cat12: [{ id: '', name: '' }, { id: '', name: '' }, { id: 12, name: '精华' }] } })
    expect([lastSearch(shop), storage.get('cat12')]).toMatchObject([{ category_ids: '12', category_rank: '3' }, undefined])
  })

  // The first two keys don't have the form of a path key, so those records must stay. The next two
  // have a record of the wrong length and none at all. The last has an id that is no number and a
  // broken percent sequence.
  it.each(['catPath=token', 'dogPath=homeAuthKey', 'catPath=cat5', 'dogPath=dog6', 'catId=x&keywords=%E0%A4%A'])('open unfiltered and signed in from the link "%s"', async (query) => {
    const { shop, storage } = await openApp(`${RESULTS}?${query}`, { as: 'lin', storage: { cat5: [{ id: 5 }] } })
    expect(lastSearch(shop)).toMatchObject({ category_ids: '0', category_rank: '0' })
    expect([storage.get('token'), storage.get('homeAuthKey')]).not.toContain(undefined)
  })
})

it('a brand zone lists its goods by sales, and filters by category only', async () => {
  const { shop } = await openExample(examples['brand-zone'])
  await page.tap('最新')
  await page.tap('筛选')
  // The link to a full list belongs to the brand and country filters, which a zone lacks.
  expect(page.has('查看更多')).toBe(false)
  await page.tap('香水香氛')
  await page.tap('确认')

  const all = { page: 1, limit: 16, id: shop.goods.brands[0].id, trade_type_id: 0, category_ids: 0, category_rank: 0 }
  expect(sentTo(shop, '/api/v2/SmallBrandZoneGoodsList')).toEqual([
    { ...all, sort: 'sale_num' },
    { ...all, sort: 'create_time' },
    { ...all, sort: 'create_time', category_ids: shop.goods.categories[1].id, category_rank: 1 },
  ])
  // The visit is reported once, however many searches follow.
  expect(sentTo(shop, '/api/v2/BuriedPoint')).toEqual([{ type: 'brand_com', platform: '3' }])
})
