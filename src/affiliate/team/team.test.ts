/*
 * Opens the team, invitation and statement pages on a demo shop and checks their rows, counts and
 * requests. The cases centre on lists that change while they are being paged: late replies,
 * refused pages and members who lose their star. `shop.override` replaces an endpoint's answer
 * where a case needs exact data, and `shop.fail` makes a request fail.
 */
import { describe, expect, it } from 'vitest'
import affiliate from '#demo/features/affiliate'
import examples from '#demo/features/affiliate/examples'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { invitationList, memberOrders, myTeam, unstarMember } from './api'
import { stallRequest } from '@/testing/stall'

const rows = () => page.element().querySelectorAll('.member-row').length

describe('the team', () => {
  it.each([
    ['team', ['全部13人', '已成交10人', '未成交3人', '星标用户2人']],
    ['old-team', ['全部(13)人', '未成交(3)人', '已成交(10)人', '星标用户(2)人']],
  ] as const)('%s drops the late reply of the tab before', async (example, tabs) => {
    // Both pages show the same counts, each with its own wording and order of tabs.
    await openExample(examples[example])
    expect([...page.element().querySelectorAll('[role=tab]')].map(tab => tab.textContent)).toEqual(tabs)
    const release = stallRequest('/myTeam')
    await page.tap('已成交')
    await page.tap('未成交')
    // The held reply belongs to 已成交, with its 10 members, and arrives when 未成交 is already chosen.
    // Three rows show that it was dropped.
    await release()
    expect(rows()).toBe(3)
  })

  it('keeps an unstarred member listed, counts again, and keeps the star after a refusal', async () => {
    // The fault is used up by the first tap on 取消星标, so the second one succeeds.
    await openExample(examples['old-team'], { shop: shop => shop.fail('/api/v2/cancelCollection', { reply: { msg: '操作失败' } }) })
    await page.tap('星标用户')
    await page.tap('取消星标')
    expect([page.toast(), page.has('星标用户(2)人')]).toEqual(['操作失败', true])
    await page.tap('取消星标')
    // The count falls to 1 while both rows stay, which lets the shopper take the unstarring back.
    // The path shows that tapping the star does not open the member.
    expect([page.has('星标用户(1)人'), rows(), page.path()]).toEqual([true, 2, examples['old-team'].route])
    await page.tap('设为星标')
    expect(page.has('星标用户(2)人')).toBe(true)
  })

  it('skips nobody on the next page after an unstarring', async () => {
    const starred = Array.from({ length: 12 }, (_, index) => ({ id: index + 1, be_collect_id: 1 }))
    const { shop } = await openExample(examples['old-team'])
    shop.override(myTeam, ({ page, limit }) => ({ list: starred.slice((page - 1) * limit, page * limit) }))
    // Whoever is tapped, id 10 leaves the shop's list and the later ones move up. With pages of
    // ten, 11 would then slip on to the first page and the second would hold 12 alone, so 11 would
    // be missed.
    shop.override(unstarMember, () => starred.splice(starred.findIndex(({ id }) => id === 10), 1))
    await page.tap('星标用户')
    await page.tap('取消星标')
    await page.reachBottom()
    await page.reachBottom()
    expect(rows()).toBe(12)
  })

  it('leads down both levels, with names that would break an address', async () => {
    // Unescaped in a query, `&` and `=` would split the name, `%` would garble it and `#` would
    // cut it off.
    const { shop } = await openExample(examples.team, { shop: (shop) => { shop.use(affiliate).invitee.username = 'A&B=100%#' } })
    const { member, invitee } = shop.use(affiliate)
    await page.tap(member.username)
    await page.tap('取消星标')
    await page.tap('设为星标')
    expect(shop.received.slice(-2).map(({ path }) => path)).toEqual(['/api/v2/cancelCollection', '/api/v2/setCollection'])
    await page.tap(invitee.username)
    // The total is the sum of the two amounts after it: 2.94 + 14.04 = 16.98.
    expect(page.text()).toMatch(/二级分销.*A&B=100%#.*总提成: ¥ 16\.98.*¥ 2\.94.*¥ 14\.04/)
  })

  it('opens an older member\'s commission records, and returns to the first tab', async () => {
    // The stored word takes the place of the default 分销商 in `distributorName`.
    const { shop } = await openExample(examples['old-member'], { storage: { distributor_name: '店主' } })
    expect(page.text()).toMatch(/店主.*店主.*邀请用户\(12\)人.*总提成:0\.00/)
    await page.tap('分销明细')
    expect(page.query()).toEqual({ id: String(shop.use(affiliate).member.id) })
    await page.back()
    expect(page.element().querySelector('[aria-selected=true]')!.textContent).toContain('邀请用户')
  })

  it.each(['member', 'second-level-member', 'old-member', 'second-level-invitations'] as const)('%s lists nobody else\'s records without a member', async (name) => {
    const { shop } = await openExample({ ...examples[name], query: {} }, { launch: false })
    // No request may go out at all: without `wx_userId`, for one, the invitation list would be the
    // shopper's own.
    expect([page.has('没有找到该用户'), shop.received]).toEqual([true, []])
  })
})

describe('the invitation lists', () => {
  it('request a refused page again', async () => {
    const { shop } = await openExample(examples.invitations)
    shop.fail('/api/v2/OneInvitationListNew', { reply: { msg: '系统繁忙' } })
    await page.reachBottom()
    // The refusal must not use up the page number. The rows stay at 11, and the next try fetches
    // the same page and brings them to 13.
    expect([page.toast(), rows()]).toEqual(['系统繁忙', 11])
    await page.reachBottom()
    expect(rows()).toBe(13)
  })

  // An absent list stands for a shopper without invitees. An empty one is a different answer and
  // does not bring up the text.
  it.each([[null, true], [[], false]])('with the list %o show the empty text: %s', async (list, isShown) => {
    await openExample(examples.invitations, { loose: false, shop: shop => shop.override(invitationList, () => ({ list })) })
    expect(page.has('还没有邀请名单哦~')).toBe(isShown)
  })
})

it('the statement shows dates alone, and no status for an order without commission', async () => {
  // The null share covers an order that earned nothing: its commission reads ￥0 and no status
  // follows.
  const { shop } = await openExample(examples.statement, { shop: shop => shop.override(memberOrders, () => [{ real_total_money: '20.00', create_time: '2026-03-05 14:07:09', orderUserShare: null }]) })
  expect(page.text()).toMatch(/消费金额：￥20\.00\s*2026-03-05\s*提成：￥0\s*没有更多了/)
  expect(sentTo(shop, '/index/ConsumptionDetails')).toEqual([{ user_id: String(shop.use(affiliate).member.id), page: '1', size: '10' }])
})
