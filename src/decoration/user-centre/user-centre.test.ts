/*
 * Runs the user centre in the demo shop, as a guest or as one of its shoppers, and checks what the
 * page shows, where a tap leads and which requests were sent. Tests prepare the shop through the
 * `shop` option, before the page opens, or change it afterwards and come back with `visitAgain`.
 * Faults given to `shop.fail` are used up one per request, in order, so their number and position
 * decide which visit or tap meets them. Lost replies and refusals are kept apart throughout,
 * because the page keeps its old content after the first but not always after the second.
 */
import { describe, expect, it } from 'vitest'
import type { Demo } from '#demo/index'
import { recommendedGoods } from '@/common/api/goods'
import { switchTab, topPage } from '@/kit/stack'
import { equityCard } from '@/points/equity-card/api'
import { userCenter } from '@/shell/shop-api'
import { login, logout, updateSession } from '@/shell/store'
import { openApp, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { userCentreLayout } from './api'

const USER = '/pages/user/user'
/**
 * Replaces the whole layout with the given blocks, numbering them from 0. It returns a function of
 * the shop, so it can be passed as the `shop` option itself or called inside a longer one.
 */
const withBlocks = (...blocks: [string, object][]) => (shop: Demo) =>
  shop.override(userCentreLayout, () => blocks.map(([component_name, component_data], component_id) => ({ component_id, component_name, component_data })))
/**
 * Leaves for another tab and comes back, which makes the page check its data again. Each switch is
 * settled, so a fault set beforehand has taken effect by the time this returns.
 */
async function visitAgain() {
  for (const tab of ['/pages/cart/cart', USER]) {
    switchTab(tab)
    await page.settle()
  }
}

describe('the user centre', () => {
  it.each([
    ['待付款', '/pages_user/order_list/order_list?status=-2'],
    ['已完成', '/pages_user/order_list/order_list?status=2'],
    ['全部订单', '/pages_user/order_list/order_list'],
    ['退款/售后', '/pages_afterSales/afterSalesList/afterSalesList?status='],
    ['我的红包', '/pages_user/my_env/myRedEnv'],
    ['余额', '/pages_distribution/distribution/distributionNew'],
    ['立即开通', '/pages_user/vipCard/vipCard'],
    ['地址管理', `/pages_user/address/address_list?addressManagename=1&title=${encodeURIComponent('地址管理')}`],
  ])('opens %s for a shopper, and asks a guest to sign in', async (text, address) => {
    // Each row runs twice, in two fresh apps: the guest must get the dialog and stay, the shopper
    // must reach the exact address, query included.
    await openApp(USER)
    await page.tap(text)
    expect([page.dialog(), page.path()]).toEqual(['请先登录', USER])
    await openApp(USER, { as: 'lin' })
    await page.tap(text)
    expect(topPage().address).toBe(address)
  })

  it('follows the profile, and shows nothing of one shopper to the next', async () => {
    const { shop } = await openApp(USER, { as: 'mei' })
    expect(page.text()).toMatch(/周梅.*到期.*800 ?积分.*2000\.00/)
    updateSession({ username: '梅子' })
    await page.settle()
    expect(page.has('梅子')).toBe(true)

    // Set before the logout, so the old figures have to disappear without a new record to replace
    // them.
    shop.fail('/api/v2/userCenter', { lost: true })
    logout()
    await page.settle()
    expect(page.text()).toMatch(/去登录.*立即开通/)
    expect(page.has('2000.00')).toBe(false)
    login(shop.shoppers.signIn(shop.people.lin))
    await page.settle()
    expect(page.text()).toMatch(/林小满.*5000\.00.*1 ?待付款/)
  })

  it('restores the figures too when the shopper retries', async () => {
    await openApp(USER, { as: 'lin', shop(shop) {
      // Each path fails once, so a single tap must repeat the layout, the record and the order
      // counts. The last path has no leading slash because its endpoint is declared that way.
      for (const path of ['/api/v3/userCenter/componentsList', '/api/v2/userCenter', 'api/v2/orderNum']) shop.fail(path, { lost: true })
    } })
    await page.tap('重新加载')
    expect(page.text()).toMatch(/5000\.00.*1 ?待付款/)
  })

  it('keeps its counts when the connection is lost, and clears them after a refusal', async () => {
    const { shop } = await openApp(USER, { as: 'lin' })
    // The first visit below meets the lost reply and keeps the count of 1; the second meets the
    // refusal and drops it.
    shop.fail('api/v2/orderNum', { lost: true }, { reply: { code: 500 } })
    await visitAgain()
    expect(page.text()).toMatch(/1 ?待付款/)
    await visitAgain()
    expect(page.text()).not.toMatch(/1 ?待付款/)
    // One request for the opening and two further visits: a layout that has loaded is not fetched
    // again.
    expect(sentTo(shop, '/api/v3/userCenter/componentsList')).toHaveLength(1)
  })

  it('says that its figures may be out of date, also at the first opening, and reads them again', async () => {
    const { shop } = await openApp(USER, { as: 'lin', shop: shop => shop.fail('/api/v2/userCenter', { lost: true }, { lost: true }) })
    // The notice appears even though there are no earlier figures that could be out of date.
    expect([page.has('5000.00'), page.has('内容可能不是最新')]).toEqual([false, true])
    await page.tap('内容可能不是最新，点击刷新')
    expect([page.has('5000.00'), page.has('内容可能不是最新')]).toEqual([true, false])
    // The amount is in hundredths, so 400_00 reads 400.00. Changing it tells a fresh figure from
    // the kept 5000.00.
    shop.people.lin.money = 400_00
    shop.fail('/api/v2/userCenter', { lost: true })
    await visitAgain()
    expect([page.has('5000.00'), page.has('内容可能不是最新')]).toEqual([true, true])
    // Coming back online is enough to read the record again; no tap or visit is needed.
    window.dispatchEvent(new Event('online'))
    await page.settle()
    expect([page.has('400.00'), page.has('内容可能不是最新')]).toEqual([true, false])
  })

  it('requests a failed layout again on a tap and on the next visit', async () => {
    // The opening is refused, the tap's reply is lost, and the next visit succeeds. Unlike a
    // loaded layout, a failed one is requested again on a visit.
    const { storage } = await openApp(USER, { shop: shop => shop.fail('/api/v3/userCenter/componentsList', { reply: { code: 500, msg: '繁忙' } }, { lost: true }) })
    expect(page.has('繁忙')).toBe(true)
    await page.tap('重新加载')
    await visitAgain()
    expect(page.has('我的订单')).toBe(true)
    // The block is stored whole and unparsed: `equity_entrance` is still the server's 1.
    expect(storage.get('vip_com')).toMatchObject({ component_name: 'vip_com', component_data: { VipComponentInfo: { equity_entrance: 1 } } })
  })

  // Without `baseInfo` the record's figures are not used, so even the coupon count of 3 shows as
  // 0, yet the distributor's name is still stored. In the second row 128.50 points are cut to 128,
  // and a balance sent as 0 reads 0.00.
  it.each([
    [{ coupon: 3, distributor_name: '团长' }, '0积分0优惠券0补贴红包0.00余额'],
    [{ coupon: 3, distributor_name: '团长', baseInfo: { user_integral: '128.50', user_money: 0, group_envelope: '0.00' } }, '128积分3优惠券0.00补贴红包0.00余额'],
  ])('shows the figures of %o', async (record, figures) => {
    const { storage } = await openApp(USER, { as: 'lin', shop: shop => shop.override(userCenter, () => record) })
    expect(page.text().replaceAll(' ', '')).toContain(figures)
    expect(storage.get('distributor_name')).toBe('团长')
  })

  // The two messages differ by an exclamation mark, so they can't share one text.
  it.each([['积分', '活动未开启'], ['立即开通', '活动未开启!']])('says that %s is switched off', async (text, toast) => {
    await openApp(USER, { as: 'lin', shop: shop => shop.override(userCenter, () => ({ baseInfo: { user_money: 1 }, points_mall: 0, card: 0 })) })
    await page.tap(text)
    expect([page.toast(), page.path()]).toEqual([toast, USER])
  })
})

// The last column is the titles run together in order. The entry with status "" is hidden in each
// row and those without a status may show. A signed-in shopper who is no distributor loses the
// first entry, and the second needs a clerk flag that is the number 1, not the text.
it.each([
  ['a guest', undefined, 1, '店铺核销购物车'],
  ['a clerk who is no distributor', 'lin', 1, '核销购物车'],
  ['a shopper whose clerk flag is a text', 'lin', '1', '购物车'],
] as const)('the tool menu of %s', async (_, as, clerk, titles) => {
  const list = [
    { title: '店铺', url: '/pages_user/shopSet/shopSet' },
    { title: '核销', url: '/pages_user/write_off/write_off', status: '1' },
    { title: '隐藏', url: '/pages_cart/search/search', status: '' },
    { title: '购物车', url: '/pages/cart/cart' },
  ]
  await openApp(USER, { as, loose: false, shop(shop) {
    withBlocks(['service_com', { ServiceComponentInfo: { list } }])(shop)
    // The cast lets the text '1' of the third row past the type checker.
    shop.override(userCenter, () => ({ baseInfo: { user_money: 0 }, self_delivery_person: clerk as number }))
  } })
  expect(page.element().querySelector('.rows')!.textContent).toBe(titles)
  await page.tap('购物车')
  expect(topPage().address).toBe(as ? '/pages/cart/cart' : USER)
})

// At 0 the card has already ended and is offered again. The last two rows sit on either side of a
// limit: up to 157,680,000 seconds a date is shown, one second more counts as permanent.
it.each([
  [0, /开通权益卡即享专属特权 ?立即开通/],
  [1, /\d{4}-\d\d-\d\d到期 ?我的权益/],
  [157_680_000, /到期/],
  [157_680_001, /永久有效/],
])('an equity card that ends in %i s reads the same after a failed check', async (left, text) => {
  const { shop } = await openApp(USER, { as: 'lin', shop: shop =>
    shop.override(equityCard, () => ({ userEquityCardData: { end_time: Math.floor(Date.now() / 1000) + left } })) })
  expect(page.text()).toMatch(text)
  shop.fail('/api/v3/showEquityCard', { lost: true })
  await visitAgain()
  expect(page.text()).toMatch(text)
})

describe('recommended goods', () => {
  // Ids start at 1 on each call, so the layout and the later pages repeat them. The total of
  // `count + 17` therefore also shows that repeated goods are not merged.
  const goods = (count: number) => Array.from({ length: count }, (_, i) => ({ goods_id: i + 1, goods_name: '面霜', goods_price: 12 }))
  const block = (recommendedComponents: object, count: number): [string, object] =>
    ['person_recommended_com', { recommendedComponents, recommendedComponentsStyle: { goods_padding: 1 }, recommendedGoodsData: goods(count) }]

  // A layout with fewer than ten goods, or none, must not be taken for the end of the list.
  it.each([10, 3, 0])('go on with page 2 after %i goods in the layout, and repeat a failed page', async (count) => {
    const { shop } = await openApp(USER, { shop(shop) {
      withBlocks(block({ show_style: 1 }, count))(shop)
      // Page 2 is full, so the list goes on; page 3 has 7 of 10 and ends it.
      shop.override(recommendedGoods, ({ page }) => goods(Number(page) === 2 ? 10 : 7))
    } })
    shop.fail('/api/v3/recommendedGoods', { lost: true })
    // The first scroll loses page 2, the second repeats it and the third loads page 3.
    for (let i = 0; i < 3; i++) await page.reachBottom()
    expect(page.element().querySelectorAll('.card')).toHaveLength(count + 17)
    expect(page.has('已加载完毕')).toBe(true)
    expect(sentTo(shop, '/api/v3/recommendedGoods')).toEqual([{ page: '2', limit: '10' }, { page: '3', limit: '10' }])
  })

  it('are all left out when one of the blocks is not set up', async () => {
    // An empty array in place of the settings object marks a block that is not set up. The valid
    // block beside it, with two goods of its own, must disappear as well.
    const { shop } = await openApp(USER, { shop: withBlocks(block({ show_style: 1 }, 2), block([], 2)) })
    expect(page.element().querySelector('.card')).toBeNull()
    expect(sentTo(shop, '/api/v3/recommendedGoods')).toEqual([])
  })
})
