/*
 * Gives out coupons in two ways: as a package that shoppers claim from, and through a paid order
 * shared with friends. Both create their offers during setup and hand them out through the shop's
 * coupon service. The package relies on that service to tell who holds what, while shared orders
 * keep their own record of takers.
 */
import { claimFromPackage, claimSharedOrderOffer, couponPackage, sharedOrderOffer } from '@/benefits/api'
import { OrderStatus } from '@/orders/api'
import { sameId } from '@/shell/schema'
import type { CouponOffer } from '#demo/core/coupons'
import type { Order } from '#demo/core/orders'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'

const addOffer = ({ coupons }: Shop, title: string, amount: number, minimum: number, left: number) =>
  coupons.add({ title, amount, minimum, left, scope: {}, valid: { days: 14 }, explain: '全场商品可用，每单限用一张。', open: false })

export function servePackage(shop: Shop) {
  const { on, coupons } = shop
  // Each row is amount, minimum and number left, in cents: the first takes 6 yuan off without a
  // minimum. The third has one coupon left and the last has none, so those cases can be seen at
  // once.
  const offers = [[600, 0, 3000], [1800, 15_900, 800], [4000, 39_900, 1], [10_000, 99_900, 0]].map(([amount, minimum, left]) => addOffer(shop, '礼包专享券', amount, minimum, left))
  const state = { offers, isRunning: true, canBeShared: true }
  // Gives true or refuses, which lets the endpoint below chain its reply with `&&`.
  const checkRunning = () => state.isRunning || refuse('活动不存在或已结束')

  on(couponPackage, (_, { visitor }) => checkRunning() && {
    id: 1,
    name: '岚桥宠粉券包',
    is_can_share_friend: state.canBeShared ? 1 : 0,
    vouchers: offers.map(offer => ({ id: offer.id, money: offer.amount / 100, threshold_money: offer.minimum / 100, num: offer.left, is_get: coupons.holds(visitor, offer) ? 1 : 0 })),
  })
  on(claimFromPackage, ({ voucher_ids, claim_all }, { shopper }) => {
    checkRunning()
    // Claiming all skips offers that are used up or already held, so at the start a new shopper
    // gets three of the four. Offers chosen by id are not filtered here and go to `receive` as
    // they are.
    const wanted = offers.filter(offer => claim_all ? offer.left > 0 && !coupons.holds(shopper, offer) : voucher_ids.some(id => sameId(id, offer.id)))
    if (!wanted.length) refuse('没有可领取的优惠券')
    for (const offer of wanted) coupons.receive(shopper, offer.id)
    return withMessage('领取成功')
  })
  return state
}

/** The coupons that a paid order gives to the friends with whom it is shared. */
export function serveSharedOrders(shop: Shop) {
  const { on, coupons, orders, rewards } = shop
  const offers = (rewards.share?.coupons ?? []).map(({ amount, minimum }) => addOffer(shop, '好友分享券', amount, minimum, 9999))
  const takers = new Map<Order, Shopper[]>()

  // The link may carry several numbers separated by commas, and the first one counts. An order
  // without a payment is treated as an invalid link.
  const orderOf = (numbers: string) => orders.all.find(order => order.no === String(numbers).split(',')[0] && order.payment) ?? refuse('分享链接已失效')
  // 1 means already taken, -1 not allowed, 0 free to claim. Takers are checked first, so they
  // still see 1 if the order is cancelled later.
  function statusOf(order: Order, visitor?: Shopper) {
    if (visitor && takers.get(order)?.includes(visitor)) return 1
    return order.shopper === visitor || order.status === OrderStatus.cancelled ? -1 : 0
  }
  const terms = ({ amount, minimum }: CouponOffer) => ({ money: amount / 100, threshold: minimum ? 1 : 0, threshold_money: minimum / 100 })

  on(sharedOrderOffer, ({ order_no }, { visitor }) => ({
    status: statusOf(orderOf(order_no), visitor),
    list: { couponList: offers.map(terms), config: { description: rewards.share?.rules } },
  }))
  on(claimSharedOrderOffer, ({ order_no }, { shopper }) => {
    const order = orderOf(order_no)
    const status = statusOf(order, shopper)
    if (status) refuse(status === 1 ? '你已经领取过此券' : '你不能领取此券')
    for (const offer of offers) coupons.give(shopper, offer)
    // The buyer is rewarded once per order, with the first taker. This must run before the taker
    // is recorded, or the test would never pass.
    if (!takers.has(order)) coupons.give(order.shopper, offers[0])
    takers.set(order, [...takers.get(order) ?? [], shopper])
    return withMessage('领取成功')
  })
}
