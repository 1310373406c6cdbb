import type { Amount } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import type { GoodsActivityKind, GoodsDetail, PromotionalData, SkuPrice, WholesaleTier } from '../api'

interface OfferTerms { isNewUser: boolean, atNormalPrice: boolean }

/** Price and stock of a complete choice; until then, those of the goods. */
export interface Offer {
  goodsType: GoodsActivityKind | 'default'
  /** The total for the quantity; for one piece until the choice is complete. */
  newPrice: Amount
  /** Known once the choice is complete. */
  unitPrice: Amount
  /** The normal prices, struck through beside an activity's. */
  newPromotionPrice: Amount
  unitPromotionPrice: Amount
  /** Undefined if the server sends none. */
  goodsStock: number | undefined
  /** The activity's own stock. */
  marketing_goods_stock: number | undefined
  /** How many a new user may buy. */
  promotional_spec_limit_sale_quantity: number | undefined
  number_price_message: WholesaleTier[]
}

/** Pre-sales and link marketing have their own fields for the total. */
function activityTotal(kind: GoodsActivityKind, data: SkuPrice['promotional_data'] | PromotionalData | undefined, usual: Amount): Amount {
  if (kind === 'pre_sale') return data?.pre_sale?.goods.pre_sale_price || usual
  if (kind === 'two_plus_one_link') return data?.promotional_total_price ?? usual
  return usual
}

/** An equal price is not shown struck through. */
const struckPrice = (normal: Amount, now: Amount) => cents(normal) === cents(now) ? undefined : normal

export function offerOf(goods: GoodsDetail, sku: SkuPrice | undefined, { isNewUser, atNormalPrice }: OfferTerms): Offer {
  const activity = goods.promotional_data
  const kind = sku ? sku.promotional_goods_title : activity?.promotional_goods_title
  const data = sku?.promotional_data
  const offer: Offer = {
    goodsType: kind || 'default',
    newPrice: sku ? sku.spec_total_price : goods.spec_price,
    unitPrice: sku?.spec_price,
    newPromotionPrice: undefined,
    unitPromotionPrice: undefined,
    goodsStock: sku ? sku.spec_stock : goods.spec_stock,
    marketing_goods_stock: data?.marketing_goods_stock ?? activity?.marketing_goods_stock,
    promotional_spec_limit_sale_quantity: isNewUser ? sku?.promotional_spec_limit_sale_quantity : undefined,
    number_price_message: data?.number_price_message.length ? data.number_price_message : activity?.number_price_message ?? [],
  }
  if (!kind || atNormalPrice || (kind === 'new_user_only' && !isNewUser)) return offer
  if (!sku) return { ...offer, newPrice: activityTotal(kind, activity, activity?.promotional_goods_price) }
  const newPrice = activityTotal(kind, data, sku.promotional_total_price)
  const unitPrice = sku.promotional_spec_price
  return { ...offer, newPrice, unitPrice, newPromotionPrice: struckPrice(offer.newPrice, newPrice), unitPromotionPrice: struckPrice(offer.unitPrice, unitPrice) }
}

/** Shown in place of an amount that could not be loaded. */
export const NO_AMOUNT = '--'

export const withoutPrices = (offer: Offer): Offer => ({ ...offer, newPrice: NO_AMOUNT, unitPrice: NO_AMOUNT, newPromotionPrice: undefined, unitPromotionPrice: undefined })
