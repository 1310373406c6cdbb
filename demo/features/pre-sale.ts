/*
 * Books a pre-sale for the chosen variant of a goods and answers with the payment parameters for
 * it; an unknown variant is refused before anything is booked.
 */
import { bookPreSale } from '@/promotions/pre-sale/api'
import { refuse } from '../core/router'
import type { DemoFeature } from '../core/shop'

const preSaleFeature: DemoFeature = ({ on, goods: shelves, promotions, payments }) => {
  on(bookPreSale, ({ goods_id, spec_sku, quantity }, { shopper }) => {
    const goods = shelves.get(goods_id)
    const variant = goods.variants.find(variant => variant.key === spec_sku) ?? refuse('该规格不存在，请重新选择')
    return payments.wechatParams(promotions.preSales.book(shopper, goods, variant, Number(quantity)))
  })
}
export default preSaleFeature
