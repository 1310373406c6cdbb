/*
 * Answers the submit page: it previews goods or a cart, offers vouchers and reductions, and places
 * the orders. Previews and orders build their lines with the same helpers, lineOf for a single
 * purchase and chosen for the cart, so both price the same thing. The amounts the page collects on
 * the way come back with the order as claims, and checkout.place gets them beside the lines and
 * the delivery. Requests and replies hold yuan, while the calculations use cents.
 */
import { sumBy } from '#demo/core/sum'
import { applyCoupon, applyEnvelope, buyNow, channelsOrder, firstOrderReduction, fullReduction, orderCart, pointsSetOff, previewCart, previewGoods, redeemCoupon, usableCoupons, usableEnvelopes } from '@/checkout/submit/api'
import type { BuyGoodsInfo, CartPreview, CheckoutCoupon, CheckoutRedEnvelope, freightOf, GoodsPreview, OrderCreated, SubmitOrderForm } from '@/checkout/submit/api'
import { cents, yuan } from '@/common/utils/money'
import { PromotionType } from '@/goods/api'
import type { ParamsOf } from '@/shell/endpoint'
import type { Id, Sent } from '@/shell/schema'
import type { Line, Terms } from '#demo/core/activities'
import type { CartEntry } from '#demo/core/carts'
import type { Claims, Delivery } from '#demo/core/checkout'
import type { Coupon } from '#demo/core/coupons'
import { refuse, withMessage } from '#demo/core/router'
import type { Goods } from '#demo/core/goods'
import { TRADES } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import type { Order } from '#demo/core/orders'
import type { Region } from '#demo/core/regions'
import { findRegion } from '#demo/core/regions'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import type { Voucher } from '#demo/core/vouchers'
import { addressRecord } from '#demo/records/address'
import { cartLine } from '#demo/records/cart-line'
import { variantName } from '#demo/records/variant-name'

export function submitEndpoints(shop: Shop) {
  const { on, goods: catalogue, addresses, checkout, coupons, envelopes, reductions, carts, stores } = shop
  // Keeps the order of the ids.
  const named = (ids: Id[]): Goods[] => ids.map(id => catalogue.get(id))

  // Turns request fields, which may be text or numbers, into a line. A direct_purchase or group id
  // that is missing, 0 or not a number becomes undefined. The number of pieces is only converted,
  // so 0 or 1.5 goes on unchanged and checkout has to refuse it.
  function lineOf(form: BuyGoodsInfo & { group_activity_id?: Id }): Line {
    const goods = catalogue.get(form.goods_id)
    // Without a matching variant the request stops here, so later steps can count on one.
    const variant = goods.variants.find(variant => variant.key === (form.spec_sku ?? '')) ?? refuse('请选择商品规格')
    const terms: Terms = {
      type: Number(form.promotion_type ?? 0),
      id: form.promotion_id,
      direct: Number(form.direct_purchase) || undefined,
      bargain: form.haggle_goods === 1,
      trial: form.pay_postage_for_trial === 1,
      group: Number(form.group_activity_id) || undefined,
    }
    return { goods, variant, num: Number(form.buy_num), terms }
  }

  /** The requested cart lines, in order. A package price applies only if the request names it. */
  function chosen(shopper: Shopper, { cart_id, promotion_type, promotion_id }: { cart_id: Id[], promotion_type?: number, promotion_id?: Id }): CartEntry[] {
    const isPackage = Number(promotion_type) === PromotionType.packagePrice
    return cart_id.map(id => carts.get(shopper, id)).map((entry) => {
      // Returns a copy with new terms, so the entry in the cart keeps its own.
      if (isPackage) return { ...entry, terms: { type: PromotionType.packagePrice, id: promotion_id } }
      // An entry put in the cart as part of a package loses that price when the request names no
      // package. Other promotions stay as they are.
      return entry.terms.type === PromotionType.packagePrice ? { ...entry, terms: { type: PromotionType.normal } } : entry
    })
  }

  const delivery = (goods: Goods) => goods.delivery.join(',')
  // The position in TRADES plus one is the id the app receives, so reordering that list changes
  // the ids. A trade that isn't in the list would give 0, outside the type.
  const tradeId = (goods: Goods) => (TRADES.indexOf(goods.trade) + 1) as 1 | 2 | 3 | 4 | 5

  // The specification popup calls this for the freight only, and expects a refusal for an undeliverable region.
  on(previewGoods, (form: ParamsOf<typeof previewGoods> | ParamsOf<typeof freightOf>, { shopper }): Sent<typeof GoodsPreview> => {
    const isFreight = Number(form.create_order_type) === 1
    // The page falls back to the default address. The popup must not, because it asks about the
    // region chosen in it.
    const address = form.address_id ? addresses.get(shopper, form.address_id) : isFreight ? undefined : addresses.defaultOf(shopper)
    // The region of a saved address comes first, then the area path in the form. It may stay
    // undefined for the page, which then gets a quote without a region.
    const region = address?.region ?? ('area_path' in form ? findRegion(form.area_path) : undefined)
    if (isFreight && !region) refuse('请先选择完整地址！')
    const line = lineOf(form)
    // The popup shows a group goods at its group price, and its request doesn't say how the shopper will buy.
    if (isFreight && shop.promotions.groupBuys.eventOf(line.goods)) line.terms.direct = 2
    const quote = checkout.quote(shopper, [line], region)
    // Stock is checked on the quoted lines, before any reply is built.
    checkout.checkStock(shopper, quote.lines)
    // The page gets the same finding as data instead, in no_deliver_goods and is_deliver, and can
    // still be shown.
    if (isFreight && quote.undeliverable.length) refuse('该商品暂不支持配送至该地区')
    const [{ goods, variant, num, price, terms }] = quote.lines
    return {
      ...checkout.freightRecord(quote.freight),
      no_deliver_goods: quote.undeliverable.map(goods => goods.id),
      user_address: address ? { ...addressRecord(address, shopper), is_deliver: quote.undeliverable.length ? 0 : 1 } : [],
      goods_info: {
        goods_id: goods.id,
        goods_name: goods.name,
        goods_images: variant.items.find(item => item.image)?.image ?? goods.pictures[0],
        spec_sku: variant.key,
        spec_sku_name: variantName(goods, variant),
        buy_num: num,
        goods_money: yuan(price),
        self_support: goods.ownStock ? 1 : 0,
        trade_type_id: tradeId(goods),
        trade_type_name: goods.trade,
        goods_logistics_type: delivery(goods),
        promotional_data: terms.trial ? { save: yuan(variant.price) } : undefined,
      },
    }
  })

  // Quotes the chosen entries together. The reply pairs quote.lines with entries by index, so the
  // quote must keep their number and order, or a price would appear beside the wrong goods.
  on(previewCart, (form, { shopper }): Sent<typeof CartPreview> => {
    const entries = chosen(shopper, form)
    if (!entries.length) refuse('请选择商品')
    const address = form.address_id ? addresses.get(shopper, form.address_id) : addresses.defaultOf(shopper)
    const quote = checkout.quote(shopper, entries, address?.region)
    checkout.checkStock(shopper, quote.lines)
    return {
      ...checkout.freightRecord(quote.freight),
      money: yuan(quote.money),
      no_deliver_goods: quote.undeliverable.map(goods => goods.id),
      userAddress: address ? addressRecord(address, shopper) : [],
      package_price_event_discount: quote.bundle && yuan(quote.bundle.saves),
      lists: quote.lines.map(({ goods, price }, i) => ({
        ...cartLine(shop, entries[i], price, shopper),
        total_money: yuan(price),
        trade_type_name: goods.trade,
        goods_trade_type_name: goods.trade,
        goods_logistics_type: delivery(goods),
        self_support: goods.ownStock ? 1 : 0,
      })),
    }
  })

  // A minimum of 0 means no condition, which threshold 0 tells the app.
  const couponCard = ({ id, title, amount, minimum, from, until, explain }: Coupon): CheckoutCoupon =>
    ({ id, title, money: yuan(amount), threshold: minimum ? 1 : 0, threshold_money: yuan(minimum), use_time: from, end_time: until, explain })
  // Here 2 is a category and 3 a group, the reverse of the coupon type in the payment gift.
  const envelopeCard = ({ id, amount, minimum, from, until, scope }: Voucher): CheckoutRedEnvelope =>
    ({ id, amount: yuan(amount), reduced_amount: yuan(minimum), envelope_type: scope.category ? 2 : scope.group ? 3 : 1, start_time: from, end_time: until })

  on(usableCoupons, ({ goods_money, goods_ids, ...paging }, { shopper }) => {
    // Both lists are cut with the same paging, so page 2 is the second part of each.
    const { usable, others } = coupons.sort(shopper, named(goods_ids), cents(goods_money))
    return { can_use: paginate(usable, paging, 'limit').map(couponCard), cant_use: paginate(others, paging, 'limit').map(couponCard) }
  })
  on(applyCoupon, ({ id, goods_money, goods_ids }, { shopper }) => ({ coupon_money: yuan(coupons.apply(shopper, id, named(goods_ids), cents(goods_money))) }))
  on(redeemCoupon, ({ write_off_code }, { shopper }) => {
    coupons.redeem(shopper, String(write_off_code ?? ''))
    return withMessage('兑换成功')
  })
  // Envelopes that can't be used are not sent, unlike coupons.
  on(usableEnvelopes, ({ goods_money, goods_ids, ...paging }, { shopper }) => ({ can_use: paginate(envelopes.sort(shopper, named(goods_ids), cents(goods_money)).usable, paging, 'limit').map(envelopeCard) }))
  on(applyEnvelope, ({ id, goods_money, goods_ids }, { shopper }) => ({ envelope_money: yuan(envelopes.apply(shopper, id, named(goods_ids), cents(goods_money))) }))
  // The coupon amount is passed along because the threshold is measured after the coupon.
  on(fullReduction, ({ goodsData, coupon_money }) => ({
    preferential_amount: yuan(reductions.full(goodsData.map(({ goods_id, goods_money }) => ({ goods: catalogue.get(goods_id), money: cents(goods_money) })), cents(coupon_money))),
  }))
  on(firstOrderReduction, ({ goods_spec_data }, { shopper }) => {
    // Only goods from the shop's own stock count. Two own pieces at 50.00 and one other at 30.00
    // give 10,000 cents.
    const own = sumBy(goods_spec_data.filter(line => Number(line.self_support) === 1), line => cents(line.goods_money) * Number(line.buy_num))
    return { first_order_reduction: yuan(reductions.first(shopper, own)) }
  })
  on(pointsSetOff, ({ amount }, { shopper }) => {
    const points = reductions.points(shopper, cents(amount))
    // A point is a cent, so 4350 points answer 43.50. Without points a plain 0 is sent.
    return { set_off_amount: points ? yuan(points) : 0, use_point: points }
  })

  // Works out who receives the goods and where. Pick-up is settled first because it needs no
  // address: a name, a phone and a store are enough, and the store's own region and street become
  // the destination.
  function deliveryOf(shopper: Shopper, form: SubmitOrderForm): Delivery {
    const address = form.address_id ? addresses.get(shopper, form.address_id) : undefined
    const idCard = { number: form.id_card ?? '', front: form.id_card_front_img ?? '', back: form.id_card_back_img ?? '' }
    // The remark is cut to 200 characters. The home region comes from the address even for
    // pick-up, and is undefined if none was sent.
    const common = { idCard, remark: String(form.remark ?? '').slice(0, 200), home: address?.region }
    if (Number(form.delivery_type) === 2) {
      if (!form.self_delivery_person) refuse('请输入提货人姓名！')
      if (!form.self_delivery_phone) refuse('请输入提货人手机号！')
      const store = stores.get(form.store_id)
      const { self_delivery_person: person, self_delivery_phone: phone } = form
      return { ...common, pickUp: { storeId: store.id, person, phone }, receiver: { username: person, phone, region: store.region, street: store.street } }
    }
    if (!address) refuse('请添加收货地址！')
    // A saved address can lack a region, and then it can't be used for shipping.
    const region: Region = address.region ?? refuse('收货地址已失效，请重新选择')
    return { ...common, receiver: { username: address.username, phone: address.phone, region, street: address.street, addressId: address.id } }
  }
  // Passes on the amounts the page displayed, without converting or correcting them. They are
  // claims to be compared, not the basis of the price: an order with a wrong one is refused. The
  // goods total is undefined for forms that don't send it.
  const claimsOf = (form: SubmitOrderForm & { total_goods_money?: Claims['goods'] }): Claims => ({
    coupon: form.coupon_money,
    envelope: form.red_envelope_money,
    full: form.full_reduction_amount,
    first: form.first_order_reduction,
    total: form.preferential_amount,
    goods: form.total_goods_money,
  })
  // The app expects order_id for a single order and orderIds when the purchase was split.
  const created = (orders: Order[]): Sent<typeof OrderCreated> => orders.length === 1 ? { order_id: orders[0].id } : { orderIds: orders.map(order => order.id) }

  // The line and the delivery are worked out before place is called, so a refusal in either leaves
  // nothing ordered.
  on(buyNow, (form, { shopper }) => created(checkout.place(shopper, [lineOf(form)], deliveryOf(shopper, form), claimsOf(form))))
  on(orderCart, (form, { shopper }) => {
    const entries = chosen(shopper, form)
    // Picks the cart's own entries by id, because chosen may have returned copies with other
    // terms. place gets both: the copies to price and these as the entries taken from the cart.
    const taken = carts.of(shopper).filter(entry => entries.some(({ id }) => id === entry.id))
    return created(checkout.place(shopper, entries, deliveryOf(shopper, form), claimsOf(form), taken))
  })
  // The order is looked up for this shopper first. Order 12 gets the outside id CH12.
  on(channelsOrder, ({ order_id }, { shopper }) => ({ order_id: shop.orders.get(shopper, order_id).id, out_order_id: `CH${order_id}` }))
}
