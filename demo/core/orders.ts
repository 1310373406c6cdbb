import type { AfterSalesStatus } from '@/orders/after-sales/api'
import type { PaymentBenefits } from '@/checkout/payment/api'
import { OrderStatus } from '@/orders/api'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { Activity, Line } from './activities'
import type { Coupon } from './coupons'
import { refuse } from './router'
import { now } from './clock'
import { idSequence } from './ids'
import type { Region } from './regions'
import type { Shop } from './shop'
import type { Shopper } from './shoppers'
import type { Voucher } from './vouchers'

export interface OrderLine extends Line {
  id: number
  /** Unit price in cents. */
  price: number
  activity?: Activity
  /** The status of its latest work order. */
  afterSales?: AfterSalesStatus
  reviewId?: Id
}

/** The orders created by one submission. They share its coupon and envelope. */
export interface Purchase {
  orders: Order[]
  coupon?: Coupon
  envelope?: Voucher
  /** For a claim of points goods: only a payment that names the coupon gets it. */
  mustNameVouchers?: boolean
  /** Binds the coupon that such a payment names. */
  takeCoupon?: (id: number) => void
}

export interface Payment {
  /** `pay_type`. */
  type: number
  at: number
  /** Cents that were charged for this order. */
  amount: number
  points: number
  random: number
  /** Points earned by the purchase. */
  earned: number
  cardId?: number
}

export interface Order {
  id: number
  no: string
  shopper: Shopper
  purchase: Purchase
  /** One line, except for a package price. */
  lines: OrderLine[]
  status: OrderStatus
  created: number
  payUntil: number
  /** This order's share of each amount, in cents. */
  sums: {
    goods: number
    freight: number
    coupon: number
    envelope: number
    full: number
    first: number
    /** The most that points can pay. */
    points: number
    /** The random reduction that some payment types give. */
    random: number
  }
  receiver: { username: string, phone: string, region: Region, street: string, addressId?: number }
  /** Set for store pick-up. */
  pickUp?: { storeId: number, person: string, phone: string }
  idCard: { number: string, front: string, back: string }
  remark: string
  payment?: Payment
  parcel?: { company: string, no: string, track: { context: string, at: number }[] }
  received?: number
  /** The merchant has excluded it from after-sales. */
  isFinalSale?: boolean
  deleted?: boolean
}

const PAY_WITHIN = 30 * 60

/** The amount due, with the benefits that the payment names. The random reduction comes on top. */
export const due = ({ sums }: Order, { coupon_id, envelope_id, point_set_off }: PaymentBenefits = {}) =>
  sums.goods + sums.freight - sums.full - sums.first - (coupon_id ? sums.coupon : 0) - (envelope_id ? sums.envelope : 0) - (point_set_off ? sums.points : 0)

/** What a payment that can't name any benefits gets: the vouchers that the order was placed with. */
export const heldVouchers = ({ coupon, envelope, mustNameVouchers }: Purchase): PaymentBenefits => mustNameVouchers ? {} : { coupon_id: coupon?.id, envelope_id: envelope?.id }

/** A purchase holds its vouchers until every order was cancelled or paid without them. */
export function releaseVouchers({ orders, coupon, envelope }: Purchase) {
  const isFree = (kind: 'coupon' | 'envelope') => orders.every(({ status, payment, sums }) => status === OrderStatus.cancelled || (payment && !sums[kind]))
  if (coupon && isFree('coupon')) coupon.heldBy = coupon.spent = undefined
  if (envelope && isFree('envelope')) envelope.heldBy = envelope.spent = undefined
}

export function createOrders(shop: Shop) {
  const all: Order[] = []
  const next = idSequence(20_000)
  const nextLine = idSequence(70_000)

  const of = (shopper: Shopper) => all.filter(order => order.shopper === shopper && !order.deleted).toReversed()

  /** Returns stock, vouchers, points and money. */
  function cancel(order: Order) {
    if (order.status === OrderStatus.cancelled) refuse('订单已取消')
    const waitsInStore = order.pickUp && order.status === OrderStatus.shipped
    if (order.status > OrderStatus.toShip && !waitsInStore) refuse('订单已发货，不能取消')
    order.status = OrderStatus.cancelled
    for (const { goods, variant, num } of order.lines) {
      variant.stock += num
      if (order.payment) goods.sold -= num
    }
    if (order.payment) shop.payments.refund(order, order.payment.amount, '订单取消')
    releaseVouchers(order.purchase)
    for (const activity of new Set(order.lines.map(line => line.activity))) activity?.cancelled?.(order)
    shop.events.emit('orderCancelled', order)
  }

  return {
    all,
    of,
    /** A line of a package has an id of its own, which stands for the whole package. */
    get: (shopper: Shopper, id: Id | undefined) => of(shopper).find(order => [order, ...order.lines].some(one => sameId(one.id, id))) ?? refuse('订单不存在'),
    /** By one order number, or several joined by commas. */
    byNo(shopper: Shopper, numbers: unknown): Order[] {
      const wanted = String(numbers ?? '').split(',').filter(Boolean)
      const found = wanted.map(no => of(shopper).find(order => order.no === no) ?? refuse('订单不存在'))
      return found.length ? [...new Set(found)] : refuse('订单不存在')
    },
    /** Only for the checkout, which has validated everything. */
    open(fields: Omit<Order, 'id' | 'no' | 'status' | 'created' | 'payUntil' | 'lines' | 'sums'> & { lines: Omit<OrderLine, 'id'>[], sums: Omit<Order['sums'], 'random'> }): Order {
      const id = next()
      const created = now()
      const day = new Date(created * 1000).toISOString().slice(0, 10).replaceAll('-', '')
      const order: Order = {
        ...fields,
        id,
        no: `LQ${day}${id}`,
        status: OrderStatus.unpaid,
        created,
        payUntil: created + PAY_WITHIN,
        lines: fields.lines.map(line => ({ ...line, id: nextLine() })),
        sums: { ...fields.sums, random: 10 + id * 37 % 90 },
      }
      all.push(order)
      return order
    },
    cancel,
    /** Cancels unpaid orders whose deadline has passed. */
    closeOverdue() {
      for (const order of all) {
        if (order.status === OrderStatus.unpaid && order.payUntil <= now()) cancel(order)
      }
    },
    ship(order: Order, { company = '顺丰速运', at = now() } = {}) {
      if (order.status !== OrderStatus.toShip && order.status !== OrderStatus.customs) refuse('订单不能发货')
      order.status = OrderStatus.shipped
      order.parcel = { company, no: `SF${1_000_000_000_000 + order.id * 7919}`, track: [
        { context: '包裹已出库，正在发往转运中心', at },
        { context: '商家已发货，等待揽收', at: Math.max(order.payment?.at ?? 0, at - 3600) },
      ] }
      shop.events.emit('orderShipped', order)
    },
    receive(order: Order, at = now()) {
      if (order.status !== OrderStatus.shipped) refuse('订单状态已变化，请刷新后重试')
      order.status = OrderStatus.received
      order.received = at
      order.parcel?.track.unshift({ context: '快件已签收，感谢您的惠顾', at })
      shop.events.emit('orderReceived', order)
    },
  }
}
