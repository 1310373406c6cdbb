/*
 * Opens the floor, banner, magic-cube and icon-area pages against the demo shop and checks what
 * they show and which requests they send. Replies are changed in two ways: by editing the demo's
 * records before the page opens, or by overriding an endpoint's whole reply. The carousel tests
 * steer time and touches by hand, since its turns depend on both. A table for `isDark` closes the
 * set.
 */
import { describe, expect, it } from 'vitest'
import showcases from '#demo/features/showcases'
import examples from '#demo/features/showcases/examples'
import type { Demo } from '#demo/index'
import { isDark } from '@/decoration/is-dark'
import { store } from '@/shell/store'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { categoryPathGoods } from './api'
import { bannerInfo, cubeActivity } from './banner/api'

const all = (selector: string) => [...page.element().querySelectorAll<HTMLElement>(selector)]
const floorOf = (shop: Demo) => shop.use(showcases).landings.floors[0]

describe('the floor page', () => {
  it('leaves out the carousel and the strip that are switched off', async () => {
    // The switches are set before the page opens, because the page reads them from its first
    // reply.
    const { shop } = await openExample(examples.floor, { shop: shop => Object.assign(floorOf(shop).setting, { goods_switch: 0, recommend_switch: 0 }) })
    expect([all('.cover-flow'), page.has('人气推荐'), sentTo(shop, '/api/v3/showGroupGoodsList')]).toEqual([[], false, []])
    // Only the grid is left to request goods. Its setting holds a category path, which is sent
    // whole.
    expect(sentTo(shop, '/api/v3/showGoodsCategoryList')).toEqual([{ category_path: floorOf(shop).setting.goods_data, page: 1, limit: 10 }])
  })

  it.for(['floor', 'icon-area'] as const)('%s marks a level price with the shopper\'s current badge', async (name) => {
    // Both goods cost 12.5 instead of 20 and differ only in the title of the promotion, so a
    // difference in badges can come from nothing else.
    const goods = (title: string) => ({ goods_id: 1, goods_price: 20, promotional_data: { promotional_goods_price: 12.5, promotional_goods_title: title } })
    await openExample(examples[name], { shop: shop => shop.override(categoryPathGoods, () => [goods('user_level'), goods('flash_sale')]) })
    // Leaves out the rows inside the sideways strip. A goods without a badge gives undefined,
    // which keeps the list in step with the goods.
    const badges = () => all('.list-rows:not(.sideways *) .former-price').map(price => price.querySelector('img')?.getAttribute('src'))
    store.userCenter = { ...store.userCenter, user_level_avatar: '' }
    await page.settle()
    expect(badges()).toEqual([undefined, undefined])
    // The avatar changes while the page is open, so the badge has to follow the store rather than
    // a value read at the start. The flash-sale goods stays without one.
    store.userCenter = { ...store.userCenter, user_level_avatar: '/gold.png' }
    await page.settle()
    expect(badges()).toEqual(['/gold.png', undefined])
    expect(page.text()).toMatch(/[￥¥]12\.5[￥¥]20/)
  })
})

describe('the 3-D carousel', () => {
  async function openWith(count: number) {
    // `splice(count)` removes everything from that index on, which leaves the first `count` goods.
    const { shop } = await openExample(examples.floor, { shop: shop => floorOf(shop).featured.splice(count) })
    const names = floorOf(shop).featured.map(goods => goods.name)
    // Finds the front goods by the alternative text of its picture, so the names of the demo goods
    // must differ from one another.
    return { active: () => names.indexOf(all('.cover-flow [aria-current=true] img')[0].getAttribute('alt')!), goods: floorOf(shop).featured }
  }
  async function touch(...steps: [type: string, clientX?: number][]) {
    // Touch events such as `touchstart` are sent as pointer events too; only their type matters
    // for the listeners.
    for (const [type, clientX] of steps) all('.cover-flow')[0].dispatchEvent(new PointerEvent(type, { pointerType: 'touch', isPrimary: true, clientX }))
    await page.settle()
  }
  const swipe = (by: number) => touch(['pointerdown', 200], ['pointermove', 200 + by], ['pointerup'])

  // One goods never turns, two alternate, and five move on by one every 3000 ms.
  it.for([[1, [0, 0, 0]], [2, [1, 0, 1]], [5, [1, 2, 3]]] as const)('turns by itself with %i goods', async ([count, expected]) => {
    const { active } = await openWith(count)
    for (const index of expected) {
      await page.wait(3000)
      expect(active()).toBe(index)
    }
  })

  it('turns on a swipe of more than 50 px, round the end, and opens the goods that is tapped', async () => {
    const { active, goods } = await openWith(5)
    // Exactly 50 px is not yet a swipe, while 51 px to the right turns back from the first goods
    // to the last, index 4.
    await swipe(50)
    expect(active()).toBe(0)
    await swipe(51)
    expect(active()).toBe(4)
    // With goods 4 in front, the element after it holds goods 0, so the neighbours also go round
    // the end.
    await page.tapElement('.cover-flow [aria-current=true] + * button')
    expect(page.query().goods_id).toBe(String(goods[0].id))
  })

  it('rests under a finger, and waits afresh after a cancelled touch', async () => {
    const { active } = await openWith(5)
    // 2000 of the 3000 ms have passed when the finger comes down. After the touch is cancelled the
    // carousel still needs the full 3000 ms: nothing at 2900, a turn 100 ms later. The rest of the
    // old wait doesn't count.
    await page.wait(2000)
    await touch(['touchstart'])
    await page.wait(5000)
    await touch(['touchcancel'])
    await page.wait(2900)
    expect(active()).toBe(0)
    await page.wait(100)
    expect(active()).toBe(1)
  })
})

describe('the banner page', () => {
  // Zeros at the end of a path stand for levels that aren't chosen: "12_34_0" gives category 34 at
  // level 2. A path of zeros alone names no category, so no request is sent.
  it.for([
    ['12_34_0', [{ category_id: 34, category_level: 2, page: 1, limit: 10 }]],
    ['5_0_0', [{ category_id: 5, category_level: 1, page: 1, limit: 10 }]],
    ['0_0_0', []],
  ] as const)('requests the deepest category of %s', async ([goods_data, requests]) => {
    const { shop } = await openExample(examples.banner, { shop: shop => shop.override(bannerInfo, () => ({ componentBannerImage: { goods_type: 2, goods_data } })) })
    expect(sentTo(shop, '/api/v2/categoryCouponGoods')).toEqual(requests)
    if (!requests.length) expect(page.text()).toBe('暂无商品')
  })

  it('counts a magic cube\'s goods type up as a number', async () => {
    // The type comes as the text "1". Adding 1 to the text would give "11"; the schema makes it a
    // number first, so 2 is sent.
    const { shop } = await openExample(examples['magic-cube'], { shop: shop => shop.override(cubeActivity, () => ({ goods_type: '1', goods_type_id: '12,34' })) })
    expect(sentTo(shop, '/api/v2/showComponentGoods')).toEqual([{ goods_type: 2, goods_data: '12,34', page: 1, limit: 10 }])
    expect(sentTo(shop, '/api/v2/BuriedPoint')).toEqual([{ type: 'magic_cube', platform: '3' }])
  })
})

describe('the icon area', () => {
  it('keeps its goods when the layout changes, and opens a brand', async () => {
    const { shop } = await openExample(examples['icon-area'])
    await page.reachBottom()
    await page.tap('切换为列表')
    // Ten goods from the opening and ten from reaching the bottom must both survive the switch of
    // layout.
    expect(all('.goods-row')).toHaveLength(20)
    const [brand] = shop.use(showcases).landings.iconAreas[0].record.brand.list
    await page.tapElement('.brands button')
    expect([page.path(), page.query()]).toEqual(['/pages_cart/DomeStictrade/DomeStictrade', { brand_id: String(brand.brand_id) }])
  })

  it('can be loaded again after a failure', async () => {
    await openExample(examples['icon-area'], { shop: shop => shop.fail('/api/v3/iconComponentInfo', { lost: true }) })
    await page.tap('重新加载')
    expect(page.text()).toContain('星品推荐')
  })
})

// A fully transparent black is not dark, so the alpha value counts as well as the three colours.
it.for([['#000', true], ['#3A1526', true], ['rgba(20, 20, 60, 1)', true], ['rgba(0,0,0,0)', false], ['#f2f2f2', false], ['', false]] as const)('isDark(%j) is %s', ([color, expected]) => {
  expect(isDark(color)).toBe(expected)
})
