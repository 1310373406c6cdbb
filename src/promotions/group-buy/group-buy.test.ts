/*
 * Tests group buying in two parts: the goods lists with their tabs, paging, filters and share
 * links, and a single team from its description to its completion. The list tests mostly look at
 * which pages were requested and how many rows are visible. The team tests call `describeTeam`
 * with small replies, then play whole purchases in which one demo shop is opened by several people
 * in turn.
 */
import { describe, expect, it } from 'vitest'
import examples from '#demo/features/promotions/examples'
import promotions from '#demo/features/promotions'
import { OrderStatus } from '@/orders/api'
import { parse } from '@/shell/schema'
import { store } from '@/shell/store'
import { copiedRoute, openAs, submitAndPay } from '@/testing/buying'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { groupInfo } from './api'
import type { Team } from './api'
import { describeTeam } from './team'

const TEAM = '/pages_user/pages_collage/collage_detail'
const LIST = '/api/v2/groupList'
/**
 * Panels of hidden tabs stay in the document, so they are left out by their `display: none` style.
 */
const rows = () => [...page.element().querySelectorAll('[role=tabpanel]:not([style*="none"]) .goods-row')].length

describe('the lists', () => {
  it('load a tab when it is first shown, page by page, and afresh on a tap', async () => {
    const { shop } = await openExample(examples['group-home'])
    // Other requests to this path use another limit; the filter keeps those of the tabs. Sent
    // values are compared as strings.
    const pagesOf = (type: string) => sentTo(shop, LIST).filter(sent => sent.limit === '10' && sent.type === type).map(sent => sent.page)
    // The second tab has asked for nothing yet.
    expect([pagesOf('1'), pagesOf('2'), rows()]).toEqual([['1'], [], 10])
    await page.reachBottom()
    expect(rows()).toBe(11)
    await page.tap('红包拼团')
    // This taps the first tab again. It starts over at page 1, so its rows fall from 11 back to
    // 10.
    await page.tapElement('[role=tab]')
    expect([pagesOf('1'), pagesOf('2'), rows()]).toEqual([['1', '2', '1'], ['1'], 10])
  })

  it('go on with the next page of a tab that is swiped to', async () => {
    const { shop } = await openExample(examples['group-home'])
    // The first swipe shows the second tab and the other one returns. Unlike a tap, the return
    // keeps the rows and asks for page 2, hence `1:2` as the last request.
    for (const distance of [-100, 100]) await page.swipe('.panes', distance)
    expect(sentTo(shop, LIST).filter(sent => sent.limit === '10').map(sent => `${sent.type}:${sent.page}`)).toEqual(['1:1', '2:1', '1:2'])
  })

  it.for([
    [{ lost: true }, true],
    [{ reply: { msg: '繁忙' } }, false],
  ] as const)('keep a place for the hot groups after %o: %s', async ([fault, isKept]) => {
    // The fault hits the request for the hot groups, as the ten rows of the tab still arrive. A
    // lost request can be retried and keeps its place on the page; a refusal by the shop removes
    // it.
    await openExample(examples['group-home'], { shop: shop => shop.fail(LIST, fault) })
    expect([page.has('热门拼团'), page.has('加载失败，点击重试'), rows()]).toEqual([isKept, isKept, 10])
    if (!isKept) return
    // Holding the retry back lets the test see that the rows stay while it runs.
    const release = stallRequest(LIST)
    await page.tap('加载失败，点击重试')
    expect(rows()).toBe(10)
    await release()
    expect([page.has('补贴'), page.has('加载失败')]).toEqual([true, false])
  })

  // With `all=true` the header still names groups of ten, but the filter is not sent. A value that
  // is not a number is dropped as well.
  it.for([
    ['group_num=10', '10', '10人团专场'],
    ['group_num=3', '3', '得商品或赚补贴'],
    ['group_num=10&all=true', undefined, '10人团专场'],
    ['group_num=x', undefined, '得商品或赚补贴'],
  ])('filter red-envelope groups by %s', async ([query, group_num, header]) => {
    const { shop } = await openApp(`/pages_cart/groupList/groupList?${query}`)
    // `toEqual` treats an undefined property as absent, so these rows also prove that no
    // `group_num` was sent.
    expect(sentTo(shop, LIST)).toEqual([{ type: '2', page: '1', limit: '10', group_num }])
    expect(page.text()).toContain(header)
  })

  it.for(['group-home', 'group-goods', 'envelope-groups'] as const)('share a link that opens %s for a guest', async (name) => {
    const { shop, storage } = await openExample(examples[name], { as: 'lin' })
    await page.tap('分享')
    await openAs(shop, undefined, await copiedRoute())
    expect(page.path()).toBe(examples[name].route)
    // The guest's storage now holds the sharer's id, which `useListInvitation` took from the link.
    expect(storage.get('inviter_id')).toBe(String(shop.people.lin.id))
  })
})

describe('a team', () => {
  // Partial data goes through the reply schema, so `describeTeam` gets the shape of a parsed
  // reply. Avatars are numbered from 1 to make the order of seats readable.
  const team = (surplus_number: number, grouping: number, qualifications: object, members = 1) =>
    parse(groupInfo.reply, { groupInfo: { surplus_number, grouping }, qualifications, user_info: Array.from({ length: members }, (_, i) => ({ avatar: `${i + 1}` })) }) as Team
  const NEW_ONLY = { limit: 1, user_attribute: 'old' }

  // In the fourth row an old user meets a full group: the text still advises opening one, but the
  // action leads to the shop. The last row has no viewer, so neither the membership nor the
  // old-user mark in the reply counts, and joining is offered.
  it.for([
    [team(2, 0, { limit: 0, user_attribute: 'old' }), {}, '还差 2 人，快点加入拼团吧！', ['join']],
    [team(2, 0, { limit: 1, user_attribute: 'new' }), {}, '还差 2 人，快点加入拼团吧！', ['join']],
    [team(2, 0, NEW_ONLY), {}, '你是老用户,请直接开团', ['open']],
    [team(0, 0, NEW_ONLY), {}, '你是老用户,请直接开团', ['shop']],
    [team(2, 1, {}), {}, '再邀 2 人，超值商品马上到手！', ['invite', 'order']],
    [team(0, 1, {}), {}, '本团已完结', ['order']],
    [team(2, 1, NEW_ONLY), undefined, '还差 2 人，快点加入拼团吧！', ['join']],
  ] as const)('says what the viewer can do (%#)', ([reply, viewer, text, actions]) => {
    expect(describeTeam(reply, viewer)).toMatchObject({ text, actions })
  })

  it('shows five members in full, and of six the first three and the last', () => {
    // No seat is missing here, which keeps the viewer's own empty seat out of the result.
    const seats = (members: number) => describeTeam(team(0, 0, {}, members), {}).seats.map(seat => 'avatar' in seat ? seat.avatar : '…').join('')
    expect([seats(5), seats(6)]).toEqual(['12345', '123…6'])
  })

  it('is opened, shared, and completed by a friend who signs in', async () => {
    const { shop } = await openExample(examples['group-goods'], { as: 'lin' })
    const { goods, regular } = shop.use(promotions)
    await page.tap(goods.groups[3].name)
    await page.tap('立即拼团')
    await page.tap('确认')
    const [order] = await submitAndPay(shop)
    const group = shop.promotions.groupBuys.ofOrder(order)!
    expect(order.sums.goods).toBe(group.event.price(goods.groups[3].variants[0]))

    await openAs(shop, shop.people.lin, `${TEAM}?collage_id=${group.id}&code=2&fromSuccess=1`)
    await page.tap('邀请好友拼团')
    const link = await copiedRoute()
    await page.tap('返回')
    expect(page.path()).toBe('/pages/user/user')

    await openAs(shop, undefined, link)
    // The guest's request carries the id of the sharer from the link. That is why `describeTeam`
    // must not read membership from a guest's reply.
    expect(sentTo(shop, '/api/v2/groupInfo').at(-1)).toEqual({ id: String(group.id), user_id: String(shop.people.lin.id) })
    await page.tap('立即拼团')
    await page.tap('登录')
    // Leaving the sign-in page without signing in must change nothing: the next tap asks again.
    await page.back()
    await page.tap('立即拼团')
    expect(page.dialog()).toBe('购买之前需要登录')
    await page.tap('取消')

    // The second member fills the group, so reopening the link shows it as complete and offers the
    // order.
    await openAs(shop, regular, link)
    await page.tap('立即拼团')
    await page.tap('确认')
    await submitAndPay(shop)
    await openAs(shop, regular, link)
    expect(page.text()).toMatch(/本团已完结.*查看订单详情/)
  })

  it('keeps the sharer when a link names none, and stops its clock at zero', async () => {
    const { shop } = await openExample(examples.team)
    // An inviter known from earlier. The link below carries the literal text `undefined` for its
    // sharer, which must not replace the 7.
    store.scene = { sid: 1, pid: 7 }
    await openAs(shop, shop.people.lin, `${TEAM}?collage_id=${shop.use(promotions).groups.lastSeat.id}&s=undefined&u=undefined`)
    // The wait is 25 hours in milliseconds, past the end of the group, where the clock must stay
    // at zero and not turn negative.
    await page.wait(25 * 3_600_000)
    expect(store.scene.pid).toBe(7)
    expect(page.text()).toContain('00:00:00')
  })

  it('refunds the members that a red-envelope group does not draw, with a subsidy', async () => {
    const { shop } = await openExample(examples.team)
    const { groups: { luckyLastSeat: group }, regular } = shop.use(promotions)
    // With no winners, the buyer who takes the last seat is certain not to be drawn. It has to be
    // set before that purchase completes the group.
    group.event.lucky!.winners = 0
    await openAs(shop, regular, `${TEAM}?collage_id=${group.id}`)
    await page.tap('立即拼团')
    await page.tap('确认')
    const [order] = await submitAndPay(shop)
    await openAs(shop, regular, `${TEAM}?collage_id=${group.id}`)
    expect(page.text()).toContain('本团已完结')
    expect([order.status, shop.subsidies.left(regular)]).toEqual([OrderStatus.cancelled, group.event.lucky!.subsidy])
  })
})
