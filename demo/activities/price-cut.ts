import type { GoodsActivityKind } from '@/goods/api'
import type { Activity, Details, Line, Terms } from '../core/activities'
import { refuse } from '../core/router'
import type { Goods, Variant } from '../core/goods'
import { now } from '../core/clock'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'

export interface Cut {
  kind: GoodsActivityKind
  goods: Goods[]
  /** Cents for one, when so many are bought. */
  price: (variant: Variant, num: number) => number
  from?: number
  until?: number
  /** Pieces that one shopper may buy in all. */
  limit?: number
  /** Pieces that the activity has, beside the stock. */
  left?: number
  /** Some prices are only for those who ask for them. */
  terms?: (terms: Terms) => boolean
  /** Says no to shoppers who may not buy it. */
  check?: (shopper: Shopper) => void
  /** What its kind adds to the goods' record. */
  details?: (shopper?: Shopper) => Details
}

/** Goods for another price than the normal one: most activities are no more than that. */
export function priceCut(shop: Shop, cut: Cut): Activity & { cut: Cut } {
  const runs = () => (cut.from ?? 0) <= now() && now() < (cut.until ?? Infinity)
  const bought = (shopper: Shopper, { goods }: Line) => shop.orders.of(shopper)
    .filter(order => order.status !== -1)
    .flatMap(order => order.lines)
    .filter(line => line.goods === goods && line.activity === activity)
    .reduce((all, line) => all + line.num, 0)
  const take = (lines: Line[], sign: 1 | -1) => {
    if (cut.left !== undefined) cut.left -= sign * lines.reduce((all, line) => all + line.num, 0)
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
