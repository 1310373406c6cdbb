import { defineFeature } from '#demo/core/features'
import { addressEndpoints } from './addresses'
import { paymentEndpoints } from './payment'
import { submitEndpoints } from './submit'

export default defineFeature((shop) => {
  addressEndpoints(shop)
  paymentEndpoints(shop)
  submitEndpoints(shop)
  shop.decoration.addLinks(
    'tools',
    { title: '收货地址', url: '/pages_user/address/address_list', icon: 'round-pushpin', hue: 5 },
    { title: '实名认证', url: '/pages_user/realCert/realCert', icon: 'identification-card', hue: 210 },
  )
})
