/*
 * Turns what the shopper has decided at checkout into the data that is sent: an order form, for a
 * buy-now purchase or for cart lines, and the query of the payment page. `validate` has to pass
 * first, since the forms take the pick-up store for granted. Amounts come in as cents and leave as
 * yuan. The sharer is read from storage while a form is built, so it may be forgotten only
 * afterwards.
 */
import { yuanNumber } from '@/common/utils/money'
import type { QueryInput } from '@/kit/route'
import { storage } from '@/kit/storage'
import { store } from '@/shell/store'
import type { UserAddress } from '../address/api'
import type { PickUpStore } from '../pick-up/api'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { Purchase } from '../purchase'
import type { RealCert } from '../real-name/api'
import type { BuyNowForm, CartOrderForm, SubmitOrderForm } from './api'
import type { Benefits } from './benefits'
import type { OrderPreview } from './preview'
import { Delivery, identityFor, isBonded } from './preview'

/** Everything that the shopper has decided on the page. */
export interface OrderChoices {
  purchase: Purchase
  /**
   * `isBuyItNow` is more than a flag: it carries the promotion id of a package price, see
   * `packageTerms`.
   */
  query: { activityId?: string, isBuyItNow?: string, flash_sale_time_id?: string, official_item_id?: string }
  preview: OrderPreview
  benefits: Pick<Benefits, 'coupon' | 'envelope' | 'full' | 'first' | 'off' | 'setOff'>
  delivery: Delivery
  address?: UserAddress
  realCert?: RealCert
  store?: PickUpStore
  pickUpUser: { username: string, phone: string }
  remark: string
}

/** The first reason why the order can't be sent. `row` is the row to highlight. */
export function validate({ preview, delivery, address, realCert, store, pickUpUser }: OrderChoices): { text: string, row?: 'identity' } | undefined {
  // Pick-up is decided in this block: neither an address nor an identity is asked for.
  if (delivery === Delivery.pickUp) {
    if (!store) return { text: '请选择自提地址' }
    if (!pickUpUser.username.trim()) return { text: '请输入提货人姓名！' }
    return pickUpUser.phone ? undefined : { text: '请输入提货人手机号！' }
  }
  if (!address?.address) return { text: '请添加收货地址！' }
  // Any truthy value needs a chosen identity, and 2 also needs the photos of both sides of the
  // card.
  const identity = identityFor(preview.goods)
  if (identity && !realCert) return { text: identity === 2 ? '请选择实名认证信息！' : '请选择实名认证信息', row: 'identity' }
  if (identity === 2 && !(realCert?.id_card_front_img && realCert.id_card_back_img)) return { text: '请完善身份证正反面信息！', row: 'identity' }
}

/**
 * `store` is renamed because the imported `store` supplies `user_id`. For pick-up the region comes
 * from the chosen store, while `username`, `address` and `phone` are still those of the address,
 * or empty.
 */
function sharedFields({ purchase, query, preview, benefits, delivery, address, realCert, store: pickUpStore, pickUpUser, remark }: OrderChoices): SubmitOrderForm {
  // "11_22_33" gives province 11, city 22 and district 33. Without an address all three are empty.
  const [province = '', city = '', district = ''] = address?.area_path.split('_') ?? []
  // One source for all three card fields, so that a number is not paired with photos from the
  // other.
  const identity = realCert ?? address
  const share_goods_id = storage.get('share_goods_id')
  return {
    ...delivery === Delivery.pickUp
      ? { province: pickUpStore!.province, city: pickUpStore!.city, district: pickUpStore!.district, store_id: pickUpStore!.id, self_delivery_person: pickUpUser.username, self_delivery_phone: pickUpUser.phone }
      : { province, city, district },
    username: address?.username ?? '',
    address: address?.address ?? '',
    phone: address?.phone ?? '',
    address_id: address?.id,
    is_deliver: address?.is_deliver,
    remark,
    id_card: identity?.id_card ?? '',
    id_card_front_img: identity?.id_card_front_img ?? '',
    id_card_back_img: identity?.id_card_back_img ?? '',
    ...share_goods_id && { share_goods_id, share_user_id: storage.get('share_user_id') },
    ...isBonded(preview.goods) && { order_person_id_card: realCert?.id_card, order_person_name: realCert?.true_name },
    group_activity_id: purchase.cartId.length ? 0 : query.activityId ?? purchase.is_assemble,
    user_id: store.userInfo.id,
    is_random_reduce_enable: 1,
    preferential_amount: yuanNumber(benefits.off),
    coupon_money: yuanNumber(benefits.coupon.money),
    red_envelope_money: yuanNumber(benefits.envelope.money),
    first_order_reduction: yuanNumber(benefits.first),
    full_reduction_amount: yuanNumber(benefits.full),
    reduction_amount: yuanNumber(benefits.full),
    delivery_type: delivery,
  }
}

export function goodsOrder(choices: OrderChoices): BuyNowForm {
  const { buyGoodsInfo, collage } = choices.purchase
  // Taken out of `info`, so that spreading it can't send the id: with promotion type 3 it is
  // dropped, with type 4 it is put back.
  const { promotion_id, ...info } = buyGoodsInfo!
  return {
    ...sharedFields(choices),
    ...info,
    // Only group chains, group rebates and pre-sales have one.
    ...[2, 4, 5].includes(info.promotion_type ?? 0) && { promotion_id },
    collage,
    flash_sale_time_id: choices.query.flash_sale_time_id ?? 0,
    official_item_id: choices.query.official_item_id,
  }
}

export function cartOrder(choices: OrderChoices): CartOrderForm {
  // An `isBuyItNow` of "57" adds promotion type 3 and id 57; an absent one becomes NaN and adds
  // nothing.
  return { ...sharedFields(choices), total_goods_money: yuanNumber(choices.preview.total), cart_id: choices.purchase.cartId, ...packageTerms(choices.query) }
}

/** Lines of a package price are priced together. */
export const packageTerms = ({ isBuyItNow }: { isBuyItNow?: string }) => Number(isBuyItNow) ? { promotion_type: 3 as const, promotion_id: Number(isBuyItNow) } : {}

/** The payment page's query, without the order ids. The payment sends the benefits again. */
export function paymentQuery({ purchase, query, preview, benefits, delivery }: OrderChoices): QueryInput {
  // Cart ids decide the kind of order, and only the terms of that kind go into the query.
  const isCart = purchase.cartId.length > 0
  return {
    coupon_id: benefits.coupon.id || '',
    coupon_money: yuanNumber(benefits.coupon.money),
    envelope_id: benefits.envelope.id || 0,
    envelope_money: yuanNumber(benefits.envelope.money),
    fullMinsMoney: yuanNumber(benefits.full),
    first_order_reduction: yuanNumber(benefits.first),
    ...!isCart && { collage: purchase.collage, direct_purchase: purchase.buyGoodsInfo?.direct_purchase ?? '' },
    delivery_type: delivery,
    address_type: identityFor(preview.goods),
    ...isCart && { isBuyItNow: packageTerms(query).promotion_id ?? '' },
    set_off_amount: yuanNumber(benefits.setOff),
  }
}

/** The sharer of a goods is credited with one order of it. */
export function forgetSharer(ordered: { goods_id: Id }[]) {
  // With goods 7 shared, an order of 5 keeps the sharer for later, and one of 5 and 7 forgets it.
  if (!ordered.some(({ goods_id }) => sameId(goods_id, storage.get('share_goods_id')))) return
  // Both go together, because `sharedFields` sends whatever user id is stored along with the goods
  // id.
  storage.remove('share_goods_id')
  storage.remove('share_user_id')
}
