/*
 * Drives the cart page in the opened app against a demo shop and compares three things: what the
 * page shows, what the shop's cart holds and which requests arrived. `openCart` fills the shop
 * before the page loads, and tests then queue faults by path, which the next requests to that path
 * use up in order. `lost` means that the request never reached the shop, `replyLost` that the shop
 * carried it out but the page got no answer. Changing `shop.carts` directly stands for another
 * phone or a request that arrives late. Time is simulated, so waits have exact lengths.
 */
import { describe, expect, it, vi } from 'vitest'
import { apiClient } from '#demo/api-client'
import type { Fault } from '#demo/core/router'
import { previewCart } from '@/checkout/submit/api'
import type { CartLayout, CartTotals } from './api'
import { cartLayout, showCart } from './api'
import { switchTab } from '@/kit/stack'
import { openApp, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'

type App = Awaited<ReturnType<typeof openApp>>
/**
 * Names of seeded goods, so a misspelt one fails the type check.
 */
type Goods = keyof App['shop']['seeds']['goods']
const CART = '/pages/cart/cart'

/** Opens a cart that holds only these goods, in these quantities. */
async function openCart(goods: Partial<Record<Goods, number>>, prepare = (_: App['shop']) => {}) {
  const app = await openApp(CART, {
    as: 'xin',
    shop(shop) {
      for (const [name, num] of Object.entries(goods)) {
        const one = shop.seeds.goods[name as Goods]
        // Written straight into the shop's cart, so `sent` later lists nothing but the changes
        // made on the page. The offset of 100 keeps line ids apart from goods ids, so mixing them
        // up shows.
        shop.carts.of(shop.people.xin).push({ id: 100 + one.id, goods: one, variant: one.variants[0], num, terms: {}, selected: true })
      }
      // Runs last, so it can still alter the stock or queue a fault that hits the very first load.
      prepare(shop)
    },
  })
  return { ...app, nums: () => app.shop.carts.of(app.shop.people.xin).map(entry => entry.num), sent: () => sentTo(app.shop, '/api/cart/changeNum').map(({ num }) => num) }
}
/**
 * In page order, and without the unavailable lines, which the test about those relies on.
 */
const names = () => [...page.element().querySelectorAll('.page-body button.name')].map(name => name.textContent)
const payable = () => page.element().querySelector('.money')?.textContent

/** A reply that the test releases. */
function heldReply() {
  // A promise runs its executor at once, so `release` is the real resolver by the time it's
  // returned.
  let release = () => {}
  const after = new Promise<void>((resolve) => { release = resolve })
  return { after, release }
}

describe('a quantity', () => {
  it('follows quick taps with few requests, and checkout gets the last value', async () => {
    const { shop, nums, sent } = await openCart({ redWine: 1 })
    await page.tap('x1')
    // While the reply to 2 is held, the taps for 3, 4, 5 and 6 share the key of one line, and each
    // replaces the one waiting. So the shop receives 2 and then 6.
    const first = heldReply()
    shop.fail('/api/cart/changeNum', { after: first.after })
    const plus = page.element().querySelector<HTMLElement>('[aria-label=增加]')!
    for (let taps = 0; taps < 5; taps++) {
      plus.click()
      // Lets the page take in the new quantity, so the next click counts on from it instead of
      // asking for the same number again.
      await Promise.resolve()
    }
    // Tapped with one change under way and another waiting. Opening the order now would price an
    // old quantity.
    page.element().querySelector<HTMLElement>('.buy')!.click()
    first.release()
    await page.settle()
    expect(sent()).toEqual([2, 6])
    expect(nums()).toEqual([6])
    expect(page.path()).toBe('/pages_cart/submit_order/submit_order')
    expect(page.text()).toContain('x6')
  })

  it('reverts after a refusal, and checkout does not open', async () => {
    const { nums } = await openCart({ redWine: 1 })
    await page.tap('x1')
    await page.fill('数量', '3')
    const before = payable()
    // `changeNum` ignores anything below 1, so the field has to fall back to 3 by itself.
    for (const nonsense of ['', '0', 'x']) await page.fill('数量', nonsense)
    expect(page.value('数量')).toBe('3')

    const input = page.element().querySelector<HTMLInputElement>('[role=group] input')!
    // The events are dispatched by hand so that checkout follows the change with no wait between
    // them. As 9999 isn't the next number after 3, the page skips its own stock check, and the
    // toast comes from the shop's refusal.
    input.value = '9999'
    input.dispatchEvent(new Event('input'))
    input.dispatchEvent(new Event('change'))
    await page.tap('结算')
    expect(page.toast()).toBe('库存不足')
    expect(page.path()).toBe(CART)
    expect(page.value('数量')).toBe('3')
    expect(payable()).toBe(before)
    expect(nums()).toEqual([3])
  })

  // With 5 in stock, a tap for 6 shows the toast but still sends 5, because the reply brings the
  // current stock. For a one-piece goods a tap for 2 sends nothing, while a typed 3 is cut to 1
  // and sent. A tap for 0 ends without toast or request.
  it.each<[string, Goods, number, string, string | undefined, unknown[], string]>([
    ['one more than the stock', 'redWine', 5, '增加', '库存不足', [5], '5'],
    ['one more of a one-piece goods', 'flashSale', 1, '增加', '营销商品限购一件', [], '1'],
    ['several of a one-piece goods', 'officialSubsidy', 1, '3', '营销商品限购一件', [1], '1'],
    ['less than one', 'redWine', 1, '减少', undefined, [], '1'],
  ])('%s', async (_, name, num, input, toast, requests, left) => {
    const { sent } = await openCart({ [name]: num }, (shop) => { shop.seeds.goods.redWine.variants[0].stock = 5 })
    await page.tap(`x${num}`)
    await (input === '3' ? page.fill('数量', input) : page.tap(input))
    expect(page.toast()).toBe(toast)
    expect(sent()).toEqual(requests)
    expect(page.value('数量')).toBe(left)
  })

  it('matches the server after a lost or late reply', async () => {
    const { shop, nums } = await openCart({ redWine: 1 })
    await page.tap('x1')
    const late = heldReply()
    // The first change is carried out without an answer, so the page has to learn of the 2 by
    // reading the cart again. The second one is answered too late.
    shop.fail('/api/cart/changeNum', { replyLost: true }, { after: late.after })
    await page.tap('增加')
    expect(page.value('数量')).toBe('2')

    page.element().querySelector<HTMLElement>('[aria-label=增加]')!.click()
    // After 15 seconds the page stops waiting, so that a silent request can't block the queue, and
    // the quantity drops back to 2. Once the held request is released, page and shop agree on 3.
    await vi.advanceTimersByTimeAsync(15_000)
    expect([page.toast(), page.value('数量')]).toEqual(['网络有点慢，请稍后再试', '2'])
    late.release()
    await page.settle()
    expect([page.value('数量'), nums()]).toEqual(['3', [3]])
  })

  it('follows a change that reaches the server after its connection was lost', async () => {
    const { shop, nums } = await openCart({ redWine: 1 })
    await page.tap('x1')
    shop.fail('/api/cart/changeNum', { lost: true })
    await page.tap('增加')
    expect(page.value('数量')).toBe('1')
    // Plays the lost request arriving after all, when the page has already gone back to 1.
    shop.carts.of(shop.people.xin)[0].num = 2
    // The cart can't be read then: it says so, and tries again once the phone is online.
    shop.fail('/api/v2/ShowCart', { lost: true })
    await page.wait(3000)
    expect([page.value('数量'), page.has('内容可能不是最新')]).toEqual(['1', true])
    window.dispatchEvent(new Event('online'))
    await page.settle()
    expect([page.value('数量'), page.has('内容可能不是最新'), nums()]).toEqual(['2', false, [2]])
  })
})

describe('checkout', () => {
  // In the first case the shop already holds 2 and nothing more has to arrive. In the second it
  // still holds 1 when checkout is tapped, and gets the 2 while checkout waits.
  it.each<[string, Fault[], (entry: { num: number }) => unknown]>([
    ['has reached the server while the cart could not be read', [{ replyLost: true }], () => {}],
    ['reaches the server only now', [{ lost: true }], (entry) => { entry.num = 2 }],
  ])('after a lost change that %s shows the new quantity first', async (_, faults, arrive) => {
    const { shop } = await openCart({ redWine: 1 })
    await page.tap('x1')
    shop.fail('/api/cart/changeNum', ...faults)
    // The load that would reveal the new quantity is lost too, so the page still shows 1 when
    // checkout is tapped.
    shop.fail('/api/v2/ShowCart', { lost: true })
    await page.tap('增加')
    expect(page.value('数量')).toBe('1')
    await page.tap('结算')
    arrive(shop.carts.of(shop.people.xin)[0])
    await page.wait(3000)
    expect([page.path(), page.toast(), page.value('数量')]).toEqual([CART, '购物车有变化，请确认后再结算', '2'])
    // The shopper has now seen the 2, so the same tap goes through.
    await page.tap('结算')
    expect([page.path(), page.has('x2')]).toEqual(['/pages_cart/submit_order/submit_order', true])
  })

  it.each([
    ['refuses the rest', '购物车商品不存在，请刷新后重试'],
    ['prices only the rest', '购物车有变化，请确认后再结算'],
  ])('shows that another phone has deleted a line, where the server %s', async (_, text) => {
    const { shop } = await openCart({ redWine: 1, honey: 1 })
    const { xin } = shop.people
    // Entries keep the order given to `openCart`: the wine is deleted, and the id is that of the
    // honey.
    const [deleted, { id }] = shop.carts.of(xin)
    shop.carts.remove(xin, [deleted])
    if (text.includes('变化')) {
      // Fetches the price of the honey alone and replays it for the page's request, which still
      // names both lines. This plays a server that drops unknown lines without an error.
      const rest = await apiClient(shop, xin).get(previewCart, { cart_id: [id] })
      shop.override(previewCart, () => rest)
    }
    await page.tap('结算')
    expect([page.path(), page.toast(), names()]).toEqual([CART, text, [shop.seeds.goods.honey.name]])
    await page.tap('结算')
    expect(page.path()).toBe('/pages_cart/submit_order/submit_order')
  })

  it('shows a change from another phone first', async () => {
    const { shop } = await openCart({ redWine: 1 })
    shop.carts.of(shop.people.xin)[0].num = 2
    await page.tap('结算')
    expect([page.path(), page.toast(), page.has('x2')]).toEqual([CART, '购物车有变化，请确认后再结算', true])
  })

  // The cart shows 5 and the order prices 3, however often both are read. Refusing checkout at
  // every mismatch would lock this shopper out for good.
  it('opens for a server that always prices other quantities than it shows', async () => {
    const { shop } = await openCart({ redWine: 3 })
    const { lists: [line] } = await apiClient(shop, shop.people.xin).get(showCart, {})
    shop.override(showCart, () => ({ lists: [{ ...line, num: 5 }] }))
    // Leaving the tab and coming back makes the page load the cart again, now with the overridden
    // reply.
    switchTab('/pages/index/index')
    switchTab(CART)
    await page.settle()
    await page.tap('结算')
    expect([page.path(), page.has('x3')]).toEqual(['/pages_cart/submit_order/submit_order', true])
  })
})

describe('the lines', () => {
  it('are grouped by goods and selected singly or together, with the total from the server', async () => {
    const { shop } = await openApp(CART, { as: 'lin' })
    const { lin } = shop.people
    const { mask, oliveOil, runningShoes } = shop.seeds.goods
    // Lines are sorted by goods id, and the sort is stable, so the two mask lines stay together.
    expect(names()).toEqual([mask, mask, oliveOil, runningShoes].sort((a, b) => a.id - b.id).map(goods => goods.name))
    expect(page.text()).toContain('已选3件')

    await page.tap('全选')
    expect(shop.carts.lines(lin).every(entry => entry.selected)).toBe(true)
    const all = payable()
    await page.tap(`选择${oliveOil.name} 容量:500ml`)
    expect(page.text()).toContain('已选3件')
    expect(payable()).not.toBe(all)
    expect(shop.carts.lines(lin).find(entry => entry.goods === oliveOil)?.selected).toBe(false)
    // With one of four lines unselected this tap selects everything again. With all selected, the
    // next tap clears the selection, and the total falls to zero.
    await page.tap('全选')
    expect(payable()).toBe(all)
    await page.tap('全选')
    expect(payable()).toBe('￥0.00')
    await page.tap('结算')
    expect(page.toast()).toBe('请选择商品')
    expect(page.path()).toBe(CART)
  })

  it('that are unavailable are shown, can change their specification, and are cleared together', async () => {
    const { shop } = await openCart({ mask: 1, cheese: 1 }, (shop) => {
      shop.seeds.goods.mask.variants[0].stock = 0
    })
    expect(page.text()).not.toContain('空空如也')
    // With no line that can be bought there is no checkout bar, but the cart doesn't count as
    // empty either.
    expect(page.text()).not.toContain('结算')
    expect(page.text().match(/宝贝已经失效不可购买/g)).toHaveLength(2)

    // Only the first variant is out of stock, so another specification makes the mask available
    // again and leaves the cheese as the one line to clear.
    await page.tap('规格:5片/盒')
    await page.tap('2盒装')
    await page.tap('确定')
    expect(names()).toEqual([shop.seeds.goods.mask.name])
    await page.tap('清除失效的商品')
    expect(page.text()).not.toContain('宝贝已经失效')
    expect(sentTo(shop, '/api/cart/delGoods')).toHaveLength(1)
  })

  it('are added to the favourites and deleted', async () => {
    const { shop } = await openCart({ redWine: 1, honey: 1 })
    await page.tap('管理')
    await page.tap('移入收藏夹')
    expect(page.toast()).toBe('收藏成功')
    expect(shop.favourites(shop.people.xin).size).toBe(2)
    // A reply with just a message counts as a refusal, and its text is shown as it came.
    shop.fail('/api/Favorites/add', { reply: { msg: '收藏夹已满' } })
    await page.tap('移入收藏夹')
    expect(page.toast()).toBe('收藏夹已满')

    shop.fail('/api/cart/delGoods', { reply: { msg: '请稍后再试' } })
    await page.tap('删除')
    expect(page.toast()).toBe('请稍后再试')
    // The lines vanish from the screen at the tap and return when the deletion is refused.
    expect(names()).toHaveLength(2)
    await page.tap(`选择${shop.seeds.goods.honey.name}`)
    await page.tap('删除')
    expect(names()).toEqual([shop.seeds.goods.honey.name])
    await page.tap('删除')
    expect(page.toast()).toBe('请选择删除商品')
    await page.tap('移入收藏夹')
    expect(page.toast()).toBe('请选择商品')

    // Coming back to the tab ends the managing mode: the checkout button is there again.
    switchTab('/pages/index/index')
    switchTab(CART)
    await page.settle()
    expect(page.text()).toContain('结算')
  })
})

// The price before reductions is the payable sum plus those sent: 10.1 + 0.2 = 10.30, and 0.1 +
// 0.2 = 0.30 without a floating-point tail. The total saving needs all three reductions: the
// second row lacks two and shows 0.00. In the third, "" counts as sent, so the saving is 0 + 1.5 +
// 11 = 12.50 and the price 20.50.
it.each<[CartTotals, string, string]>([
  [{ money: 10.1, discount_money: 0.2, reduction_amount: 0, first_reduction_amount: 0 }, '合计：￥10.1共减￥0.20，', '商品总价￥10.30 优惠抵扣 减￥0.2 满减抵扣 减￥0.00 共减￥0.20合计￥10.1'],
  [{ money: 0.1, discount_money: 0.2 }, '合计：￥0.1共减￥0.00，', '商品总价￥0.30 优惠抵扣 减￥0.2 满减抵扣 减￥0.00 首单立减 减￥0.00 共减￥0.00合计￥0.1'],
  [{ money: '8', discount_money: '', reduction_amount: '1.5', first_reduction_amount: '11' }, '合计：￥8.00共减￥12.50，', '商品总价￥20.50 优惠抵扣 减￥0.00 满减抵扣 减￥1.5 首单立减 减￥11.00 共减￥12.50合计￥8.00'],
])('shows the totals %o', async (totals, bar, details) => {
  await openCart({ redWine: 1 }, (shop) => {
    const line = { cart_id: 1, goods_id: 1, goods_sku: '', spec_sku: '', spec_sku_name: '', goods_name: '酒', image_url: '', num: 1, is_select: 1, is_sale: 1, spec_stock: 9, spec_total_price: 10, promotional_goods_title: '' } as const
    shop.override(showCart, () => ({ lists: [line], ...totals }))
  })
  // Spaces between elements depend on the markup, so both sides are compared without them.
  const tight = (text: string) => text.replaceAll(' ', '')
  expect(tight(page.text())).toContain(tight(bar))
  await page.tap('查看明细')
  expect(tight(page.text())).toContain(tight(details))
})

describe('a shopper', () => {
  it('who is signed out is asked to sign in, and then sees the cart', async () => {
    const { shop } = await openApp(CART)
    expect(page.text()).toContain('登录后查看购物车里的商品')
    expect(shop.received.some(({ path }) => path === '/api/v2/ShowCart')).toBe(false)
    await page.tap('登录')
    expect(page.path()).toBe('/pages_user/login_phone/login_phone')
    await page.fill('请输入您的手机号', '13800138000')
    await page.fill('请输入您的登录密码', 'lanqiao88')
    await page.tap('我已阅读并同意')
    await page.tap('登录')
    await page.wait(1000)
    switchTab(CART)
    await page.settle()
    expect(names()).toHaveLength(4)
  })

  it('without a connection can retry', async () => {
    // The fault is used up by the first load, so the retry gets the real cart.
    const { shop } = await openCart({ redWine: 1 }, shop => shop.fail('/api/v2/ShowCart', { lost: true }))
    await page.tap('重新加载')
    expect(names()).toEqual([shop.seeds.goods.redWine.name])
  })
})

it.each([1, 2, 3])('loads more recommendations on scrolling, in style %i', async (show_style) => {
  let layout: CartLayout
  const { shop } = await openCart({}, (shop) => {
    const goods = shop.goods.all.slice(0, 10).map(shop.goods.row)
    // A price of zero is shown as sold out, not as a price.
    goods[1].goods_price = '0'
    layout = { componentCart: { specifications: 0 }, recommendedGoods: { componentData: { show_style, title_text: '猜你喜欢', text_color: '#333', font_size: 16, show_goods_title: 1, goods_title_color: '#333', show_goods_price: 1, goods_price_color: '#f00' }, recommendedGoods: goods } }
    shop.override(cartLayout, () => layout)
  })
  expect(page.text()).toContain('你的购物车空空如也~')
  expect([page.has('已售罄'), page.has('￥0')]).toEqual([true, false])
  await page.reachBottom()
  // The layout brought the first ten goods, so scrolling has to begin at page 2.
  expect(sentTo(shop, '/api/v3/recommendedGoods')).toEqual([{ page: '2', limit: '10' }])
})

// When both replies are lost, one tap on the cart's own retry has to bring back the
// recommendations as well.
it.each([
  ['', '加载失败，点击重试', ['api/v3/previewRecommendedGoods']],
  [' with the cart', '重新加载', ['api/v3/previewRecommendedGoods', '/api/v2/ShowCart']],
])('offers to load settings whose reply was lost%s, with the recommendations', async (_, action, lost) => {
  await openCart({ redWine: 1 }, (shop) => { for (const path of lost) shop.fail(path, { lost: true }) })
  expect(page.has('为你推荐')).toBe(false)
  await page.tap(action)
  expect([page.has('为你推荐'), page.has('加载失败'), names().length]).toEqual([true, false, 1])
})

it('increments a quantity sent as text, under a layout without its cart block', async () => {
  const { sent } = await openCart({ redWine: 2 }, (shop) => {
    shop.answerLoosely()
    shop.fail('api/v3/previewRecommendedGoods', { reply: { code: 200, data: null } })
  })
  await page.tap('x2')
  await page.tap('增加')
  // Added as text, "2" and 1 would give 21.
  expect(sent()).toEqual([3])
})

it('keeps working after replies without totals or lines', async () => {
  const { shop, nums } = await openCart({ redWine: 1, honey: 1 })
  await page.tap(`选择${shop.seeds.goods.honey.name}`)
  await page.tap('管理')
  // The shop deletes nothing under this made-up reply, so the load that `remove` queues brings
  // both lines back.
  shop.fail('api/cart/delGoods', { reply: { code: 200, data: null } })
  await page.tap('删除')
  await page.tap('x1')
  // To a change, an empty list means that no lines were sent, so both stay. The three reductions
  // are taken over: 2 + 1 + 0 = 3.00.
  shop.fail('api/cart/changeNum', { reply: { code: 200, data: { lists: [], discount_money: 2, reduction_amount: 1, first_reduction_amount: 0 } } })
  await page.tap('增加')
  await page.tap('管理 x')
  expect([names().length, page.has('共减￥3.00')]).toEqual([2, true])
  await page.tap('增加')
  // The shop never handled the change to 2, but quantities are sent as absolute numbers, so the
  // next tap still sets 3.
  expect(nums()).toContain(3)

  // For a load, unlike a change, missing lines do mean an empty cart.
  shop.fail('api/v2/ShowCart', { reply: { code: 200, data: { money: 0 } } })
  switchTab('/pages/user/user')
  switchTab(CART)
  await page.settle()
  expect(page.text()).toContain('空空如也')
})
