/*
 * Drives the themed sales pages through the whole app against a demo shop, and checks what a
 * shopper sees and what the shop was sent. Tests shape the shop in three ways: they override an
 * endpoint's reply, make a request fail, or change the seeded activity while the page is open.
 * Held requests and explicit waits fix the order of events, so the steps within a test cannot be
 * swapped freely. Each test opens its own example, and some open several in turn.
 */
import { describe, expect, it } from 'vitest'
import { now } from '#demo/core/clock'
import showcases from '#demo/features/showcases'
import examples from '#demo/features/showcases/examples'
import type { Sent } from '@/shell/schema'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'
import { newBrands } from './new-brands/api'
import type { BrandCoupon } from './own-brand/api'
import { ownBrand } from './own-brand/api'
import { priceCutGoods } from './price-cut/api'

const count = (selector: string) => page.element().querySelectorAll(selector).length

describe('the price cuts', () => {
  // Prices come as numbers in one row and as strings in the other. Plain subtraction would give
  // 14.399999999999999 for 19.9 less 5.5, so the expected 14.4 also covers rounding.
  it.for([[19.9, 5.5, '14.4'], ['16.99', '5.00', '11.99']] as const)('%s less %s costs %s today', async ([goods_price, low_price, today]) => {
    const { shop } = await openExample(examples['price-cuts'], { shop: shop => shop.override(priceCutGoods, () => [{ goods_id: 1, goods_price, low_price }]) })
    expect(page.text()).toContain(`直降${low_price}￥${goods_price}今日限时购￥${today}已加载完毕`)
    // Comparing the whole list also proves that a single page was requested.
    expect(sentTo(shop, '/api/v2/explosiveColumnGoods')).toEqual([{ id: 41, goods_type: 2, goods_data: expect.any(String), reduction_ratio: 30, page: 1, limit: 12 }])
  })
})

describe('the new brands', () => {
  it('counts the kinds of source from 0, and loads the want-to-buy list even while it is hidden', async () => {
    // Type 7 is no known kind, and the cast gets it past the type check. Its category 902 must not
    // be requested, as the list of requests below shows.
    const { shop } = await openExample(examples['new-brands'], { shop: shop => shop.override(newBrands, () => ({
      data: { want_buy_status: 0, want_buy_type: 1, want_buy_id: '1001,1002' },
      good_thing: [{ title: '甲', type: 0, group_category_id: 901 }, { title: '乙', type: 7 as 0, group_category_id: 902 }],
    })) })
    // The shop's kinds count from 0 and the endpoint's from 1: type 0 is sent as `goods_type` 1,
    // and `want_buy_type` 1 as 2.
    expect(sentTo(shop, '/api/v2/showComponentGoods')).toEqual([{ goods_type: 1, goods_data: 901, page: 1, limit: 6 }, { goods_type: 2, goods_data: '1001,1002', page: 1, limit: 6 }])
    // Two lists of up to six were requested, but the hidden one adds no cards.
    expect(count('.goods-card')).toBe(6)
  })

  it('centres the item of a tapped dot, and opens a video', async () => {
    const { shop } = await openExample(examples['new-brands'])
    await page.tap('第5张')
    await page.tapElement('.cover-flow [aria-current=true] button')
    expect(page.query().goods_id).toBe(String(shop.seeds.goods.scarf.id))
    await page.back()
    const [video] = shop.use(showcases).brandVideos
    await page.tap(video.title)
    // Values in a page's query are strings, so the numeric id is converted before comparing.
    expect([page.path(), page.query()]).toEqual(['/pages_cart/video/video', { id: String(video.id), fromcuttint: '1' }])
  })

  it('leaves after a refusal', async () => {
    await openExample(examples['new-brands'], { shop: shop => shop.fail('/api/v2/cuttingEdge', { reply: { msg: '未开启' } }) })
    expect(page.toast()).toBe('未开启')
    // The toast is checked first, since the page leaves for the home page a moment later.
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })
})

describe('the own brand', () => {
  // A coupon may replace the default `end_time`, which is one second ahead, but not `coupon_id`,
  // which is spread over last.
  const withCoupons = (...coupons: Partial<Sent<typeof BrandCoupon>>[]) => openExample(examples['own-brand'], {
    shop: shop => shop.override(ownBrand, () => ({ customBrandSetting: { coupon_switch: 1 }, customBrandCoupon: coupons.map(coupon => ({ end_time: now() + 1, ...coupon, coupon_id: 1 })) })),
  })

  it('shows one or two coupons that have not ended', async () => {
    // The third coupon ends exactly now and already counts as ended. That leaves two of the three,
    // and two can be shown.
    await withCoupons({ money: '9.50', use_time: now() + 99 }, { money: '10.00' }, { end_time: now() })
    expect([...page.element().querySelectorAll('.brand-ticket b')].map(amount => amount.textContent)).toEqual(['9.5', '10'])
    // Three running coupons are too many: nothing but the title remains.
    await withCoupons({}, {}, {})
    expect(page.text()).toBe('自有品牌')
    await withCoupons({ end_time: now() })
    expect(page.text()).toContain('暂未开启活动')
  })

  it('receives two coupons at once, each of which then leads to its goods', async () => {
    const { shop } = await openExample(examples['own-brand'])
    // The first tap meets a lost request, the second a reply with code 200 whose message says that
    // the activity is closed. Neither may mark the coupon as received.
    shop.fail('/api/v2/receiveCoupon', { lost: true }, { reply: { code: 200, msg: '优惠券活动已关闭！' } })
    await page.tap('立即领取')
    await page.tap('立即领取')
    expect(page.has('去使用')).toBe(false)

    // Holding the request lets the three taps overlap. Ticket 1 is tapped twice, yet two stamps
    // are expected, one for each coupon.
    const release = stallRequest('/receiveCoupon')
    for (const ticket of [1, 1, 0]) await page.tapElement('.brand-ticket button', ticket)
    await release()
    expect([page.toast(), count('.stamp')]).toEqual(['领取成功', 2])
    await page.tapElement('.brand-ticket button', 1)
    expect([page.has('限购优惠券'), count('.goods-row')]).toEqual([true, 10])
  })

  it('shows a coupon as received although the reply was lost', async () => {
    const { shop } = await openExample(examples['own-brand'])
    // Here the reply is lost, not the request as with `lost` above, so the coupon must end up
    // stamped.
    shop.fail('/api/v2/receiveCoupon', { replyLost: true })
    await page.tap('立即领取')
    expect(count('.stamp')).toBe(1)
  })

  it.for([[1, '/pages/index/index'], [2, '/pages_user/goods_detail/goods_detail']] as const)('a coupon of type %i leads to %s', async ([type, path]) => {
    // `received: 1` makes the button lead on at once, without receiving the coupon first.
    await withCoupons({ type, received: 1, goods_id: 1001 })
    await page.tap('去使用')
    expect(page.path()).toBe(path)
  })

  it('sends a guest to the user tab', async () => {
    await openExample(examples['own-brand'], { as: undefined })
    await page.tap('立即领取')
    expect(page.dialog()).toBe('领取之前需要先登录')
    await page.wait(400)
    await page.tap('登录')
    expect(page.path()).toBe('/pages/user/user')
  })
})

describe('the special prices', () => {
  it('opens a row\'s own specification, and leaves when the activity ends between two pages', async () => {
    const { shop } = await openExample(examples.special)
    // This is the shop's live record, so setting `until` to 0 below ends the activity between the
    // first page and the second.
    const activity = shop.use(showcases).special
    await page.tapElement('.goods-row', 1)
    // Rows stand for specifications, not goods: row 1 is the second variant of the first goods.
    expect(page.query().spec_sku).toBe(activity.goods[0].variants[1].key)
    await page.back()
    activity.until = 0
    await page.reachBottom()
    // The toast appears while the list is still on screen, and the page leaves within the next 800
    // ms.
    expect([page.toast(), page.has('店铺特价')]).toEqual(['暂无进行中的活动', true])
    await page.wait(800)
    expect(page.path()).toBe('/pages/index/index')
  })
})

describe('the second item at half price', () => {
  it('searches after a pause, keeps the search for each order, and drops a reply to an earlier one', async () => {
    const { shop } = await openExample(examples['half-price'])
    // The first sort request is held until the end, so that its reply comes after those of the
    // later searches.
    const release = stallRequest('/halfPriceGoodsList')
    await page.tap('销量排序')
    await page.fill('全球优质好物 任你选', '洁')
    // 400 ms is shorter than the pause that starts a search, so the single character is not sent.
    // The 500 ms after the full word are enough.
    await page.wait(400)
    await page.fill('全球优质好物 任你选', '洁面慕斯')
    await page.wait(500)
    await page.tap('销量排序')
    await release()
    // The held request stands last because it reaches the shop on release. Its unfiltered reply
    // must not replace the one row found by the search.
    expect(sentTo(shop, '/api/halfPriceGoodsList').map(({ keywords, order }) => [keywords, order])).toEqual([['', 1], ['洁面慕斯', 2], ['洁面慕斯', 2], ['', 2]])
    expect(count('.goods-row')).toBe(1)
  })

  it('counts on after a visit to a goods', async () => {
    await openExample(examples['half-price'])
    await page.tapElement('.goods-row')
    await page.wait(60_000)
    await page.back()
    await page.wait(1000)
    // The minute away and the second after the return both count: 72:00:00 less 61 seconds is
    // 71:58:59.
    expect(page.text()).toContain('距离结束还剩 71:58:59')
  })
})
