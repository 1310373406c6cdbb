/*
 * Creates an order by the same route as a purchase, and then adjusts what a purchase made now
 * would get wrong: its dates, and the stock and sales figures. The caller gets the order itself
 * and can move it on to further states.
 */
import { PayType } from '@/checkout/payment/api'
import type { Terms } from '../core/activities'
import { DAY } from '../core/clock'
import type { Goods } from '../core/goods'
import type { Order } from '../core/orders'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'

interface Options { daysAgo?: number, num?: number, paid?: boolean, pickUp?: boolean, terms?: Terms }

/** An order placed through the real checkout to the shopper's default address, and then dated back. */
export function seedOrder(shop: Shop, shopper: Shopper, goods: Goods, { daysAgo = 0, num = 1, paid = true, pickUp = false, terms = {} }: Options = {}): Order {
  // The shopper needs a default address with a region and a default identity before this call.
  const { username, phone, region, street, id: addressId } = shop.addresses.defaultOf(shopper)!
  const identity = shop.realNames.of(shopper).find(identity => identity.default)!
  const [variant] = goods.variants
  // Read before the checkout, which may change both.
  const [stock, sold] = [variant.stock, goods.sold]

  const [order] = shop.checkout.place(shopper, [{ goods, variant, num, terms }], {
    receiver: { username, phone, region: region!, street, addressId },
    pickUp: pickUp ? { storeId: shop.stores.all[0].id, person: username, phone } : undefined,
    idCard: { number: identity.id_card, front: identity.id_card_front_img, back: identity.id_card_back_img },
    remark: '',
    home: region,
  }, { coupon: 0, envelope: 0, full: 0, first: 0, total: 0 })
  // Without this step the order stays unpaid.
  if (paid) shop.payments.report(shop.payments.openFor([order], PayType.wechat))
  order.created -= daysAgo * DAY
  // Needs the shifted creation time. A dated order was paid 60 after it; one from today at the
  // same moment, so that no payment lies in the future.
  if (order.payment) order.payment.at = order.created + (daysAgo ? 60 : 0)

  // The assortment's figures already include past orders. Leaving them alone keeps features' seeds independent.
  variant.stock = stock
  goods.sold = sold
  return order
}
