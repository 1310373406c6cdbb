/*
 * Drives the specification popup through a host page and checks what it shows, which requests
 * reach the demo shop, and which events and navigation follow. `open` signs a shopper in, mounts
 * the popup with a request built from the seeded goods, and returns handles on the shop, the
 * recorded events and the `v-model` value. A case then taps by visible label and compares the page
 * text with the requests sent. Failures and stalls are set on the shop before the tap that should
 * meet them, so their order within a case matters.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h, shallowRef } from 'vue'
import type { createDemo } from '#demo/index'
import { findRegion } from '#demo/core/regions'
import { host } from '@/kit/services/host'
import { success } from '@/kit/services/result'
import { navigateTo, startStack } from '@/kit/stack'
import { storage } from '@/kit/storage'
import { login, logout } from '@/shell/store'
import { openApp, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallReply, stallRequest } from '@/testing/stall'
import type { SpecificationRequest } from './SpecificationPopup.vue'
import SpecificationPopup from './SpecificationPopup.vue'

type Shop = ReturnType<typeof createDemo>
const PRICE = '/api/v3/goodsSpecArrPrice'
const FREIGHT = '/api/v3/showOrderGoods'
const ADD = '/api/cart/addGoods'
const CHECKOUT = '/pages_cart/submit_order/submit_order'

/** A host page that only opens the popup. */
async function open(requestFor: (goods: Shop['seeds']['goods']) => SpecificationRequest, { as = 'lin', shop: change, stall = '' }: { as?: 'lin' | 'xin', shop?: (shop: Shop) => void, stall?: string } = {}) {
  const { shop } = await openApp('/pages/index/index', { as, shop: change })
  // The popup is open while this holds a request. It closes by writing `undefined` back through
  // `v-model`, which is what the cases read to tell whether it is still open.
  const request = shallowRef<SpecificationRequest>()
  const events: unknown[] = []
  // An event without a value is stored as its bare name and one with a value as an object, such as
  // `'reflash'` against `{ closed: … }`.
  const record = (name: string) => (value?: unknown) => { events.push(value === undefined ? name : { [name]: value }) }
  const Host = defineComponent(() => () => [
    h('button', { onClick: () => { request.value = requestFor(shop.seeds.goods) } }, '打开'),
    h(SpecificationPopup, {
      'modelValue': request.value,
      'onUpdate:modelValue': (value) => { request.value = value },
      'onGetCheckedSpecObj': record('closed'),
      'onGetSpecPrice': record('chosen'),
      'onReflash': record('reflash'),
    }),
  ])
  // Paths other than `/host` get a page reading 订单, so leaving for the checkout or `/other` works
  // without the real pages. With `/` beneath it, the host is not the bottom of the stack.
  startStack({ settings: () => ({}), load: async path => path === '/host' ? Host : defineComponent(() => () => '订单') }, ['/', '/host'])
  await page.settle()
  // Emptied in place after the host page has settled, so `sentTo` counts only what the popup
  // causes from its opening on.
  shop.received.length = 0
  // Set before the tap, so that requests sent while the popup opens, such as the address look-up,
  // can be held too.
  const release = stall ? stallRequest(stall) : undefined
  await page.tap('打开')
  return { shop, goods: shop.seeds.goods, events, sentTo: (path: string) => sentTo(shop, path), request, release }
}

it('prices a complete choice for its quantity, and hands both to order submission', async () => {
  const { goods, sentTo } = await open(goods => ({ goods_id: goods.runningShoes.id }))
  await page.tap('立即购买')
  expect(page.toast()).toBe('请先选择颜色')
  await page.tap('云白')
  await page.tap('加入购物车')
  expect(page.toast()).toBe('请先选择尺码')
  // With a colour but no size the choice is incomplete, and no price is requested for it.
  expect(sentTo(PRICE)).toEqual([])

  await page.tap('40')
  await page.tap('增加')
  await page.fill('数量', '3')
  // The typed 3 replaces the 2 that 增加 had reached, and 2097.00 is three times 699.00.
  expect(page.text()).toMatch(/3 件\s*商品金额: ¥2097.00\s*运费: ¥0.00/)

  await page.tap('立即购买')
  const { id, sku, variants } = goods.runningShoes
  expect(page.path()).toBe(CHECKOUT)
  expect(storage.get('buyGoodsInfo')).toEqual({ goods_id: id, goods_sku: sku, spec_sku: variants[9].key, buy_num: 3, promotion_type: 0 })
  expect(variants[9].items.map(item => item.name)).toEqual(['云白', '40'])

  // The popup and its choice survive the trip to the checkout, so buying again needs no new
  // selection.
  await page.back()
  await page.tap('立即购买')
  expect(page.path()).toBe(CHECKOUT)
})

it('marks what is sold out with the choice, and forgets that when it closes', async () => {
  // Variant 9 is 云白 in size 40. Size 40 can therefore be marked only once that colour is chosen,
  // and the mark must be gone when the popup reopens with no colour.
  const { events } = await open(goods => ({ goods_id: goods.runningShoes.id }), { shop: ({ seeds }) => { seeds.goods.runningShoes.variants[9].stock = 0 } })
  await page.tap('云白')
  expect(page.isDisabled('40缺货')).toBe(true)
  expect(page.isDisabled('41')).toBe(false)
  await page.tap('关闭')
  expect(events).toEqual([{ closed: { str: '颜色:云白', spec_img: '' } }])
  await page.tap('打开')
  expect(page.isDisabled('40')).toBe(false)
})

it('remembers which specification turned out to be sold out', async () => {
  await open(goods => ({ goods_id: goods.mask.id }), { shop: ({ seeds }) => { seeds.goods.mask.variants[0].stock = 0 } })
  await page.tap('5片/盒')
  expect(page.isDisabled('暂时缺货')).toBe(true)
  expect(page.dialog()).toBeUndefined()
  await page.tap('2盒装')
  expect(page.isDisabled('立即购买')).toBe(false)
  // The mark stays on 5片/盒 after the shopper moves to another item, although the buy button is
  // usable again.
  expect(page.text()).toContain('5片/盒缺货2盒装3盒装')
})

it('lowers the quantity to the stock of a new choice, and prices that', async () => {
  const { sentTo, goods } = await open(goods => ({ goods_id: goods.redWine.id }), { shop: ({ seeds }) => { seeds.goods.redWine.variants[1].stock = 2 } })
  await page.fill('数量', '5')
  await page.tap('整箱6瓶')
  expect(page.toast()).toBe('库存不足')
  // Typing 5 before anything is chosen requests no price. The choice is then priced for 5, the
  // stock of 2 lowers the quantity, and a second request prices the 2 that remain.
  expect(sentTo(PRICE).map(params => params.goods_num)).toEqual([5, 2])
  expect(page.text()).toContain(`2 件商品金额: ¥${(2 * goods.redWine.variants[1].price / 100).toFixed(2)}`)
})

it('drops the price of an earlier choice that arrives late', async () => {
  let release = () => {}
  const late = new Promise<void>((resolve) => { release = resolve })
  const { sentTo, shop, goods } = await open(goods => ({ goods_id: goods.redWine.id }))
  shop.fail(PRICE, { after: late })
  // Both items are clicked with nothing awaited in between, so the second choice is made while the
  // price of the first is still outstanding.
  for (const item of page.element().querySelectorAll<HTMLElement>('[role=radio]')) item.click()
  // Yields to the event loop until the first price request has reached the shop. Releasing before
  // that would not test a late answer.
  while (sentTo(PRICE).length < 1) await new Promise(resolve => setImmediate(resolve))
  release()
  await page.settle()
  expect(sentTo(PRICE)).toHaveLength(2)
  // The amount is written without decimals, so ¥698 matches as the start of ¥698.00.
  expect(page.text()).toContain(`商品金额: ¥${goods.redWine.variants[1].price / 100}`)
})

it('hides the price of another specification while the new one loads, but not that of another quantity', async () => {
  await open(goods => ({ goods_id: goods.redWine.id }))
  await page.tap('单瓶')
  let release = stallReply(PRICE)
  await page.tap('整箱6瓶')
  // The old amount stays for a moment after the tap and gives way to dashes only if the answer is
  // still missing 300 ms later.
  expect(page.text()).toContain('商品金额: ¥128.00')
  await page.wait(300)
  expect(page.text()).toContain('商品金额: ¥--')
  await release()
  expect(page.text()).toContain('商品金额: ¥698.00')

  release = stallReply(PRICE)
  await page.tap('增加')
  await page.wait(300)
  // The specification is the same and only the quantity differs, so the old amount stays until the
  // new one, 2 × 698.00, arrives.
  expect(page.text()).toContain('商品金额: ¥698.00')
  await release()
  expect(page.text()).toContain('商品金额: ¥1396.00')
})

it.each([
  ['closed the popup', () => page.tap('关闭')],
  ['opened another page', async () => { navigateTo('/other') }],
])('shows no late refusal to a shopper who has %s', async (_, leave) => {
  const { shop } = await open(goods => ({ goods_id: goods.mask.id }))
  // Each path gets a refusal and a stall together, so both refusals reach the popup only after the
  // shopper has left.
  const releases = [PRICE, FREIGHT].map((path) => {
    shop.fail(path, { reply: { msg: '该地区暂不配送' } })
    return stallRequest(path)
  })
  await page.tap('5片/盒')
  await leave()
  for (const release of releases) await release()
  expect([page.toast(), page.dialog()]).toEqual([undefined, undefined])
})

it('prices wholesale goods for their quantity, and for one piece where the page asks for a choice', async () => {
  const { shop } = await open(goods => ({ goods_id: goods.nuts.id }))
  // Wholesale goods start at 10 pieces here, so 741.20 is 74.12 a piece. The choice below is
  // priced as a single piece instead, at 109.00.
  expect(page.text()).toMatch(/10 件\s*商品总价: ¥741.20/)
  shop.fail(PRICE, { lost: true })
  await page.tap('增加')
  expect(page.text()).toMatch(/打开￥--.*商品总价: ¥--/)
  const { events } = await open(goods => ({ for: 'choice', goods_id: goods.nuts.id }))
  await page.tap('确定')
  expect(events[0]).toMatchObject({ chosen: { price: '109.00' } })
})

it('blocks buying for an undeliverable area until another is chosen', async () => {
  await open(goods => ({ goods_id: goods.mask.id }))
  await page.tap('5片/盒')
  await page.tap('上海市-上海市-浦东新区')
  await page.tap('台湾省')
  await page.tap('确定')
  expect(page.dialog()).toBeTruthy()
  await page.tap('知道了')
  // The refusal outlasts its dialog: both buttons stay disabled until an area that can be
  // delivered to is confirmed.
  expect(page.isDisabled('暂时缺货')).toBe(true)
  expect(page.isDisabled('加入购物车')).toBe(true)

  await page.tap('台湾省')
  await page.tap('江苏省')
  await page.tap('确定')
  expect(page.isDisabled('立即购买')).toBe(false)
})

it('adds the choice to the cart once, closes, and preselects it next time', async () => {
  const { goods, sentTo, events, request } = await open(goods => ({ goods_id: goods.mask.id, relay_id: 8 }))
  await page.tap('2盒装')
  await page.tap('增加')
  await page.tap('加入购物车')
  // The second tap comes 150 ms after the first, before the popup has closed. It must not send
  // another add, and 100 ms later the popup is gone.
  await page.wait(150)
  await page.tap('加入购物车')
  await page.wait(100)
  expect(request.value).toBeUndefined()
  expect(events).toEqual(['reflash'])
  // `relay_id` 8 is sent as the promotion id with type 2, which is `PromotionType.groupChain`.
  expect(sentTo('/api/cart/addGoods')).toEqual([expect.objectContaining({ goods_id: goods.mask.id, spec_sku: goods.mask.variants[1].key, num: 2, promotion_type: 2, promotion_id: 8 })])
  await page.tap('打开')
  expect(page.text()).toContain('已选 1 款 2 件')
})

it('stays open while a cart add is unanswered, and frees its buttons', async () => {
  const { request } = await open(goods => ({ goods_id: goods.mask.id }), { stall: ADD })
  await page.tap('2盒装')
  await page.tap('加入购物车')
  await page.wait(15_000)
  // After 15 seconds without an answer the shopper can try again, because the popup neither closes
  // nor keeps its buttons locked.
  expect([Boolean(request.value), page.isDisabled('加入购物车'), page.isDisabled('立即购买')]).toEqual([true, false, false])
})

it('checks the freight although the price fails, and shows no amount of another quantity', async () => {
  const { shop } = await open(goods => ({ goods_id: goods.mask.id }))
  await page.tap('5片/盒')
  shop.fail(PRICE, { lost: true })
  shop.fail(FREIGHT, { reply: { msg: '该地区暂不配送' } })
  // The freight is asked for although the price request is lost, so its refusal still shows. The
  // amounts for one piece must not remain beside a quantity of 2, hence the dashes for both.
  await page.tap('增加')
  expect(page.dialog()).toBe('该地区暂不配送')
  await page.back()
  expect(page.text()).toMatch(/2 件商品金额: ¥-- ?运费: ¥--/)
  expect(page.isDisabled('暂时缺货')).toBe(true)
})

it('refuses taps during the address look-up, and preselects nothing over the shopper\'s choice', async () => {
  // The request names 5片/盒 to be preselected, but the stalled address list delays that. By the
  // time the list arrives the shopper has picked an area and 3盒装 by hand, and that choice must
  // win.
  const { release } = await open(goods => ({ for: 'choice', goods_id: goods.mask.id, spec_sku_name: '规格:5片/盒' }), { stall: '/index/UserAddressList' })
  await page.tap('2盒装')
  expect(page.toast()).toBe('请先选择完整地址！')
  await page.tap('请输入您的所在地区')
  await page.tap('确定')
  await page.tap('3盒装')
  await release!()
  expect(page.element().querySelector('[aria-checked=true]')!.textContent).toBe('3盒装')
})

it('keeps the region tree in storage, and uses it from there', async () => {
  await open(goods => ({ goods_id: goods.mask.id }))
  expect(storage.get('addressList')!.length).toBeGreaterThan(30)
  await page.tap('关闭')
  // A tree with a single made-up province shows that the next opening reads storage instead of
  // loading the regions again.
  storage.set('addressList', [{ id: 1, name: '存储省' }])
  await page.tap('打开')
  await page.tap('上海市-上海市-浦东新区')
  expect(page.text()).toContain('存储省')
})

it('changes the specification of a cart line', async () => {
  const { shop, sentTo, events, request } = await open(goods => ({ for: 'cart', goods_id: goods.mask.id, line: { cart_id: 1, num: 2, spec_sku_name: '规格:2盒装' } }))
  // The line's own specification is preselected and priced for its quantity of 2 without a tap.
  expect(sentTo(PRICE)).toEqual([expect.objectContaining({ goods_num: 2 })])
  await page.tap('3盒装')
  shop.fail('/api/v2/editCart', { lost: true })
  await page.tap('确定')
  // A lost edit emits nothing and leaves the popup open, so the same button can be tapped again.
  expect([events, request.value?.for]).toEqual([[], 'cart'])

  await page.tap('确定')
  // The lost attempt is not among the received requests, so only the retry is listed. It names the
  // line and the new specification, not the quantity.
  expect(sentTo('/api/v2/editCart')).toEqual([{ cart_id: 1, spec_sku: shop.seeds.goods.mask.variants[2].key }])
  expect([events, request.value]).toEqual([['reflash'], undefined])
})

it('returns the choice with its price to the host page', async () => {
  const { goods, events } = await open(goods => ({ for: 'choice', goods_id: goods.backpack.id, spec_sku_name: '颜色:深海蓝' }))
  await page.tap('苔绿')
  await page.tap('确定')
  // `spec_sku_name` joins group and item with a colon, while `names` holds the items alone. The
  // preselected 深海蓝 has been replaced.
  const chosen = { spec_sku: goods.backpack.variants[2].key, spec_sku_name: '颜色:苔绿', names: ['苔绿'], price: '359.00' }
  expect(events[0]).toEqual({ chosen })
})

it('chooses the cheapest specification in one tap', async () => {
  await open(goods => ({ goods_id: goods.mask.id, lowest: true }))
  expect(page.text()).toContain('商品金额: ¥99.00')

  const { sentTo } = await open(goods => ({ goods_id: goods.runningShoes.id, lowest: true }))
  // The shoes need both a colour and a size. With `lowest` both are filled without asking which
  // items can be combined.
  expect([page.has('已选 1 款'), sentTo('/api/v2/GoodsChildSpec')]).toEqual([true, []])
})

it('stays closed when the goods fails to load, and opens at the next try', async () => {
  const { request } = await open(goods => ({ goods_id: goods.mask.id }), { shop: shop => shop.fail('/api/v3/goodsDetail', { reply: { msg: '商品已下架' } }) })
  // The request goes back to `undefined`, so the host can set it again. The failure applies to one
  // load only.
  expect([page.toast(), request.value]).toEqual(['商品已下架', undefined])
  await page.tap('打开')
  expect(page.has('5片/盒')).toBe(true)
})

it('forgets the area that an earlier shopper picked', async () => {
  const { shop } = await open(goods => ({ goods_id: goods.mask.id }), { as: 'xin' })
  await page.tap('上海市-上海市-浦东新区')
  await page.tap('江苏省')
  await page.tap('确定')
  await page.tap('关闭')
  // The host page stays on the stack beneath `/other` while the shoppers change, so the popup has
  // to drop 江苏省 itself and take the new shopper's default address.
  navigateTo('/other')
  await page.settle()
  shop.addresses.add(shop.people.mei, { username: '梅', phone: '13800138002', region: findRegion('330000_330100_330106'), street: '文三路1号', label: 1, isDefault: true })
  logout()
  login(shop.shoppers.signIn(shop.people.mei))
  await page.back()
  await page.tap('打开')
  expect(page.has('浙江省-杭州市-西湖区')).toBe(true)
})

it('follows the default address, which another page may delete, until the shopper picks an area', async () => {
  const { shop, sentTo } = await open(goods => ({ goods_id: goods.mask.id }))
  const { addresses, people } = shop
  const reopen = async () => {
    await page.tap('关闭')
    navigateTo('/other')
    await page.settle()
    await page.back()
    await page.tap('打开')
  }
  // The second address becomes the default before the first is deleted, so from here on index 0
  // means the former second one.
  addresses.makeDefault(people.lin, addresses.of(people.lin)[1].id)
  addresses.remove(people.lin, addresses.of(people.lin)[0].id)
  shop.fail('/index/UserAddressList', { lost: true })
  await reopen()
  // The list request fails on this opening, so the area shown before is kept. The next opening
  // asks again and finds the new default.
  expect(page.has('上海市-上海市-浦东新区')).toBe(true)
  await page.tap('关闭')
  await page.tap('打开')
  expect(page.has('浙江省-杭州市-西湖区')).toBe(true)
  await page.tap('5片/盒')
  expect(sentTo(FREIGHT).at(-1)).toMatchObject({ address_id: addresses.of(people.lin)[0].id })

  await page.tap('浙江省-杭州市-西湖区')
  await page.tap('上城区')
  await page.tap('确定')
  await reopen()
  // An area picked by hand survives leaving and reopening, unlike the default address, which is
  // looked up afresh.
  expect(page.has('浙江省-杭州市-上城区')).toBe(true)
})

it('asks for an area when none is known', async () => {
  const refused = { reply: { msg: '' } }
  // Two refusals are queued because a tap without a known area looks it up again; with only one,
  // that second look-up could succeed.
  await open(goods => ({ goods_id: goods.mask.id }), { as: 'xin', shop: shop => shop.fail('/web/location_by_ip', refused, refused) })
  await page.tap('5片/盒')
  expect(page.toast()).toBe('请先选择完整地址！')
  await page.tap('请输入您的所在地区')
  await page.tap('确定')
  await page.tap('5片/盒')
  expect(page.text()).toContain('已选 1 款')
})

it('finds the area once the connection is back', async () => {
  await open(goods => ({ goods_id: goods.mask.id }), { shop: shop => ['/index/UserAddressList', '/web/location_by_ip'].forEach(path => shop.fail(path, { lost: true })) })
  await page.tap('5片/盒')
  expect(page.toast()).toBe('请先选择完整地址！')
  await page.tap('5片/盒')
  // Nobody picked this area. The look-up worked after its first failure, so the second tap counts
  // as a choice.
  expect(page.text()).toMatch(/上海市-上海市-浦东新区.*已选 1 款/)
})

it('opens and joins groups for group goods only', async () => {
  const { request } = await open(goods => ({ goods_id: goods.toothbrush.id, group: 35 }))
  await page.tap('单支装')
  await page.tap('确认')
  // Joining passes the group as `activityId` and stores `direct_purchase` 2. Buying directly
  // leaves the query empty and stores 1.
  expect([page.path(), page.query()]).toEqual([CHECKOUT, { activityId: '35' }])
  expect(storage.get('buyGoodsInfo')).toMatchObject({ direct_purchase: 2, promotion_type: 0 })
  await page.back()
  await page.tap('直接购买')
  expect(page.query()).toEqual({})
  expect(storage.get('buyGoodsInfo')).toMatchObject({ direct_purchase: 1 })
  expect(request.value).toBeTruthy()

  const other = await open(goods => ({ goods_id: goods.lipstick.id, group: -1 }))
  // A group of -1 on this goods is refused with a message, and the popup does not stay open.
  expect(page.toast()).toBe('拼团活动未开始!')
  expect(other.request.value).toBeUndefined()
})

it('books pre-sale goods with a deposit', async () => {
  const { sentTo } = await open(goods => ({ goods_id: goods.console.id, isPreSale: '1' }))
  await page.tap('支付定金￥100.00')
  // Consent is checked before the payment method, so the message about WeChat payment appears only
  // after the terms are ticked. Neither refused tap sends an order.
  expect(page.toast()).toBe('请同意预售说明')
  await page.tap('定金支付后不予退还')
  await page.tap('支付定金￥100.00')
  expect(page.toast()).toBe('当前无法使用微信支付')

  // Each stub works once and covers one step of a single payment: the check, the login code and
  // the payment itself.
  vi.spyOn(host, 'canPay').mockReturnValueOnce(true)
  vi.spyOn(host, 'loginCode').mockResolvedValueOnce(success('code'))
  vi.spyOn(host, 'requestPayment').mockResolvedValueOnce(success(undefined))
  await page.tap('支付定金￥100.00')
  expect(sentTo('/api/pre_sale/pre_order')).toEqual([expect.objectContaining({ event_id: 71, quantity: 1, code: 'code' })])
  await page.wait(1000)
  expect(page.path()).toBe('/pages_microPage/goodsPreSale/orderList')
})

it('takes no deposit for a sold-out pre-sale', async () => {
  await open(goods => ({ goods_id: goods.console.id, isPreSale: '1' }), { shop: ({ seeds }) => { seeds.goods.console.variants[0].stock = 0 } })
  expect([page.has('支付定金'), page.isDisabled('暂时缺货')]).toEqual([false, true])
})

it('deletes a temporary cart line that arrives after the shopper has left', async () => {
  // The changed trade type makes buying go through a temporary cart line. Its add request is held
  // until the popup has closed.
  const { shop, sentTo, release } = await open(goods => ({ goods_id: goods.nuts.id }), { stall: ADD, shop: ({ seeds }) => { seeds.goods.nuts.trade = '保税直供' } })
  const lines = shop.carts.of(shop.people.lin).length
  await page.tap('立即购买')
  await page.tap('关闭')
  await release!()
  // The add did reach the shop, yet the cart is back to its earlier length and the shopper is
  // still on the host page.
  expect([page.path(), sentTo(ADD).length, shop.carts.of(shop.people.lin).length]).toEqual(['/host', 1, lines])
})

it('buys several cross-border pieces as a temporary cart line, deleted if pricing fails', async () => {
  const { shop, sentTo } = await open(goods => ({ goods_id: goods.nuts.id }), { shop: ({ seeds }) => { seeds.goods.nuts.trade = '保税直供' } })
  shop.fail('/api/v2/generateOrder', { reply: { msg: '商品已下架' } })
  await page.tap('立即购买')
  expect(page.toast()).toBe('商品已下架')
  const [{ num, not_merge_sku }] = sentTo('/api/cart/addGoods')
  // All 10 pieces go into one line, with `not_merge_sku` set to 1. When the order is refused that
  // line is deleted, so the next tap starts with a new one.
  expect([num, not_merge_sku]).toEqual([10, 1])
  expect(sentTo('/api/cart/delGoods')).toHaveLength(1)

  await page.tap('立即购买')
  expect(page.path()).toBe(CHECKOUT)
  // The checkout gets the id of the temporary line instead of a stored `buyGoodsInfo`, with
  // `isbsgoods` as a string.
  expect(page.query()).toEqual({ cartId: expect.stringMatching(/^\d+$/), isbsgoods: '1' })
})
