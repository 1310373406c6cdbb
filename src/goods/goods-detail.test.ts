/*
 * Opens the goods page on a demo shop and checks what a shopper gets to see, such as texts,
 * toasts, dialogs and the current path, as well as the requests that reached the shop. A test
 * opens a route, taps by visible text and moves time on with page.wait. Where the demo goods don't
 * fit a case, replyWith prepares a setup function that openApp applies to the shop, so that the
 * changed record is there when the page asks for it.
 */
import { describe, expect, it, vi } from 'vitest'
import { createDemo } from '#demo/index'
import { runHooks, topPage } from '@/kit/stack'
import { store } from '@/shell/store'
import { openApp, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import type { GoodsActivityKind, GoodsDetail, PromotionalData } from './api'
import { offers } from './detail/offers'

type Shop = ReturnType<typeof createDemo>
type Goods = keyof Shop['seeds']['goods']

const PAGE = '/pages_user/goods_detail/goods_detail'
const DETAIL = '/api/v3/goodsDetail'
// Every demo shop starts with the same goods.
const { seeds: { goods }, request } = createDemo()
/** Makes the shop reply with this goods' record, changed. */
async function replyWith(name: Goods, change: Partial<GoodsDetail>) {
  // Reads the full record from this file's own demo, so that a change needs to name only the
  // fields that differ. The merge is shallow: a nested object such as promotional_data replaces
  // the whole of the old one.
  const { data } = await (await request(new Request(`http://shop${DETAIL}?id=${goods[name].id}`))).json()
  const fault = { reply: { code: 200, data: { ...data, ...change } } }
  // Given twice to cover two requests for the record. One fault serves one request, as the retry
  // after a lost connection below relies on.
  return (shop: Shop) => shop.fail(DETAIL, fault, fault)
}
/**
 * The extra query is appended as it is, so it has to begin with "&".
 */
const route = (name: Goods, more = '') => `${PAGE}?goods_id=${goods[name].id}${more}`

// The page's text for each kind of activity, from the price to the buttons.
it.each<[Goods, RegExp, string?]>([
  ['tea', /￥88\.00起全场通用券/],
  ['flashSale', /限时秒杀￥157\.90起￥268\.00距离结束还剩:\d+:00:00/],
  ['flashSaleSoon', /距离开始还剩:02:00:00/],
  ['bargain', /砍价￥178\.90起￥359\.00全场通用券.*已有1286人参与砍价.*砍到底价支付.*直接购买发起砍价/],
  ['groupBuy', /3人团￥214\.90起￥299\.00成团历史:第\d+期立即开团.*￥299\.00起直接购买￥214\.90起立即拼团/],
  ['luckyGroup', /3人成团1人拼中发货2人未中退款未拼中获得奖励¥2红包/],
  ['groupRebate', /￥65\.90起￥78\.00.*2人团返10\.00元现金红包需主动拉人，成团才能发货.*2人团不成团自动退款￥65\.90/],
  ['preSale', /预售价￥1378\.90定金¥100\.00抵扣¥200\.00.*付定金2026\/06\/04\d\d点截止付尾款\(在预售订单付款\)2026\/06\/04\d\d点开始.*立即付定金/],
  ['wholesale', /￥74\.12起\d+件起批全场通用券/],
  ['memberGoods', /权益卡专享￥256\.90起￥368\.00.*本单立减111\.10/],
  ['newUser', /新人价￥38\.90起￥98\.00/, '&isNewUser=1'],
  ['newUser', /[^价]￥98\.00起全场通用券/],
  ['rightsGoods', /权益价￥227\.90起￥269\.00/],
  ['linkMarketing', /￥420\.90全场通用券/],
  ['quartzWatch', /￥1280\.00起约HKD1382\.40/],
])('shows %s with its price and buttons', async (name, expected, more) => {
  await openApp(route(name, more), { as: 'lin' })
  // Spaces are removed first, so the patterns above are written without them: "约 HKD 1382.40" is
  // matched as 约HKD1382.40.
  expect(page.text().replaceAll(' ', '')).toMatch(expected)
})

it('counts a flash sale down to its start, from there to its end, and then shows the normal price', async () => {
  await openApp(route('flashSaleSoon'))
  // The sale is two hours away, so this wait ends at its start, where the label has to change from
  // 距离开始 to 距离结束.
  await page.wait(2 * 3_600_000)
  expect(page.text()).toMatch(/距离结束还剩: \d\d:\d\d:\d\d/)
  // The three seconds carry the clock past the end of the sale rather than just up to it.
  await page.wait(24 * 3_600_000 + 3000)
  expect(page.text()).toMatch(/商品详情.*￥219\.00 ?起 ?全场通用券/)
})

// An open popup has to drop the flash price by itself, while a closed one has to show the normal
// price when it is opened again. The flag runs the same steps for both.
it.each([false, true])('shows no flash price in the popup after the sale (popup left open: %s)', async (staysOpen) => {
  await openApp(route('flashSale'), { as: 'lin' })
  await page.tap('规格:')
  expect(page.text()).toContain('总价:￥157.90')
  if (!staysOpen) await page.tap('关闭')
  // Longer than the rest of the sale, so the total goes from the flash price of 157.90 to the list
  // price of 268.00.
  await page.wait(48 * 3_600_000)
  if (!staysOpen) await page.tap('规格:')
  expect(page.text()).toContain('总价:￥268.00')
})

it('prompts a guest to sign in once for two taps, and again after cancelling', async () => {
  await openApp(route('tea'))
  const buy = [...page.element().querySelectorAll('button')].find(button => button.textContent?.includes('立即购买'))!
  // Clicked directly, without awaiting anything in between, so that the second tap lands before
  // the page has settled after the first.
  buy.click()
  buy.click()
  await page.settle()
  expect(page.dialog()).toBe('购买之前需要登录')
  await page.tap('取消')
  // No second prompt may be left over from the second tap. The next prompt comes only from tapping
  // 领券, and has its own wording.
  expect(page.dialog()).toBeUndefined()
  await page.tap('领券')
  expect(page.dialog()).toBe('领取优惠券之前需要登录')
  await page.tap('登录')
  expect(page.path()).toBe('/pages_user/login_phone/login_phone')
})

it('refuses member goods without the card or the monthly spending', async () => {
  // Opened as a guest: the missing card is reported instead of the sign-in prompt, and the shopper
  // then lands on the card page.
  await openApp(route('memberGoods'))
  await page.tap('立即购买')
  expect(page.toast()).toBe('此商品为权益用户专享商品，请先开通权益卡再购买')
  await page.wait(500)
  expect(page.path()).toBe('/pages_user/vipCard/vipCard')

  // Here the shopper holds the card but hasn't reached the monthly amount, so only the spending
  // rule can refuse. The cast allows for the fields left out.
  const promotional_data = { promotional_goods_title: 'equity_card_goods', promotional_goods_price: 9, is_reach_monthly_consume_amount: 0 } as PromotionalData
  await openApp(route('memberGoods'), { as: 'mei', shop: await replyWith('memberGoods', { user_equity_card: { user_equity_card: 1, save_money: 0 }, promotional_data }) })
  await page.tap('一键选择最低价')
  expect(page.toast()).toBe('您不满足此商品的购买条件')
  await page.wait(500)
  // Unlike the missing card, this refusal leaves the shopper on the goods page.
  expect(page.path()).toBe(PAGE)
})

it('keeps showing the chosen specification and its picture, and updates the cart count', async () => {
  const { shop } = await openApp(route('teddy'), { as: 'xin' })
  await page.tap('规格:')
  await page.tap('奶白')
  await page.tap('加入购物车')
  await page.wait(1000)
  // One request comes from opening the page and the other from adding to the cart.
  expect(sentTo(shop, '/api/v2/cartCount')).toHaveLength(2)
  expect(page.text()).toContain('购物车 1')
  // Adding to the cart doesn't keep the choice on the page. Choosing and then closing the popup
  // does, as the next steps show.
  expect(page.text()).toContain('选择规格类型')

  await page.tap('规格:')
  await page.tap('奶白')
  await page.tap('关闭')
  // Opening and closing once more without a tap on a specification must not lose the earlier
  // choice.
  await page.tap('规格:')
  await page.tap('关闭')
  expect(page.text()).toContain('颜色:奶白')
  // The gallery shrinks to a single picture, that of the second item in the first group of
  // specifications.
  expect([...page.element().querySelectorAll<HTMLImageElement>('.gallery img')].map(image => image.getAttribute('src'))).toEqual([goods.teddy.specs[0].items[1].image])
})

it('decodes names, and shows prices and ranges as sent', async () => {
  await openApp(route('tea'), { shop: await replyWith('tea', { goods_name: '茶&amp;杯 &#039;新&#039;', spec_price: '5.5' }) })
  expect(page.text()).toMatch(/￥5\.5 ?起.*茶&杯 '新'/)
  // The second currency is worked out from the lower end of the range: 59.90 * 20 = 1198.00.
  await openApp(route('tea'), { shop: await replyWith('tea', { spec_price: '59.90-99.00', exchange_rate: { target_code: 'JPY', rate: 20 } }) })
  expect(page.text()).toMatch(/￥59\.90-99\.00 ?起 ?约 JPY 1198\.00/)
})

it('renders every activity from an incomplete record', async () => {
  // The kinds come from the offers table itself, so a kind added there is tested without a change
  // here.
  for (const promotional_goods_title of Object.keys(offers) as GoodsActivityKind[]) {
    const bare = { promotional_data: { promotional_goods_title, promotional_goods_price: 9 }, join_group: null, getSubgraphGoodsImages: null, goods_spec_sku: null, labels: null, user_equity_card: null, min_max: null, exchange_rate: null }
    await openApp(route('tea'), { as: 'xin', shop: await replyWith('tea', bare as never) })
    // The kind is passed as the message, since one test loops over the kinds and a failure
    // wouldn't tell which one broke.
    expect(page.text(), promotional_goods_title).toContain('伯爵红茶')
  }
})

it('leaves after a refusal, and offers a retry after a lost connection', async () => {
  await openApp(`${PAGE}?goods_id=1`)
  expect(page.toast()).toBe('商品不存在或已下架')
  await page.wait(500)
  expect(page.path()).toBe('/pages/index/index')

  // An empty list with code 200 counts as missing goods too, although the request itself
  // succeeded.
  await openApp(route('tea'), { shop: shop => shop.fail(DETAIL, { reply: { code: 200, data: [] } }) })
  expect(page.toast()).toBe('商品不存在或已下架')

  // Only the first request is lost, so tapping 重新加载 gets the real record.
  await openApp(route('tea'), { shop: shop => shop.fail(DETAIL, { lost: true }) })
  await page.tap('重新加载')
  expect(page.text()).toContain('伯爵红茶')
})

it('says so when its coupons or the cart\'s count are missing, and gets them at a tap', async () => {
  const { shop } = await openApp(route('redWine'), { as: 'lin', shop: shop => shop.failEvery(path => /goodsCoupon|cartCount/.test(path) ? { lost: true } : undefined) })
  // Lifts the failures before the tap, so that the refresh can succeed. The page still lacks both
  // parts until then.
  shop.failEvery(undefined)
  expect(page.text()).not.toMatch(/领券|购物车 \d/)
  await page.tap('内容可能不是最新，点击刷新')
  expect(page.text()).toMatch(/领券.*购物车 \d/)
})

it('requests the goods with the promotion of its query', async () => {
  for (const [more, terms] of [
    ['', {}],
    ['&spec_sku=1_2&isGroupRebate=1', { spec_sku: '1_2', promotion_type: '4' }],
    ['&isGroupRebate=1&promotion_id=8', { promotion_type: '4', promotion_id: '8' }],
    ['&isPreSale=1', { promotion_type: '5' }],
    ['&activity_id=4&u_id=3&s_id=2', {}],
  ] as const) {
    const { shop } = await openApp(route('tea', more))
    // Comparing the whole list also proves that the record is requested once. Sharing and group
    // parameters such as u_id or activity_id must not appear in it.
    expect(sentTo(shop, DETAIL)).toEqual([{ id: String(goods.tea.id), ...terms }])
  }
})

describe('a shared goods', () => {
  it('gets a link that credits the sharer; it is copied where there is no share sheet', async () => {
    const { shop } = await openApp(route('tea'), { as: 'lin' })
    await page.tap('分享')
    await page.tap('分享给好友')
    expect(page.toast()).toBe('复制链接成功')
    // The link carries the ids of the signed-in user and shop, in the same query fields that the
    // next test opens as a friend's link.
    expect(await navigator.clipboard.readText()).toContain(`#${route('tea', `&u_id=${store.userInfo.id}&s_id=${store.userInfo.shop_id}`)}`)
    expect(sentTo(shop, '/api/v2/LuckyDraw/shareTask')).toHaveLength(1)
  })
  const rewarding = () => replyWith('tea', { shareCoupon: 3 })
  it('rewards the friend who shared it, once at each visit', async () => {
    const { shop } = await openApp(route('tea', '&u_id=31&s_id=2'), { shop: await rewarding() })
    expect(store.scene).toEqual({ sid: '2', pid: '31' })
    // A function, because the requests have to be read afresh after the page is shown again.
    const rewards = () => sentTo(shop, '/api/v2/shareReceiveCoupon')
    expect(rewards()).toEqual([{ goods_id: goods.tea.id, user_id: '31' }])
    // Stands for coming back to the page: the show hooks run again without a new page, and that
    // counts as another visit.
    runHooks(topPage(), 'show')
    await page.settle()
    expect(rewards()).toHaveLength(2)
  })
  it('rewards nobody when nobody shared it', async () => {
    // The goods still offer a share coupon, so the missing u_id is the only reason for sending
    // nothing.
    const { shop } = await openApp(route('tea'), { shop: await rewarding() })
    expect(sentTo(shop, '/api/v2/shareReceiveCoupon')).toEqual([])
  })
})

it('favourites a goods once for two quick taps, and shows a refusal', async () => {
  const { shop } = await openApp(route('tea'), { as: 'xin' })
  const heart = page.element().querySelector<HTMLButtonElement>('[aria-pressed]')!
  heart.click()
  heart.click()
  await page.settle()
  // One request for two clicks, and the heart stays pressed below, so the second tap neither
  // repeats the first nor undoes it.
  expect(sentTo(shop, '/api/Favorites/add')).toEqual([{ user_id: store.userInfo.id, favorite_type: '1', target_id: goods.tea.id, target_sku: goods.tea.sku }])
  expect(heart.getAttribute('aria-pressed')).toBe('true')
  shop.fail('/api/Favorites/unfollow', { reply: { error: '稍后再试' } })
  await page.tap('收藏')
  expect(page.toast()).toBe('稍后再试')
  // A refused removal must leave the heart as it was.
  expect(heart.getAttribute('aria-pressed')).toBe('true')
})

it('renders the description when it scrolls into view', async () => {
  let scrollNear = () => {}
  vi.stubGlobal('IntersectionObserver', class {
    /**
     * Keeps the page's callback, so that the test decides when the description comes into view.
     * The stub has to be in place before openApp, or the page would not get this class.
     */
    constructor(seen: IntersectionObserverCallback) { scrollNear = () => seen([{ isIntersecting: true } as never], this as never) }
    observe() {}
    disconnect() {}
  })
  // The description is stored as escaped HTML, so finding its text alone doesn't prove much until
  // it is compared with the check before scrolling.
  await openApp(route('tea'), { shop: (shop) => { shop.seeds.goods.tea.description = '&lt;p&gt;佛手柑&lt;/p&gt;' } })
  expect(page.text()).not.toContain('佛手柑')
  scrollNear()
  // The description may need several rounds to appear, so settling and checking are repeated until
  // it does.
  await vi.waitFor(async () => { await page.settle(); expect(page.text()).toContain('佛手柑') })
  expect(page.text()).toContain('全球直采')
  vi.unstubAllGlobals()
})
