/*
 * Keeps the gift cards of a shop and moves them through their life. `order` checks a purchase and
 * reserves stock and vouchers, `pay` opens the period for claiming, and `claim` turns the card
 * into a free order for the receiver. Scheduled tasks undo the reservation when a deadline passes,
 * and each one checks the status first because the card may have moved on. The card's single
 * `until` field serves both deadlines in turn.
 */
import type { GiftCardPurchase, GiftClaimForm } from '@/benefits/gift-card/api'
import { GiftCardStatus } from '@/benefits/gift-card/api'
import { PayType } from '@/checkout/payment/api'
import { OrderStatus } from '@/orders/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { DAY, dayOf, MINUTE, now } from '#demo/core/clock'
import type { Goods, Variant } from '#demo/core/goods'
import { cheapest } from '#demo/core/goods'
import { idSequence } from '#demo/core/ids'
import type { Order } from '#demo/core/orders'
import { findRegion } from '#demo/core/regions'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import type { Voucher } from '#demo/core/vouchers'
import { giftSkin } from '#demo/media/gift-skins'

/**
 * A purchase must carry one of these exact values as its skin, or `order` refuses it.
 */
export const SKINS = [
  giftSkin({ hue: 342, title: '为你心动', latin: 'WITH ALL MY LOVE', things: ['bouquet', 'sparkling-heart', 'love-letter'] }),
  giftSkin({ hue: 262, title: '生日快乐', latin: 'HAPPY BIRTHDAY', things: ['birthday-cake', 'balloon', 'party-popper'] }),
  giftSkin({ hue: 18, title: '感谢有你', latin: 'THANK YOU', things: ['sunflower', 'sparkles', 'teddy-bear'] }),
  giftSkin({ hue: 356, title: '新春大吉', latin: 'HAPPY NEW YEAR', things: ['red-paper-lantern', 'firecracker', 'tangerine'] }),
  giftSkin({ hue: 204, title: '美梦成真', latin: 'BEST WISHES', things: ['wrapped-gift', 'glowing-star', 'crescent-moon'] }),
]

const PAY_WITHIN = 30 * MINUTE
const CLAIM_WITHIN = 3 * DAY

/** Amounts are in cents. */
export interface GiftCard extends Pick<GiftCardPurchase, 'skin' | 'congratulations' | 'remark'> {
  id: number
  no: string
  buyer: Shopper
  goods: Goods
  variant: Variant
  num: number
  /**
   * `due` is what the buyer pays: goods less coupon and envelope, never below zero.
   */
  sums: { goods: number, coupon: number, envelope: number, due: number }
  /**
   * The coupon and envelope used, if any: held by the card from the order on, and marked as spent
   * when it is paid.
   */
  vouchers: Voucher[]
  status: GiftCardStatus
  created: number
  /** Until when it can be paid, and after that, claimed. */
  until: number
  /** The receiver's order. */
  order?: Order
}

/**
 * An empty key picks the cheapest variant; a key that matches none is refused.
 */
export const variantOf = (goods: Goods, key: string) => (key ? goods.variants.find(variant => variant.key === key) : cheapest(goods)) ?? refuse('该规格已售罄或不存在')

export type GiftCards = ReturnType<typeof createGiftCards>

/** A card reserves its goods from the order until it is claimed or lapses. */
export function createGiftCards({ goods: catalogue, coupons, envelopes, orders, scheduler, events }: Shop) {
  const all: GiftCard[] = []
  const nextId = idSequence(5200)
  // Sending is only a mark: a paid card can be claimed whether or not its buyer has marked it as
  // sent.
  const canBeClaimed = ({ status }: GiftCard) => status === GiftCardStatus.paid || status === GiftCardStatus.sent

  function order(buyer: Shopper, form: Omit<GiftCardPurchase, 'pay_type' | 'code'>): GiftCard {
    const { skin, congratulations, remark, buy_num: num } = form
    const goods = catalogue.get(form.goods_id)
    const variant = variantOf(goods, form.spec_sku)
    // These checks come before the card is stored and stock is taken, so a refusal reserves
    // nothing.
    if (!Number.isInteger(num) || num < 1) refuse('请输入正确的数量')
    if (num > variant.stock) refuse(`${goods.name} 库存不足`)
    if (!SKINS.includes(skin)) refuse('请选择礼品卡主题')
    // Benefits are granted on the unit price.
    const coupon = form.coupon_id ? coupons.apply(buyer, form.coupon_id, [goods], variant.price) : 0
    const envelope = form.envelope_id ? envelopes.apply(buyer, form.envelope_id, [goods], variant.price) : 0
    // `apply` yields just the amounts, so the vouchers themselves are looked up here to be held
    // and later spent.
    const vouchers = [...coupons.of(buyer).filter(({ id }) => sameId(id, form.coupon_id)), ...envelopes.of(buyer).filter(({ id }) => sameId(id, form.envelope_id))]

    const [id, created] = [nextId(), now()]
    // Benefits count once, however many units are bought: two units at 15000 with a coupon of 2000
    // and an envelope of 800 leave 27200 due.
    const sums = { goods: variant.price * num, coupon, envelope, due: Math.max(0, variant.price * num - coupon - envelope) }
    const no = `GC${dayOf(created).replaceAll('-', '')}${id}`
    const card: GiftCard = { id, no, buyer, goods, variant, num, skin, congratulations, remark, sums, vouchers, status: GiftCardStatus.unpaid, created, until: created + PAY_WITHIN }
    all.unshift(card)
    variant.stock -= num
    for (const voucher of vouchers) voucher.heldBy = card
    // The status stays unpaid when the time runs out; only the stock and the vouchers are
    // released. `pay` turns the card down from then on by its deadline.
    scheduler.at(card.until, () => {
      if (card.status !== GiftCardStatus.unpaid) return
      variant.stock += num
      for (const voucher of vouchers) voucher.heldBy = undefined
    })
    return card
  }

  /** False if it is too late. */
  function pay(card: GiftCard): boolean {
    // The status stops a second payment. The time stops a payment at or after the deadline, when
    // the reserved stock may already be back on sale.
    if (card.status !== GiftCardStatus.unpaid || card.until <= now()) return false
    card.status = GiftCardStatus.paid
    card.until = now() + CLAIM_WITHIN
    for (const voucher of card.vouchers) voucher.spent = now()
    // This deadline is the one for claiming. Only a card that is still paid or sent expires and
    // returns its stock; a received one keeps it.
    scheduler.at(card.until, () => {
      if (!canBeClaimed(card)) return
      card.status = GiftCardStatus.expired
      card.variant.stock += card.num
    })
    return true
  }

  // Takes no shopper and searches the cards of all buyers, because a receiver knows nothing but
  // the id.
  function claimable(id: Id): GiftCard {
    const card = all.find(card => sameId(card.id, id)) ?? refuse('礼品卡不存在')
    return canBeClaimed(card) ? card : refuse(card.status === GiftCardStatus.received ? '该礼品已被领取' : '礼品卡已失效')
  }

  /** The receiver gets an order that costs nothing. */
  function claim(shopper: Shopper, form: GiftClaimForm): Order {
    const card = claimable(form.id)
    const { goods, variant, num } = card
    const region = findRegion([form.province, form.city, form.district]) ?? refuse('请选择所在地区')
    if (!form.username.trim() || !form.address.trim()) refuse('请填写完整的收货信息')
    if (!/^1\d{10}$/.test(form.phone)) refuse('请填写正确的手机号码')
    // Trade types ending in 直供 or 直邮 need an identity number of 17 digits plus a digit or X. Only
    // 海外直邮 also needs both photos.
    if (/直[供邮]$/.test(goods.trade) && !/^\d{17}[\dX]$/i.test(form.id_card)) refuse('请填写正确的身份证号码')
    if (goods.trade === '海外直邮' && !(form.id_card_front_img && form.id_card_back_img)) refuse('请上传身份证照片')

    const order = orders.open({
      shopper,
      purchase: { orders: [] },
      lines: [{ goods, variant, num, terms: {}, price: 0 }],
      receiver: { username: form.username, phone: form.phone, region, street: form.address },
      idCard: { number: form.id_card, front: form.id_card_front_img, back: form.id_card_back_img },
      remark: '礼品卡领取',
      sums: { goods: 0, freight: 0, coupon: 0, envelope: 0, full: 0, first: 0, points: 0 },
    })
    // Purchase and order refer to each other, so the purchase starts with an empty list and is
    // completed once the order exists.
    order.purchase.orders.push(order)
    order.status = OrderStatus.toShip
    order.payment = { type: PayType.wechat, at: now(), amount: 0, points: 0, random: 0, earned: 0 }
    // From here a second claim is refused and the scheduled expiry does nothing. The order's
    // status and payment are set before the event, so listeners see a paid order.
    card.status = GiftCardStatus.received
    card.order = order
    events.emit('orderPaid', order)
    return order
  }

  const of = (buyer: Shopper) => all.filter(card => card.buyer === buyer)
  // `get` looks only among the buyer's own cards, so somebody else's card is reported as not
  // existing.
  return { of, get: (buyer: Shopper, id: Id) => of(buyer).find(card => sameId(card.id, id)) ?? refuse('礼品卡不存在'), order, pay, claimable, claim }
}
