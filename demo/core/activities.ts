import type { GoodsActivityKind, PromotionalData } from '@/goods/api'
import { yuan } from '@/common/utils/money'
import type { Id, Sent } from '@/shell/schema'
import type { Goods, Variant } from './goods'
import { cheapest } from './goods'
import type { Order } from './orders'
import type { Shopper } from './shoppers'

/** On which terms a shopper wants to buy, in the words of the requests. */
export interface Terms {
  /** `promotion_type` and its `promotion_id`. */
  type?: number
  id?: Id
  /** 1: at the normal price although an activity runs; 2: at the group's or the new user's price. */
  direct?: number
  bargain?: boolean
  trial?: boolean
  /** Of a group buy: -1 opens a group, another id joins it. */
  group?: number
}

/** One goods in one choice, as it is about to be bought. */
export interface Line { goods: Goods, variant: Variant, num: number, terms: Terms }

/** What a kind adds to its name and price in the goods' record. */
export type Details = Omit<Sent<typeof PromotionalData>, `promotional_${string}`>

/**
 * A way to buy on other terms than the normal ones. All of them meet in one checkout, which asks for the price
 * and tells them what became of the order. A room adds its own with `activities.add`.
 */
export interface Activity {
  /** What one costs in cents; nothing where this activity has no say. */
  price: (line: Line, shopper?: Shopper) => number | undefined
  /** Says no to what this shopper may not buy this way. */
  check?: (line: Line, shopper: Shopper) => void
  /** Pieces that were taken off the stock for this shopper before. */
  reserved?: (line: Line, shopper: Shopper) => number
  /** Prices that hold only for all lines together: one for each line. */
  bundlePrices?: (lines: Line[]) => number[] | undefined

  /** How the goods' record names it. Ways to buy that start elsewhere have none. */
  kind?: GoodsActivityKind
  /** What the goods' record says of it beside the name, with the price in cents; nothing for goods that take no part. */
  offer?: (goods: Goods, variant: Variant, shopper?: Shopper) => { price: number } & Details | undefined

  placed?: (order: Order) => void
  paid?: (order: Order) => void
  cancelled?: (order: Order) => void
}

/** As goods are shown: at the price that the activity advertises. */
export const ADVERTISED: Terms = { direct: 2 }

export function createActivities() {
  const all: Activity[] = []

  return {
    all,
    /** The ones added last are asked first. */
    add<One extends Activity>(activity: One): One {
      all.unshift(activity)
      return activity
    },
    /** What one of them costs, and who says so. */
    price(line: Line, shopper?: Shopper): { price: number, activity?: Activity } {
      for (const activity of all) {
        const price = activity.price(line, shopper)
        if (price !== undefined) return { price, activity }
      }
      return { price: line.variant.price }
    },
    /** What the goods' record says of the activity it takes part in. */
    promotionOf(goods: Goods, shopper?: Shopper, variant: Variant = cheapest(goods) ?? goods.variants[0]): Details & { promotional_goods_title: GoodsActivityKind, promotional_goods_price: string, promotional_spec_price: string, promotional_total_price: string } | null {
      for (const { kind, offer } of all) {
        const found = kind && offer?.(goods, variant, shopper)
        if (!found) continue
        const { price, ...details } = found
        return { promotional_goods_title: kind, promotional_goods_price: yuan(price), promotional_spec_price: yuan(price), promotional_total_price: yuan(price), ...details }
      }
      return null
    },
  }
}
