/*
 * Draws each kind of activity strip from a small content and compares the text of its cards and
 * the pages that it opens. `contents` builds these contents with a chosen layout and extra
 * settings, so the tables below hold only what varies. Later tests cover goods handed over through
 * storage, then the flash sale and floor blocks, which have cards of the same class but aren't in
 * `stripKinds`.
 */
import { expect, it, vi } from 'vitest'
import { topPage } from '@/kit/stack'
import { page } from '@/testing/open-app'
import { showBlock } from '@/testing/show-block'

/**
 * Whitespace is removed, so an expected text is simply the card's parts run together, such as
 * 茶3人团￥12.5 for name, note and price.
 */
const cards = () => [...page.element().querySelectorAll('.block-card')].map(card => card.textContent!.replace(/\s/g, ''))
/**
 * For the kinds that use the common keys; group work and bargain name theirs differently and list
 * them in full.
 */
const ON = { more_text: '更多', is_show_product_title: 1, is_show_product_price: 1 }
const named = { goods_id: 7, goods_name: '茶' }

/** A content of each kind, in the layout `type`, with further settings. */
const contents = {
  // The title switch is sent as text and the price switch as a number; both must count as on,
  // since this kind has no strict settings.
  group_work: (type: number, more = {}) => ({
    groupGoods: [{ ...named, spec_price: '12.5', group_num: 3 }],
    groupComponents: { show_style_type: type, more_words: '更多', show_goods_title: '1', show_goods_price: 1, show_group_num: 1, ...more },
  }),
  // The style is an empty array, which is still truthy, so the strip is drawn.
  haggle_com: (type: number, more = {}) => ({
    goodsData: [{ ...named, minimum_price: 9, goods_price: '30.00' }],
    haggleComponents: { show_type: type, show_words: '更多', show_goods_title: 1, show_goods_price: 1, ...more },
    haggleComponentsStyle: [],
  }),
  // The `rebate_value` of 99 must not appear: with type 2 the 10 of the voucher is shown.
  group_rebate_com: (type: number, more = {}) => ({
    goods: [{ goods_id: 7, spec_sku: '1_2', event_price_spec: '8.80', goods: named }],
    component: { ...ON, show_type: type, is_show_people_num: 1, ...more },
    event: { number_of_people: 2, rebate_type: 2, rebate_value: 99, voucher: { money: 10 } },
  }),
  goods_presale_com: (type: number, more = {}) => ({ goods: [{ goods_id: 7, pre_sale_price: 99, goods: named }], component: { ...ON, show_type: type, ...more } }),
  shop_procurement: (type: number, more = {}) => ({ goods: [{ ...named, spec_price: 20 }], shop_procurement: { ...ON, show_style_type: type, ...more } }),
  // The layout argument is ignored, as this kind's layout is fixed at 1. The `show_num` of 0 would
  // leave no cards if the fixed settings didn't override it.
  newuser_com: (_: number, more = {}) => ({
    is_visible: true,
    goods: [{ ...named, spec_sku: '3', purchase_price: 9.9, goods_price: 19 }],
    new_user_only: { ...ON, is_show_event_price: '1', show_num: 0, ...more },
  }),
  // Holds two sale prices, of which the last, 15.5, is expected.
  today_reco_com: (type: number, more = {}) => ({ goods: [{ ...named, sale_price: [{ spec_price: 20 }, { spec_price: 15.5 }] }], component: { ...ON, show_type: type, ...more } }),
  point_mall: (type: number, more = {}) => ({ goods: [{ id: 5, title: '茶', need_integral: 500, need_money: 9.9 }], component: { ...ON, show_type: type, ...more } }),
}
const GOODS = '/pages_user/goods_detail/goods_detail?goods_id=7'

// Each row gives the card's text in layout 1, its text in layout 2, the address behind a card and
// the address behind "more". Pre-sale and new-user texts are the same twice: the first has no
// layout-dependent parts, and the second can't leave layout 1. The points mall alone opens a page
// of its own for an item, by `id` instead of `goods_id`.
it.each([
  ['group_work', '茶3人团￥12.5', '茶3人团￥12.5立即拼团', GOODS, '/pages_cart/groupIndex/groupIndex'],
  ['haggle_com', '茶￥9.00立即砍价', '茶原价30.00最低可砍至￥9.00发起砍价', GOODS, '/pages_cart/haggle_page/haggle_page'],
  ['group_rebate_com', '茶2人团返10元优惠券￥8.80', '茶2人团￥8.80去开团', `${GOODS}&spec_sku=1_2&isGroupRebate=1`, '/pages_microPage/groupRebate/groupRebate'],
  ['goods_presale_com', '茶预售￥99', '茶预售￥99', `${GOODS}&isPreSale=1`, '/pages_microPage/goodsPreSale/goodsPreSale'],
  ['shop_procurement', '茶批发价:￥20', '茶批发价:￥20立即购买', GOODS, '/pages_microPage/goodsWholesale/goodsWholesale'],
  ['newuser_com', '茶￥9.9¥19', '茶￥9.9¥19', `${GOODS}&isNewUser=1&spec_sku=3`, '/pages_cart/newUserMore/newUserMore'],
  ['today_reco_com', '茶￥15.5', '茶￥15.5立即购买', GOODS, '/pages_microPage/todayRecommend/todayRecommend'],
  ['point_mall', '茶500积分+9.9元', '茶500积分+9.9元立即兑换', '/pages_cart/pointShop/getPointGood?id=5', '/pages_cart/pointShop/pointShop'],
] as const)('%s as a row and as a list, and what it opens', async (kind, row, list, goodsPage, listPage) => {
  await showBlock(kind, contents[kind](1))
  expect(cards()).toEqual([row])
  await page.tapElement('.block-card')
  expect(topPage().address).toBe(goodsPage)
  await showBlock(kind, contents[kind](2))
  expect(cards()).toEqual([list])
  await page.tap('更多')
  expect(topPage().address).toBe(listPage)
})

// A price switch of '1' sent as text is on for the new-user strip but off for today's picks and
// the points mall, where it is strict. Without a price, today's picks keep their button and the
// points mall loses it. The "more" link is expected in each case, also when `show_num` 0 or layout
// 3 leaves no cards.
it.each([
  ['group_work', 2, { show_goods_price: 0, show_group_num: 0 }, ['茶']],
  ['group_work', 1, { show_num: '0' }, []],
  ['goods_presale_com', 1, { is_show_product_price: 0, is_show_product_title: 0 }, ['预售￥99']],
  ['newuser_com', 1, { is_show_product_price: '1', is_show_event_price: 0 }, ['茶￥9.9']],
  ['today_reco_com', 2, { is_show_product_price: '1' }, ['茶立即购买']],
  ['point_mall', 2, { is_show_product_price: '1' }, ['茶']],
  ['point_mall', 3, {}, []],
] as const)('%s in layout %i with %o', async (kind, type, settings, texts) => {
  await showBlock(kind, contents[kind](type, settings))
  expect([page.has('更多'), cards()]).toEqual([true, texts])
})

// A `show_num` of 1 cuts today's picks to one card, while the new-user strip ignores it and shows
// three. Storage must hold all three goods either way.
it.each([['today_reco_com', 'todayRecomendGoods', 1], ['newuser_com', 'newUserGoods', 3]] as const)('%s hands all its goods to its list page', async (kind, key, shown) => {
  const content = contents[kind](1, { show_num: 1 })
  const goods = [1, 2, 3].map(goods_id => ({ ...content.goods[0], goods_id }))
  const { storage } = await showBlock(kind, { ...content, goods })
  expect(cards()).toHaveLength(shown)
  // Read before the list page can take it.
  page.element().querySelector<HTMLElement>('.panel header button')!.click()
  // `toMatchObject` allows additional fields, which the new-user goods need for their
  // `goods_price_arr`.
  expect(storage.get(key)).toMatchObject(goods)
})

// The second half leaves out the settings record on a micro page: name, price and struck price
// must still be drawn.
it('the new-user block is hidden from other shoppers, and has a default style', async () => {
  await showBlock('newuser_com', { ...contents.newuser_com(1), is_visible: false })
  expect(page.has('新人专享')).toBe(false)
  await showBlock('newuser_com', { ...contents.newuser_com(1), new_user_only: undefined }, { micro: true })
  expect(cards()).toEqual(['茶￥9.9¥19'])
})

// Status 0 counts down to the start, with two days written as 48 hours; status 1 counts down to
// the end. The clock then jumps 600 seconds and one more second passes, so 3600 - 601 = 2999
// seconds, or 00:49:59, remain. A countdown that merely subtracted one per tick would still be
// near the full hour. Of eight goods five are drawn, the fifth with the link to the sale.
it('the flash sale counts down by the clock, and its fifth card opens the sale', async () => {
  const now = Date.now() / 1000
  const sale = (status: number) => ({
    flashSaleInfo: { id: 4 },
    flashSaleTime: { status, flash_sale_start: now + 2 * 86_400, flash_sale_end: now + 3600, flash_sale_start_num: '09' },
    FlashSaleTimeGoods: Array.from({ length: 8 }, () => ({ ...named, goods_price: '5.5' })),
    flashSaleComponent: { show_goods_price: 1, show_estimated_price: 1 },
    flashSaleStyle: [],
  })
  await showBlock('snap_up_com', sale(0))
  expect(page.text()).toMatch(/限时抢购 ?离开始48:00:00/)
  await showBlock('snap_up_com', sale(1))
  vi.setSystemTime(Date.now() + 600_000)
  await page.wait(1000)
  expect(page.text()).toContain('9点场00:49:59')
  expect(cards()).toEqual([...Array.from({ length: 4 }).fill('￥5.5预估价'), '￥5.5预估价查看更多'])
  await page.tap('查看更多')
  expect(topPage().address).toBe('/pages_cart/flashPages/flashPages?id=4')
})

// `show_detail` is 0 in both the first and the last row, yet the pages differ, because the block
// also goes by whether it stands on a micro page.
it.each([
  [false, 0, '/pages_cart/floorPages/floorPages'],
  [true, 1, '/pages_microPage/floorPages/floorPages'],
  [true, 0, '/pages_microPage/microPage/microPage'],
])('a floor (on a micro page: %s, show_detail %i) opens %s', async (micro, show_detail, path) => {
  // Goods without a price of their own get 1. The promotional 7 replaces the 9, and the text
  // '0.00' means sold out. The fifth shows 查看更多 although its price is 0. The sold-out card is
  // tapped first and must leave the block on screen for the next tap.
  const goods_data = [{ goods_price: 9, promotional_data: { promotional_goods_price: 7 } }, { goods_price: '0.00' }, {}, {}, { goods_price: 0 }, {}].map(one => ({ ...named, goods_price: 1, ...one }))
  await showBlock('floor_com', { floor_image_style: [], floor_components: [{ floor_images: { floor_id: 8, layout: 1, show_goods: 1, show_goods_price: 1, show_detail }, goods_data }] }, { micro })
  expect(cards()).toEqual(['￥7', '已售罄', '￥1', '￥1', '查看更多', '￥1'])
  await page.tap('已售罄')
  await page.tap('查看更多')
  expect(page.path()).toBe(path)
})
