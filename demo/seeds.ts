import { stockUp } from './assortment'
import type { Shop } from './core/shop'
import { writeLetters } from './letters'

/** The shopper that `npm start` names. */
export const LIN = { phone: '13800138000', password: 'lanqiao88' }

/** Who and what is there when the shop opens. */
export function seed(shop: Shop) {
  const goods = stockUp(shop)
  const lin = shop.shoppers.add({ user_phone: LIN.phone, password: LIN.password, username: '林小满', payPassword: '135790', money: 500_000, points: 2_600 })
  writeLetters(shop, lin)
  return { goods, shoppers: { lin } }
}
