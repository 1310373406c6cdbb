import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import type { GoodsDetail } from './api'
import { goodsDetail, identityNeeded, PromotionType } from './api'

/** The page that a goods was opened from decides which activity it is priced in. The values may be a route's query texts. */
export interface GoodsTerms {
  /** The specification to show. */
  spec_sku?: string
  /** From the new users' zone. */
  isNewUser?: string | boolean
  /** From the group rebates; `promotion_id` names the group to join. */
  isGroupRebate?: string | boolean
  promotion_id?: Id
  isPreSale?: string | boolean
}

/** The promotion parameters of the goods and price requests. */
export function promotionOf({ isGroupRebate, promotion_id, isPreSale }: GoodsTerms) {
  if (isPreSale) return { promotion_type: PromotionType.preSale }
  if (isGroupRebate) return { promotion_type: PromotionType.groupRebate, promotion_id: promotion_id || undefined }
  return {}
}

/** Shipped from abroad or a bonded warehouse: never kept in the cart, and bought singly. */
export const isCrossBorder = ({ goods }: { goods: GoodsDetail }) => identityNeeded(goods.trade_type_name) > 0

export async function loadGoods(id: Id, terms: GoodsTerms = {}): Promise<Reply<GoodsDetail>> {
  const reply = await call(goodsDetail, { id, spec_sku: terms.spec_sku || undefined, ...promotionOf(terms) })
  if (!reply.ok) return reply
  return reply.data ? { ...reply, data: reply.data } : { ok: false, reason: 'refused', code: 0, msg: '商品不存在或已下架' }
}
