/*
 * Tests the package page from choosing goods to paying, with a full package, an incomplete one,
 * and a cart that fails or needs a login. Toasts and the footer show the outcome on the page,
 * while the sent requests and the checkout query show what the shop is asked to do.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/promotions/examples'
import { submitAndPay } from '@/testing/buying'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'

const ADD = '/api/cart/addGoods'
const add = (index: number) => page.tapElement('.add', index)
/**
 * The footer text is the number of goods followed by the total, as in `3￥99`.
 */
const footer = () => page.element().querySelector('.cart-button')!.textContent

it('is filled and bought at its one price', async () => {
  // The stored id is a leftover from another promotion; buying the package must remove it.
  const { shop, storage } = await openExample(examples.package, { storage: { encryptGoods_assemble_id: 1046 } })
  await page.tap('立即购买')
  expect(page.toast()).toBe('请先选择商品')
  // The package takes three goods. The second tap repeats the first goods and adds nothing, so the
  // fourth goods are the first to meet the limit.
  for (const [index, toast] of [[0, '添加成功'], [0, '你已添加过该商品'], [1, '添加成功'], [2, '添加成功'], [3, '已达到限购数量']] as const) {
    await add(index)
    expect(page.toast()).toBe(toast)
  }
  expect([footer(), page.has('已选满3件商品,立即购买可享优惠')]).toEqual(['3￥99', true])
  await page.tap('立即购买')
  expect(page.query().isBuyItNow).toBe('81')
  expect(storage.get('buyGoodsCart')).toHaveLength(3)
  expect(storage.get('encryptGoods_assemble_id')).toBeUndefined()
  // The order counts in cents: 9900 is the package price of 99.
  expect(await submitAndPay(shop)).toMatchObject([{ sums: { goods: 9900 } }])
})

it('adds up fewer goods to the cent, and buys them as an ordinary order', async () => {
  const { shop } = await openExample(examples.package, { shop({ seeds: { goods } }) {
    // Prices of 1 and 1999 cents must add up to exactly 20 yuan, with no rounding error in the
    // footer.
    goods.handCream.variants[0].price = 1
    goods.butterCookies.variants[0].price = 1999
  } })
  for (const index of [0, 1, 2]) await add(index)
  await page.tap('购物车')
  await page.tap(`删除${shop.seeds.goods.oliveOil.name}`)
  expect([page.toast(), footer(), page.has('再选1件,可享优惠')]).toEqual(['删除成功', '2￥20', true])
  await page.tap('关闭')
  await page.tap('立即购买')
  // Without `isBuyItNow` the checkout treats the goods as an ordinary order.
  expect(Object.keys(page.query())).toEqual(['cartId'])
})

it('shows a refusal, and finds a line whose reply was lost', async () => {
  const { shop } = await openExample(examples.package)
  // The first request is refused. The second reaches the shop but its reply is lost, and the line
  // must still appear.
  shop.fail(ADD, { reply: { msg: '库存不足' } }, { replyLost: true })
  await add(0)
  expect([page.toast(), footer()]).toEqual(['库存不足', '0￥0'])
  await add(0)
  expect(footer()).toBe('1￥59')
})

it('loads the cart again before it adds to one that failed to load', async () => {
  // One fault hits the load on opening, the other the new load that the first tap makes. That tap
  // therefore sends no goods; the second one loads the cart and adds.
  const { shop } = await openExample(examples.package, { shop: shop => shop.fail('/api/v2/ShowCart', { lost: true }, { lost: true }) })
  await add(0)
  expect(sentTo(shop, ADD)).toEqual([])
  await add(0)
  expect(footer()).toBe('1￥59')
})

it('requests no cart while signed out, and asks to sign in on a tap', async () => {
  const { shop } = await openExample(examples.package, { as: undefined })
  await add(0)
  expect([page.dialog(), sentTo(shop, '/api/v2/ShowCart')]).toEqual(['请先登录', []])
})
