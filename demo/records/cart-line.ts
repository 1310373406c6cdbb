import type { CartLine } from '@/cart/api'
import { yuan } from '@/common/utils/money'
import type { CartEntry } from '../core/carts'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'
import { variantName } from './variant-name'

/** A cart line as it is sent. `price` is the unit price in cents. */
export const cartLine = ({ goods: catalogue, activities }: Shop, { id, goods, variant, num, selected }: CartEntry, price: number, shopper: Shopper): CartLine => ({
  cart_id: id,
  goods_id: goods.id,
  goods_sku: goods.sku,
  spec_sku: variant.key,
  spec_sku_name: variantName(goods, variant),
  goods_name: goods.name,
  image_url: goods.pictures[0],
  num,
  is_select: selected ? 1 : 0,
  is_sale: catalogue.all.includes(goods) ? 1 : 0,
  spec_stock: variant.stock,
  spec_total_price: yuan(price),
  promotional_goods_title: activities.promotionOf(goods, shopper)?.promotional_goods_title ?? '',
})
