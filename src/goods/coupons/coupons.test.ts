/*
 * Mounts the coupon sheet and a single ticket to check claiming, validity texts and the source of
 * the list. The sheet runs against a demo shop signed in as a shopper, so claims change what its
 * next opening lists. The ticket gets a hand-made coupon and needs no claim.
 */
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { createDemo } from '#demo/index'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import CouponSheet from '../CouponSheet.vue'
import type { ReceivableCoupon } from './api'
import ReceivableTicket from './ReceivableTicket.vue'

it('claims each tapped coupon once, and shows it as claimed the next time', async () => {
  const show = ref(true)
  const goodsId = createDemo().seeds.goods.roseParfum.id
  const { shop } = await openComponent(defineComponent(() => () => h(CouponSheet, { 'show': show.value, goodsId, 'onUpdate:show': (value) => { show.value = value } })), { as: 'xin' })
  // Counts the coupons already claimed, as a baseline for the two claims below.
  const open = page.text().match(/已领取/g)?.length ?? 0
  const [take, another] = [...page.element().querySelectorAll('button')].filter(button => button.textContent?.trim() === '领取')
  take.click()
  // Repeats the first tap before anything has settled: three clicks must lead to two requests.
  take.click()
  another.click()
  await page.settle()
  expect(sentTo(shop, '/api/v2/receiveCoupon')).toHaveLength(2)
  expect(show.value).toBe(false)
  // Showing the sheet again must list the new claims. The text has to end with a claimed coupon,
  // since unclaimed ones come first.
  show.value = true
  await page.settle()
  expect(page.text().match(/已领取/g)).toHaveLength(open + 2)
  expect(page.text()).toMatch(/已领取$/)
})

it.each<[Partial<ReceivableCoupon>, string]>([
  [{ use_type: 0, use_time: Date.parse('2026-05-01T00:00+08:00') / 1000, end_time: Date.parse('2026-06-30T23:59+08:00') / 1000 }, '满任意金额可用.*2026.5.1-2026.6.30'],
  [{ use_type: 1, use_day: 7, threshold: 1, threshold_money_text: '满99元可用' }, '满99元可用.*领券当日起7天可用'],
  [{ use_type: 2, use_day: 7 }, '领券次日起7天可用'],
])('shows the validity of %o', async (fields, text) => {
  // `fields` is spread last, so each row overrides only what it tests. The first row keeps
  // `threshold: 0` and therefore expects the text for any amount.
  const coupon: ReceivableCoupon = { id: 1, coupon_id: undefined, title: '券', money: 5, threshold: 0, threshold_money_text: '', use_type: 0, use_time: 0, end_time: 0, use_day: 0, received: 0, explain: '仅限本店', ...fields }
  await openComponent(defineComponent(() => () => h(ReceivableTicket, { coupon, take: () => {} })))
  expect(page.text()).toMatch(new RegExp(text))
  await page.tap('优惠券说明')
  expect(page.dialog()).toBe('仅限本店')
})

it('offers the whole shop\'s coupons where no goods is named', async () => {
  const { shop } = await openComponent(defineComponent(() => () => h(CouponSheet, { show: true })), { as: 'xin' })
  // Without `goodsId` the sheet's latest request goes to the coupon centre, with no parameters.
  expect(shop.received.at(-1)).toEqual({ path: '/api/v2/receiveCouponCenter', params: {} })
  expect(page.text()).toContain('领取')
})
