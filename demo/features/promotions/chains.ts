/*
 * Lets leaders create chains, sells the chained goods at their normal price and credits the leader
 * once an order is received. The chains live in one list inside the closure, newest first, while
 * their orders are looked up in the shop's orders by the terms of the first line. The activity
 * hook validates lines against that list, and the event handler and the endpoints read the same
 * list. Sums are kept in cents and times in seconds until they are sent.
 */
import { sumBy } from '#demo/core/sum'
import { yuan } from '@/common/utils/money'
import { readShopTime } from '@/common/utils/time'
import { PromotionType } from '@/goods/api'
import { AfterSalesStatus } from '@/orders/after-sales/api'
import { OrderStatus } from '@/orders/api'
import type { RelayOrderRow } from '@/promotions/chain/api'
import { chainDetail, chainGoodsList, chainList, chainOrders, chainPriceRanges, createChain } from '@/promotions/chain/api'
import type { Id, Sent } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { Line } from '#demo/core/activities'
import { clockTime, now } from '#demo/core/clock'
import type { Goods } from '#demo/core/goods'
import { inStock } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import type { Order } from '#demo/core/orders'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'

interface Chain { id: number, leader: Shopper, name: string, title: string, start_at: number, end_at: number, goods: Goods[], created: number, views: number }

/** The leader's share of an amount, in cents. */
const profitOn = (amount: number) => Math.floor(amount * 0.08)
/**
 * Looks at the first line only, which is also the line that ties an order to its chain.
 */
const isRefunded = ({ status, lines }: Order) => status === OrderStatus.cancelled || lines[0].afterSales === AfterSalesStatus.done
/**
 * This is true for finished after-sales too, so callers that tell the two apart must test
 * `isRefunded` first.
 */
const isDisputed = ({ lines: [{ afterSales }] }: Order) => afterSales !== undefined && afterSales !== AfterSalesStatus.cancelled && afterSales !== AfterSalesStatus.refused
/**
 * A set keeps insertion order, so buyers come out in the order of their first appearance in
 * `orders`.
 */
const buyersOf = (orders: Order[]) => [...new Set(orders.map(order => order.shopper))]
const pictured = (goods: Goods) => ({ goods_id: goods.id, getGoodsImages: { image_url: goods.pictures[0] } })

/**
 * A received order that was refunded falls back to status 1, and `_status` then tells it apart.
 * The profit shown is for the single order and isn't zeroed by a refund.
 */
const orderRow = (order: Order): Sent<typeof RelayOrderRow> => ({
  avatar: order.shopper.avatar,
  username: order.shopper.username,
  user_phone: order.receiver.phone,
  goods_name: order.lines[0].goods.name,
  order_total: yuan(order.sums.goods),
  profit: yuan(profitOn(order.sums.goods)),
  status: order.status === OrderStatus.received && !isRefunded(order) ? 3 : 1,
  _status: isRefunded(order) ? 12 : isDisputed(order) ? 10 : 0,
})

/** Group chains: a leader offers a few goods at their normal prices and earns a share of what is sold. */
export function setUpChains(shop: Shop, isLeader: (shopper: Shopper) => boolean) {
  // New chains go to the front, so the lists need no sorting and `add` can return the first
  // element.
  const chains: Chain[] = []
  const nextId = idSequence(0)
  // Ends the request when the chain is unknown, so callers can use the result without a check.
  const find = (id: Id | undefined) => chains.find(chain => sameId(chain.id, id)) ?? refuse('接龙不存在')
  const isChained = ({ terms }: Line) => terms.type === PromotionType.groupChain
  // Unpaid orders don't count towards progress, buyers or profit. Refunded ones are still
  // included, and callers filter them where it matters.
  const ordersOf = (chain: Chain) => shop.orders.all.filter(({ payment, lines: [line] }) => payment && isChained(line) && sameId(line.terms.id, chain.id))
  function add(fields: Omit<Chain, 'id'>) {
    chains.unshift({ ...fields, id: nextId() })
    return chains[0]
  }

  // The start is inclusive and the end exclusive. Goods are compared by identity, so the chain
  // must hold the shop's own goods objects, not copies. Lines of other promotions pass untouched.
  function check(line: Line) {
    if (!isChained(line)) return
    const chain = find(line.terms.id)
    if (now() < chain.start_at) refuse('接龙尚未开始')
    if (now() >= chain.end_at) refuse('接龙已结束')
    if (!chain.goods.includes(line.goods)) refuse('该商品不在接龙中')
  }
  // An undefined price leaves lines outside chains to other activities. The same check serves both
  // the cart and the order.
  shop.activities.add({ price: line => isChained(line) ? line.variant.price : undefined, check, checkCart: check })
  // The share is paid on receipt rather than on payment, and is rounded down: goods worth 12,345
  // cents earn 987.
  shop.events.on('orderReceived', (order) => {
    if (isChained(order.lines[0])) shop.wallets.money(find(order.lines[0].terms.id).leader, profitOn(order.sums.goods), '接龙推广收入')
  })

  // The profit range is derived from the price range: prices from 1,000 to 2,000 cents give a
  // profit of 80 to 160.
  shop.on(chainPriceRanges, ({ good_ids }) => good_ids.map(id => shop.goods.get(id)).map((goods) => {
    const prices = goods.variants.map(variant => variant.price)
    const range = [Math.min(...prices), Math.max(...prices)]
    return { ...pictured(goods), sale_price_range: range.map(yuan), group_master_profit_range: range.map(profitOn).map(yuan) }
  }))
  shop.on(createChain, ({ name, title, goods_ids, ...times }, { shopper }) => {
    // Dividing by 1000 turns milliseconds into the seconds that `now()` counts in.
    const [start_at, end_at] = [times.start_at, times.end_at].map(time => (readShopTime(time) ?? refuse('时间格式不正确')) / 1000)
    const goods = goods_ids.map(id => shop.goods.get(id))
    if (!isLeader(shopper)) refuse('成为团长后才能创建接龙')
    // A start in the past is accepted, as long as the end is still ahead of both the start and the
    // present.
    if (end_at <= Math.max(start_at, now())) refuse('结束时间必须晚于开始时间和当前时间')
    if (!goods.length || goods.length > 5) refuse('请选择1至5个商品')
    // A chain sells at the normal price, which would clash with goods that already belong to
    // another promotion.
    if (goods.some(one => shop.activities.promotionOf(one))) refuse('活动商品不能参加接龙')
    add({ leader: shopper, name, title, start_at, end_at, goods, created: now(), views: 0 })
    return withMessage('创建成功')
  })

  const record = ({ id, name, title, start_at, end_at }: Chain) => ({ id, name, title, start_at, end_at })
  shop.on(chainDetail, ({ id }, { visitor }) => {
    const chain = find(id)
    // Every request by someone other than the leader counts as a view, including repeated ones.
    if (visitor !== chain.leader) chain.views++
    return record(chain)
  })
  shop.on(chainList, ({ good_num, ...paging }, { shopper }) => ({
    data: paginate(chains.filter(chain => chain.leader === shopper), paging, 'limit').map(chain =>
      ({ ...record(chain), view_num: chain.views, orders_count: buyersOf(ordersOf(chain)).length, create_time: clockTime(chain.created), goods: chain.goods.slice(0, Number(good_num)).map(pictured) })),
  }))
  shop.on(chainGoodsList, ({ id, ...paging }) => ({
    data: paginate(find(id).goods, paging, 'limit').map((goods) => {
      // Refunded orders are left out, so a refund lowers both the sold count and the number of
      // buyers.
      const orders = ordersOf(find(id)).filter(order => order.lines[0].goods === goods && !isRefunded(order))
      // With 6 sold and 18 in stock the progress is 6 / 24 = 0.25. When both are zero, the divisor
      // falls back to 1 and the progress is 0 instead of NaN.
      const sold = sumBy(orders, order => order.lines[0].num)
      return {
        ...pictured(goods),
        goods_name: goods.name,
        progress: sold / (sold + inStock(goods) || 1),
        order_total: sold,
        avatars: buyersOf(orders).map(buyer => buyer.avatar),
        join_num: buyersOf(orders).length,
        GetGoodsSpecPrice: goods.variants.map(variant => ({ sale_price: { spec_price: yuan(variant.price) } })),
      }
    }),
  }))
  shop.on(chainOrders, ({ id, ...paging }, { shopper }) => {
    if (find(id).leader !== shopper) refuse('只有团长可以查看接龙订单')
    // Newest first, so the buyers are also listed by their latest order. Paging counts buyers,
    // each with all of their orders. The profit leaves out refunds, but the number of users
    // doesn't, and each order's share is rounded before summing, just as in the wallet.
    const orders = ordersOf(find(id)).toReversed()
    return {
      profit_total: sumBy(orders.filter(order => !isRefunded(order)), order => profitOn(order.sums.goods)) / 100,
      user_total: buyersOf(orders).length,
      data: paginate(buyersOf(orders), paging, 'limit').map(buyer => orders.filter(order => order.shopper === buyer).map(orderRow)),
    }
  })

  return { add }
}
