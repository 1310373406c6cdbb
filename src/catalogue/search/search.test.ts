/*
 * Runs the search page in a demo app and checks how words reach the results page, how the history
 * is paged and cleared, and how the hidden state of the hot words is stored. Expectations are read
 * from the page, the requests sent to the shop and the storage.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/catalogue/examples'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { searchHistory } from './api'

const SEARCH = '/pages_cart/search/search'
/**
 * Reads the first card alone, which leaves out the chips of the hot words.
 */
const historyWords = () => [...page.element().querySelectorAll('.card:first-child .chip span')].map(chip => chip.textContent)

it('sends a word to the results whole, and finds it first in the history afterwards', async () => {
  const { shop } = await openExample(examples.search)
  await page.tapElement('[type=submit]')
  expect([page.toast(), page.path()]).toEqual(['请输入关键字', SEARCH])

  // This word exposes encoding errors: decoding it once too often turns "%25" into "%", and a
  // missing encoding cuts it at "&".
  await page.fill('搜索', '50%25 a&b')
  await page.tapElement('[type=submit]')
  expect(sentTo(shop, '/api/goodsSearch/goodsList')).toMatchObject([{ keywords: '50%25 a&b' }])
  await page.back()
  expect(historyWords()[0]).toBe('50%25 a&b')
})

it('goes straight on with the query\'s keyword, which waits in the field', async () => {
  await openApp(`${SEARCH}?keyword=香水`)
  expect(page.query()).toEqual({ keywords: '香水' })
  // Going back must stay on the search page with the word in its field, and not send the shopper
  // forward again.
  await page.back()
  expect([page.path(), page.value('搜索')]).toEqual([SEARCH, '香水'])
  await page.tap('清空')
  expect(page.value('搜索')).toBe('')
})

// Nine words are less than a page, so one request is enough. Ten fill a page exactly, so a second
// request is needed to find nothing more. With 25 the page stops after two requests and shows 20.
it.each([[9, 1, 9], [10, 2, 10], [25, 2, 20]])('a history of %i words takes %i requests and expands to %i', async (count, requests, expanded) => {
  const words = Array.from({ length: count }, (_, i) => ({ keywords: `词${i}` }))
  const { shop } = await openApp(SEARCH, { shop: shop => shop.override(searchHistory, ({ page }) => words.slice(page * 10 - 10, page * 10)) })
  expect([sentTo(shop, '/api/v2/userSearchHistory').length, historyWords().length]).toEqual([requests, Math.min(count, 10)])
  // The button may be absent, and then the words are counted as they stand.
  page.element().querySelector<HTMLElement>('[aria-label=展开]')?.click()
  await page.settle()
  expect(historyWords()).toHaveLength(expanded)
})

it('clears the history once the shopper confirms and the server agrees', async () => {
  await openExample(examples.search, { shop: shop => shop.fail('/api/v2/cleanUpSearchHistory', { reply: { msg: '系统繁忙' } }) })
  // Cancelling sends nothing, the first confirmation meets the refusal and keeps the ten words,
  // and the second one clears them.
  for (const [answer, left] of [['取消', 10], ['确定', 10], ['确定', 0]] as const) {
    await page.tap('删除历史记录')
    await page.tap(answer)
    expect(historyWords()).toHaveLength(left)
  }
  expect([page.toast(), page.has('暂无记录')]).toEqual(['系统繁忙', true])
})

it('remembers that the hot words are hidden', async () => {
  const { storage } = await openApp(SEARCH, { storage: { showHotSearh: false } })
  expect([page.has('当前热门搜索已隐藏'), page.has('鱼油')]).toEqual([true, false])
  await page.tap('显示热门搜索')
  expect([storage.get('showHotSearh'), page.has('鱼油')]).toEqual([true, true])
})
