import { yuan } from '@/common/utils/money'
import type { Goods } from '../core/goods'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'

/** The goods' member price for a list row. It applies if the visitor holds the card. */
export function memberPriceOf({ members }: Shop, goods: Goods, visitor?: Shopper) {
  const price = members.price(goods, goods.variants[0])
  return { member_price: price ? { status: 1, shop_status: 0, user_status: members.record(visitor) ? 1 : 0, member_price: yuan(price) } : null }
}
