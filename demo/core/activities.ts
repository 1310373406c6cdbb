import type { GoodsActivityKind, PromotionalData } from '@/goods/api'
import { yuan } from '@/common/utils/money'
import type { Id, Sent } from '@/shell/schema'
import type { Goods, Variant } from './goods'
import { cheapest } from './goods'
import type { Order } from './orders'
import type { Shopper } from './shoppers'

/** The terms of a purchase, as the request states them. */
export interface Terms {
  /** `promotion_type` and its `promotion_id`. */
  type?: number
  id?: Id
  /** 1: the normal price although an activity is running; 2: the group or new-user price. */
  direct?: number
  bargain?: boolean
  trial?: boolean
  /** For a group buy: -1 opens a group, another id joins it. */
  group?: number
}

/** A quantity of one variant that is about to be bought. */
export interface Line { goods: Goods, variant: Variant, num: number, terms: Terms }

/** The fields of `promotional_data` that are specific to one kind of activity. */
export type Details = Omit<Sent<typeof PromotionalData>, `promotional_${string}`>

/**
 * A promotion that plugs into the checkout, which asks it for prices and notifies it of its orders.
 * A feature adds its own with `activities.add`.
 */
export interface Activity {
  /** Unit price in cents, or undefined if the activity doesn't apply to the line. */
  price: (line: Line, shopper?: Shopper) => number | undefined
  /** Refuses a purchase that breaks the activity's rules. */
  check?: (line: Line, shopper: Shopper) => void
  /** Refuses a line that may not go into a cart. It is asked about every line, not only those that it prices. */
  checkCart?: (line: Line, shopper: Shopper) => void
  /** Pieces that are already off the stock for this shopper. */
  reserved?: (line: Line, shopper: Shopper) => number
  /** Prices that apply only to all lines together, one for each line. */
  bundlePrices?: (lines: Line[]) => number[] | undefined

  /** Its `promotional_goods_title`. Absent for activities that the goods detail doesn't advertise. */
  kind?: GoodsActivityKind
  /** The advertised price in cents and further details, or undefined for goods that are not in the activity. */
  offer?: (goods: Goods, variant: Variant, shopper?: Shopper) => { price: number } & Details | undefined

  placed?: (order: Order) => void
  paid?: (order: Order) => void
  cancelled?: (order: Order) => void
}

/** The terms that get an activity's advertised price. */
export const ADVERTISED: Terms = { direct: 2 }

export function createActivities() {
  const all: Activity[] = []

  return {
    all,
    /** Activities added later take precedence. */
    add<One extends Activity>(activity: One): One {
      all.unshift(activity)
      return activity
    },
    /** A line's unit price, and the activity that sets it. */
    price(line: Line, shopper?: Shopper): { price: number, activity?: Activity } {
      for (const activity of all) {
        const price = activity.price(line, shopper)
        if (price !== undefined) return { price, activity }
      }
      return { price: line.variant.price }
    },
    /** The goods' `promotional_data`. */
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
