/*
 * Takes a deposit for goods and later sells them for the rest of the price. Book records an unpaid
 * booking and opens a payment; when that is paid, the pieces leave the stock and the booking
 * counts. The balance is an ordinary order whose terms carry the booking's id, and price, check,
 * reserved and placed each look the booking up by it. Deposits end at one time and balance
 * payments start at another, both set by the event.
 */
import { yuan } from '@/common/utils/money'
import { PromotionType } from '@/goods/api'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { Activity } from '../core/activities'
import { refuse } from '../core/router'
import type { Goods, Variant } from '../core/goods'
import type { Order } from '../core/orders'
import { now } from '../core/clock'
import { idSequence } from '../core/ids'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'
import { sumBy } from '../core/sum'

export interface PreSaleEvent {
  id: number
  goods: Goods
  /** Unit price in cents. */
  price: (variant: Variant) => number
  /**
   * Cents per piece; book multiplies it by the number booked.
   */
  deposit: number
  /** What the deposit takes off the balance payment. */
  worth: number
  /** The deadline for deposits. */
  until: number
  /**
   * Balance orders before this time are refused.
   */
  balanceFrom: number
  text: string
  /** How many one shopper may book. Absent: no limit. */
  limit?: number
}
/**
 * The callback of the deposit's payment sets paid, and placing the balance order sets order. If
 * that order is cancelled, the booking can be used for another.
 */
export interface Booking { id: number, no: string, shopper: Shopper, event: PreSaleEvent, variant: Variant, num: number, created: number, paid: boolean, order?: Order }

/** Pre-sales: a deposit reserves the goods, and the balance is paid through the normal checkout. */
export function createPreSales(shop: Shop) {
  const events: PreSaleEvent[] = []
  const bookings: Booking[] = []
  const next = idSequence(880)
  const eventOf = (goods: Goods) => events.find(event => event.goods === goods)
  const of = (shopper: Shopper) => bookings.filter(booking => booking.shopper === shopper)
  /** -1: no limit. */
  const remaining = (event: PreSaleEvent, shopper?: Shopper) => event.limit === undefined
    ? -1
    : Math.max(0, event.limit - sumBy((shopper ? of(shopper) : []).filter(booking => booking.event === event && booking.paid), ({ num }) => num))
  // The shopper must match as well as the id, so nobody can use another shopper's deposit.
  const booked = (id: Id | undefined, shopper?: Shopper) => bookings.find(booking => sameId(booking.id, id) && booking.shopper === shopper)

  const activity: Activity = {
    kind: 'pre_sale',
    price({ goods, variant, terms }, shopper) {
      const event = eventOf(goods)
      if (!event) return undefined
      // With a price of 1378.90 and a worth of 200, the balance is 1178.90 a piece. Without a
      // booking of the shopper's own the full price is shown.
      return terms.type === PromotionType.preSale && terms.id && booked(terms.id, shopper) ? event.price(variant) - event.worth : event.price(variant)
    },
    offer(goods, variant, shopper) {
      const event = eventOf(goods)
      if (!event) return undefined
      const price = event.price(variant)
      return {
        price,
        pre_sale: {
          goods: { pre_sale_price: yuan(price), deposit: yuan(event.deposit), deposit_deduction: yuan(event.worth) },
          event: { id: event.id, end_time: event.until, remaining_start_time: event.balanceFrom, description: event.text, remainingNumberOfTimes: remaining(event, shopper) },
        },
      }
    },
    check({ goods, variant, num, terms }, shopper) {
      const booking = terms.type === PromotionType.preSale ? booked(terms.id, shopper) : undefined
      if (!booking?.paid || booking.event.goods !== goods) refuse('预售商品请先支付定金')
      if (booking.order && booking.order.status !== -1) refuse('尾款订单已提交，请勿重复下单')
      // The deposit reserved this variant in this number, so the balance can't be moved to another
      // variant or quantity.
      if (booking.variant !== variant || booking.num !== num) refuse('商品与预售订单不符')
      if (booking.event.balanceFrom > now()) refuse('尾款支付尚未开始')
    },
    // Pieces the deposit has already taken from the stock, which this order may use even when none
    // are left. Once an order is linked the answer is 0, so one deposit doesn't cover two orders.
    reserved({ terms }, shopper) {
      const booking = booked(terms.id, shopper)
      return booking?.paid && !booking.order ? booking.num : 0
    },
    placed(order) {
      const booking = booked(order.lines[0].terms.id, order.shopper)
      if (booking) booking.order = order
    },
  }

  return {
    activity: shop.activities.add(activity),
    events,
    bookings,
    of,
    /** Opens the deposit's external payment. The booking counts once that is paid; an identical unpaid booking is reused. */
    book(shopper: Shopper, goods: Goods, variant: Variant, num: number) {
      const event = eventOf(goods) ?? refuse('预售活动已结束')
      if (event.until <= now()) refuse('定金支付已截止')
      if (!Number.isInteger(num) || num < 1) refuse('请输入正确的数量')
      const left = remaining(event, shopper)
      // The -1 has to be ruled out first, or every quantity would exceed it and goods without a
      // limit could not be booked.
      if (left !== -1 && num > left) refuse('超出购买限制')
      if (num > variant.stock) refuse('库存不足')
      // Asking again for the same thing opens another payment but adds no second booking.
      let booking = of(shopper).find(one => !one.paid && one.event === event && one.variant === variant && one.num === num)
      if (!booking) {
        const id = next()
        booking = { id, no: `YS${now()}${id}`, shopper, event, variant, num, created: now(), paid: false }
        bookings.push(booking)
      }
      const mine = booking
      return shop.payments.openTrade(event.deposit * num, () => {
        // Runs when the payment arrives, perhaps long after the checks above. A reused booking can
        // have two open payments, so the second must not take stock again, and the stock may have
        // sold out meanwhile.
        if (mine.paid || variant.stock < num) return false
        variant.stock -= num
        return mine.paid = true
      })
    },
  }
}
