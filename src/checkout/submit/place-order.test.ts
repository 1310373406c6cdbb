/*
 * Plays through orders whose request or reply goes astray, and checks that the purchase is neither
 * ordered twice nor lost sight of. A case opens the order page on a demo shop, arranges a fault
 * and then taps submit, so the fault must be in place before that tap. Afterwards it compares what
 * the shop has made with the page's path, dialog, toast and locked choices. Waits give the page
 * time to look for the order among the shopper's unpaid ones.
 */
import { describe, expect, it, vi } from 'vitest'
import { seedOrder } from '#demo/seeds/orders'
import { navigateTo } from '@/kit/stack'
import { orderList } from '@/orders/api'
import { openApp, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import type { GoodsName, Shop } from '@/testing/checkout'
import { buy, BUY_NOW, buyCart, chooseOtherAddress, ORDER_CART, payableShown, PAYMENT, ROUTE, submit } from '@/testing/checkout'

const LIST = '/api/v2/orderList'
const UNKNOWN = '下单结果尚未确认，请勿重复下单'
const EARLIER = '之前提交的订单已生成，地址和金额以该订单为准'
const isLocked = () => page.element().querySelector('fieldset')!.disabled
/**
 * An older unpaid order for the same wine that the tests buy. Judged by its goods it could be the
 * lost order, so it shows whether the page knows which orders came first.
 */
const unpaidWine = (shop: Shop) => seedOrder(shop, shop.people.lin, shop.seeds.goods.redWine, { paid: false })

/** The connection of the next request drops at once. The returned function lets the shop handle it all the same. */
function dropConnection(path: string) {
  const { fetch } = globalThis
  let dropped: Parameters<typeof fetch> | undefined
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => {
    // After one request has been dropped, later ones get through, even to the same path. The
    // original `fetch` is used, which keeps the replay clear of this stub.
    if (dropped || !url.endsWith(path)) return fetch(url, init)
    dropped = [url, init]
    return Promise.reject(new TypeError('the connection was lost'))
  })
  return () => fetch(...dropped!)
}

it.each<[string, (shop: Shop) => unknown]>([
  ['is refused', shop => shop.fail(LIST, { reply: { msg: '系统繁忙' } })],
  ['is lost', shop => shop.fail(LIST, { lost: true })],
])('sends the first order although the list of unpaid ones %s', async (_, change) => {
  await buy('redWine', { change })
  await submit()
  expect(page.path()).toBe(PAYMENT)
})

describe('after a lost connection', () => {
  it('finds all of a split order, and none that is older or for other goods', async () => {
    const names: GoodsName[] = ['redWine', 'mask', 'tea', 'butterCookies', 'handCream', 'babyBottle', 'oliveOil', 'runningShoes', 'backpack', 'scarf', 'candle', 'diapers']
    const { shop, newOrders } = await buyCart(names, { change: unpaidWine })
    // Two decoys: the wine order was there when the page opened, so its id is known as earlier.
    // This one comes later and can be told apart by its goods.
    const other = seedOrder(shop, shop.people.lin, shop.seeds.goods.sunglasses, { paid: false })
    shop.fail(ORDER_CART, { replyLost: true })
    await submit()
    const own = newOrders().filter(order => order !== other).map(order => String(order.id))
    expect(own).toHaveLength(12)
    expect(page.query().order_ids!.split(',').sort()).toEqual(own.sort())
  })

  it('waits for the rest of a split order that the shop is still making', async () => {
    const { shop, newOrders } = await buyCart(['redWine', 'mask'])
    // The first order makes the count 1 and stays visible. The second makes it 2 and is hidden for
    // a second, so the page's first look finds an incomplete set.
    shop.events.on('orderPlaced', (order) => {
      order.deleted = newOrders().length > 1
      setTimeout(() => { order.deleted = false }, 1000)
    })
    shop.fail(ORDER_CART, { replyLost: true })
    await submit()
    expect(page.path()).toBe(ROUTE)
    await page.wait(3000)
    expect([page.path(), page.query().order_ids!.split(',').length]).toEqual([PAYMENT, 2])
  })

  it('sends again an order that never arrived', async () => {
    const { shop, newOrders } = await buy('redWine', { change: unpaidWine })
    // With `lost` the shop makes no order, whereas with `replyLost` it makes one and the answer
    // disappears.
    shop.fail(BUY_NOW, { lost: true })
    await submit()
    await page.wait(3000)
    expect([page.toast(), isLocked()]).toEqual(['下单失败，请重新下单', false])
    await submit()
    expect([newOrders().length, page.path()]).toEqual([1, PAYMENT])
  })

  it('checks again before sending again, and says so if the choices have changed', async () => {
    const { newOrders, charged } = await buy('redWine')
    const sentAmount = payableShown()
    const finish = dropConnection(BUY_NOW)
    await submit()
    await page.wait(3000)
    // The order arrives after the page has stopped looking. The new address then differs from what
    // was sent, hence the question before payment.
    await finish()
    await chooseOtherAddress()
    await submit()
    expect(page.dialog()).toBe(EARLIER)
    await page.tap('去支付')
    expect([newOrders().length, page.path(), charged()]).toEqual([1, PAYMENT, sentAmount])
  })

  it('does not guess when it could not see the earlier orders', async () => {
    // Without the list from before the purchase, the wine order could be old or new, and opening
    // its payment would be a guess.
    const { shop } = await buy('redWine', { change(shop) {
      unpaidWine(shop)
      shop.fail(LIST, { lost: true })
    } })
    shop.fail(BUY_NOW, { lost: true })
    await submit()
    expect([page.path(), page.dialog()]).toEqual([ROUTE, UNKNOWN])
  })

  it('finds a shopper\'s first order, before which the server sent no list', async () => {
    const { shop, newOrders } = await buy('redWine', { change: shop => shop.fail(LIST, { reply: { code: 200, data: null } }) })
    shop.fail(BUY_NOW, { replyLost: true })
    await submit()
    expect([page.path(), page.query().order_id]).toEqual([PAYMENT, String(newOrders()[0].id)])
  })

  it('does not take a reply without a list for proof that no order was made', async () => {
    const { shop, newOrders } = await buy('redWine')
    shop.override(orderList, () => null)
    shop.fail(BUY_NOW, { replyLost: true })
    await submit()
    await page.wait(3000)
    await page.tap('我知道了')
    await submit()
    expect([newOrders().length, page.dialog()]).toEqual([1, UNKNOWN])
  })

  it('finds a cart order whose lines can no longer be priced', async () => {
    const { newOrders } = await buyCart(['redWine', 'mask'])
    const finish = dropConnection(ORDER_CART)
    await submit()
    await page.wait(3000)
    // The shop now takes the lines out of the cart, so they can't be priced on the way back from
    // the address page. Reloading looks for the order before it asks for prices.
    await finish()
    await page.tap('世纪大道')
    await page.back()
    await page.tap('重新加载')
    expect([newOrders().length, page.path()]).toEqual([2, PAYMENT])
  })

  it('finds the order after a restart', async () => {
    const first = await buy('redWine')
    first.shop.fail(BUY_NOW, { lost: true })
    await submit()
    // The stored attempt survives the restart, but the record of what was on screen does not, so
    // the page asks before it opens the payment. The wine order in the second shop plays the one
    // that arrived.
    const storage = { openAttempts: first.storage.get('openAttempts'), buyGoodsInfo: first.storage.get('buyGoodsInfo') }
    const { shop } = await openApp(ROUTE, { as: 'lin', storage, shop: unpaidWine })
    expect(page.dialog()).toBe(EARLIER)
    await page.tap('去支付')
    expect(page.query().order_id).toBe(String(shop.orders.all.at(-1)!.id))
  })
})

describe('without a reply', () => {
  it('locks the choices, sends nothing more, and takes the late success', async () => {
    const { newOrders } = await buy('redWine')
    const release = stallRequest(BUY_NOW)
    await submit()
    await page.wait(15_000)
    await page.tap('我知道了')
    await submit()
    expect([page.dialog(), isLocked()]).toEqual([UNKNOWN, true])
    await release()
    expect([newOrders().length, page.path(), page.dialog()]).toEqual([1, PAYMENT, undefined])
  })

  it('does not call away a shopper who has left, nor one who is buying something else', async () => {
    const { shop } = await openApp('/pages/cart/cart', { as: 'lin' })
    await page.tap('结算')
    const release = stallRequest(ORDER_CART)
    await submit()
    await page.back()
    const { tea } = shop.seeds.goods
    // Another cart line is another attempt, so the order still under way doesn't lock this page.
    // Its late success ends in a toast because its own page is no longer on top.
    navigateTo(ROUTE, { cartId: shop.carts.add(shop.people.lin, { goods: tea, variant: tea.variants[0], num: 1, terms: {} }).id })
    await page.settle()
    await release()
    expect([page.path(), page.toast(), isLocked()]).toEqual([ROUTE, '订单已提交，请到我的订单中支付', false])
  })
})

it('sends nothing more after a success without an order id', async () => {
  // There is no id in the reply and no order to find, so the second tap opens the order list.
  const { newOrders } = await buy('redWine', { change: shop => shop.fail(BUY_NOW, { reply: { code: 200, data: [] } }) })
  await submit()
  expect(page.toast()).toBe('订单已提交，请到我的订单中支付')
  await submit()
  expect([newOrders(), page.path()]).toEqual([[], '/pages_user/order_list/order_list'])
})
