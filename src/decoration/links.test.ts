/*
 * Follows links of decorated blocks through `openDecorationLink` and checks both its result and
 * the page on top. Each test starts with a newly opened home page, and `shop` sets the server's
 * replies where a link needs a request. Beyond plain targets, the tests cover goods lists with
 * double or overtaken taps, restricted pages and red envelopes.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { stack, topPage } from '@/kit/stack'
import { store } from '@/shell/store'
import { currentPage } from '@/testing/current-page'
import { openApp, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { linkPage } from './link-targets'
import type { LandingSet, LinkedBlock } from './links'
import { openDecorationLink } from './links'

const HOME = '/pages/index/index'
const MICRO = 'micropage://xxx_micropage_url?template_view_id='
/**
 * Assigned before each test, so it can be read inside a test body but not while the tables are
 * being built.
 */
let shop: Awaited<ReturnType<typeof openApp>>['shop']
beforeEach(async () => { ({ shop } = await openApp(HOME)) })

/**
 * The fixed options reappear in expected addresses: 150 as `img_high`, and 6 as the `id` of a
 * goods list.
 */
async function tap(block: LinkedBlock, link: object, set: LandingSet = '/pages_cart') {
  const led = await openDecorationLink(currentPage(), link, block, set, { image_high: 150, contentId: 6 })
  // Read before settling, because requests that finish later may navigate away.
  const { address } = topPage()
  // The opened page's requests must end in this test: a late "not signed in" would navigate during the next.
  await page.settle()
  return { led, address }
}

describe('an item of a decorated page opens', () => {
  // `set` chooses the folder of some targets: the same kind of list opens under `/pages_microPage`
  // or `/pages_cart`. The number of goods matters too: `[7, 9]` opens a list, `[7]` the goods
  // page, and `[]` nothing.
  it.each<[block: LinkedBlock, link: object, address: string, set?: LandingSet]>([
    ['SwiperStyle', { type: 0, link_url: '/pages_cart/search/search' }, HOME],
    ['SwiperStyle', { type: '1', link_url: '/pages/cart/cart' }, '/pages/cart/cart'],
    ['SwiperStyle', { type: 3, id: 8, component_id: 12 }, '/pages_microPage/swiperInfo/swiperInfo?id=8&img_high=150&component_id=12', '/pages_microPage'],
    ['SwiperStyle', { type: 4, link_url: `${MICRO}025` }, '/pages_microPage/microPage/microPage?id=25'],
    ['SwiperStyle', { type: 4, link_url: 'https://a.example/?b=1&c=2' }, '/pages_cart/externalLinks/externalLinks?url=https%3A%2F%2Fa.example%2F%3Fb%3D1%26c%3D2'],
    ['SwiperStyle', { type: 5, goods_data: 118 }, '/pages_user/goods_detail/goods_detail?goods_id=118'],
    ['SwiperStyle', { type: 1, link_url: '/pages_user/address/address_list' }, '/pages_user/address/address_list?addressManagename=1'],
    ['Classtwo', { url_type: 1, url: '/pages_user/address/address_list' }, '/pages_user/address/address_list'],
    ['Classtwo', { url_type: 3, assembly_id: 13, id: 2 }, '/pages_cart/adamas_area/adamas_area?assembly_id=13&iconid=2&fromicon=true'],
    ['Everyday', { url_type: '', url: '' }, HOME],
    ['Everyday', { url_type: 2, goods_type: 1, goods_type_id: 4 }, '/pages_microPage/product_List/product_List?goods_type=1&goods_data=4', '/pages_microPage'],
    ['Everyday', { url_type: 2, goods_type: 2, goods_data: [7, 9] }, '/pages_cart/product_List/product_List?goods_type=2&goods_data=7%2C9'],
    ['Everyday', { url_type: 2, goods_type: 2, goods_data: [7] }, '/pages_user/goods_detail/goods_detail?goods_id=7'],
    ['Everyday', { url_type: 2, goods_type: 2, goods_data: [] }, HOME],
    ['img_hotspot_mobile', { link_type: 3, goods_data: 4 }, '/pages_cart/product_List/hotspot_list?activity_group_id=4'],
    ['float_btn', { link_type: 3, goods_type: 2, goods_type_id: '118,119' }, '/pages_cart/product_List/floatBtnList?goods_type=2&id=118%2C119'],
    ['float_btn', { link_type: 3, goods_type: 2, goods_type_id: '118' }, '/pages_user/goods_detail/goods_detail?goods_id=118'],
    ['monoGraph', { link_type: 3, goods_type: 1, goods_type_id: 4 }, '/pages_cart/product_List/Monograph_List?goods_type=1&activity_group_id=4'],
    ['V3Title', { type: 3, button_url: `${MICRO}25` }, `/pages_cart/externalLinks/externalLinks?url=${encodeURIComponent(`${MICRO}25`)}`],
    ['notice', { type: 3, url: '/pages_cart/search/search' }, HOME],
  ])('%s %o', async (block, link, address, set) => {
    // The expected result is derived from the address: false if the home page stays, and also for
    // the address book opened with `addressManagename`, where `linkPage` returns false despite
    // navigating. The `Classtwo` row opens the same page without that parameter and expects true.
    expect(await tap(block, link, set)).toEqual({ led: address !== HOME && !address.includes('addressManagename'), address })
  })

  // The first column is the list the server returns; undefined stands for a reply with code 500,
  // after which nothing may open.
  it.each([
    [[{ goods_id: 7 }], '/pages_user/goods_detail/goods_detail?goods_id=7'],
    [[], '/pages_cart/product_List/actuve_list?goods_type=1&id=6&activity_group_id=4'],
    [undefined, HOME],
  ])('a goods list, or the goods itself if it is the only one, once for a double tap: %o', async (data, address) => {
    const reply = data ? { code: 200, data } : { code: 500 }
    // Two equal replies, so the outcome is the same whether the second tap sends its own request
    // or not.
    shop.fail('/api/v3/mcpMagicFicsList', { reply }, { reply })
    const cell = { link_type: 3, goods_type_id: 4 }
    // Both taps start before either has its answer, as in a real double tap.
    await Promise.all([tap('activeRubiksCube', cell), tap('activeRubiksCube', cell)])
    // Compares the whole stack, so a page opened twice fails the test. The set reduces the failing
    // case, where both addresses are the home page, to one entry.
    expect(stack.map(({ address }) => address)).toEqual([...new Set([HOME, address])])
  })

  it('the goods list that was tapped last, although an earlier one is slow', async () => {
    const reply = { code: 200, data: [] }
    shop.fail('/api/v3/mcpMagicFicsList', { reply }, { reply })
    const release = stallRequest('/api/v3/mcpMagicFicsList')
    // Not awaited here: its reply is held until `release`, so waiting now would never end.
    const slow = openDecorationLink(currentPage(), { link_type: 3, goods_type_id: 4 }, 'activeRubiksCube', '/pages_cart', { contentId: 6 })
    const { address } = await tap('activeRubiksCube', { link_type: 3, goods_type_id: 5 })
    expect(address).toContain('activity_group_id=5')
    // Back on the home page, a late navigation by the first tap would show up as a different page
    // on top.
    await page.back()
    await release()
    expect([await slow, topPage().address]).toEqual([false, HOME])
  })
})

describe('restricted pages', () => {
  // The second row changes no state, so a newly opened app must already count as no clerk. In the
  // third, distribution is on and `is_distributor: 0` alone closes the page.
  it.each([
    ['/pages_user/write_off/write_off?title=1', { userCenter: { self_delivery_person: 0 } }],
    ['/pages_user//write_off/write_off', {}],
    ['/pages_user/shopSet/shopSet', { userInfo: { shopDistributionStatus: 1, is_distributor: 0 } }],
  ])('%s is closed to other shoppers from any block', async (url, state) => {
    // Replaces `userCenter` or `userInfo` as a whole; fields not given in the row are gone.
    Object.assign(store, state)
    expect(await tap('Classtwo', { url_type: 1, url })).toEqual({ led: false, address: HOME })
    expect(page.toast()).toBe('暂未开启')
  })

  it('opens for a clerk, with the title from the menu', () => {
    store.userCenter.self_delivery_person = 1
    linkPage(currentPage(), '/pages_user/write_off/write_off?from=menu', { gated: true, title: '核销' })
    // The title is added to the link's own query and does not replace it.
    expect(topPage().query).toEqual({ from: 'menu', title: '核销' })
  })
})

it('claims a red envelope and shows the server\'s message', async () => {
  shop.fail('/api/v3/userCenter/getRedEnvelopes', { reply: { code: 400, msg: '红包已领完' } })
  // A refusal is still an answer, so `led` is true with code 400, though only a toast appears and
  // the page stays.
  expect(await tap('pop_ad', { url_type: 5, activity_id: 3 })).toEqual({ led: true, address: HOME })
  expect(page.toast()).toBe('红包已领完')
})
