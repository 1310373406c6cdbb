/*
 * Checks that an impatient finger triggers an action once, even when the first tap puts a
 * different button under it. `doubleTap` and `tapImpatiently` send the extra taps, and the tests
 * then look for a second effect: another row deleted, a payment request, a changed route or label.
 * Other tests guard the opposite case, where further taps must count: steppers, a later tap on the
 * back button and clicks without touch. Several checks come after the network has gone quiet, so
 * that a late effect isn't missed.
 */
import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import type { Demo } from '#demo/index'
import affiliate from '#demo/features/affiliate/examples'
import cart from '#demo/features/cart/examples'
import checkout from '#demo/features/checkout/examples'
import goods from '#demo/features/goods/examples'
import orders from '#demo/features/orders/examples'
import promotions from '#demo/features/promotions/examples'
import showcases from '#demo/features/showcases/examples'
import { openExample } from './open-app'
import { doubleTap, tapQuickly } from './steps'

/** Taps while the shop takes 450 ms to reply, and goes on after that. */
async function tapImpatiently(target: Locator, shop: Demo, changed: () => Promise<unknown>) {
  await tapQuickly(target, async (tap) => {
    let reply!: () => void
    const replied = new Promise<void>((resolve) => { reply = resolve })
    // Holds back the shop's replies until `reply()` is called, so the first taps meet a page that
    // is still waiting.
    shop.failEvery(() => ({ after: replied }))
    // The two pauses of 150 and 300 ms add up to the 450 ms of waiting.
    for (const pause of [150, 300]) await tap(pause)
    reply()
    await changed()
    // These taps land after the change, when the button may already mean something else.
    for (const pause of [300, 500, 500]) await tap(pause)
  })
  // Gives a request set off by an extra tap time to finish before the caller looks for its
  // effects.
  await target.page().waitForLoadState('networkidle')
}

it('deletes one row, not also the one that moves up', async () => {
  const { page } = await openExample(promotions.package)
  const add = page.tab.getByRole('button', { name: /^添加/ })
  for (const index of [0, 1, 2]) await page.tap(add.nth(index))
  await page.tap(page.tab.locator('.cart-button'))
  const deletes = page.tab.getByRole('dialog').getByRole('button', { name: /^删除/ })
  await expect.poll(() => deletes.count()).toBe(3)
  await doubleTap(deletes.first(), () => expect.poll(() => deletes.count()).toBe(2))
  // A count of 2 could be a passing state on the way to 1. It is read again when no request is
  // running any more.
  await page.tab.waitForLoadState('networkidle')
  expect(await deletes.count()).toBe(2)
})

it('submits an order without paying it', async () => {
  const { page, shop } = await openExample(checkout['submit-goods'])
  await tapImpatiently(page.tab.getByRole('button', { name: '提交订单' }), shop, () => page.waitForText(/^微信支付 ￥/))
  // Submitting brings up the payment button. A tap that went through to it would have sent this
  // request.
  expect(shop.received.filter(({ path }) => path.endsWith('/h5WxPay'))).toEqual([])
})

it('takes a coupon without leaving to use it', async () => {
  const { page, shop } = await openExample(showcases['own-brand'])
  await tapImpatiently(page.tab.getByRole('button', { name: /立即领取/ }).first(), shop, () => page.waitForText('去使用'))
  // The button now says 去使用 and would lead to another page, so staying on this route shows that
  // the extra taps were ignored.
  await page.waitForRoute(showcases['own-brand'].route)
})

it('sets a star without taking it back', async () => {
  const { page, shop } = await openExample(affiliate.member)
  const star = page.tab.getByRole('button', { name: /星标/ }).first()
  await tapImpatiently(star, shop, () => expect.poll(() => star.getAttribute('aria-label')).toBe('取消星标'))
  // An even number of counted taps would have put the star back, so the label is read again at the
  // end.
  expect(await star.getAttribute('aria-label')).toBe('取消星标')
})

it('opens a picture with a double tap, and closes it with the next one', async () => {
  const { page } = await openExample(goods.reviews)
  const picture = page.tab.locator('.van-image-preview__image').first()
  await doubleTap(page.tab.getByRole('button', { name: '查看图片' }).first(), () => picture.waitFor())
  expect(await picture.count()).toBe(1)
  await page.tap(picture)
  await picture.waitFor({ state: 'detached' })
})

it('counts quick taps on a button that stays the same, also one that opens under the finger', async () => {
  const { page } = await openExample(cart.filled)
  const closed = page.tab.getByRole('button', { name: '修改数量 x1' }).first()
  const { x, y, width, height } = (await closed.boundingBox())!
  // Taps a fixed point rather than a button. The first tap opens the stepper, and the other four
  // fall on what appears there: 1 + 4 = 5.
  for (let taps = 0; taps < 5; taps++) await page.tab.touchscreen.tap(x + width / 2, y + height / 2)
  await expect.poll(() => page.tab.getByRole('textbox', { name: '数量' }).first().inputValue()).toBe('5')
})

it('goes back one page at a double tap, and the next at a later one', async () => {
  const { page } = await openExample(orders.list)
  // Builds a history of three pages, list, order and goods, so that going back one page too many
  // would show.
  for (const route of ['/pages_user/order_detail/order_detail', '/pages_user/goods_detail/goods_detail']) {
    await page.tap(page.tab.locator('.page.top').getByText('贝乐维 防胀气宽口奶瓶 PPSU').first())
    await expect.poll(() => page.tab.url()).toContain(route)
  }
  await tapQuickly(page.tab.locator('.page.top').getByRole('button', { name: '返回' }), async (tap) => {
    await tap(100)
    await expect.poll(() => page.tab.url()).toContain('order_detail')
    // This tap meets the back button of the order page, which has just come up under the finger.
    // It follows too soon, so the order page must stay.
    await tap(200)
    expect(page.tab.url()).toContain('order_detail')
    await tap()
  })
  await page.waitForRoute(orders.list.route)
})

it('counts a click without a finger, as a screen reader sends it', async () => {
  const { page } = await openExample(showcases['own-brand'])
  const claim = page.tab.getByRole('button', { name: /立即领取/ }).first()
  await doubleTap(claim, () => page.waitForText('去使用'))
  // Sends a click with no touch before it. It comes right after a double tap on the same button,
  // yet it must count and open the home page.
  await page.tab.getByRole('button', { name: /去使用/ }).first().dispatchEvent('click', { detail: 1 })
  await page.waitForRoute('/pages/index/index')
})

it('tells rows apart in a list that reuses its elements', async () => {
  const { page } = await openExample(cart.filled)
  await page.tab.evaluate(() => {
    // The list lies over the whole page, so the taps reach its buttons. Each click raises the
    // figure in its row, while the elements stay the same.
    document.body.insertAdjacentHTML('beforeend', `<ul style="position: fixed; inset: 0; z-index: 999">
      <li>满<b>100</b>可用 <button>领取</button></li>
      <li>共<b>1</b>件 <span class="stepper"><button>增加</button></span></li>
    </ul>`)
    for (const button of document.querySelectorAll('body > ul button')) {
      const figure = button.closest('li')!.querySelector('b')!
      button.addEventListener('click', () => { figure.textContent = `${Number(figure.textContent) + 1}` })
    }
  })
  for (const name of ['领取', '增加']) await doubleTap(page.tab.getByRole('button', { name, exact: true }).last())
  // A double tap on 领取 counts once, from 100 to 101, as the changed figure makes it a different
  // row. On 增加, in a stepper, both taps count, from 1 to 3.
  expect(await page.tab.locator('body > ul b').allTextContents()).toEqual(['101', '3'])
})
