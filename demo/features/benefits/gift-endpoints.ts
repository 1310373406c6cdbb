/*
 * Connects the gift-card pages to the card store, turning cents into yuan and cards into the
 * records that the pages read. The buyer's endpoints look cards up by shopper, while the
 * receiver's go by the id alone through `claimable`. Buying creates an unpaid card and opens a
 * trade whose callback pays it. The rules about stock, deadlines and status stay in the store.
 */
import { applyGiftEnvelope, buyGiftCard, claimGift, giftCardInfo, giftCardOffer, giftCardRecords, GiftCardStatus, giftEnvelopes, openGiftCard, receivedGiftCard, sendGiftCard } from '@/benefits/gift-card/api'
import { PayType } from '@/checkout/payment/api'
import { cents, yuan } from '@/common/utils/money'
import type { TradeType } from '@/goods/api'
import { clockTime, now } from '#demo/core/clock'
import type { Goods, Variant } from '#demo/core/goods'
import { TRADES } from '#demo/core/goods'
import { paginate } from '#demo/core/paginate'
import { refuse, withMessage } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import { variantName } from '#demo/records/variant-name'
import type { GiftCard, GiftCards } from './gift-cards'
import { SKINS, variantOf } from './gift-cards'

/**
 * The picture is that of the variant's first item that has one, or else the first picture of the
 * goods.
 */
const giftRecord = (goods: Goods, variant: Variant) => ({
  goods_name: goods.name,
  goods_image: variant.items.find(item => item.image)?.image ?? goods.pictures[0],
  spec_sku_name: variantName(goods, variant),
})
const cardRecord = ({ id, status, goods, variant, skin, sums }: GiftCard) => ({ ...giftRecord(goods, variant), id, status, skin, real_pay_money: yuan(sums.due) })

export function giftCardEndpoints({ on, goods: catalogue, envelopes, payments, userCentre }: Shop, cards: GiftCards) {
  userCentre.extend(shopper => ({ giftCard: cards.of(shopper).length }))

  on(giftCardOffer, ({ goods_id, spec_sku }) => {
    const goods = catalogue.get(goods_id)
    const variant = variantOf(goods, spec_sku)
    return {
      goodsInfo: { ...giftRecord(goods, variant), goods_id: goods.id, goods_trade_type: goods.trade, supplier_sku: goods.sku, goods_money: yuan(variant.price) },
      gift_coupon_template: SKINS,
    }
  })
  // An envelope limited to a category or a group goes out as type 2, any other as type 1. Amounts
  // are plain numbers in yuan: 800 with a minimum of 8000 becomes 8 and 80.
  on(giftEnvelopes, (_, { shopper }) => ({
    data: envelopes.left(shopper).map(({ id, amount, minimum, scope, from, until }) =>
      ({ id, denomination: amount / 100, reduction: minimum / 100, type: scope.category || scope.group ? 2 : 1, use_time: from, end_time: until })),
  }))
  // Here `goods_id` is a list and `goodsMoney` is in yuan. The purchase does not rely on this
  // result: it works out the envelope again from the variant's price.
  on(applyGiftEnvelope, ({ envelope_id, goodsMoney, goods_id }, { shopper }) =>
    withMessage('红包使用成功', { envelope_money: yuan(envelopes.apply(shopper, envelope_id, goods_id.map(catalogue.get), cents(goodsMoney))) }))
  on(buyGiftCard, (form, { shopper }) => {
    // Checked before the card is ordered, so a failed authorisation reserves no stock.
    if (!form.code) refuse('微信授权失败')
    const card = cards.order(shopper, form)
    // The card stays unpaid until the trade calls back, and `pay` answers false if that comes too
    // late.
    return { id: card.id, ...payments.wechatParams(payments.openTrade(card.sums.due, () => cards.pay(card))) }
  })

  // An empty status lists every card. `order_no` is the number of the receiver's order, so it is
  // undefined until the card is claimed, whereas the detail endpoint below gives the card's own
  // number.
  on(giftCardRecords, (params, { shopper }) => ({
    data: paginate(cards.of(shopper).filter(({ status }) => !params.status || String(status) === params.status), params, 'limit')
      .map(card => ({ ...cardRecord(card), expire_time: card.until, order_no: card.order?.no, username: card.order?.receiver.username })),
  }))
  on(sendGiftCard, ({ id }, { shopper }) => {
    // Two lookups for two rules: `get` makes sure that the card belongs to this shopper,
    // `claimable` that it is paid or sent. Sending it again changes nothing.
    cards.claimable(cards.get(shopper, id).id).status = GiftCardStatus.sent
    return null
  })
  on(giftCardInfo, ({ id }, { shopper }) => {
    const card = cards.get(shopper, id)
    const { sums, congratulations, remark, order } = card
    return {
      ...cardRecord(card),
      buy_num: card.num,
      goods_money: yuan(sums.goods),
      coupon_money: sums.coupon ? yuan(sums.coupon) : null,
      envelope_money: sums.envelope ? yuan(sums.envelope) : null,
      congratulations,
      remark,
      order_no: card.no,
      create_time: clockTime(card.created),
      pay_type: card.status === GiftCardStatus.unpaid ? 0 : PayType.wechat,
      express_name: order?.parcel?.company,
      sexpress_no: order?.parcel?.no,
    }
  })

  // The id in the link is all that entitles to a card, so guests can unwrap it too.
  on(receivedGiftCard, ({ gift_card_id }) => {
    const { goods, variant, skin } = cards.claimable(gift_card_id)
    // Trade types are numbered from 1 by their place in `TRADES`, so reordering that list changes
    // what the page receives.
    return { ...giftRecord(goods, variant), skin, goods_trade_type: TRADES.indexOf(goods.trade) + 1 as TradeType }
  })
  on(openGiftCard, ({ gift_card_id }) => {
    const { congratulations, until } = cards.claimable(gift_card_id)
    // Sends the time left rather than the deadline, so the page need not compare it with its own
    // clock.
    return { congratulations, surplusTimes: until - now() }
  })
  on(claimGift, (form, { shopper }) => {
    cards.claim(shopper, form)
    return withMessage('领取成功')
  })
}
