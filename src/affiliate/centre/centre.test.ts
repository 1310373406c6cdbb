/*
 * Opens examples of both distribution centres in the demo shop, taps through them, and checks the
 * paths, texts, toasts and requests that follow. Failures and overrides are set on the demo shop,
 * some before the page opens and some between taps. The poster's layout is tested without a page,
 * from a parsed config, and drawing is mocked, so the tests look at the list of items instead of
 * an image.
 */
import { describe, expect, it, vi } from 'vitest'
import affiliate from '#demo/features/affiliate'
import examples from '#demo/features/affiliate/examples'
import { drawPoster } from '@/common/poster/draw'
import { parse } from '@/shell/schema'
import { store } from '@/shell/store'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { commissionSummary, giftBagGoods, InvitePosterConfig } from './api'
import { invitePoster } from './invite-poster'

// There is no canvas here.
vi.mock('@/common/poster/draw', () => ({ drawPoster: vi.fn(async () => new Blob(['poster'])) }))

/**
 * One copy handed to `shop.fail` uses up one request: the test without a poster passes it once,
 * and its second tap succeeds.
 */
const BUSY = { reply: { msg: '系统繁忙' } }

describe('the distribution centre', () => {
  it.each([
    ['团队人数', 'v3_myteam', {}],
    ['提现明细', 'userCash', {}],
    ['待入账(元)', 'saleinfo_list', { iswait: '1' }],
    ['提现中(元)', 'userCash', { ising: '1' }],
    ['已提现(元)', 'userCash', { ised: '1' }],
    ['绑定账号', 'props/bind_alipay', {}],
    ['大礼包', 'distributor', {}],
  ])('leads from %s to %s', async (control, path, query) => {
    await openExample(examples.centre)
    await page.tap(control)
    expect([page.path(), page.query()]).toEqual([`/pages_distribution/distribution/${path}`, query])
  })

  it('hands the rules over each time, and has fresh figures on return', async () => {
    const { shop, storage } = await openExample(examples.centre)
    // The demo holds the balance in hundredths: 100 is set as 10000 and shown as 100.00. The
    // second round proves that the rules and the figures also arrive on a repeated visit.
    for (const money of [100, 250]) {
      await page.tap('分销机制')
      expect(page.text()).toContain('入账 & 提现')
      expect(storage.get('description')).toBeUndefined()
      shop.use(affiliate).distributor.money = money * 100
      await page.back()
      expect(page.text()).toContain(`可提现(元)${money}.00`)
    }
  })

  it('names the sharer in the code even when the request for the ids failed, and never makes a code without them', async () => {
    // With this request refused, `useInviteTarget` has no data of its own and falls back to the
    // ids in `store.userInfo`.
    const { shop } = await openExample(examples.centre, { shop: shop => shop.fail('/api/User/info', BUSY, BUSY) })
    await page.tap('分享码')
    const code = { is_get_new: 0, page: 'pages/index/index', scene: `shop_id=1&user_pid=${shop.use(affiliate).distributor.id}` }
    // Six items are the background and all five parts of `PosterPart`.
    expect(vi.mocked(drawPoster).mock.lastCall![0].items).toHaveLength(6)
    await page.back()
    // Emptying the store removes the fallback too, so the next tap must end in a toast and a new
    // try for the ids. The list of requests below therefore still holds the first code alone.
    store.userInfo = {}
    await page.tap('分享码')
    expect(sentTo(shop, '/index/createExtensionCode')).toEqual([code])
  })

  it('shows the bare code where the merchant has no poster, and the reason for a refusal', async () => {
    await openExample(examples['centre-without-poster'], { shop(shop) {
      shop.use(affiliate).settings.poster = undefined
      shop.fail('/index/invite_poster', BUSY)
    } })
    expect(page.has('大礼包')).toBe(false)
    await page.tap('分享码')
    expect([page.toast(), page.has('识别二维码登录小程序')]).toEqual(['系统繁忙', false])
    // The one refusal is spent, so this tap learns that no poster is set and shows the code by
    // itself.
    await page.tap('分享码')
    expect(page.has('识别二维码登录小程序')).toBe(true)
  })

  // An empty `show_contents` becomes [0], the avatar, because `Number('')` is 0. A `bg_type` of 2
  // counts as off, so the default background stays although `bg` is set. The codes '4,2,1' come
  // out as name, words, invitation code: the order of the parts is fixed, and so is the colour
  // index of each text.
  it.each([
    [{ bg_type: 1, show_contents: '3' }, ['bg.png', 'code.png']],
    [{ bg_type: 2, show_contents: '' }, [expect.stringContaining('svg'), 'me.png']],
    [{ bg_type: 1, show_contents: '4,2,1' }, ['bg.png', '苏晴 red', '来买 green', '邀请码: A1 blue']],
  ])('lays out the poster %o', (config, drawn) => {
    const parsed = parse(InvitePosterConfig, { bg: 'bg.png', contents_color: 'red,green,blue', invite_word: '来买', invite_code: 'A1', ...config })
    const { items } = invitePoster(parsed, 'code.png', { avatar: 'me.png', username: '苏晴' })
    // A picture is compared by its URL and a text by its words and colour, as in "苏晴 red", so
    // positions and sizes are not covered.
    expect(items.map(item => 'picture' in item ? item.picture : 'text' in item && `${item.text} ${item.color}`)).toEqual(drawn)
  })
})

describe('the older centre', () => {
  it('says whether an account is bound only once the server has', async () => {
    const { shop } = await openExample(examples['old-centre'], { shop: shop => shop.fail('/index/DistributionCenter', BUSY, BUSY) })
    await page.tap('佣金提现')
    // Without a reply `alipayState` is undefined, which must not be read as 0: no dialog about
    // binding may open.
    expect([page.dialog(), page.toast()]).toEqual([undefined, '系统繁忙'])

    // Here 0 is a real answer, so the same tap now opens the dialog. Amounts in an override are in
    // whole units: 12.5 shows as 12.50.
    shop.override(commissionSummary, () => ({ user_money: 12.5, withdrawal_total: 3, alipayState: 0 }))
    await page.tap('佣金提现')
    expect(page.text()).toMatch(/12\.50.*3\.00总佣金/)
    expect(page.dialog()).toBe('当前账号未绑定支付宝账户，无法提现')
    await page.tap('去绑定')
    expect(page.path()).toContain('/bind_alipay')

    shop.override(commissionSummary, () => ({ alipayState: 1 }))
    await page.back()
    await page.tap('佣金提现')
    expect(page.path()).toBe(examples.withdraw.route)
  })

  it('shows the code under the shop\'s name, and opens the withdrawal of a bound account', async () => {
    await openExample(examples['old-centre'])
    await page.tap('推广二维码')
    expect(page.text()).toMatch(/岚桥商城\s*扫码登录小程序/)
    await page.back()
    await page.tap('佣金提现')
    expect(page.path()).toMatch(/\/withdraw$/)
  })
})

it('ends the gift bags by their count', async () => {
  // The count equals the ten rows already received, so reaching the bottom must show the end and
  // send no second request.
  const data = Array.from({ length: 10 }, (_, i) => ({ goods_name: `礼包${i}`, GetGoodsSpecPrice: { goods_id: i + 1, spec_price: 99 } }))
  const { shop } = await openExample(examples.rights, { shop: shop => shop.override(giftBagGoods, () => ({ data, count: 10 })) })
  await page.reachBottom()
  expect([page.has('已加载完毕'), sentTo(shop, '/api/DistributionGoods').length]).toEqual([true, 1])
})
