/*
 * Drives the review page against a demo shop and checks both what is shown and which requests were
 * sent. The first test follows paging and the keyword filter, the others replace the shop's
 * reviews or its reply to reach rarer content. Each test opens the page anew.
 */
import { expect, it } from 'vitest'
import { createDemo } from '#demo/index'
import { preview } from '@/kit/preview'
import { openApp, page } from '@/testing/open-app'

const { goods } = createDemo().seeds
const reviews = () => page.element().querySelectorAll('article').length

it('pages through the reviews, and restarts for a keyword', async () => {
  const { shop } = await openApp(`/pages_user/goods_detail/commentList?id=${goods.mask.id}`)
  // The pattern leaves out the first letter so that either case matches. Each request shrinks to
  // its endpoint name, keyword and page.
  const requests = () => shop.received.filter(({ path }) => /omment/.test(path)).map(({ path, params }) => [path.split('/').at(-1), params.keywords, params.page])
  expect(page.text()).toMatch(/评分.*好评 \d+%/)
  expect(reviews()).toBe(10)
  await page.reachBottom()
  await page.reachBottom()
  // Ten reviews from `showComment`, ten from page 2 and three from page 3; that short page brings
  // the end notice.
  expect(reviews()).toBe(23)
  expect(page.text()).toContain('已加载完毕')
  expect(requests()).toEqual([['showComment', undefined, undefined], ['goodsCommentList', '', 2], ['goodsCommentList', '', 3]])

  const word = page.element().querySelector('[aria-pressed]')!
  // Splits a label such as "word(4)" into the keyword and its count, which the filtered list must
  // then match.
  const [, keywords, count] = word.textContent!.match(/(.+)\((\d+)\)/)!
  await page.tap(word.textContent!.trim())
  expect(reviews()).toBe(Number(count))
  expect(word.getAttribute('aria-pressed')).toBe('true')
  await page.tap(word.textContent!.trim())
  expect(reviews()).toBe(10)
  // Skips the three requests checked above. Dropping the keyword fetches page 1 from
  // `goodsCommentList`, not from `showComment` again.
  expect(requests().slice(3)).toEqual([['goodsCommentList', keywords, 1], ['goodsCommentList', '', 1]])
})

it('masks names, plays videos and previews pictures', async () => {
  const write = (username: string, comment_image: string[]) => ({ goods: goods.automaticWatch, mark: 5, username, comment_content: '好', spec_sku_name: '', comment_image })
  await openApp(`/pages_user/goods_detail/commentList?id=${goods.automaticWatch.id}`, { shop: ({ reviews, seeds }) => {
    reviews.all.length = 0
    for (const [name, media] of [['Anna', ['/a.jpg', '/film.mp4?x=1', '/b.jpg']], ['王', []]] as const) reviews.add({ ...write(name, [...media]), goods: seeds.goods.automaticWatch })
  } })
  expect(page.text()).toMatch(/A\*\*\*a.*王/)
  expect(page.element().querySelectorAll('video')).toHaveLength(1)
  await page.tapElement('[aria-label=查看图片]', 1)
  // "/b.jpg" is third among the media but has index 1 here, because the preview leaves the video
  // out.
  expect(preview.value).toEqual({ pictures: ['/a.jpg', '/b.jpg'], index: 1 })
})

it('shows the empty state', async () => {
  await openApp(`/pages_user/goods_detail/commentList?id=${goods.automaticWatch.id}`)
  expect(page.text()).toContain('暂无数据')
})

it('shows a review without a name, and no rate where there is none', async () => {
  const data = { goodsComment: { goods_mark: 0, goods_rate: null }, goodsCommentList: [{ id: 1, username: null, comment_content: '很好用' }] }
  await openApp('/pages_user/goods_detail/commentList?id=1', { shop: shop => shop.fail('/api/v3/showComment', { reply: { code: 200, data } }) })
  expect([page.has('很好用'), page.has('好评')]).toEqual([true, false])
})
