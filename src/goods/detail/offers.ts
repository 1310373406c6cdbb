import type { Component } from 'vue'
import type { Amount } from '@/common/utils/money'
import type { GoodsActivityKind, GoodsDetail } from '../api'
import type { PagePath } from '@/kit/route'
import BargainClock from './bands/BargainClock.vue'
import GroupHistory from './bands/GroupHistory.vue'
import SaleClock from './bands/SaleClock.vue'
import type { ButtonContext, BuyButton } from './buttons'
import { bargain, cartAndBuy, groupBuy, groupRebate, preSale } from './buttons'
import BargainSteps from './guides/BargainSteps.vue'
import OpenGroups from './guides/OpenGroups.vue'
import PreSaleSteps from './guides/PreSaleSteps.vue'
import RebateTerms from './guides/RebateTerms.vue'

/** The activity that the page shows. Bargains have a record of their own, and "default" is none. */
export type Kind = GoodsActivityKind | 'haggle' | 'default'

type Read<Value> = (goods: GoodsDetail) => Value

/** How the page presents a goods in one kind of activity. */
export interface Offer {
  price: Read<Amount>
  /** Shown before the price. */
  label?: string | Read<string>
  /** The price of the cheapest choice: "起" follows. */
  from?: boolean
  /** The struck-through price. */
  before?: Read<Amount>
  /** The amount that is converted to the goods' foreign currency. */
  foreign?: Read<Amount>
  /** Shown after the price. */
  terms?: Read<string>
  /** Moves the price into a coloured band under the gallery, with this at its end. */
  band?: Component
  /** Explains the activity, under the name. */
  guide?: Component
  /** False: it can't be added to the cart. */
  cart?: boolean
  /** False hides the specification row: group buys choose through their own buttons. */
  choices?: boolean
  buttons?: (context: ButtonContext) => BuyButton[]
  /** Why this shopper can't buy it yet, and the page to open then. */
  restriction?: Read<{ text: string, page?: PagePath } | undefined>
}

const activityPrice: Read<Amount> = goods => goods.promotional_data?.promotional_goods_price
const normalPrice: Read<Amount> = goods => goods.spec_price
const reduced = { price: activityPrice, from: true, before: normalPrice, foreign: activityPrice }

export const offers: Record<Kind, Offer> = {
  default: { price: normalPrice, from: true, foreign: normalPrice },

  low_price_explosive: { ...reduced, label: '低价爆款' },
  official_subsidy: { ...reduced, label: '官方补贴' },
  overseas_direct_mail: { ...reduced, label: '海外直邮' },
  half_price: { ...reduced, label: '半价' },
  user_level: { ...reduced, label: '会员价' },
  rights_goods: { ...reduced, label: '权益价' },
  new_user_only: { ...reduced, label: '新人价' },
  watermark: { ...reduced, label: '特惠', cart: false },
  shop_special: { price: activityPrice, label: '特价' },
  two_plus_one_link: { price: activityPrice, cart: false },

  equity_card_goods: {
    ...reduced,
    label: '权益卡专享',
    cart: false,
    restriction({ user_equity_card, promotional_data }) {
      if (user_equity_card.user_equity_card !== 1) return { text: '此商品为权益用户专享商品，请先开通权益卡再购买', page: '/pages_user/vipCard/vipCard' }
      return promotional_data?.is_reach_monthly_consume_amount === 0 ? { text: '您不满足此商品的购买条件' } : undefined
    },
  },

  shop_procurement: {
    price: goods => goods.min_max.min,
    from: true,
    terms: goods => `${goods.promotional_data?.number_price_message[0]?.number ?? '--'}件起批`,
  },

  pre_sale: {
    price: goods => goods.promotional_data?.pre_sale?.goods.pre_sale_price,
    label: '预售价',
    terms(goods) {
      const price = goods.promotional_data?.pre_sale?.goods
      return price ? `定金¥${price.deposit}抵扣¥${price.deposit_deduction}` : ''
    },
    guide: PreSaleSteps,
    buttons: preSale,
  },

  flash_sale: { ...reduced, label: '限时秒杀', band: SaleClock },

  join_group: {
    ...reduced,
    label: goods => `${goods.promotional_data?.group_data?.group_num ?? ''}人团`,
    band: GroupHistory,
    guide: OpenGroups,
    choices: false,
    buttons: groupBuy,
  },

  group_purchase_rebate: {
    ...reduced,
    price: goods => goods.promotional_data?.promotional_spec_price,
    guide: RebateTerms,
    buttons: groupRebate,
  },

  haggle: {
    price: goods => goods.haggle_goods.haggle_total_price,
    from: true,
    before: goods => goods.spec_total_price,
    foreign: goods => activityPrice(goods) ?? goods.haggle_goods.haggle_total_price,
    label: '砍价',
    band: BargainClock,
    guide: BargainSteps,
    buttons: bargain,
  },
}

/** Which of its activities a goods shows now. */
export function kindOf({ promotional_data: activity, haggle_goods }: GoodsDetail, isNewUser: boolean): Kind {
  if (haggle_goods.is_haggle_goods) return 'haggle'
  const kind = activity?.promotional_goods_title
  if (!kind || !Object.hasOwn(offers, kind) || (kind === 'new_user_only' && !isNewUser)) return 'default'
  const sale = activity.flash_sale
  // A sale without a countdown to its start is hidden until then.
  if (kind === 'flash_sale' && !(sale && (Date.now() > sale.start_time * 1000 || sale.preheat_setting === 0))) return 'default'
  return kind
}

/** The buttons of the bottom bar. */
export const buttonsOf = (kind: Kind, context: Omit<ButtonContext, 'price' | 'hasCart'>) =>
  (offers[kind].buttons ?? cartAndBuy)({ ...context, price: offers[kind].price(context.goods), hasCart: offers[kind].cart ?? true })
