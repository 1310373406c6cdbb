/*
 * Declares the endpoints for gift cards along their way: the showcase, the offer and purchase of a
 * card, the buyer's records, and the opening and claiming by the receiver. Field groups shared by
 * several replies are spread into each schema, and the types are inferred from the schemas. The
 * HTTP method doesn't tell reading from writing here: applying an envelope is a query sent by
 * POST, while sending and opening a card are mutations sent by GET.
 */
import { WxPayParams } from '@/checkout/payment/api'
import type { Amount } from '@/common/utils/money'
import { TradeType } from '@/goods/api'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, encodedName, flag, id, list, number, oneOf, optional, required, text } from '@/shell/schema'

/**
 * The numbers are the server's codes and include negative ones, and `paid` is 0, so a truth test
 * on a status would take a paid card for one without a status.
 */
export const GiftCardStatus = { unpaid: -2, refunded: -1, paid: 0, sent: 1, received: 2, expired: 3 } as const
export type GiftCardStatus = typeof GiftCardStatus[keyof typeof GiftCardStatus]

export const WindowPicture = { image: text, goods_id: required(id), spec_sku: text }
export type WindowPicture = Infer<typeof WindowPicture>

const GiftLevel = { id: required(id), title: text, icon: text, advertise_image: text, goods_window_image: text }
export type GiftLevel = Infer<typeof GiftLevel>

/**
 * `window_info` is left unchecked because its shape depends on `window_setting`. Code that reads
 * it has to look at the setting first and check the content itself.
 */
const BeautyGiftShowcase = {
  status: flag,
  /** 1: goods are sold as gift cards, 2: they go into the cart. */
  orders_type: number,
  title: text,
  background_color: text,
  advertise_image: text,
  window_icon: text,
  /** `window_info` is 1 a list of pictures, 2 a record with `bg_image` and `list`. */
  window_setting: number,
  window_info: anything,
  level_list: list(GiftLevel),
  brand_list: list({ brand_id: id, name: encodedName, icon: text }),
  big_icon: text,
  big_icon_color: text,
  tail_epilogue: text,
}
export type BeautyGiftShowcase = Infer<typeof BeautyGiftShowcase>
export const giftShowcase = query('GET /api/v2/Gift/index').returns(BeautyGiftShowcase)

const LevelGoods = { goods_id: required(id), goods_sku: text, spec_sku: text, goods_name: encodedName, goods_price: amount, getGoodsImages: { image_url_small: text } }
export type LevelGoods = Infer<typeof LevelGoods>
/**
 * The page is fixed to 1 by its type, so `limit` alone decides how many goods of a level can be
 * had.
 */
export const levelGoods = query<{ limit: number, page: 1, id: Id }>('GET /api/v2/Gift/getLevelGoods').returns({ data: list(LevelGoods) })

/**
 * Spread into the offer, the bought cards and the received card, so a change here reaches all of
 * them.
 */
const Gift = { goods_name: encodedName, goods_image: text }

const GiftGoodsInfo = {
  ...Gift,
  goods_id: required(id),
  /** The trade type's name. */
  goods_trade_type: text,
  supplier_sku: text,
  spec_sku_name: text,
  /** The unit price. */
  goods_money: required(amount),
}
/**
 * `goods_money` is the price of one piece, so a total has to multiply it by `buy_num` of the
 * purchase.
 */
export type GiftGoodsInfo = Infer<typeof GiftGoodsInfo>
export const giftCardOffer = query<{ goods_id: Id, spec_sku: string }>('GET /api/v2/showGiftCard').returns({
  goodsInfo: required(GiftGoodsInfo),
  /** The skins; the first is the default. */
  gift_coupon_template: list(text),
})

export const GiftCardRedEnvelope = {
  id: required(id),
  denomination: amount,
  /** The minimum order amount. */
  reduction: amount,
  /** 1 the whole shop; any other value some categories. */
  type: number,
  use_time: number,
  end_time: number,
}
export type GiftCardRedEnvelope = Infer<typeof GiftCardRedEnvelope>
export const giftEnvelopes = query<{ status: 0 }>('POST /api/Envelope/useEnvelopeList').returns({ data: list(GiftCardRedEnvelope) })
/**
 * Takes the amount and the goods, because the deduction is worked out by the server. Ask again
 * when either changes, or the shown deduction belongs to an earlier purchase.
 */
export const applyGiftEnvelope = query<{ envelope_id: Id, goodsMoney: Amount, goods_id: Id[] }>('POST /api/Envelope/useEnvelope').returns({ envelope_money: amount })

/**
 * The coupon and the envelope are optional and are left out when not used, whereas the texts for
 * the receiver and the shop must be present, if only as empty strings.
 */
export interface GiftCardPurchase {
  goods_id: Id
  spec_sku: string
  skin: string
  buy_num: number
  congratulations: string
  remark: string
  pay_type: 1
  coupon_id?: Id
  envelope_id?: Id
  /** WeChat's login code. */
  code: string
}
/**
 * The payment parameters lie next to the order's id in the same reply, so no second request is
 * needed to start the payment.
 */
const GiftCardOrder = { id, ...WxPayParams }
export type GiftCardOrder = Infer<typeof GiftCardOrder>
export const buyGiftCard = mutation<GiftCardPurchase>('POST /api/v2/buyGiftCard').returns(GiftCardOrder)

/**
 * Common to a row of the records and to the detail page. `order_no` is shared in name only: the
 * two schemas built on this give it different meanings.
 */
const BoughtCard = { ...Gift, id: required(id), status: oneOf(GiftCardStatus), skin: text, spec_sku_name: text, real_pay_money: amount, order_no: text }

/** `order_no` and `username` are the receiver's. `expire_time` is an unpaid card's payment deadline. */
export const GiftCardRecord = { ...BoughtCard, expire_time: optional(number), username: text }
export type GiftCardRecord = Infer<typeof GiftCardRecord>
/**
 * The filter is text while the `status` of a row is a number, so the two can't be compared without
 * a conversion.
 */
export const giftCardRecords = query<{ page: number, limit: number, status: '' | '1' | '2' | '3' }>('GET api/v2/Gift/getRecordList').returns({ data: list(GiftCardRecord) })
export const sendGiftCard = mutation<{ id: Id }>('GET api/v2/sendGiftCard')

/** `order_no` is that of the purchase. */
export const GiftCardInfo = {
  ...BoughtCard,
  buy_num: number,
  goods_money: amount,
  deliver_money: optional(amount, '0.00'),
  coupon_money: optional(amount, '0.00'),
  envelope_money: optional(amount, '0.00'),
  congratulations: text,
  remark: text,
  create_time: text,
  pay_type: number,
  express_name: text,
  sexpress_no: text,
}
/**
 * The delivery, coupon and envelope amounts read as "0.00" when absent, so they can be shown or
 * summed without a check. `sexpress_no` is the key that the server uses and must keep its
 * spelling.
 */
export type GiftCardInfo = Infer<typeof GiftCardInfo>
/**
 * The result may be undefined, so a page has to handle a card that isn't there.
 */
export const giftCardInfo = query<{ id: Id }>('GET api/v2/Gift/getGiftInfo', { ignoreCode: true }).returns(optional(GiftCardInfo))

/**
 * The trade type is parsed by `TradeType` here, unlike in the offer, where the same key holds a
 * name as plain text.
 */
const ReceivedGiftCard = { ...Gift, skin: text, goods_trade_type: TradeType }
export const receivedGiftCard = query<{ gift_card_id: Id }>('GET /api/v2/showReceiveCard').returns(ReceivedGiftCard)

/** `surplusTimes`: the seconds for which the card stays valid. */
const GiftBoxInfo = { congratulations: text, surplusTimes: number }
/** Marks the card as opened. */
export const openGiftCard = mutation<{ gift_card_id: Id }>('GET /api/v2/openGiftCard', { affects: 'nothing' }).returns(GiftBoxInfo)

/** Personal data: keep it out of URLs, logs and storage. */
export interface GiftClaimForm {
  id: Id
  username: string
  phone: string
  /**
   * Province, city and district go as ids, and only `address` is free text, so a picked region's
   * name is not enough to fill the form.
   */
  province: Id
  city: Id
  district: Id
  address: string
  id_card: string
  id_card_front_img: string
  id_card_back_img: string
}
/**
 * Has to stay a POST: as a GET the form's personal data would end up in the URL.
 */
export const claimGift = mutation<GiftClaimForm>('POST /api/v2/giftCardToOrder')
