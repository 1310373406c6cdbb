import { bookPreSale } from '@/promotions/pre-sale/api'
import { refuse } from '#demo/core/router'
import { defineFeature } from '#demo/core/features'

export default defineFeature(({ on, goods: catalogue, promotions, payments }) => {
  on(bookPreSale, ({ goods_id, spec_sku, quantity }, { shopper }) => {
    const goods = catalogue.get(goods_id)
    const variant = goods.variants.find(variant => variant.key === spec_sku) ?? refuse('该规格不存在，请重新选择')
    return payments.wechatParams(promotions.preSales.book(shopper, goods, variant, Number(quantity)))
  })
})
