/*
 * Turns the data of an equity card into the tiles for its privileges, each with an icon, two texts
 * and the page it leads to. Every candidate carries an `isOn` value, and the final filter drops
 * the falsy ones, so an `exclusiveGoods` of length 0 hides its tile while the others keep their
 * order. Customer service is fixed to true, so the list is never empty.
 */
import IconCoin from '~icons/tabler/coins'
import IconDiamond from '~icons/tabler/diamond'
import IconDiscount from '~icons/tabler/rosette-discount'
import IconHeadset from '~icons/tabler/headset'
import IconRebate from '~icons/tabler/receipt-refund'
import IconTicket from '~icons/tabler/ticket'
import type { EquityCardInfo } from './api'

export const CARD_SHOP = '/pages_user/vipIndex/vipIndex'
export const POINTS_MALL = '/pages_cart/pointShop/pointShop'

/** Names a card for `isPaidInWechat`: it can be renewed once the shop has moved its end. */
export const cardUntil = (end_time: number) => `equity-card:${end_time}`

/** The privileges that the merchant has switched on. */
export const privilegesOf = ({ equityCardData: card, goodsData }: EquityCardInfo) => ([
  { isOn: card.is_consumption_discount, icon: IconDiscount, title: '商品折扣', subtitle: '专享超值折扣', path: CARD_SHOP },
  { isOn: card.is_send_coupon, icon: IconTicket, title: '专属礼券', subtitle: '积分换礼券', path: '/pages_user/my_env/coupon' },
  { isOn: card.is_integral_feedback, icon: IconCoin, title: '积分回馈', subtitle: '积分换礼券', path: POINTS_MALL },
  { isOn: goodsData.exclusiveGoods.length, icon: IconDiamond, title: '独享商品', subtitle: '商品专享', path: CARD_SHOP },
  { isOn: card.is_order_rebate, icon: IconRebate, title: '购物返利', subtitle: `商品${card.consumption_discount}折`, path: CARD_SHOP },
  { isOn: true, icon: IconHeadset, title: '专属客服', subtitle: '客服', path: '/pages_user/service/service' },
] as const).filter(({ isOn }) => isOn)
