/*
 * Checks three small display components: which goods a card opens, when the footer appears, and
 * how the floating button follows a finger. The button test is one long sequence in which each
 * step starts from the position and tap count left by the one before.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { store } from '@/shell/store'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import CopyrightInformation from './CopyrightInformation.vue'
import DragButton from './DragButton.vue'
import RecommendCard from './RecommendCard.vue'

const goods = { goods_id: 7, goods_name: '香水', image_url: '/a.jpg', goods_price: '0.01', origin_name: '法国', goods_trade_name: '保税直供', sales_volume: 12 }

it('shows tag and sales of recommended and searched goods, and opens only those not sold out', async () => {
  // Searched goods name their trade type and sales differently from the recommended ones above,
  // and the card has to read both.
  const found = { goods_id: 8, goods_name: '面膜', image_url: '', goods_price: '0.00', origin_name: '韩国', trade_type_name: '海外直邮', sale_num: 34 }
  await openComponent(defineComponent(() => () => [goods, found].map(goods => h(RecommendCard, { goods }))))
  expect(page.text()).toMatch(/保税直供香水.*热销指数：12.*海外直邮面膜.*热销指数：34.*已售罄/)
  await page.tap('面膜')
  expect(page.path()).toBe('/component')
  await page.tap('香水')
  expect(page.path()).toBe('/pages_user/goods_detail/goods_detail')
  expect(page.query()).toEqual({ goods_id: '7' })
})

it('shows the support footer once it is enabled and its delay has passed', async () => {
  await openComponent(CopyrightInformation)
  store.tscanshow = true
  // Settling alone must not show the footer, since its delay of 300 ms has yet to pass.
  await page.settle()
  expect(page.text()).toBe('')
  await page.wait(300)
  expect(page.text()).toBe('栖云数科提供技术支持服务')
})

it('drags with one finger, stays on screen, snaps to the nearer edge, and tells a tap from a drag', async () => {
  // The sizes are fixed for the whole document: elements measure 50 by 50 and the page 400 by 800.
  // The button therefore starts at 400 - 50 - 10 = 340 px from the left.
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(50)
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(50)
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(400)
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(800)
  const tapped = vi.fn()
  await openComponent(defineComponent(() => () => h(DragButton, { isDock: true, existTabBar: true, onBtnClick: tapped }, () => '返回')))
  const button = page.element().querySelector('button')!
  const finger = async (type: string, clientX = 0, clientY = 0, pointerId = 1) => {
    button.dispatchEvent(new PointerEvent(type, { clientX, clientY, pointerId }))
    await page.settle()
    return [button.style.left, button.style.top]
  }
  expect([button.style.left, button.style.top]).toEqual(['340px', '100px'])

  await finger('pointerdown', 360, 120)
  // A move of one pixel each way is about 1.4 px, too little for a drag, so the click that follows
  // counts as a tap.
  expect(await finger('pointermove', 361, 121)).toEqual(['340px', '100px'])
  await finger('pointerup')
  button.click()
  expect(tapped).toHaveBeenCalledOnce()

  await finger('pointerdown', 360, 120)
  // The centre follows the finger, so left is 100 - 25 = 75. The top is held at 690, which keeps
  // 60 px free below the button.
  expect(await finger('pointermove', 100, 900)).toEqual(['75px', '690px'])
  await finger('pointerdown', 300, 300, 2)
  // While a second finger is down, moves of the first one are ignored too.
  expect(await finger('pointermove', 300, 300)).toEqual(['75px', '690px'])
  await finger('pointerup', 0, 0, 2)
  // Lifting the second finger did not snap the button; the first one does. As 75 is left of the
  // middle, (400 - 50) / 2 = 175, it goes to 10.
  expect(await finger('pointerup')).toEqual(['10px', '690px'])
  // A click after a drag must not reach the handler, so the count stays at one.
  button.click()
  expect(tapped).toHaveBeenCalledOnce()

  document.documentElement.style.cssText = '--safe-top: 47px; --safe-bottom: 34px'
  await finger('pointerdown', 20, 600)
  // The safe areas narrow the range: 47 + 10 = 57 at the top, and 690 - 34 = 656 at the bottom.
  expect([await finger('pointermove', 100, 0), await finger('pointermove', 100, 900)]).toEqual([['75px', '57px'], ['75px', '656px']])
  // The root style and the prototype spies belong to the shared document and would outlast this
  // test.
  document.documentElement.style.cssText = ''
  vi.restoreAllMocks()
})
