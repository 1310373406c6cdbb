import type { Goods, Variant } from '../core/goods'

/** "颜色:白;尺码:M", as carts and orders name a choice. */
export const variantName = (goods: Goods, variant: Variant) => goods.specs.map((spec, i) => `${spec.name}:${variant.items[i].name}`).join(';')
