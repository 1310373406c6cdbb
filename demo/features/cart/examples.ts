/*
 * Opens the cart page as two different shoppers and without one, each with a text to expect.
 */
import { defineExamples } from '#demo/scenario'

export default defineExamples({
  'filled': { route: '/pages/cart/cart', as: 'lin', shows: '轻羽缓震跑鞋' },
  'empty': { route: '/pages/cart/cart', as: 'xin', shows: '为你推荐' },
  'signed-out': { route: '/pages/cart/cart', shows: '为你推荐' },
})
