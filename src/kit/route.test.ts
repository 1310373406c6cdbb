/*
 * Checks that addresses survive the trip between text and route: formatting then parsing gives
 * back the same query, relative targets resolve against the opening page, and full URLs yield the
 * route they carry.
 */
import { describe, expect, it } from 'vitest'
import { formatRoute, linkedRoute, resolveRoute } from './route'

describe('routes', () => {
  it.each(['a&b=c#d', '100%', '%E4%BD', '香水 50ml?', 'a+b', ''])('round-trips the value "%s"', (value) => {
    // Extras are stored as text without decoding, so "%E4%BD" must come back literally: it is
    // encoded once to "%25E4%25BD" and decoded once.
    const route = resolveRoute('/pages/a/a', '/', { value, other: 1, none: undefined })
    expect(resolveRoute(formatRoute(route))).toEqual({ path: '/pages/a/a', query: { value, other: '1' } })
  })

  // From "/pages_cart/y/y" the base is "pages_cart", "y"; two ".." steps empty it.
  it.each([
    ['../../pages_user/x/x?toIndex=1', '/pages_cart/y/y', '/pages_user/x/x', { toIndex: '1' }],
    ['detail', '/goods/list', '/goods/detail', {}],
    ['/a/b?bad=%&title=%E5%95%86%E5%93%81&flag', '/', '/a/b', { bad: '%', title: '商品', flag: '' }],
  ])('resolves %s', (target, from, path, query) => {
    expect(resolveRoute(target, from)).toEqual({ path, query })
  })

  it.each([
    ['https://shop.example/#/pages_user/x/x?id=1', '/pages_user/x/x?id=1'],
    ['https://shop.example/pages_microPage/groupRebate/groupRebateInfo?group_id=3&s=1&u=2', '/pages_microPage/groupRebate/groupRebateInfo?group_id=3&s=1&u=2'],
    ['https://shop.example//pages_user/pay_result/success?order_id=3', '/pages_user/pay_result/success?order_id=3'],
    ['https://shop.example/?haggle_activity_id=3', '/pages/index/index?haggle_activity_id=3'],
    ['https://shop.example/index.html', ''],
  ])('finds the route in %s', (address, route) => expect(linkedRoute(new URL(address))).toBe(route))

  // Replacing "/h5/" with "/" leaves "//pages_user/…", whose leading slashes must then collapse
  // into one.
  it.each([
    ['https://shop.example/h5//pages_user/pay_result/success?order_id=3', '/pages_user/pay_result/success?order_id=3'],
    ['https://shop.example/h5/', ''],
  ])('finds the route in %s of a shop below /h5/', (address, route) => expect(linkedRoute(new URL(address), '/h5/')).toBe(route))
})
