/*
 * Turns the lines that a shopper wants to buy into priced quotes and then into orders. `quote`
 * sets prices, package price and freight; `place` quotes again for itself, runs the checks on
 * stock, delivery, identity and discounts, and then splits the discounts over the orders. Stock,
 * vouchers and the cart are changed after those checks, so a purchase they refuse leaves the three
 * as they were. Sums are in cents throughout and are converted to yuan only for the freight fields
 * of a preview.
 */
import { cents, yuan } from '@/common/utils/money'
import type { Amount } from '@/common/utils/money'
import type { Activity, Line } from './activities'
import type { CartEntry } from './carts'
import { refuse } from './router'
import { delivers, freightFor } from './freight'
import type { Goods } from './goods'
import { inStock } from './goods'
import type { Order, OrderLine, Purchase } from './orders'
import type { Region } from './regions'
import { allocate } from './allocate'
import type { Shop } from './shop'
import type { Shopper } from './shoppers'
import { sum, sumBy } from './sum'

/**
 * The price is for one piece, so totals have to multiply it by `num`. The activity is the one that
 * set the price, and is absent at the normal price.
 */
type PricedLine = Omit<OrderLine, 'id'>

interface Quote {
  lines: PricedLine[]
  /** The goods total in cents. */
  money: number
  freight: ReturnType<typeof freightFor>
  /** Goods that can't be delivered to the region. */
  undeliverable: Goods[]
  /** The package price that applies, and what it saves. */
  bundle?: { activity: Activity, saves: number }
}

/** The discounts stated in the order form. The shop recomputes and compares them. */
export interface Claims { coupon: Amount, envelope: Amount, full: Amount, first: Amount, total: Amount, goods?: Amount }

/**
 * The presence of `pickUp` switches the rules: no region is used for the quote, no identity is
 * asked for, and the orders carry no freight.
 */
export interface Delivery {
  receiver: Order['receiver']
  pickUp?: Order['pickUp']
  idCard: Order['idCard']
  remark: string
  /** The region that the preview was priced for. Its freight counts towards the points limit, even for pick-up. */
  home?: Region
}

/** Every purchase goes through this checkout. Activities only change prices and add checks. */
export function createCheckout(shop: Shop) {
  function quote(shopper: Shopper | undefined, lines: Line[], region?: Region): Quote {
    // The lines keep their order, which later steps rely on when they match bundle prices and
    // freight shares by index.
    let priced: PricedLine[] = lines.map(line => ({ ...line, ...shop.activities.price(line, shopper) }))
    // Has to be taken before the loop, which replaces the prices. If two single pieces cost 30000
    // alone and 21000 as a package, `saves` is 9000.
    const alone = total(priced)
    let bundle: Quote['bundle']
    for (const activity of shop.activities.all) {
      const prices = activity.bundlePrices?.(lines)
      if (!prices) continue
      // The bundle's activity also replaces the one that priced the line alone, so the later
      // `check`, `reserved` and `placed` calls go to the bundle. The first activity that returns
      // prices wins.
      priced = priced.map((line, i) => ({ ...line, price: prices[i], activity }))
      bundle = { activity, saves: alone - total(priced) }
      break
    }
    // Summed after the bundle is applied, so freight is worked out from the reduced total.
    const money = total(priced)
    return {
      lines: priced,
      money,
      bundle,
      freight: freightFor(lines, money, region),
      undeliverable: region ? lines.map(line => line.goods).filter(goods => !delivers(goods, region)) : [],
    }
  }

  /** Pieces to take off the stock now. */
  const takes = (line: PricedLine, shopper: Shopper) => line.num - (line.activity?.reserved?.(line, shopper) ?? 0)

  /** Lines of the same variant are counted together. */
  function checkStock(shopper: Shopper, lines: PricedLine[]) {
    const wanted = new Map<Line['variant'], number>()
    for (const line of lines) {
      if (!Number.isInteger(line.num) || line.num < 1) refuse('请输入正确的数量')
      // With a stock of 4, lines of 3 and 2 pieces of one variant pass one by one, but the running
      // count reaches 5 at the second line and is refused. Reserved pieces are already off the
      // stock, so a shopper with one piece reserved can still buy it at stock 0: the count is 0.
      const num = takes(line, shopper) + (wanted.get(line.variant) ?? 0)
      wanted.set(line.variant, num)
      if (num > line.variant.stock) refuse(inStock(line.goods) ? `${line.goods.name} 库存不足` : `${line.goods.name} 已售罄`)
    }
  }

  /** Validates the whole purchase before anything is changed. */
  function check(shopper: Shopper, lines: PricedLine[], isPickUp: boolean) {
    checkStock(shopper, lines)
    for (const line of lines) {
      if (!line.goods.delivery.includes(isPickUp ? 2 : 1)) refuse(isPickUp ? '该商品不支持到店自提' : '该商品仅支持到店自提')
      // Only the activity that set the line's price is asked, unlike `checkCart`, which is put to
      // all activities.
      line.activity?.check?.(line, shopper)
    }
  }

  function checkIdentity(lines: Line[], { pickUp, idCard }: Delivery) {
    if (pickUp) return
    const trades = lines.map(line => line.goods.trade)
    if (trades.includes('海外直邮') && !(idCard.front && idCard.back)) refuse('请完善身份证正反面信息！')
    // Independent of the test above, so a mixed purchase can need both the photos and the number.
    if (trades.some(trade => trade === '保税直供' || trade === '香港直邮') && !idCard.number) refuse('请选择实名认证信息')
  }

  /** Verifies the claimed discounts and finds the vouchers that they come from. An amount of 0 claims nothing. */
  function claim(shopper: Shopper, { lines, money }: Quote, claims: Claims) {
    const goods = lines.map(line => line.goods)
    const [coupon, envelope, full, first] = [claims.coupon, claims.envelope, claims.full, claims.first].map(cents)
    const claimedVouchers = {
      coupon: coupon ? shop.coupons.findByAmount(shopper, coupon, goods, money) : undefined,
      envelope: envelope ? shop.envelopes.findByAmount(shopper, envelope, goods, money) : undefined,
    }
    // Only the shop's own stock counts towards the first-order discount; the other discounts look
    // at all lines.
    const own = lines.filter(line => line.goods.ownStock)
    // The claimed total is the sum of the discounts, not the amount to pay: coupon 1000, envelope
    // 500 and full 2000 require a total of 3500. The goods total is compared only if the form
    // states it.
    const isOff = (claims.goods !== undefined && cents(claims.goods) !== money)
      || (full && full !== shop.reductions.full(lines.map(line => ({ goods: line.goods, money: line.price * line.num })), coupon + envelope))
      || (first && first !== shop.reductions.first(shopper, total(own)))
      || cents(claims.total) !== coupon + envelope + full + first
      || [coupon, envelope, full, first].some(amount => amount < 0)
    if (isOff) refuse('订单金额已变化，请重新确认')
    return { claimedVouchers, amounts: { coupon, envelope, full, first } }
  }

  return {
    quote,
    checkStock,
    /** Creates one order for each line, or a single order for a package. */
    place(shopper: Shopper, lines: Line[], delivery: Delivery, claims: Claims, taken: CartEntry[] = []): Order[] {
      if (!lines.length) refuse('请选择商品')
      const region = delivery.pickUp ? undefined : delivery.receiver.region
      const quoted = quote(shopper, lines, region)
      // Also passes the ids of the undeliverable goods along with the refusal, though the message
      // names just the first.
      if (quoted.undeliverable.length) refuse(`${quoted.undeliverable[0].name} 暂不支持配送至该地区`, 400, quoted.undeliverable.map(goods => goods.id))
      check(shopper, quoted.lines, Boolean(delivery.pickUp))
      checkIdentity(lines, delivery)
      const { claimedVouchers, amounts } = claim(shopper, quoted, claims)

      const freight = delivery.pickUp ? quoted.lines.map(() => 0) : quoted.freight.shares
      const off = amounts.coupon + amounts.envelope + amounts.full + amounts.first
      // Points are worked out last, from what remains after the other discounts: goods 20000 plus
      // freight 1000 less 3500 off gives 17500.
      const points = shop.reductions.points(shopper, quoted.money + freightFor(lines, quoted.money, delivery.home).total - off)

      // A package must stay in one order because its prices hold only for all lines together.
      const parcels = quoted.bundle ? [quoted.lines] : quoted.lines.map(line => [line])
      const goods = parcels.map(total)
      // Splits by goods total so that the parts add up exactly. A coupon of 1000 over orders of
      // 9900 and 5000 gives 664.43 and 335.57, rounded down to 664 and 335; the cent left over
      // goes to the larger fraction, making 664 and 336.
      const share = (amount: number) => allocate(amount, goods)
      const shares = { coupon: share(amounts.coupon), envelope: share(amounts.envelope), full: share(amounts.full), first: share(amounts.first), points: share(points) }

      // One object is shared by all orders of this purchase. Its list fills up during the loop
      // below, so a listener for the first order doesn't see the later ones yet.
      const purchase: Purchase = { orders: [], coupon: claimedVouchers.coupon, envelope: claimedVouchers.envelope }
      for (const voucher of [claimedVouchers.coupon, claimedVouchers.envelope]) {
        // The voucher is held by the purchase as a whole, since its amount may be spread over
        // several orders.
        if (voucher) voucher.heldBy = purchase
      }
      parcels.forEach((parcel, i) => {
        for (const line of parcel) line.variant.stock -= takes(line, shopper)
        const { receiver, pickUp, idCard, remark } = delivery
        const order = shop.orders.open({
          shopper,
          purchase,
          lines: parcel,
          receiver,
          pickUp,
          idCard,
          remark,
          sums: {
            goods: goods[i],
            freight: quoted.bundle ? sum(freight) : freight[i],
            coupon: shares.coupon[i],
            envelope: shares.envelope[i],
            full: shares.full[i],
            first: shares.first[i],
            points: shares.points[i],
          },
        })
        // Comes before the notifications, so that activities and listeners find the order in its
        // purchase.
        purchase.orders.push(order)
        // The set notifies an activity once per order even if it priced several lines of a
        // package.
        for (const activity of new Set(parcel.map(line => line.activity))) activity?.placed?.(order)
        shop.events.emit('orderPlaced', order)
      })
      // Only the entries handed in as `taken` leave the cart; a purchase that passes none doesn't
      // touch it.
      shop.carts.remove(shopper, taken)
      return purchase.orders
    },
    /** The freight fields of an order preview. */
    freightRecord: ({ total, small }: Quote['freight']) => ({
      freight: yuan(total),
      freight_details: { is_increase_shipping: small ? 1 : 0, condition_amount: yuan(small?.from ?? 0), increase_shipping: yuan(small?.adds ?? 0) } as const,
    }),
  }
}

/**
 * `parcels.map(total)` passes the index as a second argument, so an optional second parameter here
 * would silently receive it.
 */
export const total = (lines: { price: number, num: number }[]) => sumBy(lines, line => line.price * line.num)
