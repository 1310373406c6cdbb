/*
 * Plays the promoter's centre, transfers, the landing page and the two searchable logs against the
 * demo shop. Many checks count requests, because a repeated transfer or binding would not show in
 * the page's text. Waits of 800 ms let the landing page's link delay or a redirect run out.
 * Drawing is mocked, so a poster is judged by its items.
 */
import { describe, expect, it, vi } from 'vitest'
import affiliate from '#demo/features/affiliate'
import examples from '#demo/features/affiliate/examples'
import type { Demo } from '#demo/index'
import { drawPoster } from '@/common/poster/draw'
import { store } from '@/shell/store'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { linkActivity, shareLink } from './api'

// There is no canvas here.
vi.mock('@/common/poster/draw', () => ({ drawPoster: vi.fn(async () => new Blob(['poster'])) }))

const closeActivity = (shop: Demo) => { shop.use(affiliate).activity.isOpen = false }

describe('the promoter\'s centre', () => {
  it('turns other shoppers away', async () => {
    await openExample(examples['link-centre'], { as: 'lin' })
    expect([page.toast(), page.has('可转存')]).toEqual(['未成为推广商！', false])
    await page.wait(1000)
    expect(page.path()).toBe('/pages/user/user')
  })

  it('draws the poster around the server\'s inviter, without a goods too', async () => {
    const { shop } = await openExample(examples['link-centre'], { shop(shop) {
      // The refusal meets the first tap and the override answers the second, so one test covers
      // both outcomes.
      shop.fail(shareLink.path, { reply: { msg: '暂不能分享' } })
      shop.override(shareLink, () => 'in=678')
      shop.override(linkActivity, () => ({ data: [], act_title: '活动' }))
    } })
    await page.tap('立即分享')
    expect(page.toast()).toBe('暂不能分享')
    await page.tap('立即分享')
    expect(sentTo(shop, '/index/GoodsPoster')).toEqual([{ page: 'pages_microPage/linkMarketing/generalizationPage', scene: `g=1&s=1&u=${store.userInfo.id}&in=678` }])
    // Background, header, frame and code: the goods picture is left out when the activity has no
    // goods.
    expect(vi.mocked(drawPoster).mock.lastCall![0].items).toHaveLength(4)
  })

  it('leaves when the rules of a closed activity are requested', async () => {
    await openExample(examples['link-centre'], { shop: closeActivity })
    await page.tap('规则说明')
    expect(page.toast()).toBe('活动未开启')
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })
})

describe('a transfer', () => {
  const TRANSFER = '/api/two_plus_one_link/transfer'

  it('is sent once, and changes the figures here and in the centre', async () => {
    const { shop } = await openExample(examples['link-centre'])
    await page.tap('转存')
    await page.tap('立即转存')
    expect(page.toast()).toBe('请填写转存金额！')
    await page.fill('请输入转存金额', '92.38')
    // Holds the reply back, so that the second tap falls into a transfer still under way.
    const release = stallRequest(TRANSFER)
    await page.tap('立即转存')
    await page.tap('立即转存')
    await release()
    const success = page.toast()
    // The field is empty again after the success, yet this tap must neither send anything nor
    // replace the toast.
    await page.tap('立即转存')
    expect(page.toast()).toBe(success)
    expect([sentTo(shop, TRANSFER), page.value('请输入转存金额'), page.has('400.00')]).toEqual([[{ balance: '92.38' }], '', true])
    await page.back()
    // 252.38 is the earlier 160.00 plus the 92.38 just moved.
    expect(page.text()).toMatch(/400\.00.*已转存\(元\)252\.38/)
  })

  it('is not repeated after a lost reply', async () => {
    // The demo books the transfer although its reply is lost: the record shows 7.77 after a single
    // request. Sending it again would move the money twice.
    const { shop } = await openExample(examples['link-transfer'], { shop: shop => shop.fail(TRANSFER, { replyLost: true }) })
    await page.fill('请输入转存金额', '7.77')
    await page.tap('立即转存')
    await page.tap('我知道了')
    await page.tap('立即转存')
    await page.tap('查看记录')
    expect([page.has('¥ 7.77'), sentTo(shop, TRANSFER).length]).toEqual([true, 1])
  })
})

describe('the landing page', () => {
  const landing = examples['link-landing']
  const bindings = (shop: Demo) => sentTo(shop, '/api/two_plus_one_link/invited')

  it('binds a visitor by a scene in any order, and again on return', async () => {
    // The pairs are encoded as a whole and stand in another order than the poster's scene, so they
    // have to be found by key: `s` becomes `sid` and `u` becomes `pid`.
    const { shop, storage } = await openExample({ ...landing, query: shop => ({ scene: encodeURIComponent(`in=${shop.use(affiliate).promoter.id}&u=345&g=1&s=12`) }) })
    expect(bindings(shop)).toEqual([])
    await page.wait(800)
    expect([bindings(shop).length, store.scene, storage.get('invited_user_id')]).toEqual([1, { sid: '12', pid: '345' }, undefined])
    await page.tap('立即抢购')
    expect(page.query()).toEqual({ goods_id: String(shop.seeds.goods.linkMarketing.id) })
    await page.back()
    // Coming back loads the activity again, and the inviter is still remembered, hence the second
    // binding.
    expect(bindings(shop)).toHaveLength(2)
  })

  it('keeps a link\'s inviter after a refusal, and binds a promoter on the first visit only', async () => {
    const { shop, storage } = await openExample({ ...landing, query: { in: 7, s: 1, u: 7 } }, { as: shop => shop.use(affiliate).promoter })
    await page.wait(800)
    // A plain link's inviter is stored before the binding, and a refusal does not remove it.
    expect([page.toast(), storage.get('invited_user_id')]).toEqual(['邀请人不存在', '7'])
    await page.tap('立即抢购')
    await page.back()
    // For a promoter the inviter is cleared when the page shows again, so the return sends
    // nothing.
    expect(bindings(shop)).toHaveLength(1)
  })

  it('asks a guest to sign in, and again at the button', async () => {
    const { shop, storage } = await openExample(landing, { as: undefined })
    await page.wait(800)
    await page.tap('取消')
    // Cancelling ends before the link is read, so no inviter is stored. Accepting, below, stores
    // it ahead of the sign-in page.
    expect([sentTo(shop, '/api/two_plus_one_link/get_act_goods'), storage.get('invited_user_id')]).toEqual([[], undefined])
    await page.tap('立即抢购')
    await page.tap('登录')
    expect([page.path(), storage.get('invited_user_id')]).toEqual(['/pages_user/login_phone/login_phone', String(shop.use(affiliate).promoter.id)])
  })

  it('survives a malformed scene and an activity without goods', async () => {
    // The scene ends in the middle of an encoded character, so decoding fails and nobody is named
    // as inviter. The activity loads all the same.
    const { shop } = await openExample({ ...landing, query: { scene: 'in%3D%E0%A4%' } }, { shop: shop => shop.override(linkActivity, () => ({ data: [], act_title: '活动' })) })
    await page.wait(800)
    await page.tap('立即抢购')
    expect([page.path(), page.has('暂无活动商品'), bindings(shop)]).toEqual([landing.route, true, []])
  })
})

it.each([
  ['link-invitations', '请输入用户名/手机号', 'invite_log', 'key_word'],
  ['link-commissions', '请输入订单号查询', 'share_log', 'order_no'],
] as const)('%s searches once after the last key', async (example, field, path, key) => {
  const { shop } = await openExample(examples[example])
  // The keys come 200 ms apart, each before the delay of the last has run out. The empty search is
  // the load on opening.
  for (const text of ['x', 'xy', 'xyz']) {
    await page.fill(field, text)
    await page.wait(200)
  }
  await page.wait(100)
  expect(sentTo(shop, `/api/two_plus_one_link/${path}`).map(params => params[key])).toEqual(['', 'xyz'])
  expect(page.has('暂无数据')).toBe(true)
})
