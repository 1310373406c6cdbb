import { expect, it } from 'vitest'
import cart from '#demo/features/cart/examples'
import checkout from '#demo/features/checkout/examples'
import goods from '#demo/features/goods/examples'
import promotions from '#demo/features/promotions/examples'
import showcases from '#demo/features/showcases/examples'
import { openExample } from './open-app'
import { doubleTap } from './steps'

it('deletes one row, not also the one that moves up', async () => {
  const { page } = await openExample(promotions.package)
  const add = page.tab.getByRole('button', { name: /^添加/ })
  for (const index of [0, 1, 2]) await page.tap(add.nth(index))
  await page.tap(page.tab.locator('.cart-button'))
  const deletes = page.tab.getByRole('dialog').getByRole('button', { name: /^删除/ })
  await expect.poll(() => deletes.count()).toBe(3)
  await doubleTap(deletes.first(), () => expect.poll(() => deletes.count()).toBe(2))
  await page.tab.waitForLoadState('networkidle')
  expect(await deletes.count()).toBe(2)
})

it('submits an order without paying it', async () => {
  const { page, shop } = await openExample(checkout['submit-goods'])
  await doubleTap(page.tab.getByRole('button', { name: '提交订单' }), () => page.waitForText(/^微信支付 ￥/))
  await page.tab.waitForLoadState('networkidle')
  expect(shop.received.filter(({ path }) => path.endsWith('/h5WxPay'))).toEqual([])
})

it('takes a coupon without leaving to use it', async () => {
  const { page } = await openExample(showcases['own-brand'])
  await doubleTap(page.tab.getByRole('button', { name: /立即领取/ }).first(), () => page.waitForText('去使用'))
  await page.tab.waitForLoadState('networkidle')
  await page.waitForRoute(showcases['own-brand'].route)
})

it('opens a picture with a double tap, and closes it with the next one', async () => {
  const { page } = await openExample(goods.reviews)
  const picture = page.tab.locator('.van-image-preview__image').first()
  await doubleTap(page.tab.getByRole('button', { name: '查看图片' }).first(), () => picture.waitFor())
  await page.tap(picture)
  await picture.waitFor({ state: 'detached' })
})

it('counts both taps on a button that stays the same', async () => {
  const { page } = await openExample(cart.filled)
  await page.tap(page.tab.getByText('x1').first())
  const quantity = page.tab.getByRole('textbox', { name: '数量' }).first()
  const before = Number(await quantity.inputValue())
  await doubleTap(page.tab.getByRole('button', { name: '增加' }).first())
  await expect.poll(() => quantity.inputValue()).toBe(String(before + 2))
})

it('tells rows apart in a list that reuses its elements', async () => {
  const { page } = await openExample(cart.filled)
  await page.tab.evaluate(() => {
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
  expect(await page.tab.locator('body > ul b').allTextContents()).toEqual(['101', '3'])
})
