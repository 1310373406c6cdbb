import { yuan } from '@/common/utils/money'
import type { Goods } from '../core/goods'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'

/** A list row with the goods' member price, which applies if the visitor holds the card. */
export function rowWithMemberPrice({ goods: catalogue, members }: Shop, goods: Goods, visitor?: Shopper) {
  const price = members.price(goods, goods.variants[0])
  return { ...catalogue.row(goods), member_price: price ? { status: 1, shop_status: 0, user_status: members.record(visitor) ? 1 : 0, member_price: yuan(price) } : null }
}
