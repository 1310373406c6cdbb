import { defineExamples } from '#demo/scenario'

export default defineExamples({
  'network-error': { route: '/pages/netError/netError', shows: '点击重试', deadEnd: true },
  'privacy': { route: '/pages/privacyPage/privacyPage', shows: '隐私', deadEnd: true },
  'closed-shop': { route: '/pages_cart/white/white', shows: '', deadEnd: true },
})
