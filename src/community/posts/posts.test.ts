/*
 * Tests the community's pages through the demo app: the home, a post with its comments,
 * publishing, and the pages about people. A test opens an example, often after changing the demo
 * shop's data, then taps and types like a shopper and checks both the screen and what the shop
 * received. `shop.fail` spoils one request, so a second try succeeds, and `sentTo` leaves out
 * refused ones. `stallRequest` holds one reply back until its `release` is called, which lets a
 * test act while a request is under way.
 */
import { describe, expect, it, vi } from 'vitest'
import community from '#demo/features/community'
import examples from '#demo/features/community/examples'
import type { Demo } from '#demo/index'
import { locate } from '@/kit/services/location'
import { success, unavailable } from '@/kit/services/result'
import { runHooks, topPage } from '@/kit/stack'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'

// The phone's position is unavailable unless a test says otherwise, so comments come from "未知" and
// the publishing page offers districts.
vi.mock('@/kit/services/location', () => ({ locate: vi.fn(async () => unavailable) }))
// The test pictures are files with a single letter in them, so they skip compression and go
// straight to the upload.
vi.mock('@/common/utils/compress', () => ({ compress: async (file: File) => file }))

const all = (selector: string) => [...page.element().querySelectorAll<HTMLElement>(selector)]
/**
 * Gives the first matching button as its pressed state and its count, such as "true 21". The label
 * is matched by its beginning.
 */
const stateOf = (label: string) => all(`[aria-label^=${label}]`).map(button => `${button.getAttribute('aria-pressed')} ${button.textContent.trim()}`)[0]
/**
 * These are the shop's own records, not copies: changing one changes what the next request
 * returns.
 */
const postsOf = (shop: Demo) => shop.use(community).network.posts
const refusal = { reply: { msg: '操作太频繁' } }

describe('the community home', () => {
  it('pages by nine, repeats a refused page, and keeps the search through tabs and a pull-down', async () => {
    const { shop } = await openExample(examples.home)
    shop.fail('api/sns/articles', refusal)
    await page.reachBottom()
    expect(page.toast()).toBe('操作太频繁')
    await page.tap('点击重试')
    await page.reachBottom()
    // The 24 posts arrive as 9, 9 and 6; the refused second page was repeated, not passed over.
    expect(all('.post-card')).toHaveLength(24)
    expect(page.text()).toContain('已加载完毕')

    await page.fill('大家都在搜“商品”', '海')
    await page.tap('环球美食')
    runHooks(topPage(), 'pullDown')
    await page.wait(1000)
    // Skips the three pages loaded above. The search, the tab and the pull-down then each start
    // again at page 1, and the search text goes along with all three.
    expect(sentTo(shop, '/api/sns/articles').slice(3)).toEqual(['0', '2', '2'].map(category_id => ({ title: '海', category_id, page: '1', limit: '9' })))
    // Once on opening and once more for the pull-down; changing tabs doesn't read the categories
    // again.
    expect(sentTo(shop, '/api/sns/categories/list')).toHaveLength(2)
    expect(all('.post-card')).toHaveLength(2)
  })

  it('likes at once, sends one request for a double tap, and sets a refused like back', async () => {
    const { shop } = await openExample(examples.home, { as: 'lin' })
    // With the reply held back, both taps fall within one request. The count shows 21 before the
    // server has answered, and the second tap neither takes the like back nor sends anything.
    const release = stallRequest('/user/like')
    await page.tapElement('[aria-label^=点赞]')
    await page.tapElement('[aria-label^=点赞]')
    expect([stateOf('点赞'), page.toast()]).toEqual(['true 21', '点赞成功'])
    await release()
    expect(sentTo(shop, '/api/sns/user/like')).toEqual([{ target_id: postsOf(shop)[0].id, target_type: 1, is_like: 1 }])

    shop.fail('/api/sns/user/like', refusal)
    await page.tapElement('[aria-label^=点赞]')
    // The refused request would have withdrawn the like, so the button returns to pressed and 21.
    expect([stateOf('点赞'), page.toast()]).toEqual(['true 21', '操作太频繁'])
  })

  it.each([['我的主页', '进入个人中心需要登录'], ['点赞', '点赞之前需要登录'], ['发布帖子', '点赞之前需要登录']])('asks a guest to sign in at every tap on %s', async (label, text) => {
    await openExample(examples.home, { as: undefined })
    await page.tap(label)
    await page.tap('登录')
    await page.back()
    // Coming back from the sign-in page without an account must not use up the question: the
    // second tap has to ask again.
    await page.tap(label)
    expect(page.dialog()).toBe(text)
  })

  it('closes when there are no categories', async () => {
    await openExample(examples.home, { shop: shop => void shop.use(community).network.categories.splice(0) })
    expect(page.toast()).toBe('暂无分类')
    await page.wait(600)
    expect(page.path()).toBe('/pages/index/index')
  })
})

describe('a post', () => {
  async function comment(text: string) {
    await page.fill('评论内容', text)
    // Submits the form directly, without the send button, which other tests tap.
    all('footer form')[0].dispatchEvent(new Event('submit'))
    await page.settle()
  }

  it.each([[49, false], [50, true]])('of %i characters can be expanded: %s; markup stays text', async (length, expands) => {
    // The markup has 28 characters and is padded to 49 or 50, one on each side of the limit.
    // Finding it word for word on the page shows that it was not turned into an element.
    const content = '<img src=x onerror=alert(1)>'.padEnd(length, '字')
    await openExample(examples.post, { shop: (shop) => { postsOf(shop)[0].content = content } })
    expect([page.has(content), page.has('展开')]).toEqual([true, expands])
  })

  it('can be expanded once an edit has made it too long for its place', async () => {
    // Stands in for layout: the place is 60 high, and a text is as high as it has characters. So
    // 60 characters just fit, and 200 don't. Measured heights decide here, since 50 characters
    // were enough to expand in the test above.
    const spies = [vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(60)]
    spies.push(vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockImplementation(function (this: HTMLElement) { return this.textContent!.length }))
    const { shop } = await openExample(examples.post, { shop: (shop) => { postsOf(shop)[0].content = '字'.repeat(60) } })
    expect(page.has('展开')).toBe(false)
    postsOf(shop)[0].content = '字'.repeat(200)
    // Showing the page again makes it fetch the post, and so notice the edit.
    runHooks(topPage(), 'show')
    await page.settle()
    expect(page.has('展开')).toBe(true)
    // The getters sit on the prototype that all elements share, so later tests would measure these
    // heights too.
    for (const spy of spies) spy.mockRestore()
  })

  it('pages comments and replies, requests a refused page of replies again, and keeps them open during a visit elsewhere', async () => {
    const { shop } = await openExample(examples.post, { as: 'lin' })
    await page.tap('查看全部24条评论')
    await page.reachBottom()
    expect(all('.thread')).toHaveLength(13)
    shop.fail('api/sns/comments/reply_list', refusal)
    // One tap is refused and two load replies. The label keeps saying 7, the total, until the last
    // ones are there.
    for (let taps = 0; taps < 3; taps++) await page.tap('展开7条回复')
    // Page 1 came with the comment itself, so the first request is for page 2, and the refused
    // page is not passed over.
    expect(sentTo(shop, '/api/sns/comments/reply_list').map(({ page }) => page)).toEqual(['2', '3'])
    expect(page.text()).not.toContain('条回复')
    await page.tapElement('.author button')
    await page.tap('关注')
    await page.back()
    // The return reads as many pages of comments again as were open before, so the shopper finds
    // the same threads.
    expect(sentTo(shop, '/api/sns/comments').map(({ page }) => page)).toEqual(['1', '2', '1', '2'])
    expect(all('.thread')[1].querySelectorAll('.reply')).toHaveLength(7)
  })

  it('sends an answer to a reply under its top comment, from the phone\'s city', async () => {
    // The position can be read just once. The first sending is refused, so the city must have been
    // kept for the second.
    vi.mocked(locate).mockResolvedValueOnce(success({ latitude: 31.2, longitude: 121.4 }))
    const { shop } = await openExample(examples.post, { as: 'lin' })
    // The second top comment and its second reply, the same ones that the selector and index below
    // pick on the page.
    const top = postsOf(shop)[0].comments[1]
    const reply = top.replies[1]
    await page.tap('全部评论')
    await page.tapElement('.thread:nth-child(2) .reply .words', 1)
    expect(page.value(`回复:${reply.author.username}`)).toBe('')
    shop.fail('api/sns/comments/create', refusal)
    await comment('同意')
    expect([page.toast(), page.value('评论内容')]).toEqual(['操作太频繁', '同意'])
    await page.tap('发送')
    // The answer hangs under the top comment but is addressed to the author of the reply.
    expect(sentTo(shop, '/api/sns/comments/create')).toMatchObject([
      { location: '上海市', parent_id: top.id, reply_comment_id: reply.id, content: '同意', from_user_name: '林小满', to_user_id: reply.author.id },
    ])
    expect([page.toast(), page.value('请说点什么'), page.has('共25条评论')]).toEqual(['评论成功', '', true])
  })

  it.each([['a comment', '.invitation button'], ['an answer', '.thread:nth-child(2) .reply .words']])('finds %s whose reply was lost, takes the next one at once, and keeps what is typed meanwhile', async (_, target) => {
    const { shop, storage } = await openExample(examples.post, { as: 'lin' })
    await page.tap('全部评论')
    // In the first round the server saves the comment and just its reply is lost, so a check finds
    // it, despite the space at the end. In the second the request itself is lost, so the check
    // finds no trace, and the shopper is asked to comment again.
    for (const [text, fault, toast] of [['同意 ', { replyLost: true }, '评论成功'], ['好看', { lost: true }, '评论失败，请重新评论']] as const) {
      await page.tapElement(target)
      shop.fail('api/sns/comments/create', fault)
      await comment(text)
      if (toast !== '评论成功') await page.wait(3000)
      expect(page.toast()).toBe(toast)
    }
    // What is kept over a restart must not contain the words of the comment.
    expect(JSON.stringify(storage.get('openAttempts'))).not.toContain('好看')
    const release = stallRequest('/comments/create')
    await page.tap('发送')
    // Typed while the resent comment is still on its way; its success must clear just the text
    // that was sent, not this.
    await page.fill('评论内容', '谢谢')
    await release()
    // The 24 comments at the start plus the two sent here: the lost one counts once.
    expect([page.toast(), page.has('共26条评论'), page.value('评论内容')]).toEqual(['评论成功', true, '谢谢'])
  })

  it('drops the person answered when the field is left empty', async () => {
    const { shop } = await openExample(examples.post, { as: 'lin' })
    await page.tapElement('.preview button')
    await comment('')
    expect(page.toast()).toBe('请填写评论内容')
    // The empty submission above dropped the person answered, so this goes to the post: both ids
    // are 0, and the addressee is its author.
    await comment('好看')
    expect(sentTo(shop, '/api/sns/comments/create')).toMatchObject([{ location: '未知', parent_id: 0, reply_comment_id: 0, to_user_id: postsOf(shop)[0].author.id }])
    expect(page.text()).toContain('林小满:好看')
  })

  it.each([
    ['deleted', 'home', '推荐', ['删除', '确定']],
    ['deleted', 'own-page', '发布', ['删除', '确定']],
    ['un-collected', 'own-page', '收藏', ['收藏']],
    ['un-liked', 'own-page', '点赞', ['点赞']],
  ] as const)('that is %s makes the list below (%s) skip no row', async (action, example, tab, taps) => {
    let titles: string[] = []
    await openExample(examples[example], { shop(shop) {
      const { blogger } = shop.use(community)
      // The blogger wrote, liked and collected every post, so whichever tab is tested lists them
      // all in the same order.
      for (const post of postsOf(shop)) Object.assign(post, { author: blogger, likes: new Set([blogger]), favourites: new Set([blogger]) })
      titles = postsOf(shop).map(post => post.title)
    } })
    await page.tapElement('[role=tab]', all('[role=tab]').findIndex(one => one.textContent.trim() === tab))
    await page.tapElement('.post-card')
    for (const text of taps) await page.tap(text)
    // Deleting a post closes its page by itself; the other actions leave it open.
    if (action !== 'deleted') await page.back()
    // The shopper's own list is read again, the community's only when it is pulled down.
    else if (example === 'own-page') titles.shift()
    // Taking a row away moves the later ones up on the server. Asking simply for the next page
    // would then miss the one that moved across the boundary.
    for (let pages = 0; pages < 4; pages++) await page.reachBottom()
    expect(all('.post-card .title').map(title => title.textContent)).toEqual(titles)
  })

  it('is collected and its author followed, and both outlast a reload', async () => {
    const { shop } = await openExample(examples.post, { as: 'lin' })
    // Holds the collecting back while the author is followed, so that neither reply may undo what
    // the other has changed.
    const release = stallRequest('/user/favorites')
    await page.tap('收藏')
    await page.tap('关注')
    await release()
    expect([stateOf('收藏'), page.toast()]).toEqual(['true 9', '成功关注'])

    shop.fail('api/sns/user/follow', refusal)
    // The first attempt to unfollow is refused and leaves the author followed; the second goes
    // through. The collected state must survive both.
    for (const [toast, isFollowed] of [['操作太频繁', true], ['成功取消', false]]) {
      await page.tap('已关注')
      await page.tap('确定')
      expect([stateOf('收藏'), page.toast(), page.has('已关注')]).toEqual(['true 9', toast, isFollowed])
    }
  })

  it('stays open when the server refuses to delete it, and says why', async () => {
    // Makes the shopper the author, as the delete button is offered for one's own post.
    const { shop } = await openExample(examples.post, { as: 'lin', shop: (shop) => { postsOf(shop)[0].author = shop.people.lin } })
    shop.fail('api/sns/articles/delete', refusal)
    await page.tap('删除')
    await page.tap('确定')
    // Leaves time for a page that would close after deleting; the button must still be there
    // afterwards.
    await page.wait(1000)
    expect([page.toast(), page.has('删除')]).toEqual(['操作太频繁', true])
  })

  it.each([['收藏', '收藏之前需要登录'], ['关注', '评论之前需要登录'], ['点赞评论', '评论之前需要登录']])('asks a guest to sign in at %s', async (label, text) => {
    await openExample(examples.post)
    await page.tap('全部评论')
    await page.tap(label)
    expect(page.dialog()).toBe(text)
  })
})

describe('publishing', () => {
  const SAVE = '/api/sns/articles/create_or_update'
  const photo = () => new File(['x'], 'a.jpg', { type: 'image/jpeg' })
  async function fillIn() {
    await page.fill('填写标题会有更多赞哦', '标题')
    await page.fill('添加正文', '正文')
  }

  it('checks in order, waits for a slow picture, keeps the order of the tiles, and sends once', async () => {
    const { shop } = await openExample(examples.publish)
    await page.tap('发布帖子')
    expect(page.toast()).toBe('请上传图片')
    // Holds up the first picture, so the second finishes first and becomes upload 1. The post must
    // still list upload 2 first, as the tiles do.
    const release = stallRequest('/userUploadLogo')
    await page.choose('上传图片', photo(), photo())
    await fillIn()
    await page.tap('发布帖子')
    await page.wait(15_000)
    // The first tap is still waiting for the picture, so this one must not lead to a second post.
    await page.tap('发布帖子')
    expect(sentTo(shop, SAVE)).toEqual([])
    await release()
    expect(sentTo(shop, SAVE)).toEqual([{ images: ['/demo/uploads/2', '/demo/uploads/1'], title: '标题', content: '正文', category_id: 1, location: '' }])
    expect(page.toast()).toBe('发布成功')
  })

  it('doesn\'t post again while the first reply is overdue', async () => {
    const { shop } = await openExample(examples.publish)
    await page.choose('上传图片', photo())
    await fillIn()
    const release = stallRequest(SAVE)
    await page.tap('发布帖子')
    // After 15 seconds without a reply the outcome counts as unknown, and a dialog says so.
    await page.wait(15_000)
    await page.tap('我知道了')
    await page.tap('发布帖子')
    expect(page.dialog()).toBe('发布结果尚未确认，请勿重复发布')
    await release()
    // The late reply settles the matter: the open dialog goes away by itself, success is reported,
    // and the post was sent once.
    expect([sentTo(shop, SAVE).length, page.toast(), page.dialog()]).toEqual([1, '发布成功', undefined])
  })

  it('stops when a picture that it waits for fails', async () => {
    const { shop } = await openExample(examples.edit)
    // The upload is both held back and refused, so it fails after publishing has begun to wait for
    // it.
    const release = stallRequest('/userUploadLogo')
    shop.fail('api/v2/userUploadLogo', refusal)
    await page.choose('上传图片', photo())
    await page.tap('发布帖子')
    await release()
    expect([page.toast(), sentTo(shop, SAVE)]).toEqual(['上传失败', []])
  })

  it('offers districts where the position can\'t be read', async () => {
    const { shop } = await openExample(examples.edit)
    expect(page.text()).not.toContain('杭州')
    await page.tap('蜈支洲岛')
    await page.tap('确定')
    await page.tap('删除图片1')
    await page.tap('发布帖子')
    // The chosen place ends in "区", a district. The other changes are saved with it, and the
    // category stays as it was.
    expect(postsOf(shop)[1]).toMatchObject({ location: expect.stringMatching(/区$/), images: { length: 3 }, category: 3 })
  })

  it('keeps a post\'s category while the list of them is missing', async () => {
    const { shop } = await openExample(examples.edit, { shop: shop => shop.fail('/api/sns/categories/list', { lost: true }) })
    // Without the list the category's name is unknown, so a general label stands in its place
    // until the retry brings "旅行日记".
    await page.tap('已选择分类')
    await page.tap('加载失败，点击重试')
    await page.tap('关闭')
    expect([page.has('旅行日记'), page.has('已选择分类')]).toEqual([true, false])
    await page.tap('发布帖子')
    // The number comes from the post being edited; nothing was chosen in the list.
    expect(sentTo(shop, SAVE)).toMatchObject([{ category_id: 3 }])
  })

  it('is refused for somebody else\'s post', async () => {
    await openExample(examples.edit, { as: 'lin' })
    // The form does open for another user; the refusal comes on publishing and its reason is
    // shown.
    await page.tap('发布帖子')
    expect(page.toast()).toBe('只能修改或删除自己的帖子')
  })
})

describe('people', () => {
  it('edit only their own introduction, and only a change is sent', async () => {
    await openExample(examples['user-page'], { as: 'lin' })
    await page.tap('成分党')
    expect([all('textarea'), page.has('用户首页')]).toEqual([[], true])

    const { shop } = await openExample(examples['own-page'], { as: 'lin' })
    await page.tap('点击这里,填写简介')
    // The introduction was empty already, so this changes nothing and sends nothing.
    await page.fill('简介', '')
    await page.fill('简介', '你好')
    expect(sentTo(shop, '/api/update_user_desc')).toEqual([{ description: '你好' }])
    expect([all('textarea'), page.has('你好'), page.toast()]).toEqual([[], true, '修改成功'])
  })

  it('see all the posts that they liked, also after withdrawing a like', async () => {
    const { shop } = await openExample(examples['own-page'], { shop: shop => postsOf(shop).forEach(post => post.likes.add(shop.use(community).blogger)) })
    await page.tapElement('[role=tab]', 2)
    // Withdraws a like in the list itself. The row stays, and the pages loaded afterwards must not
    // skip a post.
    await page.tapElement('.reaction')
    for (let pages = 0; pages < 4; pages++) await page.reachBottom()
    expect(all('.post-card .title').map(title => title.textContent)).toEqual(postsOf(shop).map(post => post.title))
  })

  it('list their posts with the latest likes after a return', async () => {
    await openExample(examples['user-page'], { as: 'lin' })
    await page.tapElement('.reaction')
    const pressed = () => all('.post-card .reaction')[0].getAttribute('aria-pressed')
    expect(pressed()).toBe('true')
    await page.tapElement('.post-card')
    // Withdraws, inside the post, the like just given in the list, so the list has to show the
    // newer state on return.
    await page.tapElement('.reaction')
    await page.tap('关注')
    await page.back()
    expect(pressed()).toBe('false')
  })

  it('who don\'t exist close their page', async () => {
    await openExample({ ...examples['user-page'], query: { userid: 'x' } })
    expect(page.toast()).toBe('用户不存在')
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })

  it('leave the follows when unfollowed and the recommendations when followed, and none is skipped', async () => {
    await openExample(examples.follows)
    await page.tapElement('.follow')
    await page.tap('确定')
    await page.reachBottom()
    await page.reachBottom()
    // One of twelve has left. The rows behind it moved up on the server, and the later pages must
    // still bring them.
    expect(all('.user')).toHaveLength(11)

    await page.tap('推荐')
    const first = all('.user')[0].textContent
    await page.tapElement('.follow')
    // Here following is what removes a row, the reverse of the first tab.
    expect(all('.user').map(user => user.textContent)).not.toContain(first)
  })

  it('stay among the fans when followed back, and the search of the follows filters those too', async () => {
    await openExample(examples.follows)
    await page.fill('搜索已关注的人', 'Anna')
    await page.tap('粉丝')
    await page.tap('回粉')
    // A single row shows two things: the search typed under the follows also narrowed the fans,
    // and a fan stays listed after being followed back.
    expect(all('.follow').map(button => button.textContent.trim())).toEqual(['互相关注'])
  })
})
