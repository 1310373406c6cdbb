/*
 * Plays the vote in the opened app against the demo shop: enrolling, voting, the rules page, links
 * and the ranking. Examples open an event in a chosen phase, and moving the clock carries it into
 * the next one. Replies that are stalled, lost or overridden show what the page makes of a vote
 * whose outcome it cannot see. The cases judge by what is on screen and by the requests that the
 * shop received.
 */
import { expect, it, vi } from 'vitest'
import games from '#demo/features/games'
import examples from '#demo/features/games/examples'
import { store } from '@/shell/store'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { ranking, votePlayer } from './api'

const VOTE = '/api/vote/event_player_ticket'
const PLAYER = '/pages_microPage/voteActive/playerInfo'
/**
 * The cards' texts in page order, read afresh at each call, so lists from before and after a vote
 * can be compared.
 */
const cards = () => [...page.element().querySelectorAll('.player-card')].map(card => card.textContent)

/** An event's page reloads whenever it is shown again. */
async function returnAfter(ms: number) {
  // The time passes on the rules page, so the event is shown again only when its phase may have
  // changed.
  await page.tap('规则')
  await page.wait(ms)
  await page.back()
}

it('takes an entry through review, voting and the count', async () => {
  const { shop } = await openExample(examples['vote-enrolling'], { as: 'lin' })
  await page.tap('我要报名')
  for (const [field, value] of Object.entries({ '姓名:': '林小满', '年龄:': '30', '民族:': '汉族', '电话:': '13800138000', '身份证:': '310115199205183421', '简介': '请多关照' })) await page.fill(field, value)
  await page.tap('请选择')
  await page.tap('女')
  // Uploads are numbered as they come: two portraits get 1 and 2, the picture 3 and the video 4,
  // which is what the request below must carry.
  for (const label of ['添加形象照', '添加形象照', '添加作品图片']) await page.choose(label, new File(['x'], 'a.png', { type: 'image/png' }))
  await page.choose('添加视频', new File(['x'], 'a.mp4', { type: 'video/mp4' }))
  await page.tap('提交')
  // The second tap must not send the entry again: `toMatchObject` also compares the length of an
  // array, so exactly one request may hold an `id_card`.
  await page.tap('提交')
  expect(shop.received.filter(({ params }) => 'id_card' in params)).toMatchObject([{ params: { sex: '女', profile: '/demo/uploads/1,/demo/uploads/2', artifact: '/demo/uploads/3', artifact_video: '/demo/uploads/4.mp4' } }])
  await page.wait(800)

  await page.tap('我的报名')
  // An entry in review can be read but not changed: its values are filled in, its button is
  // disabled and no picture can be added.
  expect([page.isDisabled('报名审核中'), page.value('姓名:'), page.has('添加形象照')]).toEqual([true, '林小满', false])
  await page.back()
  // The stays add up: after 90 seconds enrolment is over, after 60 more the voting runs, and 11
  // minutes later it has ended.
  await returnAfter(90_000)
  expect(page.text()).toContain('距离投票开始还有')
  await returnAfter(60_000)
  expect(page.text()).toContain('距离投票结束还有')
  await returnAfter(11 * 60_000)
  expect(page.text()).toContain('投票已结束: 00天00时00分00秒')
  await page.tap('我的投票')
  expect(page.text()).toContain('12投票人数12投票总数')
})

it('sends a refused entry again with its id, and keeps its identity number off the disk', async () => {
  const { shop, storage } = await openExample(examples['vote-enrolling'])
  const release = stallRequest('/api/vote/event_player')
  await page.tap('我的报名')
  // The entry travels to the form through memory. With the form open, neither the key nor anything
  // in `localStorage` may show the identity number.
  expect([storage.get('myOP'), JSON.stringify({ ...localStorage }).includes('3101151992')]).toEqual([undefined, false])
  await page.fill('年龄:', '31')
  await page.tap('审核拒绝,请重新报名')
  await release()
  const entry = shop.use(games).contests.enrolling.players.at(-1)!
  // `id` and `status_txt` are no fields of the form, so they must come from the entry that it was
  // opened with. Only the age was edited.
  expect([page.toast(), shop.received.at(-1)!.params]).toMatchObject(['报名成功', { id: entry.id, status_txt: '已拒绝', age: '31' }])
})

it('holds an entry back while a slow upload runs', async () => {
  await openExample(examples['vote-enrolling'])
  await page.tap('我的报名')
  const release = stallRequest('/api/uploadMediaField')
  await page.choose('添加作品图片', new File(['x'], 'a.png', { type: 'image/png' }))
  // Even after 20 seconds the upload counts as running, and the entry may not go out without its
  // file.
  await page.wait(20_000)
  await page.tap('审核拒绝,请重新报名')
  expect(page.toast()).toBe('请等待上传完成')
  await release()
  await page.tap('审核拒绝,请重新报名')
  expect(page.toast()).toBe('报名成功')
})

it('keeps the search field when the first reply is a search without a match', async () => {
  // The first list of players is lost, so the search brings the first reply that arrives. Its
  // empty result must read as no match, not as an event without players, which would show the
  // rules instead.
  await openExample(examples['vote-voting'], { shop: shop => shop.fail('/api/vote/event_player', { lost: true }) })
  await page.fill('选手姓名或编号', '没有这个人')
  await page.tap('搜索')
  expect([page.has('暂无选手'), page.has('活动规则')]).toEqual([true, false])
})

it('counts a double tap as one vote, within the search, until the server refuses', async () => {
  const { shop } = await openExample(examples['vote-voting'])
  await page.fill('选手姓名或编号', '00')
  await page.tap('搜索')
  const release = stallRequest(VOTE)
  await page.tapElement('.vote', 0)
  await page.tapElement('.vote', 0)
  await release()
  // Nine cards are still there after the vote: the reload kept to the search.
  expect([page.toast(), cards().length, cards()[0]]).toEqual(['投票成功', 9, expect.stringContaining('已投票')])
  // The first card is already voted for and sends nothing. The other three send one vote each,
  // which makes 4 with the earlier one, and the last toast is the refusal.
  for (const index of [0, 1, 2, 3]) await page.tapElement('.vote', index)
  expect([page.toast(), shop.received.filter(({ path }) => path === VOTE).length]).toEqual(['今日票数已用完，明天再来吧', 4])

  await page.fill('选手姓名或编号', '没有这个人')
  await page.tap('搜索')
  expect([page.has('暂无选手'), page.has('活动规则')]).toEqual([true, false])
})

it('counts quick votes for two players, and marks both while another search is typed', async () => {
  const { shop } = await openExample(examples['vote-voting'])
  const release = stallRequest(VOTE)
  await page.tapElement('.vote', 0)
  await page.tapElement('.vote', 1)
  // Only the first button is marked busy, although the second tap is not dropped: two votes have
  // reached the shop at the end.
  expect([...page.element().querySelectorAll('.vote')].map(button => button.getAttribute('aria-busy') === 'true').slice(0, 3)).toEqual([true, false, false])
  // The text is typed but not searched for, so the list must stay the one in which the votes were
  // cast.
  await page.fill('选手姓名或编号', '没有这个人')
  await release()
  expect(cards().map(card => card!.includes('已投票')).slice(0, 3)).toEqual([true, true, false])
  expect(sentTo(shop, VOTE)).toHaveLength(2)
})

// A count that has not risen proves that no vote arrived, whatever the button's state. One vote
// more with the state still 1 may be somebody else's, so the shopper is warned against voting
// twice instead of being told to try again.
it.each([
  // The shopper's votes for the day have gone to others.
  [0, 0, undefined, '投票失败，请重新投票'],
  [0, 1, undefined, '投票失败，请重新投票'],
  // Theirs or another's: a player can get several from each.
  [1, 1, '投票结果尚未确认，请勿重复投票', undefined],
])('after a lost reply, %i more votes for a player with the state %i show "%s" and "%s"', async (counted, vote_status, dialog, toast) => {
  const { shop } = await openExample(examples['vote-voting'])
  const { id, tickets } = shop.use(games).contests.voting.players[0]
  shop.override(votePlayer, () => ({ id, player_ticket_count: tickets.length + counted, op: { vote_status } }))
  shop.fail(VOTE, { lost: true })
  await page.tapElement('.vote', 0)
  await page.wait(3000)
  expect([page.dialog(), page.toast()]).toEqual([dialog, toast])
})

it('finds a vote whose reply was lost', async () => {
  // Here the vote arrives and only its answer is lost. The player then has one vote more and the
  // state 0, which together count as success.
  await openExample(examples['vote-voting'], { shop: shop => shop.fail(VOTE, { replyLost: true }) })
  await page.tapElement('.vote', 0)
  expect([page.toast(), cards()[0]]).toEqual(['投票成功', expect.stringContaining('已投票')])
})

it('keeps every player in place after a vote', async () => {
  await openExample(examples['vote-voting'])
  await page.reachBottom()
  // The pattern stops at the first 总, so the comparison covers who stands where and leaves out
  // what follows it on the card.
  const names = () => cards().map(card => card!.match(/编号.*?总/)![0])
  const before = names()
  expect(before.length).toBeGreaterThan(10)
  await page.tapElement('.vote', 11)
  expect([names(), cards()[11]]).toEqual([before, expect.stringContaining('已投票')])
})

it('shows the rules in place of players where there are none, and on their own page', async () => {
  const { storage } = await openExample(examples['vote-announced'])
  expect([page.has('礼盒 & 全年包邮'), page.has('搜索')]).toEqual([true, false])
  await page.tap('规则')
  expect([page.has('礼盒 & 全年包邮'), storage.get('voteContent')]).toEqual([true, undefined])
})

it('opens a player from a scene, credits the sharer and takes a vote', async () => {
  // The scene is encoded as a whole because it contains & and = of its own. Its `s` ends up as
  // `sid` and its `u` as `pid`.
  await openApp(shop => `${PLAYER}?scene=${encodeURIComponent(`s=3&u=12&id=${shop.use(games).contests.voting.players[0].id}`)}`, { as: 'lin' })
  expect(store.scene).toEqual({ sid: '3', pid: '12' })
  await page.tap('我要投票')
  expect(page.isDisabled('已投票')).toBe(true)
})

// The clock moves on a day while the connection is down, so the reload at that time fails. The
// `online` event has to bring the fresh state, or the button would still refuse the second vote.
it.each([['vote-voting', '.vote'], ['player', 'button.grow']] as const)('%s takes another vote for the same player the next day, also when the connection comes back late', async (name, button) => {
  const { shop } = await openExample(examples[name], { as: 'lin' })
  await page.tapElement(button)
  vi.setSystemTime(Date.now() + 86_400_000)
  shop.failEvery(() => ({ lost: true }))
  await page.wait(1000)
  shop.failEvery(() => undefined)
  dispatchEvent(new Event('online'))
  await page.settle()
  await page.tapElement(button)
  expect([page.toast(), sentTo(shop, VOTE).length]).toEqual(['投票成功', 2])
})

// An id counts only as digits other than 0. The first query has a path in its place, the second
// decodes to id=0 and the third has none, so nothing at all may be requested.
it.each(['id=../event', 'scene=s%3D3%26u%3D12%26id%3D0', ''])('requests no player by "%s"', async (query) => {
  const { shop } = await openApp(`${PLAYER}?${query}`)
  expect([page.has('选手不存在'), shop.received]).toEqual([true, []])
})

it.each(['bare', 'inside data'])('ranks a list that comes %s', async (form) => {
  const rows = [9, 8, 7, 6].map(vote_total => ({ name: '甲', player_no: 1, vote_total }))
  await openExample(examples.ranking, { shop: shop => shop.override(ranking, () => form === 'bare' ? rows : { data: rows }) })
  // The first three places are read from their label, the others from their text, so the fourth is
  // a plain '4'.
  expect([...page.element().querySelectorAll('.place')].map(place => place.getAttribute('aria-label') ?? place.textContent)).toEqual(['第1名', '第2名', '第3名', '4'])
})
