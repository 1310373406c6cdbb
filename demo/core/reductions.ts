import type { Goods } from './goods'
import type { Shop } from './shop'
import type { Shopper } from './shoppers'
import { sumBy } from './sum'

/** `off` cents for goods worth `from` cents or more. */
interface Step { from: number, off: number }

/** Automatic discounts: for large orders, for the first order, and for points. */
export function createReductions(shop: Shop) {
  const rules = {
    full: [] as Step[],
    first: undefined as Step | undefined,
    points: { least: 100, share: 0.5 },
  }
  return {
    rules,
    /** Goods in an activity don't count. `others` is the discount from coupon and envelope. */
    full(goods: { goods: Goods, money: number }[], others: number): number {
      const money = sumBy(goods.filter(({ goods }) => !shop.activities.promotionOf(goods)), ({ money }) => money) - others
      return Math.max(0, ...rules.full.filter(step => money >= step.from).map(step => step.off))
    },
    /** Only the shop's own goods count. Cancelled orders don't use up the first order. */
    first(shopper: Shopper, ownGoods: number): number {
      const { first } = rules
      return first && ownGoods >= first.from && !shop.orders.of(shopper).some(order => order.status !== -1) ? first.off : 0
    },
    /** A point is worth a cent, and pays for half an order at most. */
    points(shopper: Shopper, amount: number): number {
      const points = Math.min(shopper.points, Math.floor(amount * rules.points.share))
      return points >= rules.points.least ? points : 0
    },
  }
}
