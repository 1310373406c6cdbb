import { describe, it } from 'vitest'
import { openApp } from './open-app'
import { doubleTap } from './steps'

const HOME = '/pages/index/index'
const SUBMIT_ORDER = '/pages_cart/submit_order/submit_order'

describe('with motion on', () => {
  it('a double tap on an address closes the address book and nothing else', async () => {
    const { page, shop } = await openApp('', { as: 'lin' })
    await page.tab.emulateMedia({ reducedMotion: 'no-preference' })
    await page.open(`/pages_user/goods_detail/goods_detail?goods_id=${shop.seeds.goods.redWine.id}`)
    await page.tap('立即购买')
    await page.tap('单瓶')
    await page.tap('立即购买')
    await page.waitForRoute(SUBMIT_ORDER)
    await page.tap(/林小满/)
    const address = page.tab.locator('.page.top').getByRole('radio').first()
    await address.tap({ trial: true })

    await doubleTap(address)
    await page.waitForRoute(SUBMIT_ORDER)
    await page.tap(/林小满/)
    await page.waitForText('选择收货地址')
  })

  it('the second tap on a dialog does not answer the next one', async () => {
    const { page } = await openApp('/pages_user/login_phone/login_phone')
    await page.tab.emulateMedia({ reducedMotion: 'no-preference' })
    await page.tab.getByRole('button', { name: '登录', exact: true }).evaluate((button: HTMLButtonElement) => {
      button.click()
      button.click()
    })
    const cancel = page.tab.getByRole('alertdialog').getByRole('button', { name: '取消' })
    await cancel.tap({ trial: true })
    await doubleTap(cancel)
    await page.tap('取消')
    await cancel.waitFor({ state: 'detached' })
  })
})

it('an internal page opens on a reload, but not from a launch link or a typed address', async () => {
  const { page, shop } = await openApp('/pages_user/pay_result/success?order_no=1', { as: 'lin' })
  await page.waitForRoute(HOME)
  const payment = `/pages_user/payment/payment?order_id=${shop.seeds.orders.unpaid.id}`
  await page.restore(payment)
  await page.waitForText('微信支付 ￥158.00')
  await page.reload()
  await page.waitForText('微信支付 ￥158.00')
  await page.open(`${payment}&fullMinsMoney=9999`)
  await page.waitForRoute(HOME)
})

it('a page whose code did not arrive offers a way back, and loads on a retry', async () => {
  const { page } = await openApp('/pages/user/user', { as: 'lin' })
  await page.tab.route('**/WalletPage-*.js', route => route.abort())
  await page.tap('余额')
  await page.waitForText('页面加载失败')
  await page.tab.getByRole('button', { name: '返回' }).waitFor()
  page.errors.length = 0
  await page.tab.unrouteAll()
  await page.tap('重新加载')
  await page.waitForText('余额变动明细')
})

describe('the browser\'s back button', () => {
  it('asks on an unpaid order, and leads from the order list over the user tab home', async () => {
    const { page } = await openApp('', { as: 'lin' })
    await page.tap('购物车')
    await page.tap('结算')
    await page.tap(page.tab.getByRole('button', { name: '提交订单' }))
    await page.waitForText(/^微信支付 ￥/)
    await page.back()
    await page.tap('继续支付')
    await page.reload()
    await page.waitForText(/^微信支付 ￥/)
    await page.back()
    await page.tap('放弃支付')
    await page.waitForText('待付款')
    await page.back()
    await page.waitForRoute('/pages/user/user')
    await page.back()
    await page.waitForRoute(HOME)
    await page.forward()
    await page.waitForRoute('/pages/user/user')
  })
})
