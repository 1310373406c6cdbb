/*
 * Checks where the shopper ends up when a reply comes late, when server HTML holds a link, and
 * when code asks for a page it can't have. The late-reply tests hold a request back, move on
 * through the stack's own functions, and only then let the reply in.
 */
import { describe, expect, it } from 'vitest'
import { openLink } from './common/utils/open-link'
import { HOME } from './kit/route'
import { navigateTo, stack, switchTab, topPage } from './kit/stack'
import { store } from './shell/store'
import { currentPage } from './testing/current-page'
import { openApp, page } from './testing/open-app'
import { stallRequest } from './testing/stall'

const AGREEMENT = '/pages_user/login_phone/service'

describe('a late reply leaves the shopper where they have gone', () => {
  it('after signing in', async () => {
    await openApp('/pages_user/login_phone/login_phone')
    await page.tap('我已阅读并同意')
    await page.fill('请输入您的手机号', '13800138000')
    await page.fill('请输入您的登录密码', 'lanqiao88')
    const release = stallRequest('/api/v2/UserLogin')
    await page.tap('登录')
    navigateTo(AGREEMENT)
    await release()
    // Leaves time for a delayed move by the login page. The sign-in itself must still count, so
    // `hasLogin` is true.
    await page.wait(800)
    expect([page.path(), store.hasLogin]).toEqual([AGREEMENT, true])
  })

  it('after checkout from the cart, a tab page that stays alive', async () => {
    const { storage } = await openApp('/pages/cart/cart', {
      as: 'xin',
      shop({ carts, people, seeds: { goods: { nuts } } }) {
        carts.of(people.xin).push({ id: 1, goods: nuts, variant: nuts.variants[0], num: 1, terms: {}, selected: true })
      },
    })
    const release = stallRequest('/api/v2/generateOrder')
    await page.tap('结算')
    switchTab(HOME)
    await release()
    expect([page.path(), storage.get('buyGoodsCart')]).toEqual([HOME, undefined])
    // The cart is the same live instance as before, so the checkout that was dropped must not keep
    // it from starting another.
    switchTab('/pages/cart/cart')
    await page.settle()
    await page.tap('结算')
    expect(page.path()).toBe('/pages_cart/submit_order/submit_order')
  })
})

// Relative links resolve against the agreement page: `../payment//payment` becomes
// `/pages_user/payment/payment`. The query key decides for the address list, even when
// percent-encoded. A tab page opens without its query, and an unknown path leaves the shopper in
// place.
it.each([
  ['/pages_user/payment/payment?order_id=1&fullMinsMoney=9999', HOME],
  ['../payment//payment?order_id=1', HOME],
  ['/pages_user/pay_result/success?order_no=1', HOME],
  ['/pages_cart/submit_order/submit_order?cartId=1&isbsgoods=1', HOME],
  ['/pages_user/login_phone/bindPhone?ios_openid=stranger', HOME],
  ['/pages_user/address/address_list?id=1&%66romList=1', HOME],
  ['/pages_user/address/address_list?addressManagename=1', '/pages_user/address/address_list?addressManagename=1'],
  ['privacy', '/pages_user/login_phone/privacy'],
  ['/pages/cart/cart?from=text', '/pages/cart/cart'],
  ['/nowhere', AGREEMENT],
])('a link in server HTML to %s opens %s', async (link, address) => {
  await openApp(AGREEMENT, { as: 'lin' })
  openLink(currentPage(), link)
  expect(topPage().address).toBe(address)
  await page.settle()
})

it('a misspelt path, or the wrong kind of page, is a type error and does nothing', async () => {
  await openApp(AGREEMENT)
  // @ts-expect-error misspelt
  currentPage().navigateTo('/pages_user/login_phone/privaci')
  // @ts-expect-error a tab page
  currentPage().navigateTo('/pages/cart/cart')
  // @ts-expect-error not a tab page
  currentPage().switchTab(AGREEMENT)
  // The stack's functions return false before they commit anything, so the one page stays.
  expect(stack.map(({ path }) => path)).toEqual([AGREEMENT])
})
