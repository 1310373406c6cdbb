/*
 * Builds the shared starting state in dependency order. The assortment comes first, because
 * checkout settings, activities and reviews all refer to its goods. The shoppers follow, and the
 * data of the regular shopper comes last, since it needs goods, coupon offers and stores.
 */
import { seedAssortment } from '../assortment'
import type { Shop } from '../core/shop'
import { seedMessages } from './messages'
import { seedActivities } from './activities'
import { seedCheckout } from './benefits'
import { seedLin } from './lin'
import { avatar, PASSWORD, PAY_PASSWORD } from './people'
import { seedReviews } from './reviews'

export type Seeds = ReturnType<typeof seed>

/** The data that all features share: the assortment, checkout settings, one goods for each promotion, and three shoppers. */
export function seed(shop: Shop) {
  const { shoppers, promotions } = shop
  const { named: assortment, goodsFor } = seedAssortment(shop)
  const coupons = seedCheckout(shop)
  // Activity names such as `groupBuy` become further keys for goods that the assortment already
  // holds. They are spread last, so they would win over an equal assortment key.
  const goods = { ...assortment, ...seedActivities(shop, assortment) }
  seedReviews(shop, Object.values(assortment))

  const lin = shoppers.add({ user_phone: '13800138000', password: PASSWORD, username: '林小满', avatar: avatar('woman', 340), payPassword: PAY_PASSWORD, money: 500_000, points: 2_600 })
  const mei = shoppers.add({ user_phone: '13900139000', password: PASSWORD, username: '周梅', avatar: avatar('cat-face', 30), payPassword: PAY_PASSWORD, money: 200_000, points: 800 })
  const xin = shoppers.add({ user_phone: '13700137000', password: PASSWORD, username: '新来的小辛', avatar: avatar('baby-chick', 50) })
  shoppers.accounts.push(
    { shopper: lin, role: 'a regular: addresses, coupons, a cart, orders in every state' },
    { shopper: mei, role: 'a paying member with an open group buy' },
    { shopper: xin, role: 'a new shopper who has nothing yet' },
  )

  seedMessages(shop, lin)
  shop.members.extend(mei, 365)
  // `eventOf` can find this event only because `seedActivities` has pushed it already.
  promotions.groupBuys.open(promotions.groupBuys.eventOf(goods.groupBuy)!, mei)
  const orders = seedLin(shop, lin, assortment, coupons)
  return { goods, goodsFor, coupons, orders, shoppers: { lin, mei, xin } }
}
