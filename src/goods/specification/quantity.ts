/*
 * Decides how many pieces may be bought. The limits that apply to the kind of goods are gathered
 * from the offer and the activity, and the lowest one below the wanted quantity caps it and
 * supplies the text for the shopper.
 */
import type { GoodsActivityKind, GoodsDetail } from '../api'
import type { Offer } from './offer'

interface Limit {
  max: number
  text: string
  /** No toast when a new choice lowers the quantity to it. */
  quiet?: boolean
}

const ONE_ONLY: Offer['goodsType'][] = ['flash_sale', 'official_subsidy', 'join_group'] satisfies GoodsActivityKind[]

function limitsOf(goods: GoodsDetail, { goodsType, goodsStock, marketing_goods_stock, promotional_spec_limit_sale_quantity }: Offer): Limit[] {
  const limits: Limit[] = []
  const add = (max: number | undefined, text: string, quiet?: boolean) => {
    // Undefined adds no limit, while 0 is a real one.
    if (max !== undefined) limits.push({ max, text, quiet })
  }
  const perShopper = (max: number | undefined) => add(max, `该商品限购${max}件`)

  if (ONE_ONLY.includes(goodsType)) add(1, '营销商品限购一件', true)
  if (goodsType === 'watermark') add(marketing_goods_stock, '活动库存不足', true)
  if (goodsType === 'new_user_only') perShopper(promotional_spec_limit_sale_quantity)
  if (goodsType === 'pre_sale') {
    const left = goods.promotional_data?.pre_sale?.event.remainingNumberOfTimes
    if (left !== -1) perShopper(left)
  }
  // Here 0 means no limit.
  if (goodsType === 'group_purchase_rebate') perShopper(goods.promotional_data?.group_purchase_rebate?.event.limit_quantity || undefined)
  // Added last because sorting keeps the order of equals: a flash sale with one piece in stock
  // reports its own limit, not the stock.
  add(goodsStock, '库存不足')
  return limits
}

/** The wanted quantity, capped by the tightest limit; at least 1, even without stock. */
export function limitQuantity(wanted: number, goods: GoodsDetail, offer: Offer): { num: number, exceeded?: Limit } {
  // 2.9 becomes 2; 0 and NaN become 1; Infinity stays and so yields the maximum.
  const whole = Math.max(1, Math.floor(wanted) || 1)
  const [exceeded] = limitsOf(goods, offer).filter(limit => limit.max < whole).sort((a, b) => a.max - b.max)
  // With stock 0 the number is still 1, but `exceeded` is set, which marks the goods as sold out.
  return { num: exceeded ? Math.max(1, exceeded.max) : whole, exceeded }
}

/** Wholesale goods start at their last tier. */
export const initialQuantity = (goods: GoodsDetail) =>
  goods.promotional_data?.promotional_goods_title === 'shop_procurement' ? goods.promotional_data.number_price_message.at(-1)?.number ?? 1 : 1
