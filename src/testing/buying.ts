import { expect } from 'vitest'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { PayType } from '@/checkout/payment/api'
import { reLaunch } from '@/kit/stack'
import { storage } from '@/kit/storage'
import { login, logout } from '@/shell/store'
import { page } from './open-app'

/** Submits the order on screen and has it paid. Returns the new orders. */
export async function submitAndPay(shop: Demo) {
  expect(page.path()).toBe('/pages_cart/submit_order/submit_order')
  // Activity goods come with a notice that they can't be returned.
  storage.set('noTip', true)
  const before = shop.orders.all.length
  await page.tap('提交订单')
  const orders = shop.orders.all.slice(before)
  expect(orders, page.toast() ?? page.dialog()).not.toEqual([])
  shop.payments.report(shop.payments.openFor(orders, PayType.wechat))
  await page.wait(2000)
  return orders
}

/** The route of the link that was last copied. */
export const copiedRoute = async () => (await navigator.clipboard.readText()).split('#')[1]

/** Opens a route in the same shop as another shopper, or as a guest. */
export async function openAs(shop: Demo, shopper: Shopper | undefined, route: string) {
  if (shopper) login(shop.shoppers.signIn(shopper))
  else logout()
  reLaunch(route)
  await page.settle()
}
