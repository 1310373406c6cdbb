import { seedAssortment } from '../assortment'
import type { Shop } from '../core/shop'
import { seedMessages } from './messages'
import { picture } from '../media/pictures'
import { seedActivities } from './activities'
import { setUpCheckout } from './benefits'
import { seedLin } from './lin'
import { seedReviews } from './reviews'

/** The shopper that `npm start` names. */
export const LIN = { phone: '13800138000', password: 'lanqiao88' }

const face = (name: string, hue: number) => picture(name, { hue, w: 200, h: 200, scale: 0.8 })

/** Who and what is there when the shop opens. */
export function seed(shop: Shop) {
  const { shoppers, promotions } = shop
  const assortment = seedAssortment(shop)
  const coupons = setUpCheckout(shop, assortment)
  const goods = { ...assortment, ...seedActivities(shop, assortment) }
  seedReviews(shop)

  const lin = shoppers.add({ user_phone: LIN.phone, password: LIN.password, username: '林小满', avatar: face('woman', 340), payPassword: '135790', money: 500_000, points: 2_600 })
  /** A friend with a membership, who opens groups that others can join. */
  const mei = shoppers.add({ user_phone: '13900139000', password: 'lanqiao88', username: '周梅', avatar: face('cat-face', 30), payPassword: '246800', money: 200_000, points: 800 })
  /** Signed up today: no address, no order, nothing. */
  const xin = shoppers.add({ user_phone: '13700137000', password: 'lanqiao88', username: '新来的小辛', avatar: face('baby-chick', 50) })

  seedMessages(shop, lin)
  shop.members.extend(mei, 365)
  promotions.groupBuys.open(promotions.groupBuys.eventOf(goods.groupBuy)!, mei)
  const orders = seedLin(shop, lin, assortment, coupons)
  return { goods, coupons, orders, shoppers: { lin, mei, xin } }
}
