import { defineExamples } from '#demo/scenario'
import decoration from '.'

export default defineExamples({
  'home': { route: '/pages/index/index', shows: '热销指数' },
  'home-signed-in': { route: '/pages/index/index', as: 'lin', shows: '热销指数' },
  'user-centre': { route: '/pages/user/user', as: 'lin', shows: '林小满' },
  'user-centre-guest': { route: '/pages/user/user', shows: '去登录' },
  'user-centre-other-styles': { route: '/pages/user/user', as: 'mei', shop: shop => shop.use(decoration).userCentre.useOtherStyles(), shows: '到期' },
})
