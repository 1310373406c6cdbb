/*
 * Builds two ready-made price cuts for one goods item, a watermark sale and a wholesale scale.
 * Both hold a single item where Cut has a list, so whoever adds them must wrap it.
 */
import { yuan } from '@/common/utils/money'
import type { Goods } from '../core/goods'
import { goodsFrame } from '../media/banners'
import type { Cut } from './price-cut'
import { percent } from './price-cut'

type GoodsCut = Omit<Cut, 'goods'> & { goods: Goods }

export const watermarkCut = (goods: Goods): GoodsCut =>
  ({ kind: 'watermark', goods, price: percent(80), left: 20, details: () => ({ water: { img: goodsFrame('周年庆 · 全场低价'), is_label: 1, font_sizes: 28 } }) })

/** By rising quantity. */
export const wholesaleTiers = (price: number) => [[2, 0.86], [5, 0.76], [10, 0.68]].map(([number, share]) => ({ number, price: Math.floor(price * share) }))

export const wholesaleCut = (goods: Goods): GoodsCut => ({
  kind: 'shop_procurement',
  goods,
  // The last matching tier wins, which needs the rising order: 7 pieces match 2 and 5 and pay 76%.
  // A single piece matches none and costs the normal price.
  price: ({ price }, num) => wholesaleTiers(price).findLast(tier => num >= tier.number)?.price ?? price,
  details: () => ({ number_price_message: wholesaleTiers(goods.variants[0].price).map(tier => ({ ...tier, price: yuan(tier.price) })) }),
})
