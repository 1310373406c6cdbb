/*
 * Drives the favourites and history pages of a demo app by taps and scrolls, then compares the
 * screen with the demo shop's own records and with the requests it received. A test opens an
 * example, and may fail, override or stall a request before the tap that sends it. The helpers
 * read the rendered page afresh on each call, so an assertion must come after the action it
 * depends on. Numbers of rows in the assertions follow from the page sizes and collapsed counts of
 * the layouts.
 */
import { describe, expect, it } from 'vitest'
import catalogue from '#demo/features/catalogue'
import examples from '#demo/features/catalogue/examples'
import type { Demo } from '#demo/index'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { historyList } from './api'

const LIST = '/api/v2/collectionGoodsList'
const REMOVE = '/api/v2/removeCollectionGoods'

const texts = (selector: string) => [...page.element().querySelectorAll(selector)].map(element => element.textContent?.trim())
const names = () => texts('.saved-row .name')
/**
 * The box of "全选" counts as well as the rows' own boxes, so a full selection gives one more than
 * the rows on screen.
 */
const checkedCount = () => [...page.element().querySelectorAll<HTMLInputElement>('[type=checkbox]')].filter(box => box.checked).length
/**
 * Keeps the iteration order of the shop's record, so a comparison with names() checks the order of
 * the rows as well as their presence.
 */
const saved = (shop: Demo, kind: 'favourites' | 'history') => [...shop[kind](shop.use(catalogue).collector).keys()].map(({ name }) => name)

async function tap(...labels: string[]) {
  for (const label of labels) await page.tap(label)
}
/**
 * Six scrolls are enough for the longest list here: 53 rows at ten a page take six pages, and the
 * first is there from the start.
 */
async function loadAll() {
  for (let i = 0; i < 6; i++) await page.reachBottom()
}

describe('the favourites', () => {
  it('show four rows and load no more until they are expanded', async () => {
    const { shop } = await openExample(examples.favourites)
    await page.reachBottom()
    // The first page holds ten rows but shows four. The single request proves that scrolling a
    // collapsed list fetches nothing.
    expect([names().length, sentTo(shop, LIST).length]).toEqual([4, 1])
    await page.tap('查看更多')
    await loadAll()
    expect(names()).toEqual(saved(shop, 'favourites'))
    await page.tap('查找相似')
    expect(page.path()).toBe('/pages_user/similarGoods/similarGoods')
  })

  it('send each layout\'s page size, category and period', async () => {
    const { shop, storage } = await openExample(examples.favourites)
    const [beauty, perfume] = shop.goods.categories
    // The midnight that ends the demo's current day, in seconds. A period of 7 days starts 604,800
    // seconds before it and ends one second before it, so it covers seven whole days including
    // today.
    const midnight = Date.parse('2026-06-02T00:00+08:00') / 1000
    const last = (days: number) => ({ start_time: midnight - days * 86_400, end_time: midnight - 1 })
    const always = { start_time: '', end_time: '' }

    // Opening a menu sends nothing, while each choice sends one request for page 1. The category
    // layout ignores the beauty filter and starts on its own first column, fixed to seven days.
    // The 90 days chosen earlier apply again once a real category is picked, and a second tap on
    // them lifts the period.
    await tap('全部分类', beauty.name, '收藏时间', '90天内', '布局切换', '宫格展示', '分类展示', '关闭', perfume.name, '收藏时间', '90天内')
    expect(sentTo(shop, LIST)).toEqual([
      { limit: 10, category_id: '', ...always },
      { limit: 10, category_id: beauty.id, ...always },
      { limit: 10, category_id: beauty.id, ...last(90) },
      { limit: 21, category_id: beauty.id, ...last(90) },
      { limit: 24, category_id: 0, ...last(7) },
      { limit: 24, category_id: perfume.id, ...last(90) },
      { limit: 24, category_id: perfume.id, ...always },
    ].map(params => ({ page: 1, ...params })))
    expect(storage.get('collectTemplate')).toBe('cate')
  })

  it('load without their categories, and offer these again', async () => {
    await openExample(examples['favourites-by-category'], { shop: shop => shop.fail('/api/v2/queryGoodsCategory', { lost: true }) })
    // Without the categories the column still has its built-in first entry, and that entry's goods
    // fill a page of 24.
    expect([texts('[role=tab]'), texts('.tile').length]).toEqual([['最近收藏'], 24])
    await page.tap('加载失败，点击重试')
    expect([texts('[role=tab]').length, page.has('加载失败')]).toEqual([10, false])
  })

  it('skip no row after a removal, and count down at once', async () => {
    const { shop } = await openExample(examples.favourites)
    await tap('查看更多', '管理')
    // Removing three of the first ten rows shifts the rest on the server: old rows 11 to 13 now
    // belong to page 1. Simply going on with page 2 would start at old row 14 and skip them.
    for (const index of [0, 2, 9]) await page.tapElement('.goods-row', index)
    // With the list's reply held back, the new total can't come from the server. It has to be the
    // old one less the three removed rows, 56 - 3 = 53.
    const release = stallRequest(LIST)
    await page.tap('删除')
    expect([page.toast(), page.has('共53件商品')]).toEqual(['删除成功', true])
    await release()
    await loadAll()
    expect(names()).toEqual(saved(shop, 'favourites'))
    expect(names()).toHaveLength(53)
  })

  it('remove all that a filter finds, loaded or not, and no others', async () => {
    const { shop } = await openExample(examples.favourites)
    await tap('收藏时间', '七天内', '管理', '全选')
    // Removing all that a filter finds needs the ids of the unloaded rows too. This loses the next
    // page, so the first tap must send no removal at all instead of a partial one. The ticks stay,
    // and the second tap loads the rest and removes everything found.
    shop.fail(LIST, { lost: true })
    await page.tap('删除')
    expect(sentTo(shop, REMOVE)).toEqual([])

    await page.tap('删除')
    expect([saved(shop, 'favourites').length, page.has('共0件商品')]).toEqual([28, true])
    // Tapping the same period again lifts it and restarts the list. Nothing is ticked any more, so
    // the tap on delete only asks for a choice and the 28 other records stay.
    await tap('收藏时间', '七天内', '删除')
    expect([page.toast(), saved(shop, 'favourites').length]).toEqual(['请选择要删除的商品', 28])
  })

  it.each([['全部分类', '美妆护肤'], ['收藏时间', '一年前'], ['布局切换', '宫格展示']])('drop "全选" after %s: %s', async (...change) => {
    await openExample(examples.favourites)
    await tap('管理', '全选')
    // Four rows of the collapsed list and the box of "全选" itself.
    expect(checkedCount()).toBe(5)
    await tap(...change)
    expect(checkedCount()).toBe(0)
  })

  it('are cleared by "全选" without a filter, once for two taps', async () => {
    const { shop } = await openExample(examples['favourites-grid'])
    await tap('管理', '全选')
    // Holding the request keeps the first removal busy while the second tap arrives, which must
    // then send nothing.
    const release = stallRequest('/api/v2/cleanUpCollectionGoods')
    await tap('删除', '删除')
    await release()
    expect([sentTo(shop, '/api/v2/cleanUpCollectionGoods').length, page.has('暂无商品'), checkedCount()]).toEqual([1, true, 0])
  })
})

describe('the history', () => {
  it('has a heading for each day of each page, and ends on a page with fewer than ten goods', async () => {
    const goods = (from: number, count: number) => Array.from({ length: count }, (_, i) => ({ id: from + i, goods_id: from + i }))
    // Page 1 has 4 + 6 = 10 goods, a full page, so the list goes on. Page 2 has 1 + 8 = 9 and ends
    // it. The empty day gets no heading, and the day that spans both pages gets one on each.
    const pages = [{ 今天: goods(1, 4), 空: [], 昨天: goods(5, 6) }, { 昨天: goods(11, 1), 前天: goods(12, 8) }]
    await openExample(examples.history, { shop: shop => shop.override(historyList, ({ page }) => pages[page - 1]) })
    expect(page.has('已加载完毕')).toBe(false)
    await page.reachBottom()
    expect([texts('h2'), page.has('已加载完毕')]).toEqual([['今天', '昨天', '昨天', '前天'], true])
  })

  it('removes only the rows still checked after "全选", and fills up from the older pages', async () => {
    const { shop } = await openExample(examples.history)
    const kept = names()[4]
    await tap('管理', '全选')
    // Unticking one row after "全选" turns the selection into the other nine loaded rows, and no
    // longer covers the older pages. The kept row moves to the top, nine older ones fill the page,
    // and 36 - 9 = 27 remain in the end.
    await page.tapElement('.goods-row', 4)
    await page.tap('删除')
    expect([names()[0], names().length, page.has('今天')]).toEqual([kept, 10, false])
    await loadAll()
    expect(names()).toEqual(saved(shop, 'history'))
    expect(names()).toHaveLength(27)
  })

  it.each([
    ['removes only those while pages remain', {}, 10, 26],
    ['clears a list that has ended', { as: 'lin' }, 4, 0],
  ] as const)('ticking every row by hand %s', async (_, options, count, left) => {
    // Ten ticks on a list with more pages mean those ten rows, so they are removed by id and 26 of
    // 36 remain. Four ticks on a list that has ended mean everything, which takes one clear
    // request.
    const { shop } = await openExample(examples.history, options)
    await page.tap('管理')
    for (let index = 0; index < count; index++) await page.tapElement('.goods-row', index)
    await page.tap('删除')
    await loadAll()
    expect([names().length, sentTo(shop, '/api/v2/cleanUpHistoryGoods').length]).toEqual([left, left ? 0 : 1])
  })

  it('keeps a goods seen since the list was loaded when every row is checked by hand', async () => {
    const { shop } = await openExample(examples.history, { as: 'lin' })
    await page.tap('看相似')
    const unlisted = shop.goods.all.find(goods => !shop.history(shop.people.lin).has(goods))!
    // Adds a record while the history page is hidden, so its loaded rows don't include it. Ticking
    // all four rows would otherwise count as clearing the history, which would delete this record
    // too.
    shop.history(shop.people.lin).set(unlisted, Date.now())
    await page.back()
    await page.tap('管理')
    for (let index = 0; index < 4; index++) await page.tapElement('.goods-row', index)
    await page.tap('删除')
    expect([...shop.history(shop.people.lin).keys()].map(({ name }) => name)).toEqual([unlisted.name])
  })

  it('keeps its ticks, and says nothing, when a reload that nobody asked for loses a page', async () => {
    const { shop } = await openExample(examples.history)
    await page.reachBottom()
    await page.tap('管理')
    await page.tapElement('.goods-row', 12)
    shop.fail('/api/v2/removeHistoryGoods', { lost: true })
    await page.tap('删除')
    await page.wait(2000)
    // The reload gets its first page but loses the second. The list must then keep its 20 old rows
    // and the tick on the second page, and offer a refresh in place of an error.
    shop.fail('/api/v2/historyGoodsList', { after: Promise.resolve() }, { lost: true })
    await page.wait(1000)
    expect([page.toast(), page.has('加载失败'), page.has('内容可能不是最新'), names().length, checkedCount()]).toEqual([undefined, false, true, 20, 1])
    await page.tap('内容可能不是最新，点击刷新')
    expect([page.has('内容可能不是最新'), names().length, checkedCount()]).toEqual([false, 20, 1])
  })

  it('is cleared after a confirmation, and keeps its rows on a refusal', async () => {
    const { shop } = await openExample(examples.history, { shop: shop => shop.fail('/api/v2/cleanUpHistoryGoods', { reply: { msg: '系统繁忙' } }) })
    await page.reachBottom()
    await tap('清空', '取消', '清空', '确定')
    expect([page.toast(), names().length]).toEqual(['系统繁忙', 20])
    // The refusal applied to one request, so the same steps succeed now.
    await tap('清空', '确定')
    // The list starts over from page 1 after the clearing. Parameters of a GET request travel in
    // the URL, so they arrive as strings.
    expect([page.has('您的历史记录是空的~'), sentTo(shop, '/api/v2/historyGoodsList').at(-1)]).toEqual([true, { page: '1', limit: '10' }])
  })
})
