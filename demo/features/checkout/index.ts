/*
 * Registers the address, payment and submit endpoints on the shop it is given.
 */
import { defineFeature } from '#demo/core/features'
import { addressEndpoints } from './addresses'
import { paymentEndpoints } from './payment'
import { submitEndpoints } from './submit'

export default defineFeature((shop) => {
  addressEndpoints(shop)
  paymentEndpoints(shop)
  submitEndpoints(shop)
})
