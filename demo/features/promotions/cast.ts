import type { Goods } from '#demo/core/goods'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'

/** The people and goods that the promotions are seeded with. */
export interface Cast {
  leader: Shopper
  /** Has taken part in everything. */
  regular: Shopper
  crowd: Shopper[]
  goods: ReturnType<typeof shareOutGoods>
}

const priceOf = (goods: Goods) => goods.variants[0].price

/** Divides the feature's goods among its promotions. Those of packages and chains keep their normal price. */
export function shareOutGoods({ seeds }: Demo) {
  const left = seeds.goodsFor.promotions.toSorted((a, b) => priceOf(a) - priceOf(b))
  function take(count: number, fits: (goods: Goods, index: number) => boolean = () => true) {
    const taken = left.filter(fits).slice(0, count)
    for (const goods of taken) left.splice(left.indexOf(goods), 1)
    return taken
  }
  // Cross-border goods can't go into a cart.
  const isDomestic = (goods: Goods) => goods.trade === '国内贸易' || goods.trade === '完税进口'
  const everyNth = (n: number) => take(10, (_, i) => i % n === 0)
  return {
    packages: take(7, goods => isDomestic(goods) && priceOf(goods) > 3500),
    chains: take(7, isDomestic),
    preSales: left.splice(-10).reverse(),
    groups: everyNth(4),
    luckyGroups: everyNth(3),
    bargains: everyNth(2).reverse(),
    rebates: left,
  }
}
