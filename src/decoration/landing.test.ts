/*
 * Opens the app on the home page with the query of a share link or the scene of a QR code, then
 * checks which page ends up on top. The table pairs a query with the full address it must produce,
 * so parameter names, their order and dropped values all count. The second test covers scenes that
 * cannot be used: the shopper stays on the home page and no sharer is kept.
 */
import { describe, expect, it } from 'vitest'
import { topPage } from '@/kit/stack'
import { store } from '@/shell/store'
import { openApp } from '@/testing/open-app'

const HOME = '/pages/index/index'
/**
 * The query goes in as it stands, so a row must already be percent-encoded:
 * `goods_id=5%26isNewUser%3D1` is one parameter with the value `5&isNewUser=1`.
 */
const open = (query: string) => openApp(`${HOME}?${query}`)
/**
 * Encodes the whole text as a single value, so that its own `&` and `=` do not split the outer
 * query: `g=88&s=12` becomes `scene=g%3D88%26s%3D12`.
 */
const scene = (text: string) => `scene=${encodeURIComponent(text)}`

describe('a share link opens the home page and forwards to its target', () => {
  // Some rows pin the order of the rules: `goods_id=88&t=1&u=34` fits both the goods and the
  // inviting rule, and goods must win. Its `u` is lost because the goods rule reads `u_id`.
  it.each([
    ['goods_id=88&u_id=34&s_id=12', '/pages_user/goods_detail/goods_detail?goods_id=88&u_id=34&s_id=12'],
    ['goods_id=88&t=1&u=34', '/pages_user/goods_detail/goods_detail?goods_id=88'],
    ['t=1&u=34&s=12', '/pages_user/inviting/inviting?u=34&s=12&t=1'],
    ['fromGroupIndex=1&inviter_id=34&sid=12', '/pages_cart/groupIndex/groupIndex?inviter_id=34&sid=12'],
    ['fromHotGroupList=1&inviter_id=34&sid=12', '/pages_cart/groupList/hotGroupList?inviter_id=34&sid=12'],
    ['fromGroupList=1&inviter_id=34&sid=12', '/pages_cart/groupList/groupList?inviter_id=34&sid=12'],
    ['fromVideo=1&inviter_id=34&id=7&sid=12', '/pages_cart/video/video?inviter_id=34&id=7&sid=12'],
    ['fromWelfareMonth=1&inviter_id=34&sid=12&component_id=6', '/pages_cart/welfare_month/welfare_month?inviter_id=34&sid=12&component_id=6'],
    ['gift_card_id=5', '/pages_user/openGift/openGift?gift_card_id=5'],
    ['collage_id=5&code=1&s=12&u=34', '/pages_user/pages_collage/collage_detail?collage_id=5&code=1&s=12&u=34'],
    [scene('g=88&s=12&u=34'), '/pages_user/goods_detail/goods_detail?goods_id=88&u_id=34&s_id=12'],
    ['toOrderShare=1&order_no=N1&u_id=34&s_id=12', '/pages_user/order_share/order_share?order_no=N1&u_id=34&s_id=12'],
    ['haggle_activity_id=5&u_id=34&s_id=12', '/pages_cart/haggle_page/haggle_info?haggle_activity_id=5&u_id=34&s_id=12'],
    ['relay_id=5&u_id=34&s_id=12', '/pages_cart/groupChainsPage/groupInfo?id=5&u_id=34&s_id=12&isShare=1'],
    [scene('relay_id=5&s=12&u=34'), '/pages_cart/groupChainsPage/groupInfo?id=5&u_id=34&s_id=12&isShare=1'],
    [scene('isPuzzies=1&s=12&u=34'), '/pages_microPage/crazyPuzzles/crazyPuzzles?isPuzzies=1&u_id=34&s_id=12&isShare=1'],
    [scene('g=1&s=12&u=34&in=9'), '/pages_microPage/linkMarketing/generalizationPage?u=34&s=12&in=9'],
    [scene('in=9&u=34&g=1&s=12'), '/pages_microPage/linkMarketing/generalizationPage?u=34&s=12&in=9'],
    [scene('u=34&s=12&t=1'), '/pages_user/inviting/inviting?u=34&s=12&t=1'],
    ['isfrommicro=1&id=3&inviter_id=34&sid=12', '/pages_microPage/microPage/microPage?id=3&u_id=34&s_id=12'],
    ['toShareCoupon=1&order_no=N1&u_id=34&s_id=12', '/pages_cart/shareCoupon/shareCoupon?order_no=N1&u_id=34&s_id=12'],
    ['isCouponGift=1&u_id=34&s_id=12', '/pages_microPage/couponGift/couponGift?u_id=34&s_id=12'],
    ['carve_up_coupon=5&u_id=34&s_id=12', '/pages_microPage/carveUpCoupon/carveUpCoupon?u_id=34&s_id=12&carve_up_coupon=5'],
    ['in=9&u=34&s=12', '/pages_microPage/linkMarketing/generalizationPage?u=34&s=12&in=9'],
    // Untrusted text cannot escape its query value, and a non-numeric sharer is dropped.
    ['goods_id=5%26isNewUser%3D1', '/pages_user/goods_detail/goods_detail?goods_id=5%26isNewUser%3D1'],
    ['goods_id=5&u_id=x%26a&s_id=12', '/pages_user/goods_detail/goods_detail?goods_id=5&s_id=12'],
    [scene('g=88&s=12&u=nobody'), '/pages_user/goods_detail/goods_detail?goods_id=88&s_id=12'],
  ])('%s', async (query, address) => {
    await open(query)
    expect(topPage().address).toBe(address)
  })
})

// The first scene has keys that select no target. The second decodes to `%E0%`, which is
// malformed, so decoding it once more would throw.
it.each([scene('a=12&b=34'), 'scene=%25E0%25'])('an unknown scene opens the home page and names no sharer: %s', async (query) => {
  const { page, storage } = await open(query)
  expect([page.path(), page.has('正品保障')]).toEqual([HOME, true])
  // Memory and storage are checked apart: the store holds an empty string, while the stored key
  // must not exist at all.
  expect([store.scene.pid, storage.get('pid')]).toEqual(['', undefined])
})
