/*
 * Draws single blocks with `showBlock`, from content in the loose forms that the server sends:
 * numbers as strings, and an empty list where a record is expected. The tests then check the text,
 * the styles and the page that a tap leads to. Where a block loads more by itself, as the goods
 * tabs do, the shop's endpoint is overridden.
 */
import { describe, expect, it } from 'vitest'
import { topPage } from '@/kit/stack'
import { store } from '@/shell/store'
import { page } from '@/testing/open-app'
import { showBlock as show } from '@/testing/show-block'
import { goodsOfTab } from '../api'

describe('the search bar', () => {
  // `info` is spread last, so a test can replace the default `sign_status` or add a `sign_info`.
  const bar = (info: object) => ({ SearchComponentStyle: { assembly_id: 9 }, SearchComponentInfo: { search_title: '找好物', sign_status: '1', ...info } })

  it('opens the search page', async () => {
    const { page } = await show('search_com', bar({ sign_status: 0 }))
    expect(page.element().querySelector('[aria-label=签到]')).toBeNull()
    await page.tap('搜索')
    expect(page.path()).toBe('/pages_cart/search/search')
  })

  // The columns after the title are the block's info, the shopper, the toast, the dialog and the
  // address; undefined means that none is expected. The picture's address has its own `?` and `&`,
  // so it must be encoded in `logo`, or `c=2` would become a parameter of the calendar page.
  it.each([
    ['says that there is no activity', { sign_info: [] }, undefined, '活动暂未开启', undefined, '/pages/index/index'],
    ['asks a guest to sign in', { sign_info: { image: '/a.png?b=1&c=2' } }, undefined, undefined, '签到请先登录', '/pages/index/index'],
    ['opens the shopper\'s calendar', { sign_info: { image: '/a.png?b=1&c=2' } }, 'lin' as const, undefined, undefined, '/pages_cart/monthSign/monthSign?component_id=9&logo=%2Fa.png%3Fb%3D1%26c%3D2'],
  ])('its sign-in icon %s', async (_, info, as, toast, question, address) => {
    // The calendar page only opens for a block that the shop knows.
    const { page } = await show('search_com', bar(info), { as, shop: (shop) => { shop.decoration.addMicroPage('', [{ component_name: 'search_com', component_data: {} }]).blocks[0].id = 9 } })
    await page.tap('签到')
    expect([page.toast(), page.dialog(), topPage().address]).toEqual([toast, question, address])
  })
})

it('the page header takes its colours from the current banner', async () => {
  // `gradual_change_default` decides: 0 hands the banner's red and pink to the header, and 1
  // leaves the header white.
  const banner = (id: number, gradual_change_default: number | string) => ({ id, image_path: '', type: 0, gradual_change_default, pre_gradual_change: 'red', next_gradual_change: 'pink' })
  const head = () => page.element().querySelector<HTMLElement>('.head')!.style.cssText
  await show('exchange_picture_com', { bannerImageList: [banner(1, 0)], bannerImageStyle: [] })
  expect(head()).toContain('--from: red; --to: pink')
  await show('exchange_picture_com', { bannerImageList: [banner(1, 1)], bannerImageStyle: [] })
  expect(head()).toContain('--from: #fff; --to: #fff')
})

// Five icons in a line and two lines make ten to a page. Without swiping the other two of the 12
// are left out; with swiping they form a second page. At 0 in a line a page holds nothing, and no
// page may be drawn at all.
it.each([
  ['rows as many as allowed', { show_type: 1, line_number: 5, max_line: 2 }, [10]],
  ['pages to swipe', { show_type: '2', line_number: '5', max_line: '2' }, [10, 2]],
  ['nothing where no icon fits', { show_type: 2, line_number: 0, max_line: 2 }, []],
])('icons are laid out in %s', async (_, style, pages) => {
  const icons = Array.from({ length: 12 }, (_, id) => ({ id, icon_src: '', assembly_name: `图标${id}`, url_type: 1, url: '' }))
  const { page } = await show('icon_com', { IconComponentList: icons, IconComponentStyle: style })
  await page.wait(2000)
  expect([...page.element().querySelectorAll('.slide')].map(slide => slide.querySelectorAll('button').length)).toEqual(pages)
})

describe('a goods card', () => {
  const tabs = { GoodsOptionComponentList: [{ id: 1, assembly_id: 1, title: '推荐', vice_title: '' }], GoodsOptionComponentStyle: [] as unknown }
  // `goods` overrides single fields of the one card in the tab. Without `style` the spread adds
  // nothing and the empty list from `tabs` stays.
  const card = (goods: object, style?: object) => show('goods_option', { ...tabs, ...style && { GoodsOptionComponentStyle: style } }, {
    shop: shop => shop.override(goodsOfTab, () => ({ list: [{ goods_id: 5, goods_name: '面霜', image_url: '', hot_sales: 8, goods_price: '12.5', ...goods }] })),
  })

  // The expected text is the whole card run together: name, sales, price, badge, usual price. A
  // number such as 9 is shown as 9.00, while a string is kept as sent. 12.50 equals 12.5 in value,
  // so the usual price isn't repeated beside it.
  it.each([
    ['the price as it was sent', {}, '面霜热销指数:8￥12.5'],
    ['an activity\'s price before the usual one', { promotional_data: { promotional_goods_title: 'flash', promotional_goods_price: 9 } }, '面霜热销指数:8￥9.00惠￥12.5'],
    ['no saving where there is none', { promotional_data: { promotional_goods_title: 'package', promotional_goods_price: '12.50' } }, '面霜热销指数:8￥12.50惠'],
    ['that nothing is left', { goods_price: '0.00' }, '面霜热销指数:8已售罄'],
  ])('shows %s', async (_, goods, text) => {
    const { page } = await card(goods)
    expect(page.element().querySelector('.card')!.textContent).toBe(text)
    await page.tapElement('.card')
    // A card that is sold out doesn't react to the tap, so the path is still that of the home
    // page.
    expect(page.path()).toBe(text.includes('已售罄') ? '/pages/index/index' : '/pages_user/goods_detail/goods_detail')
  })

  it('marks a member\'s price with the badge of the level', async () => {
    const { page } = await card({ promotional_data: { promotional_goods_title: 'user_level', promotional_goods_price: 9 } }, { show_type: 3, goods_price_color_show: 1 })
    expect(page.element().querySelector('.badge')!.textContent, 'without a level').toBe('惠')
    // The level is set while the card is already drawn, so the badge has to follow the store and
    // change from text to picture.
    store.userCenter.user_level_avatar = '/gold.png'
    await page.settle()
    expect(page.element().querySelector('img.badge')!.getAttribute('src')).toBe('/gold.png')
    expect(page.element().querySelector('.card')!.textContent).toBe('热销指数:8￥9.00￥12.5立即购买')
  })
})
