/*
 * Registers the coupon, product and poster endpoints on the same shop, so they share its state.
 */
import { defineFeature } from '#demo/core/features'
import { couponEndpoints } from './coupons'
import { detailEndpoints } from './detail'
import { posterEndpoints } from './poster'

export default defineFeature((shop) => {
  couponEndpoints(shop)
  detailEndpoints(shop)
  posterEndpoints(shop)
})
