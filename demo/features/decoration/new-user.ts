/*
 * Copies five best sellers as cheap trial goods, adds them to the shop, and puts them in a
 * half-price activity that turns away shoppers who aren't new.
 */
import { percent, priceCut } from '#demo/activities/price-cut'
import { idSequence } from '#demo/core/ids'
import { refuse } from '#demo/core/router'
import type { Demo } from '#demo/index'

/** Trial sizes of best sellers, at half price for a first order: they fill the new-user block. */
export function seedTrialSizes(shop: Demo) {
  const { essence, cream, roseParfum, coffee, handCream } = shop.seeds.goods
  const nextId = idSequence(9000)
  const goods = [essence, cream, roseParfum, coffee, handCream].map((original, i) => {
    const id = nextId()
    // Amounts are in cents. This is roughly a sixth of the original, ending in 9 yuan and never
    // below 19: 60000 gives 10 * 10 - 1 = 99, stored as 9900.
    const price = Math.max(19, Math.round(original.variants[0].price / 6000) * 10 - 1) * 100
    return { ...original, id, sku: `LQ${id}`, name: `${original.name.split(' ').slice(0, 2).join(' ')} 体验装`, sold: 40 - i, specs: [], variants: [{ key: '', items: [], price, stock: 500, pieces: 1 }] }
  })
  shop.goods.all.push(...goods)
  shop.activities.add(priceCut(shop, {
    kind: 'new_user_only',
    goods,
    price: percent(50),
    limit: 1,
    terms: ({ type, direct }) => type === 1 || direct === 2,
    check: (shopper) => { if (!shop.promotions.groupBuys.isNew(shopper)) refuse('该商品仅限新用户购买') },
  }))
}
