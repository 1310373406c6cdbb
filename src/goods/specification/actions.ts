import { addToCart, editCartSpec } from '@/cart/api'
import { buyGoods, buyLines, deleteTemporaryLine } from '@/checkout/purchase'
import type { BuyGoodsInfo } from '@/checkout/submit/api'
import { previewCart } from '@/checkout/submit/api'
import type { Page } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { store } from '@/shell/store'
import { PromotionType } from '../api'
import { isCrossBorder, promotionOf } from '../terms'
import { specSkuName } from './choice'
import type { ChosenSpec } from './request'
import type { Specification } from './specification'

/** What the popup's buttons do with a choice. */
export type SpecAction = 'cart' | 'buy' | 'group' | 'deposit' | 'confirm'

export const isGroupGoods = ({ goods }: Pick<Specification, 'goods'>) => goods.promotional_data?.promotional_goods_title === 'join_group'

type Chosen = Pick<Specification, 'goods' | 'terms' | 'spec_sku' | 'buy_num'> & { offer: Pick<Specification['offer'], 'goodsType'> }
type Terms = Pick<BuyGoodsInfo, 'direct_purchase' | 'promotion_type' | 'promotion_id'>

/** The promotion fields of a buy-now purchase. Undefined for several cross-border pieces, which are ordered as a cart line. */
export function purchaseTerms(chosen: Chosen, inGroup: boolean): Terms | undefined {
  const { terms, offer: { goodsType }, buy_num } = chosen
  const { normal, groupChain } = PromotionType
  if (goodsType === 'new_user_only') return { direct_purchase: terms.isNewUser ? 2 : 1, promotion_type: normal }
  if (isGroupGoods(chosen)) return { direct_purchase: inGroup ? 2 : 1, promotion_type: normal }
  if (terms.relay_id) return { promotion_type: groupChain, promotion_id: terms.relay_id }
  if (goodsType === 'group_purchase_rebate') return promotionOf(terms)
  return isCrossBorder(chosen) && buy_num > 1 ? undefined : { promotion_type: normal }
}

/** The reason why the action is not possible yet. */
export function validate({ goods, buy_num, missing, agreePreGoods }: Specification, action: SpecAction): string | undefined {
  const left = goods.promotional_data?.pre_sale?.event.remainingNumberOfTimes ?? -1
  if (action === 'deposit' && left !== -1 && buy_num > left) return '超出购买限制'
  if (missing) return `请先选择${missing.spec_name}`
  return action === 'deposit' && !agreePreGoods ? '请同意预售说明' : undefined
}

const cartLine = ({ goods, spec_sku, buy_num }: Specification) =>
  ({ user_id: store.userInfo.id, goods_id: goods.goods_id, goods_sku: goods.goods_sku, num: buy_num, spec_sku })

/** Opens order submission. `isWanted` turns false when the shopper leaves the popup. */
export async function toSelectBuy(page: Page, spec: Specification, inGroup: boolean, isWanted: () => boolean) {
  const terms = purchaseTerms(spec, inGroup)
  if (!terms) return buyAsLine(page, spec, isWanted)
  const { goods, spec_sku, buy_num } = spec
  buyGoods(
    page,
    { spec_sku, goods_id: goods.goods_id, goods_sku: goods.goods_sku, buy_num, ...terms },
    { goods_id: goods.goods_id, goods_name: goods.goods_name, image_url: goods.getGoodsImages.image_url },
    { isGroupGoods: isGroupGoods(spec), activityId: inGroup ? spec.terms.group ?? -1 : undefined },
  )
}

/** Buys through a temporary cart line, which is deleted again unless order submission opens. */
async function buyAsLine(page: Page, spec: Specification, isWanted: () => boolean) {
  const user_id = store.userInfo.id
  const done = loading()
  const added = await call(addToCart, { ...cartLine(spec), promotion_type: PromotionType.normal, not_merge_sku: 1 })
  const cart_id = added.ok && added.data ? [added.data.cart_id] : undefined
  const priced = cart_id && isWanted() ? await call(previewCart, { user_id, cart_id }) : undefined
  done()
  if (!cart_id) return toast(added.ok ? '已加入购物车，请到购物车结算' : added.msg)
  if (priced?.ok && isWanted() && buyLines(page, priced.data.lists, { isbsgoods: 1 })) return
  if (priced && !priced.ok) toast(priced.msg)
  deleteTemporaryLine(user_id, cart_id)
}

/** True if the server has answered, even with a refusal. */
export async function addCart(spec: Specification): Promise<boolean> {
  const reply = await call(addToCart, { ...cartLine(spec), ...spec.cartPromotion() })
  if (!reply.ok) toast(reply.msg, { ms: 1000 })
  return reply.ok || reply.reason === 'refused'
}

/** True if the server has answered, even with a refusal. */
export async function changeCart({ spec_sku }: Specification, cart_id: Id): Promise<boolean> {
  const reply = await call(editCartSpec, { cart_id, spec_sku })
  toast(reply.msg, { ms: 2000 })
  return reply.ok || reply.reason === 'refused'
}

/** The choice with its price. Undefined if that can't be loaded. */
export async function chosenSpec(spec: Specification): Promise<ChosenSpec | undefined> {
  if ((spec.isPriceStale || spec.sku?.spec_sku !== spec.spec_sku) && !await spec.getPrice()) return undefined
  return {
    spec_sku: spec.spec_sku,
    spec_sku_name: specSkuName(spec.groups, spec.choice),
    names: spec.items.map(item => item!.spec_item_name),
    price: spec.offer.newPrice,
  }
}
