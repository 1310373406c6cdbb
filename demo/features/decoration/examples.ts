import { defineExamples } from '#demo/scenario'

export default defineExamples({
  'home': { route: '/pages/index/index', shows: '热销指数' },
  'home-signed-in': { route: '/pages/index/index', as: 'lin', shows: '热销指数' },
})
