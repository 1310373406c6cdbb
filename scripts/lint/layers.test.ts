/*
 * Checks which imports between the folders of src are allowed. Each case gives checkImport a file,
 * a specifier and a made-up order of layers. The files needn't exist, as only paths are compared.
 */
import { resolve } from 'node:path'
import { expect, it } from 'vitest'
import { checkImport } from './layers.js'

/**
 * From the lowest up: goods is above checkout and below cart.
 */
const layers = { shared: ['kit', 'shell', 'common'], features: ['checkout', 'goods', 'cart'] }

it.each([
  ['shell/store.ts', '@/kit/storage', true],
  ['shell/store.ts', '@/common/api/regions', false],
  ['kit/services/host.ts', '../../shell/api', false],
  ['common/utils/open-goods.ts', '@/goods/api', false],
  ['cart/CartPage.vue', '@/goods/SpecificationPopup.vue', true],
  ['cart/CartPage.vue', '@/goods/GoodsDetailPage.vue', false],
  ['cart/CartPage.vue', '../goods/detail/offers', false],
  ['checkout/purchase.ts', '@/goods/coupons/api', true],
  ['checkout/purchase.ts', '@/goods/terms', false],
  ['cart/api.ts', '@/goods/terms', false],
  ['cart/cart.ts', '@/start', false],
  ['cart/cart.ts', '#demo/host', false],
  ['unlisted/Page.vue', 'vue', false],
  ['start.ts', './decoration/HomePage.vue', true],
])('%s imports %s: allowed is %s', (file, specifier, isAllowed) => {
  // No message means allowed. resolve starts from the working directory, so the tests must run in
  // the project's root.
  expect(checkImport(resolve('src', file), specifier, layers) === undefined).toBe(isAllowed)
})
