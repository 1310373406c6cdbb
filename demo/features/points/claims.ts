/*
 * Turns goods won in the points mall into real orders. An activity lowers the price of one piece
 * for a shopper who holds an unclaimed exchange of it, so the claim can use the normal quote and
 * checkout and pay only what the prize doesn't cover, plus freight. Placing the order ties it to
 * the exchange, and cancelling unties it again. The form first asks for the claim's details, then
 * for the freight to the chosen address, and finally places the order, which is settled at once
 * when nothing is left to pay.
 */
import { yuan } from '@/common/utils/money'
import type { TradeType } from '@/goods/api'
import { claimGoods, claimInfo, goodsFreight } from '@/points/claim/api'
import { ExchangeStatus } from '@/points/mall/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { Line } from '#demo/core/activities'
import type { Goods, Variant } from '#demo/core/goods'
import { TRADES } from '#demo/core/goods'
import type { Order } from '#demo/core/orders'
import { due } from '#demo/core/orders'
import { findRegion } from '#demo/core/regions'
import { refuse } from '#demo/core/router'
import type { Shopper } from '#demo/core/shoppers'
import type { Demo } from '#demo/index'
import { addressRecord } from '#demo/records/address'
import { variantName } from '#demo/records/variant-name'
import type { GoodsPrize } from './items'
import type { Mall } from './mall'
import { statusOf } from './mall'

/** Exchanged goods become orders through the one checkout. */
export function claimEndpoints(shop: Demo, { exchanges }: Mall) {
  const { on, checkout, addresses, payments, coupons } = shop

  // Asks for the same status 1 that `goodsToClaim` demands. A visitor who isn't signed in has no
  // exchanges and gets undefined.
  const unclaimed = (shopper: Shopper | undefined, goods: Goods) =>
    shopper && exchanges(shopper).find(made => made.item.prize.kind === 'goods' && made.item.prize.goods === goods && statusOf(made) === 1)
  function priceFor(shopper: Shopper | undefined, goods: Goods, variant: Variant) {
    const prize = unclaimed(shopper, goods)?.item.prize as GoodsPrize | undefined
    // A variant at 15000 with 12000 covered costs 3000; with 20000 covered it costs 0, never less.
    // Undefined means that there is no exchange, which is different from a price of 0.
    return prize && Math.max(0, variant.price - prize.covers)
  }

  // The claim form takes a specification's price from the goods' own popup, so an exchange lowers the price of one piece everywhere.
  shop.activities.add({
    kind: 'shop_special',
    // Two or more pieces get no price here, so the prize can't be stretched over a larger
    // quantity.
    price: ({ goods, variant, num }, shopper) => num === 1 ? priceFor(shopper, goods, variant) : undefined,
    offer: (goods, variant, shopper) => unclaimed(shopper, goods) && { price: priceFor(shopper, goods, variant)! },
    placed(order) {
      const { goods, terms } = order.lines[0]
      // The claim form passes the exchange's id in the terms. An order that came another way has
      // no such id and takes the first unclaimed exchange of the goods.
      const made = exchanges(order.shopper).find(({ id }) => sameId(id, terms.id)) ?? unclaimed(order.shopper, goods)
      if (made) made.order = order
    },
    cancelled(order) {
      const made = exchanges(order.shopper).find(made => made.order === order)
      // Without this the exchange would stay tied to a cancelled order.
      if (made) made.order = undefined
    },
  })

  function goodsToClaim(shopper: Shopper, id: Id): Goods {
    const made = exchanges(shopper).find(made => sameId(made.id, id))
    // Covers both an unknown id and a prize that isn't goods, and lets the code below rely on
    // `prize.goods`.
    if (made?.item.prize.kind !== 'goods') refuse('兑换记录不存在')
    if (statusOf(made) !== 1) refuse(statusOf(made) === ExchangeStatus.claimed ? '该福利已领取，请勿重复领取' : '该福利已失效')
    return made.item.prize.goods
  }
  // Builds the single line for both quotes and the real order. The id is left out for a quote,
  // where no exchange has to be tied to an order.
  const onePiece = (goods: Goods, spec_sku: string, id?: Id): Line =>
    ({ goods, variant: goods.variants.find(({ key }) => key === spec_sku) ?? refuse('请选择规格！'), num: 1, terms: { id } })

  /** The claim carries no coupon: the payment names it. */
  function takeCoupon(order: Order, id: number) {
    const { purchase, shopper, lines, sums } = order
    // A claim has exactly one line, so the first line's goods are all the goods that the coupon
    // could apply to.
    sums.coupon = coupons.apply(shopper, id, [lines[0].goods], sums.goods)
    purchase.coupon = coupons.of(shopper).find(coupon => sameId(coupon.id, id))!
    // Links both ways: the purchase knows its coupon, and the coupon knows which purchase holds
    // it.
    purchase.coupon.heldBy = purchase
  }

  on(claimInfo, ({ id }, { shopper }) => {
    const goods = goodsToClaim(shopper, id)
    // Nothing has been chosen yet when the form opens, so the first variant supplies the price and
    // the freight.
    const [variant] = goods.variants
    const address = addresses.defaultOf(shopper)
    // A shopper without a default address still gets a quote, with no region.
    const { money, freight, undeliverable } = checkout.quote(shopper, [onePiece(goods, variant.key)], address?.region)
    return {
      id,
      goods_id: goods.id,
      goods_name: goods.name,
      goods_images: goods.pictures[0],
      goods_sku: goods.sku,
      // The merchant has chosen the specification of the gifts that are sent free.
      ...goods.postFree && { spec_sku: variant.key, spec_sku_name: variantName(goods, variant) },
      spec_total_price: yuan(money),
      freight: yuan(freight.total),
      trade_type_id: TRADES.indexOf(goods.trade) + 1 as TradeType,
      user_address: address && { ...addressRecord(address, shopper), is_deliver: undeliverable.length ? 0 : 1 },
    }
  })

  on(goodsFreight, ({ province, city, district, goods_id, spec_sku }, { shopper }) => {
    // Regions are looked up by the three names joined with underscores, so all of them must match.
    const region = findRegion(`${province}_${city}_${district}`) ?? refuse('收货地址已失效，请重新选择')
    const { freight, undeliverable } = checkout.quote(shopper, [onePiece(shop.goods.get(goods_id), spec_sku)], region)
    if (undeliverable.length) refuse('该商品暂不支持配送至该地区')
    return { freightMoney: yuan(freight.total) }
  })

  on(claimGoods, (form, { shopper }) => {
    // The exchange is checked again here, since it may have been claimed or have lapsed after the
    // form was opened.
    const line = onePiece(goodsToClaim(shopper, form.id), form.spec_sku, form.id)
    const { id: addressId, username, phone, street, region } = addresses.get(shopper, form.address_id)
    // `place` returns a list of orders; one line makes one order. Claimed goods start with no
    // vouchers or other reductions, and the remark is cut to 200 characters.
    const [order] = checkout.place(shopper, [line], {
      receiver: { username, phone, street, addressId, region: region ?? refuse('收货地址已失效，请重新选择') },
      idCard: { number: form.id_card ?? '', front: form.id_card_front_img ?? '', back: form.id_card_back_img ?? '' },
      remark: form.remark.slice(0, 200),
    }, { coupon: 0, envelope: 0, full: 0, first: 0, total: 0 })

    if (due(order)) {
      // The payment step calls this later with the coupon the shopper picked, because the claim
      // itself doesn't know it.
      order.purchase.takeCoupon = id => takeCoupon(order, id)
      order.purchase.mustNameVouchers = true
    }
    else {
      // With nothing to pay, no payment would ever be opened, so the order is settled right away.
      // The status returned below is read after that.
      payments.settleFree(order)
    }
    return { order_id: order.id, order_status: order.status }
  })
}
