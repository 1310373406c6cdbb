import type { GoodsActivityKind, GoodsDetail } from '../api'
import type { Offer } from './offer'

interface Limit {
  most: number
  text: string
  /** Nothing is said when a newly chosen specification brings the quantity down to it. */
  quiet?: boolean
}

const ONE_ONLY: Offer['goodsType'][] = ['flash_sale', 'official_subsidy', 'join_group'] satisfies GoodsActivityKind[]

function limitsOf(goods: GoodsDetail, { goodsType, goodsStock, marketing_goods_stock, promotional_spec_limit_sale_quantity }: Offer): Limit[] {
  const limits: Limit[] = []
  const add = (most: number | undefined, text: string, quiet?: boolean) => {
    if (most !== undefined) limits.push({ most, text, quiet })
  }
  const perShopper = (most: number | undefined) => add(most, `该商品限购${most}件`)

  if (ONE_ONLY.includes(goodsType)) add(1, '营销商品限购一件', true)
  if (goodsType === 'watermark') add(marketing_goods_stock, '活动库存不足', true)
  if (goodsType === 'new_user_only') perShopper(promotional_spec_limit_sale_quantity)
  if (goodsType === 'pre_sale') {
    const left = goods.promotional_data?.pre_sale?.event.remainingNumberOfTimes
    if (left !== -1) perShopper(left)
  }
  // 0 stands for no limit here.
  if (goodsType === 'group_purchase_rebate') perShopper(goods.promotional_data?.group_purchase_rebate?.event.limit_quantity || undefined)
  add(goodsStock, '库存不足')
  return limits
}

export interface Fitted { num: number, broken?: Limit }

/** The wanted quantity, or as much of it as the tightest limit allows; at least one, also where nothing is left. */
export function fitQuantity(wanted: number, goods: GoodsDetail, offer: Offer): Fitted {
  const whole = Math.max(1, Math.floor(wanted) || 1)
  const [broken] = limitsOf(goods, offer).filter(limit => limit.most < whole).sort((a, b) => a.most - b.most)
  return { num: broken ? Math.max(1, broken.most) : whole, broken }
}

/** Wholesale goods start at their last tier. */
export const firstQuantity = (goods: GoodsDetail) =>
  goods.promotional_data?.promotional_goods_title === 'shop_procurement' ? goods.promotional_data.number_price_message.at(-1)?.number ?? 1 : 1
