/*
 * Plays the shopper's part on the find page, the video feed and the video search, in an app that
 * runs against a demo shop. Tests open an example or an address, act through `page`, and then
 * compare three things: what is drawn, what `readCache` finds in storage, and which parameters
 * `sentTo` lists for an endpoint. Replies are refused, lost or held back with `shop.fail` and
 * `stallRequest`, which have to be called before the action that sends the request. The feed is
 * moved by `swipeTo`, whose scroll offsets fit only the element height that is set before each
 * test.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import community from '#demo/features/community'
import examples from '#demo/features/community/examples'
import type { Demo } from '#demo/index'
import { pauseStack } from '@/kit/stack'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { readCache } from './video-cache'

const HEIGHT = 800
// Elements report this one height, so that slide n of the pager lies at `scrollTop` n × 800, which
// is what `swipeTo` sets.
beforeEach(() => void vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(HEIGHT))
afterEach(() => vi.restoreAllMocks())

const all = <Kind extends HTMLElement>(selector: string) => [...page.element().querySelectorAll<Kind>(selector)]
/**
 * Names the running videos by their file: a `src` ending in `suitcase.mp4` gives `suitcase`. A
 * running video with another kind of address makes the helper throw.
 */
const playing = () => all<HTMLVideoElement>('video').filter(video => !video.paused).map(video => video.src.match(/(\w+)\.mp4/)![1])
/**
 * The feed has several slides in the document at once, and those that aren't current are inert.
 * Without the `:not` the tap could land on a neighbour's button.
 */
const tapCurrent = (selector: string) => page.tapElement(`.slide:not([inert]) ${selector}`)
const videosOf = (shop: Demo) => shop.use(community).videos
/**
 * Pages are strings, as they were sent. A request that names no page gives undefined.
 */
const pagesAsked = (shop: Demo, path = '/api/CateGoryVideoList') => sentTo(shop, path).map(({ page }) => page)

/**
 * `position` counts slides from 0 and may be a fraction, which leaves the pager between two
 * slides. The scroll event is dispatched by hand, so that the pager learns of the new offset
 * before the page settles.
 */
async function swipeTo(position: number) {
  const [track] = all('.feed-pager')
  track.scrollTop = position * HEIGHT
  track.dispatchEvent(new Event('scroll'))
  await page.settle()
}
async function submit(field: string, text: string) {
  await page.fill(field, text)
  all('form')[0].dispatchEvent(new Event('submit'))
  await page.settle()
}

describe('the find page', () => {
  it('pages to the count, keeps its list in storage while it is open, and drops a late reply of the other tab', async () => {
    const { shop, storage } = await openExample(examples.find)
    await page.reachBottom()
    await page.reachBottom()
    // 23 videos arrive in three pages: the first on opening and one for each time the bottom is
    // reached.
    expect([readCache('video_list_category_0').length, page.has('没有更多了')]).toEqual([23, true])

    // The liked list's reply is held until two other tabs have been opened. If it were still
    // accepted, its rows would end up among the two videos of category 5.
    const release = stallRequest('/UserLikeVideo')
    await page.tap('喜欢')
    await page.tap('发现')
    await page.tap('母婴')
    await release()
    // Three pages of the first list, then its first page again on the return to that tab, then the
    // category.
    expect(sentTo(shop, '/api/CateGoryVideoList').map(params => params.video_category_id)).toEqual(['', '', '', '', '5'])
    expect([all('.video-card').length, readCache('video_list_category_5').length]).toEqual([2, 2])
    await page.tap('首页')
    expect(storage.get('video_list_category_5')).toBeUndefined()
  })

  it('offers to load categories whose reply was lost', async () => {
    await openExample(examples.find, { shop: shop => shop.fail('/api/VideoCategoryList', { lost: true }) })
    await page.tap('加载失败，点击重试')
    expect([page.has('品牌故事'), page.has('加载失败')]).toEqual([true, false])
  })

  it('opens a liked row\'s own video, and shows what was changed there', async () => {
    const { shop } = await openExample(examples.find)
    // The third video of the shop is the second of the liked list, hence `currentIndex` 1 below
    // and entry 1 of the cache. The address carries the video's id, not that of the row around it.
    const video = videosOf(shop)[2]
    await page.tap('喜欢')
    await page.tap(video.title)
    expect(page.query()).toEqual({ id: String(video.id), currentIndex: '1', page: '1', categoryId: '', islike: 'true' })
    await tapCurrent('[aria-label^=点赞]')
    await page.wait(200)
    await tapCurrent('[aria-label^=评论]')
    expect(all('[aria-label=删除]')).toEqual([])
    await submit('评论内容', '好看')
    // The numbers 1 and 2 aren't used: the array only says that the same request is expected
    // twice.
    expect(sentTo(shop, '/api/VideoCommentList')).toEqual([1, 2].map(() => ({ shop_video_id: String(video.id), page: '1', size: '9999' })))
    // The entry is still a like row: `like_status` is changed on the row itself, but the counts
    // are changed in its `GetShopVideo`, where `countsOf` looks for them.
    expect(readCache('video_list_category_0')[1]).toMatchObject({ id: 3, like_status: 0, GetShopVideo: { like_num: 15, comment_num: 6 } })
    await page.back()
    await page.back()
    expect(all('.likes')[1].textContent).toBe('15')
  })
})

describe('liked videos', () => {
  const likesAll = (shop: Demo) => videosOf(shop).forEach(video => video.likes.add(shop.use(community).blogger))
  async function withdrawLike(position: number) {
    await swipeTo(position)
    await tapCurrent('[aria-label^=点赞]')
    await page.wait(200)
  }

  // Each withdrawn like shortens the shop's list. With pages of ten, two withdrawals move the 11th
  // and 12th rows into page 1, so that simply asking for page 2 would skip them. The expected
  // titles also include the withdrawn ones, since a video stays listed until the list is loaded
  // anew.
  it('are all shown on the find page after some likes were withdrawn', async () => {
    const { shop } = await openExample(examples.find, { shop: likesAll })
    await page.tap('喜欢')
    await page.tapElement('.video-card')
    for (const position of [0, 1]) await withdrawLike(position)
    await page.back()
    for (let pages = 0; pages < 3; pages++) await page.reachBottom()
    expect(all('.video-card .title').map(title => title.textContent)).toEqual(videosOf(shop).map(video => video.title))
  })

  // Positions 0 and 1 shift the rows before the next page is needed. Position 9 is the last of the
  // first ten, so the swipe there already asks for the next page and the like is withdrawn during
  // that request.
  it.each([
    ['before the last video', [0, 1]],
    ['while the next page is pending', [9]],
  ])('are all played after likes were withdrawn %s', async (_, positions) => {
    const { shop } = await openExample(examples['liked-feed'], { storage: {}, shop: likesAll })
    for (const position of positions) await withdrawLike(position)
    const titles = []
    // The number of slides is read again in each round, because reaching the last one can add a
    // page.
    for (let position = 0; position < all('.slide').length; position++) {
      await swipeTo(position)
      await page.wait(500)
      titles.push(all('.slide:not([inert]) h2')[0].textContent.trim())
    }
    expect(titles).toEqual(videosOf(shop).map(video => video.title))
    expect(pagesAsked(shop)).toEqual([])
  })
})

describe('the feed', () => {
  it('pages on after a page that repeats a video, and frees the players that it has left', async () => {
    const { shop } = await openExample(examples.feed)
    // Kept from before the swipes, to see at the end that this same element has lost its `src`.
    const [player] = all<HTMLVideoElement>('video')
    // Moving the last video to the front shifts the shop's rows by one. Page 2 then starts with
    // the tenth video, which the feed already has, and adds only nine: 19 slides, the last at
    // position 18.
    videosOf(shop).unshift(videosOf(shop).pop()!)
    for (const position of [9, 18]) {
      await swipeTo(position)
      await page.wait(500)
    }
    expect([pagesAsked(shop), player.getAttribute('src')]).toEqual([['2', '3'], null])
  })

  it('pages on at its last video, repeats a refused page, and plays only what is current', async () => {
    const { shop } = await openExample(examples.feed)
    await page.wait(200)
    expect(playing()).toEqual(['suitcase'])
    shop.fail('api/CateGoryVideoList', { reply: { msg: '系统繁忙' } })
    await swipeTo(9)
    await page.wait(500)
    // Leaving the last slide and coming back asks for the refused page again. The 20 slides below
    // show that it has arrived.
    await swipeTo(8)
    await swipeTo(9)
    // Position 8.2 rests between two slides, yet exactly one video may play.
    await swipeTo(8.2)
    await page.wait(1000)
    // Only three of the 20 slides hold a `video` element.
    expect([pagesAsked(shop), all('.slide').length, all('video').length, playing()]).toEqual([['2'], 20, 3, ['oil']])

    // 19 is the last of 20 slides and brings page 3 with three more. 22 is the last of all, after
    // which no page 4 is asked for.
    for (const position of [19, 22]) {
      await swipeTo(position)
      await page.wait(500)
    }
    expect([pagesAsked(shop), playing()]).toEqual([['2', '3'], ['sonora']])
  })

  it('doesn\'t start while the app is hidden, and goes on afterwards', async () => {
    await openExample(examples['wall-feed'])
    // Comes before the first video has had time to start; the wait is then well beyond the 200 ms
    // that suffice elsewhere.
    pauseStack(true)
    await page.wait(1000)
    expect(playing()).toEqual([])
    pauseStack(false)
    await page.wait(500)
    expect(playing()).toEqual(['wine'])
  })

  it('pauses at one tap and likes at two; a refused like changes nothing', async () => {
    const { shop } = await openExample(examples.feed, { as: 'lin' })
    // The taps follow each other without a wait, so they count as one gesture, and the pause
    // afterwards lets it take effect.
    const tapVideo = async (times: number) => {
      for (let i = 0; i < times; i++) await tapCurrent('.surface')
      await page.wait(300)
    }
    await page.wait(200)
    await tapVideo(1)
    expect(playing()).toEqual([])
    await tapVideo(2)
    shop.fail('api/ShopVideoLike', { reply: { msg: '操作太频繁' } })
    await tapVideo(3)
    expect([playing(), page.toast()]).toEqual([[], '操作太频繁'])
    // This feed opens at the third entry, hence index 2. The values are those of the accepted
    // like; the refused one has left them alone.
    expect(readCache('video_list_category_0')[2]).toMatchObject({ like_status: 1, like_num: 17 })
  })

  it('counts a like whose reply comes after the shopper has swiped on', async () => {
    await openExample(examples.feed, { as: 'lin' })
    const release = stallRequest('/ShopVideoLike')
    await tapCurrent('[aria-label^=点赞]')
    await page.wait(200)
    await swipeTo(6)
    await release()
    // One digit per entry: the like belongs to index 2, where it was tapped, and not to index 6,
    // which is current when the reply comes.
    expect(readCache('video_list_category_0').map(item => item.like_status).join('')).toBe('0010000000')
  })

  it('checks, posts and deletes comments', async () => {
    const { shop } = await openExample(examples.feed, { as: 'lin' })
    await tapCurrent('[aria-label^=评论]')
    // 60 characters are refused and 59 are accepted, so this pair marks the limit.
    for (const [text, answer] of [['', '评论不能为空'], ['字'.repeat(60), '字数超出限制'], ['字'.repeat(59), '评论成功']]) {
      await submit('评论内容', text)
      expect(page.toast()).toBe(answer)
    }
    expect(sentTo(shop, '/api/VideoCommentList')).toMatchObject([{ size: '10' }, { limit: '10', content: '' }])
    expect([page.has('评论(6)'), page.value('评论内容')]).toEqual([true, ''])
    await page.tap('删除')
    await page.tap('确定')
    expect([page.has('评论(5)'), page.has('林小满'), videosOf(shop)[2].comments.length]).toEqual([true, false, 5])
  })

  it('sends a comment once when its reply takes over 15 s, and keeps the next one in the field', async () => {
    const { shop } = await openExample(examples.feed, { as: 'lin' })
    await tapCurrent('[aria-label^=评论]')
    const release = stallRequest('/VideoCommentCreate')
    await submit('评论内容', '好看')
    // The request is still open after the wait. Until its outcome is known, a second comment is
    // held back with a dialog and its text stays in the field.
    await page.wait(15_000)
    await page.tap('我知道了')
    await submit('评论内容', '谢谢')
    expect(page.dialog()).toBe('评论结果尚未确认，请勿重复评论')
    await release()
    expect([page.toast(), page.has('评论(6)'), page.value('评论内容'), sentTo(shop, '/api/VideoCommentCreate').length]).toEqual(['评论成功', true, '谢谢', 1])

    // The shop records this comment although its reply never arrives: the count goes from 6 to 7.
    // It has to be reported as posted, or the shopper would send it twice.
    shop.fail('/api/VideoCommentCreate', { replyLost: true })
    await submit('评论内容', '好看')
    expect([page.toast(), page.has('评论(7)'), page.value('评论内容')]).toEqual(['评论成功', true, ''])
  })

  it('shows a shared video alone, and asks a guest to sign in for a like', async () => {
    const { shop } = await openApp(shop => `/pages_cart/video/video?inviter_id=1&id=${videosOf(shop)[4].id}&sid=1`)
    await tapCurrent('[aria-label^=点赞]')
    await page.wait(200)
    expect([playing(), page.dialog(), pagesAsked(shop)]).toEqual([['milk'], '点赞之前需要登录', []])
  })
})

describe('the video search', () => {
  const FIELD = '优质海外商品供您挑选'
  const chips = () => all('.chip').map(chip => chip.textContent).join('')

  it('keeps five terms, the newest first', async () => {
    const { storage } = await openApp('/pages_cart/search_video/search_video')
    const stored = []
    for (const term of 'abcdefe') {
      await submit(FIELD, term)
      stored.push(storage.get('searchLocal'))
    }
    // Terms are joined with `-`. The sixth, `f`, pushes out `d` to stay at five, and the second
    // `e` is already stored and changes nothing.
    expect(stored).toEqual(['a', 'b-a', 'c-a-b', 'd-b-a-c', 'e-c-a-b-d', 'f-e-c-a-b', 'f-e-c-a-b'])
    await submit(FIELD, '')
    expect([chips(), page.toast()]).toEqual(['acef', '搜索内容不能为空'])
    await page.tap('删除搜索记录')
    await page.tap('确定')
    expect([chips(), storage.get('searchLocal')]).toEqual(['', ''])
  })

  it('names a page from the second one on, repeats a refused one, and opens a result alone', async () => {
    const { shop } = await openExample(examples['video-search'], { shop: shop => videosOf(shop).forEach((video) => { video.title += '咖啡' }) })
    await page.tap('咖啡')
    // The first reach of the bottom is refused, and the second one has to ask for page 2 again
    // rather than go on to page 3.
    shop.fail('api/CateGoryVideoList', { reply: { code: 500, data: {} } })
    await page.reachBottom()
    await page.reachBottom()
    expect(sentTo(shop, '/api/CateGoryVideoList')).toEqual([{ video_title: '咖啡', limit: '10' }, { video_title: '咖啡', limit: '10', page: '2' }])
    // Index 12 is the third card of page 2, so this also shows that the repeated page was added.
    await page.tapElement('.video-card', 12)
    expect(page.query()).toEqual({ id: String(videosOf(shop)[12].id), fromcuttint: '1' })
  })
})
