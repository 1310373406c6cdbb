/*
 * Plays whole purchases through the browser: an order from abroad with address and identity, an
 * order that is reviewed and refunded, and one with a coupon. `buyNow` gets from a goods page to
 * order submission, and `submitAndPay` finishes the order, given the expected amount where a test
 * checks it. What no shopper does on a page, such as shipping or letting a day pass, is done on
 * the shop object between the steps. The last test is about layout alone.
 */
import { expect, it } from 'vitest'
import { DAY, now } from '#demo/core/clock'
import examples from '#demo/features/checkout/examples'
import { addBuyer } from '#demo/seeds/people'
import { openApp, openExample } from './open-app'
import { submitAndPay } from './steps'
import type { Tab } from './tab'

/** From the page of a goods without specifications to order submission. */
async function buyNow(page: Tab) {
  // The results page may still be showing after the tap that leads here, so the address is checked
  // first.
  await page.tab.waitForURL(/goods_detail/)
  await page.tap('立即购买')
  // The page and the dialog both have a button with this label. Searching within the dialog picks
  // the one that goes on to the order.
  await page.tap(page.tab.getByRole('dialog').getByRole('button', { name: '立即购买' }))
}

it('a new shopper buys a lipstick from abroad: address, identity, order, payment', async () => {
  const { page, shop } = await openApp('', { as: 'xin' })
  await page.open(`/pages_user/goods_detail/goods_detail?goods_id=${shop.seeds.goods.lipstick.id}`)
  // The first tap asks for a specification, and the second, with a shade chosen, goes on to the
  // order.
  await page.tap('立即购买')
  await page.tap('05 复古正红')
  await page.tap('立即购买')
  await page.waitForRoute('/pages_cart/submit_order/submit_order')

  await page.tap('+ 请添加收货地址')
  await page.tap('+ 新建收货地址')
  // One pasted line holds region, street, name and phone number. The page has to split it, and the
  // region must come out as three parts joined by hyphens.
  await page.fill('粘贴地址', '上海市浦东新区世纪大道 1 号 陈新 13700137000')
  await page.tap('识别')
  await page.waitForText('上海市-上海市-浦东新区')
  await page.tap('确认')
  await page.tap(/陈新 13700137000$/)
  await page.waitForRoute('/pages_cart/submit_order/submit_order')

  await page.tap(/^收货人身份证信息/)
  await page.tap('添加实名认证')
  await page.fill('姓名', '陈新')
  await page.fill('身份证号', '310115199205183421')
  await page.fill('手机号', '13700137000')
  await page.tap(page.tab.getByRole('checkbox', { name: '同意协议' }))
  await page.tap('确定')
  // The number is shown masked, with its first three and last four digits. The shop must still
  // hold all 18, as checked on the order below.
  await page.waitForText(/310\*+3421/)
  await page.tap('确认')

  await submitAndPay(page, '152.90')
  const [order] = shop.orders.of(shop.people.xin)
  // The shop counts in hundredths of a yuan, so 15_290 is the 152.90 that was paid.
  expect(order).toMatchObject({ receiver: { username: '陈新' }, idCard: { number: '310115199205183421' }, payment: { amount: 15_290 } })

  await page.tap('订单详情')
  await page.waitForText('实付金额:￥152.90')
})

it('a shopper searches, buys, receives, reviews and is refunded', async () => {
  const { page, shop } = await openApp('', { as: shop => addBuyer(shop, { username: '顾茶' }) })
  const { tea } = shop.seeds.goods
  await page.tap('搜索进口好物、品牌')
  await page.waitForText('热门搜索')
  await page.tab.getByRole('searchbox').fill('伯爵红茶')
  await page.tab.keyboard.press('Enter')
  await page.tab.waitForURL(/DomeStictrade/)
  await page.tap(/伯爵红茶礼盒/)
  await buyNow(page)
  await submitAndPay(page)

  // The order just paid is the last in the shop's list, so it has to be picked before another is
  // placed.
  const order = shop.orders.all.at(-1)!
  shop.orders.ship(order)
  await page.open('/pages_user/order_list/order_list')
  await page.tap('确认收货')
  await page.tap('确认')
  await page.waitForText('操作成功')
  await page.tap('已完成')
  await page.tap('评论')
  await page.fill('评价内容', '茶香很足')
  for (const rating of ['描述相符', '服务态度', '物流服务']) await page.tap(page.tab.getByLabel(rating, { exact: true }).getByRole('radio').last())
  await page.tap('发布')
  await page.waitForText('评价成功')
  await page.open(`/pages_user/goods_detail/commentList?id=${tea.id}`)
  await page.waitForText('茶香很足')

  await page.open(`/pages_user/order_detail/order_detail?order_id=${order.id}`)
  await page.tap('申请售后')
  await page.tap('确认')
  await page.tap('我要退款')
  await page.tap(/请选择$/)
  await page.tap('商品破损')
  await page.tap('确认')
  await page.fill('请描述申请售后的具体原因', '外箱压坏了')
  await page.tap('提交')
  await page.waitForText('申请成功')
  // Runs the tasks that fall due within the next day, instead of waiting for them. The refund
  // should then be finished, at 83: the tea's 88 less 5.
  shop.scheduler.runDue(now() + DAY)
  await page.open('/pages_afterSales/afterSalesList/afterSalesList')
  await page.waitForText('已完结')
  // Without the freight, and less the first order's reduction.
  await page.waitForText(/退款： 83\b/)
})

it('a coupon is taken, lowers the price of an order, and is then listed as used', async () => {
  const { page, shop } = await openApp('/pages_microPage/couponGift/couponGift', { as: shop => addBuyer(shop, { username: '顾茶' }) })
  await page.tap(page.tab.getByRole('button', { name: '点击领取' }).first())
  await page.waitForText('已领取')
  await page.open(`/pages_user/goods_detail/goods_detail?goods_id=${shop.seeds.goods.tea.id}`)
  await buyNow(page)
  // 88 and 8 for freight, less 5 for a first order and the coupon's 6.
  await submitAndPay(page, '85.00')

  await page.open('/pages_user/my_env/coupon')
  // The label is matched by its beginning only, which leaves room for a count after it.
  await page.tap(/^已使用/)
  await page.waitForText('礼包专享券')
  await page.waitForText(/未使用\s*0/)
})

it('keeps the remark above the bottom bar when the keyboard shrinks the page', async () => {
  const { page: { tab } } = await openExample(examples['submit-goods'])
  const remark = tab.getByLabel('留言')
  // Tapping gives the field the focus, as it would have when a keyboard opens. Its place is
  // measured afterwards, while the window still has its full height.
  await remark.tap()
  const { y, height } = (await remark.boundingBox())!
  // The remark would lie half under the bar.
  await tab.setViewportSize({ width: 390, height: Math.round(y + height * 1.7) })
  // Moving up by a little isn't enough: the field has to rise by more than its own height. From y
  // 400 with a height of 40, the window shrinks to 468 and the field must end up above 360.
  await expect.poll(async () => (await remark.boundingBox())!.y).toBeLessThan(y - height)
})
