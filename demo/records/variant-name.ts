import type { Goods, Variant } from '../core/goods'

/** A variant's name in carts and orders: "颜色:白;尺码:M". */
export const variantName = (goods: Goods, variant: Variant) => goods.specs.map((spec, i) => `${spec.name}:${variant.items[i].name}`).join(';')
