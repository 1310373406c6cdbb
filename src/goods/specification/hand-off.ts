/*
 * Takes a finished choice out of the popup: to order submission, into the cart, to a deposit
 * payment, into an existing cart line or back to the page. Direct buying first asks for the
 * purchase terms; where there are none, the goods pass through the cart as a line made for this
 * one purchase. The functions keep no copy of the choice between calls but read it from the
 * specification they are given, and the shopper's id from the store.
 */
import { addToCart, deleteFromCart, editCartSpec } from '@/cart/api'
import { buyGoods, priceAndBuyLines } from '@/checkout/purchase'
import type { BuyGoodsInfo } from '@/checkout/submit/api'
import { useWechatOrder } from '@/checkout/wechat-pay'
import { leaveWithToast } from '@/common/utils/guards'
import type { Page } from '@/kit/page'
import { usePage } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { bookPreSale } from '@/promotions/pre-sale/api'
import type { Id } from '@/shell/schema'
import { store } from '@/shell/store'
import { PromotionType } from '../api'
import { promotionOf } from '../terms'
import { specSkuName } from './choice'
import type { ChosenSpec } from './request'
import type { Specification } from './specification'

/** What the popup's buttons do with a choice. */
export type SpecAction = 'cart' | 'buy' | 'group' | 'deposit' | 'confirm'

/**
 * Compared as whole names: a trade type that merely contains one of these does not match.
 */
const FROM_ABROAD = ['保税直供', '香港直邮', '海外直邮']
export const comesFromAbroad = ({ goods }: Pick<Specification, 'goods'>) => FROM_ABROAD.includes(goods.trade_type_name)
export const isGroupGoods = ({ goods }: Pick<Specification, 'goods'>) => goods.promotional_data?.promotional_goods_title === 'join_group'

type Chosen = Pick<Specification, 'goods' | 'terms' | 'spec_sku' | 'buy_num'> & { offer: Pick<Specification['offer'], 'goodsType'> }
type Terms = Pick<BuyGoodsInfo, 'direct_purchase' | 'promotion_type' | 'promotion_id'>

/** On which terms order submission gets a choice. None: customs want several pieces as a line of the cart. */
export function purchaseTerms(chosen: Chosen, inGroup: boolean): Terms | undefined {
  // The order of the cases matters. New-user goods and group goods are settled by their kind, so a
  // relay_id has no effect on them; for other goods it comes before the group rebate.
  const { terms, offer: { goodsType }, buy_num } = chosen
  const { normal, groupChain } = PromotionType
  if (goodsType === 'new_user_only') return { direct_purchase: terms.isNewUser ? 2 : 1, promotion_type: normal }
  if (isGroupGoods(chosen)) return { direct_purchase: inGroup ? 2 : 1, promotion_type: normal }
  if (terms.relay_id) return { promotion_type: groupChain, promotion_id: terms.relay_id }
  if (goodsType === 'group_purchase_rebate') return promotionOf(terms)
  // One piece from abroad gets normal terms and is submitted directly. Two pieces get undefined,
  // which sends toSelectBuy to buyAsLine.
  return comesFromAbroad(chosen) && buy_num > 1 ? undefined : { promotion_type: normal }
}

/** Why nothing can be done yet with the choice as it stands. */
export function obstacle({ goods, buy_num, missing, agreePreGoods }: Specification, action: SpecAction): string | undefined {
  // -1 means no limit, also for goods without a pre-sale. With 2 left, 3 pieces are refused and 2
  // pass; with 0 left, even one is refused.
  const left = goods.promotional_data?.pre_sale?.event.remainingNumberOfTimes ?? -1
  if (action === 'deposit' && left !== -1 && buy_num > left) return '超出购买限制'
  if (missing) return `请先选择${missing.spec_name}`
  return action === 'deposit' && !agreePreGoods ? '请同意预售说明' : undefined
}

const cartLine = ({ goods, spec_sku, buy_num }: Specification) =>
  ({ user_id: store.userInfo.id, goods_id: goods.goods_id, goods_sku: goods.goods_sku, num: buy_num, spec_sku })

/** Says whether order submission has opened. */
export async function toSelectBuy(page: Page, spec: Specification, inGroup: boolean): Promise<boolean> {
  const terms = purchaseTerms(spec, inGroup)
  if (!terms) return buyAsLine(page, spec)
  const { goods, spec_sku, buy_num } = spec
  // Within a group purchase activityId is the group to join, or -1 to open a new one; a purchase
  // outside a group passes undefined.
  return buyGoods(
    page,
    { spec_sku, goods_id: goods.goods_id, goods_sku: goods.goods_sku, buy_num, ...terms },
    { goods_id: goods.goods_id, goods_name: goods.goods_name, image_url: goods.getGoodsImages.image_url },
    { isGroupGoods: isGroupGoods(spec), activityId: inGroup ? spec.terms.group ?? -1 : undefined },
  )
}

async function buyAsLine(page: Page, spec: Specification): Promise<boolean> {
  const done = loading()
  // The clean-up below deletes by cart_id, so this line must hold nothing but this purchase: a
  // line shared with earlier pieces would take them along.
  const added = await call(addToCart, { ...cartLine(spec), promotion_type: PromotionType.normal, not_merge_sku: 1 })
  const line = added.ok ? added.data : undefined
  // A successful reply can lack the line. Submission cannot open then, and the shopper is told to
  // go on from the cart.
  const result = line
    ? await priceAndBuyLines(page, [line.cart_id], { isbsgoods: 1 })
    : { isOpened: false, msg: added.ok ? '已加入购物车，请到购物车结算' : added.msg }
  done()
  if (result.isOpened) return true
  toast(result.msg)
  // Runs only if submission did not open and the line's id is known. Nobody waits for the reply,
  // so a failed deletion changes neither the toast nor the result.
  if (line) void call(deleteFromCart, { user_id: store.userInfo.id, cart_id: [line.cart_id] })
  return false
}

export async function addCart(spec: Specification) {
  const reply = await call(addToCart, { ...cartLine(spec), ...spec.cartPromotion() })
  if (!reply.ok) toast(reply.msg, { ms: 1000 })
}

/** Books pre-sale goods with a deposit. The rest is paid from the list of pre-sale orders, which opens then. */
export function useDeposit() {
  const page = usePage()
  const records = '/pages_microPage/goodsPreSale/orderList'
  const { busy, buy } = useWechatOrder('pre-sale-deposit', { records, onPaid: () => leaveWithToast(page, '支付成功', { delay: 1000, to: () => page.navigateTo(records) }) })
  function buyPreGoods({ goods, spec_sku, buy_num }: Specification) {
    const event_id = goods.promotional_data?.pre_sale?.event.id
    if (!event_id) return toast('活动暂未开启')
    // The booking waits for the code that buy passes in. Goods, spec_sku and quantity were read
    // when buyPreGoods was called, so a later change of the choice does not reach it.
    return buy(code => call(bookPreSale, { goods_id: goods.goods_id, spec_sku, event_id, quantity: buy_num, code }))
  }
  return { busy, buyPreGoods }
}

/** Says whether the shop has answered: then the cart is to be loaded again, whatever the answer was. */
export async function changeCart({ spec_sku }: Specification, cart_id: Id): Promise<boolean> {
  const reply = await call(editCartSpec, { cart_id, spec_sku })
  toast(reply.msg, { ms: 2000 })
  return reply.ok || reply.reason === 'refused'
}

/** The choice with its price. Nothing while the shop has no price for it. */
export async function chosenSpec(spec: Specification): Promise<ChosenSpec | undefined> {
  // A price held for this same spec_sku is reused. Otherwise getPrice must succeed first; it
  // returns false for an incomplete choice, a failed request or one that a newer request has
  // overtaken.
  if (spec.sku?.spec_sku !== spec.spec_sku && !await spec.getPrice()) return undefined
  return {
    spec_sku: spec.spec_sku,
    spec_sku_name: specSkuName(spec.groups, spec.choice),
    names: spec.items.map(item => item!.spec_item_name),
    price: spec.offer.newPrice,
  }
}
