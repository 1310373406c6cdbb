// @vitest-environment jsdom
import { describe, expect, it, vi } from 'vitest'
import decoration from '#demo/features/decoration'
import examples from '#demo/features/decoration/examples'
import { formatQuery } from '@/kit/route'
import { navigateTo } from '@/kit/stack'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { showBlock } from '@/testing/show-block'
import { stallRequest } from '@/testing/stall'
import { articleInfo } from './article/api'

describe('a micro page', () => {
  const MICRO = '/pages_microPage/microPage/microPage'

  it('loads through the micro-page client, and leaves the home page\'s search bar alone', async () => {
    const { shop, storage } = await openApp('/pages/cart/cart', { as: 'lin' })
    const { url, id } = shop.decoration.addMicroPage('专题', [shop.use(decoration).searchBar])
    // The spy goes in once the cart page has opened, so the calls it records come from the micro
    // page. The check below then pins both their number, six, and the header on each.
    const fetch = vi.spyOn(globalThis, 'fetch')
    navigateTo(url)
    await page.settle()
    expect(page.text()).toMatch(/专题.*搜索进口好物/)
    expect(sentTo(shop, '/api/v3/componentsList')).toEqual([{ template_view_id: String(id) }])
    expect(fetch.mock.calls.map(([, init]) => new Headers(init!.headers).get('X-Micro-Page'))).toEqual(Array.from({ length: 6 }).fill('1'))
    expect(storage.get('searchData')).toBeUndefined()
  })

  it('gets a name whose reply was lost on the next visit', async () => {
    const { shop } = await openExample(examples['micro-beauty'], { shop: shop => shop.failEvery(path => path.includes('/micro_page/') ? { lost: true } : undefined) })
    expect(page.has('美妆馆')).toBe(false)
    // Lifts the fault before the shopper leaves, so the request sent on coming back can bring the
    // name.
    shop.failEvery(undefined)
    navigateTo('/pages_cart/search/search')
    await page.settle()
    await page.back()
    expect(page.has('美妆馆')).toBe(true)
  })

  it('does not request the blocks that only the home page has', async () => {
    const { shop } = await showBlock('today_reco_com', {}, { micro: true })
    expect(sentTo(shop, '/api/component/today_recommend')).toEqual([])
    expect(page.has('暂无内容')).toBe(true)
  })

  // The number is how many requests may go out. No id and an id shaped like a path are turned down
  // without asking the server, while 999 has to be looked up. The filter below also matches
  // `userCenter`, where the second id would lead if it were joined to the request's path.
  it.each([['', 0], ['?id=../v2/userCenter', 0], ['?id=999', 1]])('says that "%s" does not exist', async (query, requests) => {
    const { shop } = await openApp(MICRO + query)
    expect(page.has('页面不存在')).toBe(true)
    expect(shop.received.filter(({ path }) => /micro_page|userCenter/.test(path))).toHaveLength(requests)
  })
})

describe('an article', () => {
  const { article } = examples
  const likes = () => page.element().querySelector('[aria-label^=点赞]')!.textContent.trim()

  it('is decoded once and cleaned, and shows although its view was not counted', async () => {
    // The paragraph arrives escaped and the rest as plain tags. One decoding turns `&amp;copy;`
    // into `&copy;`, which the HTML parser then shows as ©; with no decoding the paragraph would
    // stay text and `querySelector('p')` would find nothing.
    const content = '&lt;p style=&quot;color:red&quot;&gt;A&amp;B &amp;copy;&lt;/p&gt;<img src="x.jpg?a=1&b=2" onerror="alert(1)"><script>alert(1)</script>'
    await openExample(article, { shop(shop) {
      shop.override(articleInfo, () => ({ id: 1, content }))
      shop.fail('/api/v3/articleView', { lost: true })
    } })
    const text = page.element().querySelector('.rich')!
    expect(text.querySelector('p')!.outerHTML).toBe('<p class="p_class">A&amp;B ©</p>')
    expect(text.querySelector('img')!.getAttribute('src')).toBe('x.jpg?a=1&b=2')
    // The word occurs in both the `onerror` attribute and the script, so one check covers the two.
    expect(text.innerHTML).not.toContain('alert')
  })

  it('takes no second like until it is reloaded, and keeps the like if that fails', async () => {
    const { shop } = await openExample(article)
    // Holds back the reload that follows a like. The next two taps fall into that gap and must
    // send nothing.
    const arrive = stallRequest('/api/v3/ArticleComponentInfo')
    await page.tap('点赞')
    expect(page.toast()).toBe('点赞成功')
    await page.tap('点赞')
    await page.tap('收藏')
    await arrive()
    expect(likes()).toBe('59')
    shop.fail('/api/v3/ArticleComponentInfo', { lost: true })
    await page.tap('点赞')
    await page.wait(500)
    // The second accepted tap takes the like back, 59 to 58, and the count stays there although
    // the reload's reply is lost.
    expect(likes()).toBe('58')
    expect(sentTo(shop, '/api/v3/articleLikes').map(({ likes }) => likes)).toEqual(['1', '0'])
    expect([sentTo(shop, '/api/v3/articleCollection').length, sentTo(shop, '/api/v3/articleView').length]).toEqual([0, 2])
  })

  it.each([
    ['is left after a refusal', { reply: { code: 404 } }, '暂无内容', '/pages/index/index'],
    ['stays after a lost reply', { lost: true }, '网络连接失败！', article.route],
  ] as const)('%s', async (_, fault, text, path) => {
    await openExample(article, { shop: shop => shop.fail('/api/v3/ArticleComponentInfo', fault) })
    expect(page.toast()).toBe(text)
    // The toast is read before this wait because the refused page leaves only after a delay. For
    // the lost reply, the wait shows that the page really stays.
    await page.wait(500)
    expect(page.path()).toBe(path)
  })
})

// The first address holds `&`, `%25` and `#`, so it must survive being packed into a query and
// read back unchanged. The last has a scheme but no host.
it.each([
  ['https://example.com/a?b=1&c=%25#d', true],
  ['javascript:alert(1)', false],
  ['data:text/html,<script>alert(1)</script>', false],
  ['/pages/index/index', false],
  ['http://', false],
])('the web link %s is loaded: %s', async (url, isLoaded) => {
  await openApp(`/pages_cart/externalLinks/externalLinks${formatQuery({ url })}`)
  // `undefined` stands for no frame at all: a frame without a `src` would give null and fail.
  expect(page.element().querySelector('iframe')?.getAttribute('src')).toBe(isLoaded ? url : undefined)
  expect(page.has('链接无效')).toBe(!isLoaded)
})
