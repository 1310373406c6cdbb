/*
 * Serves the pre-sale pages and seeds `regular` with bookings in each state. A booking is made
 * with a deposit, and a separate order later pays the balance; the status is never stored but
 * derived from these two payments. Endpoints and seeds share the shop's pre-sale state, so seeded
 * bookings take the same path as a shopper's own.
 */
import { yuan } from '@/common/utils/money'
import { PromotionType } from '@/goods/api'
import { OrderStatus } from '@/orders/api'
import type { PreSaleOrder } from '@/promotions/pre-sale/api'
import { bookPreSale, preSaleEvent, preSaleGoodsList, preSaleOrderList, PreSaleOrderStatus } from '@/promotions/pre-sale/api'
import type { Sent } from '@/shell/schema'
import type { Booking, PreSaleEvent } from '#demo/activities/pre-sale'
import { DAY, HOUR, now } from '#demo/core/clock'
import { cheapest } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import { paginate } from '#demo/core/paginate'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import { tile } from '#demo/media/tiles'
import { variantName } from '#demo/records/variant-name'
import { percent } from '#demo/activities/price-cut'
import { seedOrder } from '#demo/seeds/orders'
import type { Cast } from './cast'

/**
 * Indexed by `PreSaleOrderStatus`, so the order must match: deposit due, balance due, completed.
 */
const STATUS_TEXTS = ['待付款', '待付尾款', '已完成']

/** The paid order of the balance. */
const balanceOf = ({ order }: Booking) => order?.payment && order.status !== OrderStatus.cancelled ? order : undefined
/**
 * A cancelled or unpaid balance order counts for nothing, so such a booking goes back to balance
 * due.
 */
const statusOf = (booking: Booking) => balanceOf(booking) ? PreSaleOrderStatus.completed : booking.paid ? PreSaleOrderStatus.balanceDue : PreSaleOrderStatus.depositDue
/**
 * Only an unpaid booking can close. Once the deposit is paid, the end of the event no longer
 * matters.
 */
const isClosed = ({ paid, event }: Booking) => !paid && event.until <= now()

/**
 * `real_amount` is what has been paid so far: with a deposit of 5,000 cents for one piece and a
 * balance payment of 12,000, it is 17,000. Before the deposit it is 0. `order_id` is 0 until the
 * balance has been paid.
 */
function orderRow(booking: Booking): Sent<typeof PreSaleOrder> {
  const { event, variant, num } = booking
  const { goods } = event
  return {
    id: booking.id,
    order_id: balanceOf(booking)?.id ?? 0,
    order_no: booking.no,
    status: statusOf(booking),
    status_txt: isClosed(booking) ? '已关闭' : STATUS_TEXTS[statusOf(booking)],
    is_closed: isClosed(booking),
    goods_id: goods.id,
    spec_sku: variant.key,
    event_id: event.id,
    quantity: num,
    amount: yuan(event.price(variant)),
    real_amount: yuan((booking.paid ? event.deposit * num : 0) + (balanceOf(booking)?.payment!.amount ?? 0)),
    remaining_start_time: event.balanceFrom,
    goods: { goods_name: goods.name, goods_sku: goods.sku, goodsImages: { image_url: goods.pictures[0] } },
    goodsSpec: { spec_sku_name: variantName(goods, variant) },
  }
}

export function setUpPreSales(shop: Shop, cast: Cast) {
  const { preSales } = shop.promotions
  // This is only the period shown for the campaign. Whether goods are listed depends on the
  // `until` of their own event.
  const period = { start_time: now() - DAY, end_time: now() + 30 * DAY }

  shop.on(preSaleEvent, () => ({ ...period, event_name: '新品预售', banner: tile({ size: [702, 300], hue: 262, title: '新品抢先订', line: '定金翻倍抵', things: ['watch', 'hourglass-not-done', 'handbag'] }) }))
  shop.on(preSaleGoodsList, paging => ({
    list: paginate(preSales.events.filter(event => event.until > now()), paging, 'size').map(({ goods, price }) =>
      ({ goods_id: goods.id, goods: { goods_name: goods.name, image_url: goods.pictures[0] }, pre_sale_price: yuan(price(cheapest(goods) ?? goods.variants[0])) })),
  }))
  shop.on(preSaleOrderList, ({ status, ...paging }, { shopper }) => {
    // An empty status lists everything. Any other leaves out closed bookings, which would
    // otherwise show up among those with a deposit due.
    const found = preSales.of(shopper).filter(booking => status === '' || (statusOf(booking) === Number(status) && !isClosed(booking)))
    return { data: paginate(found.toReversed(), paging, 'size').map(orderRow) }
  })
  shop.on(bookPreSale, ({ goods_id, spec_sku, quantity }, { shopper }) => {
    const goods = shop.goods.get(goods_id)
    const variant = goods.variants.find(variant => variant.key === spec_sku) ?? refuse('该规格不存在，请重新选择')
    // Booking yields the trade for the deposit, whose payment parameters go back to the client.
    return shop.payments.wechatParams(preSales.book(shopper, goods, variant, Number(quantity)))
  })

  return { period, ...seed(shop, cast) }
}

function seed(shop: Shop, { regular, goods }: Cast) {
  const { preSales } = shop.promotions
  // The fourth event, `i` = 3, opens its balance payment only in a week, which gives the example
  // that isn't due yet.
  const nextId = idSequence(0)
  // Most of these goods have arrived, so that a balance can be paid right after its deposit.
  const events = goods.preSales.map((goods, i): PreSaleEvent => ({
    id: nextId(),
    goods,
    price: percent(92),
    deposit: 5000,
    worth: 10_000,
    until: now() + 7 * DAY,
    balanceFrom: i === 3 ? now() + 7 * DAY : now() - HOUR,
    text: '定金支付后不予退还。请在尾款支付开始后，到预售订单中支付尾款。',
  }))
  // The events are registered before the first booking is made for them.
  preSales.events.push(...events)

  function book(event: PreSaleEvent, paid: boolean) {
    const [variant] = event.goods.variants
    const trade = preSales.book(regular, event.goods, variant, 1)
    if (paid) shop.payments.report(trade)
    // `preSales.book` returns the trade, so the new booking is read from the end of the list,
    // before another one is made.
    return preSales.bookings.at(-1)!
  }
  function complete(event: PreSaleEvent) {
    const booking = book(event, true)
    // The order's terms carry the booking's id, not the event's, since the balance belongs to one
    // particular booking.
    shop.orders.ship(seedOrder(shop, regular, event.goods, { terms: { type: PromotionType.preSale, id: booking.id } }))
    return booking
  }
  events.slice(4).forEach(complete)
  // The booking is made while the event is open and then given its own copy of the event that
  // ended yesterday. Changing the shared event instead would end it for everyone, including the
  // completed booking of the same goods.
  const closed = Object.assign(book(events[4], false), { event: { ...events[4], until: now() - DAY } })
  // Evaluated in the order written, so `depositDue` is the newest booking. The fourth event is
  // booked but not completed, as its balance can't be paid yet.
  return { closed, completed: complete(events[0]), notYetDue: book(events[3], true), balanceDue: book(events[2], true), depositDue: book(events[1], false) }
}
