/*
 * Sells a set number of different goods for one price while an event runs. The cart check keeps
 * lines that could not form a package out, and bundlePrices later decides for the lines as a
 * whole.
 */
import { PromotionType } from '@/goods/api'
import { sameId } from '@/shell/schema'
import type { Goods, Variant } from '../core/goods'
import { now } from '../core/clock'
import { allocate } from '../core/allocate'
import { refuse } from '../core/router'
import type { Shop } from '../core/shop'

interface PackageEvent {
  id: number
  name: string
  /** Cents for any `num` of the goods together. */
  price: number
  /**
   * Both the size of a package and the most lines the cart takes on these terms.
   */
  num: number
  from: number
  until: number
  goods: { goods: Goods, variant: Variant }[]
}

/** Package prices: a fixed number of goods for one price. Fewer goods cost their normal prices. */
export function createPackagePrices(shop: Shop) {
  const events: PackageEvent[] = []
  const running = () => events.find(event => event.from <= now() && now() < event.until)
  // No line has a package price of its own, so price leaves it to bundlePrices.
  shop.activities.add({
    price: () => undefined,
    checkCart({ variant, terms }, shopper) {
      if (terms.type !== PromotionType.packagePrice) return
      const event = running() ?? refuse('活动已结束')
      const inCart = shop.carts.lines(shopper, terms.type)
      if (!event.goods.some(offered => offered.variant === variant)) refuse('该商品不在活动中')
      if (inCart.some(line => line.variant === variant)) refuse('你已添加过该商品')
      if (inCart.length >= event.num) refuse('已达到限购数量')
    },
    bundlePrices(lines) {
      const event = running()
      if (!event || !lines.every(({ terms }) => terms.type === PromotionType.packagePrice && sameId(terms.id, event.id))) return undefined
      // With a num of 3, two lines, or three with one bought twice, are no package and keep their
      // normal prices.
      const isPackage = lines.length === event.num && lines.every(line => line.num === 1 && event.goods.some(({ variant }) => variant === line.variant))
      return isPackage ? allocate(event.price, lines.map(line => line.variant.price)) : undefined
    },
  })
  return { events, running }
}
