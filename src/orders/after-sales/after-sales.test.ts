/*
 * Drives the after-sales pages as a shopper would, against the demo shop, and checks what the page
 * says, which pages are on the stack and what the shop received. Each test opens its own app, by
 * address or from a named example, and the helpers fill in the request form or the waybill.
 * Stalled and failed requests play the bad connection. The numbers in the expected upload paths
 * follow the order of the uploads, so they show which photo was sent.
 */
import { describe, expect, it } from 'vitest'
import examples from '#demo/features/orders/examples'
import ordersFeature from '#demo/features/orders/index'
import type { Demo } from '#demo/index'
import { seedOrder } from '#demo/seeds/orders'
import { navigateTo, stack } from '@/kit/stack'
import { openApp, openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'

const WORK_ORDERS = '/pages_afterSales/afterSalesList/afterSalesList'
/**
 * Takes the shop as an argument because each test has its own. It serves as the `as` option and
 * later to read the balance.
 */
const buyer = (shop: Demo) => shop.use(ordersFeature).buyer
const photo = () => new File(['x'], 'photo.png', { type: 'image/png' })

/**
 * Reads all captions into strings before the first upload, so a redraw can't disturb the loop.
 * Every captioned photo is filled, which uses up the first upload numbers: five of them in the
 * return example.
 */
async function fillIn(reason = '商品破损') {
  await page.tap('请选择')
  await page.tap(reason)
  await page.tap('确认')
  await page.fill('请描述申请售后的具体原因', '外箱压坏了')
  for (const label of [...page.element().querySelectorAll('figcaption')].map(caption => caption.textContent!)) await page.choose(label, photo())
}

/**
 * Closing the courier list is enough to choose a company: no row is tapped, yet the waybill sent
 * below names 顺丰速运.
 */
async function fillWaybill() {
  await page.tap('请选择快递公司')
  await page.tap('关闭')
  await page.fill('快递单号', 'SF12345678')
  await page.fill('运费', '12.5')
  await page.choose('上传图片', photo())
}

// `refunded` is the rise in the buyer's balance. One tap on 减少 brings the return down from 38,400
// to 25,600, two thirds of the full refund. An exchange and a resend pay nothing back and end with
// 商家已补发.
it.each([
  { title: '我要退款', status: '已完结', refunded: 38_400 },
  { title: '我要申请补偿', step: '增加', status: '已完结', refunded: 500 },
  { title: '我要退货退款', step: '减少', isReturned: true, status: '已完结', refunded: 25_600 },
  { title: '我要换货', isReturned: true, status: '商家已补发', refunded: 0 },
  { title: '申请补发', status: '商家已补发', refunded: 0 },
])('takes $title from the order to its end', async ({ title, step, isReturned, status, refunded }) => {
  const order = (shop: Demo) => shop.use(ordersFeature).orders.domestic
  const { shop } = await openApp(shop => `/pages_user/order_detail/order_detail?order_id=${order(shop).id}`, { as: buyer })
  // As if paid from the balance, where the refund can be seen.
  order(shop).payment!.type = 4
  // Read before the request is made, because the last check compares the balance with this value.
  const before = buyer(shop).money
  await page.tap('申请售后')
  await page.tap('确认')
  await page.tap(title)
  if (step) await page.tapElement(`[aria-label=${step}]`)
  await fillIn()
  await page.tap('提交')
  expect(page.toast()).toBe('申请成功')
  await page.wait(2500)
  // The order page and the form must both be gone, so that going back can't reach a form already
  // sent.
  expect(stack.map(({ path }) => path)).toEqual([WORK_ORDERS])

  async function openLater() {
    await page.wait(120_000)
    await page.tapElement('article footer button')
  }
  await openLater()
  // Goods that go back need a second round: the waybill is sent from the work order, which is then
  // opened again after another two minutes.
  if (isReturned) {
    await page.tap('提交运单信息')
    await fillWaybill()
    await page.tap('提交')
    await page.wait(2500)
    await openLater()
  }
  expect(page.element().querySelector('.state h2')!.textContent).toBe(status)
  expect(buyer(shop).money - before).toBe(refunded)
  await page.tap('工单日志')
  expect(page.text()).toContain('外箱压坏了')
})

it('applies again with the trade type, so that an unshipped order can still be refunded', async () => {
  await openExample(examples['work-order-refused'], { shop: (shop) => { shop.use(ordersFeature).workOrders.refused.order.status = 0 } })
  await page.tap('重新申请')
  expect(page.text()).toContain('我要退款')
})

// The half-price test opens this page with `current=0` and is offered its kinds; with `current=3`
// there is no goods line to apply for, and no `order_info` may be stored.
it('offers no kind without its goods line', async () => {
  const { storage } = await openApp(shop => `/pages_afterSales/afterSalesType/afterSalesType?order_id=${shop.seeds.orders.shipped.id}&current=3&order_status=1`, { as: 'lin' })
  expect(page.text()).toContain('没有找到可申请售后的商品')
  expect(storage.get('order_info')).toBeUndefined()
})

describe('the request form', () => {
  const example = examples['after-sales-return']

  it('takes a reason\'s id and title over together, and only at the button', async () => {
    // Integer-like keys are enumerated in ascending order however they are written, so the list
    // reads 甲, 乙, 丙. The ids 8, 9 and 1 match neither key nor position, so a mix-up would show in
    // the request.
    const SaleList = { 3: { id: 1, reason_title: '丙' }, 1: { id: 8, reason_title: '甲' }, 2: { id: 9, reason_title: '乙' } }
    const { shop } = await openExample(example, { shop: shop => shop.fail('/api/ExpressAndSale', { reply: { code: 200, data: { SaleList } } }) })
    await page.tap('请选择')
    expect(page.text()).toMatch(/甲\s*乙\s*丙/)
    await page.tap('确认')
    await page.tapElement('.picker-field', 1)
    await page.tap('乙')
    // Going back closes the picker without 确认, so the tap on 乙 is dropped and the earlier 丙 with
    // its id 1 stays.
    await page.back()
    await page.fill('请描述申请售后的具体原因', '坏了')
    for (const caption of page.element().querySelectorAll('figcaption')) await page.choose(caption.textContent!, photo())
    await page.tap('提交')
    expect(sentTo(shop, '/api/CreateOrderSale')).toMatchObject([{ refund_reason_id: 1, refund_reasons: '丙' }])
  })

  it('keeps everything after a lost connection, sends once, and leaves other pages alone afterwards', async () => {
    const { shop } = await openExample(example, { shop: shop => shop.fail('/api/CreateOrderSale', { lost: true }) })
    await fillIn()
    await page.tap('提交')
    await page.tap('我知道了')
    await page.wait(60_000)
    await page.tap('提交')
    await page.tap('我明白可能会重复提交')
    await page.tap('仍要再次提交')
    await page.tap('提交')
    // `toMatchObject` also compares the length of an array, so a further request from the last tap
    // would fail here. Upload 1 shows that the photo from before the lost connection was kept.
    expect(sentTo(shop, '/api/CreateOrderSale')).toMatchObject([{ refund_description: '外箱压坏了', express_img: '/demo/uploads/1' }])
    navigateTo('/pages_user/service/service')
    // Waits as long as the successful request above needs to reach the work orders; the form must
    // not navigate once another page covers it.
    await page.wait(2500)
    expect(page.path()).toBe('/pages_user/service/service')
  })

  it('takes five supplementary photos, the newest first, and waits for a running upload', async () => {
    const { shop } = await openExample(example)
    await fillIn()
    for (let i = 0; i < 4; i++) await page.choose('上传凭证', photo())
    const release = stallRequest('/api/SaleUploadImg')
    await page.choose('上传凭证', photo())
    // Longer than `REQUEST_TIMEOUT`, yet the upload still counts as running and holds the request
    // back.
    await page.wait(20_000)
    await page.tap('提交')
    expect(page.toast()).toBe('请等待图片上传成功')
    await release()
    await page.choose('上传凭证', photo())
    expect(page.toast()).toBe('最多上传五张图片')
    await page.tap('提交')
    // The form's own photos took uploads 1 to 5, so the supplementary ones are 6 to 10. The sixth
    // was turned away and has no number.
    expect(sentTo(shop, '/api/CreateOrderSale')).toMatchObject([{ addenda_img: [10, 9, 8, 7, 6].map(n => `/demo/uploads/${n}`) }])
  })

  it('gives up a stalled supplementary photo at a tap, and its late reply adds nothing', async () => {
    const { shop } = await openExample(example)
    await fillIn()
    const release = stallRequest('/api/SaleUploadImg')
    await page.choose('上传凭证', photo())
    await page.tap('点击取消')
    await page.choose('上传凭证', photo())
    await release()
    await page.tap('提交')
    // Upload 6 is the second photo. The cancelled one would appear beside it if its late reply
    // were still used.
    expect(sentTo(shop, '/api/CreateOrderSale')).toMatchObject([{ addenda_img: ['/demo/uploads/6'] }])
  })

  it('counts no more damaged pieces than were bought', async () => {
    await openExample(examples['after-sales-compensation'])
    // The first three taps give 2, 0 and 1. The last two would make a fourth piece, so they change
    // nothing.
    for (const level of [0, 0, 2, 1, 2]) await page.tapElement('[aria-label=增加]', level)
    expect([...page.element().querySelectorAll('.stepper output')].map(output => output.textContent)).toEqual(['2', '0', '1'])
  })

  it('refunds second-at-half-price goods only as a whole', async () => {
    await openApp((shop) => {
      const order = seedOrder(shop, shop.people.lin, shop.seeds.goods.halfPrice, { num: 2 })
      shop.orders.ship(order)
      return `/pages_afterSales/afterSalesType/afterSalesType?order_id=${order.id}&current=0`
    }, { as: 'lin' })
    await page.tap('我要退货退款')
    await page.tap('减少')
    expect([page.toast(), page.element().querySelector('output')!.textContent]).toEqual(['第二件半价商品需全部退款', '2'])
  })
})

it('checks the waybill form in order, forgets a removed photo, and shows a refusal', async () => {
  const { shop } = await openExample(examples['return-waybill'], { shop: shop => shop.fail('/api/EditOrderSaleLogistic', { reply: { msg: '单号有误' } }) })
  await page.tap('提交')
  expect(page.toast()).toBe('请选择快递公司')
  await fillWaybill()
  await page.tap('删除图片1')
  await page.tap('提交')
  expect(page.toast()).toBe('请上传快递面单')
  await page.choose('上传图片', photo())
  await page.tap('提交')
  expect(page.toast()).toBe('单号有误')
  await page.tap('提交')
  const { id } = shop.use(ordersFeature).workOrders.toReturn
  // The removed photo was upload 1, so the waybill carries upload 2. The freight goes out as the
  // typed text, and `toEqual` allows no further fields with a value.
  expect(sentTo(shop, '/api/EditOrderSaleLogistic')).toEqual([{ id, logistic_company: '顺丰速运', logistic_sn: 'SF12345678', logistic_money: '12.5', logistic_img: '/demo/uploads/2' }])
})

it('no longer asks for the waybill when the shopper goes back right after sending it', async () => {
  await openExample(examples['work-order'])
  await page.tap('提交运单信息')
  await fillWaybill()
  await page.tap('提交')
  // Comes before the form has left by itself, so the work order underneath must pick up its new
  // state on being shown again.
  await page.back()
  expect(page.text()).toContain('已退货待收货')
  expect(page.text()).not.toContain('提交运单信息')
})

it('says that the waybill was sent when the reply came while the shopper looked for it', async () => {
  await openExample(examples['return-waybill'])
  await fillWaybill()
  const release = stallRequest('/api/EditOrderSaleLogistic')
  await page.tap('提交')
  // After 15 s, the length of `REQUEST_TIMEOUT`, the shopper can leave through 查看记录 while the
  // reply is still out. When it comes, it must neither move the list nor put a toast on it; the
  // form shows the result instead.
  await page.wait(15_000)
  await page.tap('查看记录')
  await release()
  await page.wait(2500)
  expect([page.path(), page.toast()]).toEqual([WORK_ORDERS, undefined])
  await page.back()
  expect(page.isDisabled('已提交')).toBe(true)
})

// Category 0 with type 3 draws five tiles even without pictures, and the two packing pictures make
// seven. An empty `addenda_img` leaves a bare 补充照片 heading, while a missing or null one reads
// 暂无数据.
it.each([
  [{ post_category: 0, post_type: 3, addenda_img: [] }, 5, /上传图片:.*补充照片:$/],
  [{ post_category: 0, post_type: 3, packing_img: '/a', package_product_img: '/b' }, 7, /气泡柱照片.*暂无数据/],
  [{ post_category: 0, post_type: 1, addenda_img: ['/a'] }, 1, /^图片信息补充照片:$/],
  [{ post_category: 1, post_type: 3, addenda_img: null }, 0, /暂无数据/],
])('lays out the photos of %o', async (data, tiles, text) => {
  // `fail` can give any reply, here a successful one with the row's data.
  await openExample(examples['work-order-photos'], { shop: shop => shop.fail('/api/SaleImageDetail', { reply: { code: 200, data } }) })
  expect(page.element().querySelectorAll('figure')).toHaveLength(tiles)
  expect(page.text()).toMatch(text)
})
