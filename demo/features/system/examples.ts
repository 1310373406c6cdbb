/*
 * Names three scenes that end on a page without a way on; for the closed shop, every request is
 * answered with `SHOP_CLOSED`.
 */
import { defineExamples } from '#demo/scenario'
import { SHOP_CLOSED } from '@/shell/endpoint'

export default defineExamples({
  'network-error': { route: '/pages/netError/netError', shows: '点击重试', deadEnd: true },
  'privacy': { route: '/pages/privacyPage/privacyPage', shows: '隐私', deadEnd: true },
  'closed-shop': { route: '/pages_cart/white/white', shop: shop => shop.failEvery(() => ({ reply: { code: SHOP_CLOSED } })), shows: '', deadEnd: true },
})
