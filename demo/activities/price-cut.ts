import type { GoodsActivityKind } from '@/goods/api'
import type { Activity, Details, Line, Terms } from '../core/activities'
import { refuse } from '../core/router'
import type { Goods, Variant } from '../core/goods'
import { now } from '../core/clock'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'
import { sumBy } from '../core/sum'

export interface Cut {
  kind: GoodsActivityKind
  goods: Goods[]
  /** Unit price in cents, when `num` are bought. */
  price: (variant: Variant, num: number) => number
  from?: number
  until?: number
  /** Purchase limit per shopper. */
  limit?: number
  /** The activity's own quota, on top of the stock check. */
  left?: number
  /** Restricts the price to purchases on matching terms. */
  terms?: (terms: Terms) => boolean
  /** Refuses shoppers who are not eligible. */
  check?: (shopper: Shopper) => void
  /** Extra fields for the goods' `promotional_data`. */
  details?: (shopper?: Shopper) => Details
}

/** A percentage of the normal price, rounded down to end in .90. */
export const percent = (share: number) => ({ price }: Variant) => Math.max(100, Math.floor(price * share / 10_000) * 100 - 10)

/** Every second piece costs half. The unit price is rounded down. */
export const secondAtHalf: Cut['price'] = ({ price }, num) => Math.floor((num * price - Math.floor(num / 2) * Math.floor(price / 2)) / num)

/** An activity that only changes the price, as most do. */
export function priceCut(shop: Shop, cut: Cut): Activity & { cut: Cut } {
  const runs = () => (cut.from ?? 0) <= now() && now() < (cut.until ?? Infinity)
  const bought = (shopper: Shopper, { goods }: Line) => shop.orders.of(shopper)
    .filter(order => order.status !== -1)
    .flatMap(order => order.lines)
    .filter(line => line.goods === goods && line.activity === activity)
    .reduce((all, line) => all + line.num, 0)
  const take = (lines: Line[], sign: 1 | -1) => {
    if (cut.left !== undefined) cut.left -= sign * sumBy(lines, line => line.num)
  }

  const activity: Activity & { cut: Cut } = {
    cut,
    kind: cut.kind,
    price({ goods, variant, num, terms }) {
      return cut.goods.includes(goods) && runs() && (cut.terms?.(terms) ?? true) ? cut.price(variant, num) : undefined
    },
    offer(goods, variant, shopper) {
      if (!cut.goods.includes(goods) || now() >= (cut.until ?? Infinity)) return undefined
      return { price: cut.price(variant, 1), marketing_goods_stock: cut.left, ...cut.details?.(shopper) }
    },
    check(line, shopper) {
      cut.check?.(shopper)
      if (cut.left !== undefined && line.num > cut.left) refuse('活动库存不足')
      if (cut.limit && bought(shopper, line) + line.num > cut.limit) refuse(`该商品限购${cut.limit}件`)
    },
    placed: order => take(order.lines, 1),
    cancelled: order => take(order.lines, -1),
  }
  return activity
}
