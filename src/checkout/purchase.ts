import type { Page } from '@/kit/page'
import { storage } from '@/kit/storage'
import { call } from '@/shell/api'
import { store } from '@/shell/store'
import type { CartLine } from '@/cart/api'
import { deleteFromCart } from '@/cart/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { BuyGoodsInfo } from './submit/api'

/**
 * The storage records of a purchase, from the tap on "buy" to buying again. Only this module writes them,
 * so nothing of an earlier purchase gets into an order.
 */
const SUBMIT_ORDER = '/pages_cart/submit_order/submit_order'
const FOR_CHECKOUT = ['buyGoodsInfo', 'collage', 'encryptGoods_assemble_id', 'encryptGoods_assemble_group_id'] as const
const FOR_BUYING_AGAIN = ['buyAgainGoods', 'buyAgainGoodsId', 'buyAgainGoodsName', 'buyAgainGoodsImg', 'buyGoodsCart'] as const

/** How a bought goods is shown when its order is shared. */
interface BoughtGoods { goods_id: Id, goods_name: string, image_url: string }
/** A line of a paid cart, in the form that puts it into the cart again. */
export type BoughtLine = Pick<CartLine, 'goods_id' | 'goods_sku' | 'spec_sku' | 'num'> & { user_id?: Id }

interface GoodsOptions {
  /** The goods is on sale as a group buy, even if the shopper buys it alone. Only the specification popup states this. */
  isGroupGoods?: boolean
  /** Buys in a group: -1 opens a new one, another id joins it. */
  activityId?: Id
}

/** Opens order submission for one goods. False, and nothing is stored, if `page` is no longer on top. */
export function buyGoods(page: Page, info: BuyGoodsInfo, goods: BoughtGoods, { isGroupGoods, activityId }: GoodsOptions = {}) {
  if (!page.isTop()) return false
  closeCheckout()
  rememberGoods(info, goods)
  storage.set('buyGoodsInfo', info)
  if (isGroupGoods !== undefined) storage.set('collage', isGroupGoods ? 1 : 0)
  if (activityId !== undefined) storage.set('encryptGoods_assemble_id', info.goods_id)
  return page.navigateTo(SUBMIT_ORDER, { activityId })
}

interface CartOptions {
  /** The event of a package price. */
  isBuyItNow?: Id
  /** 1: a temporary line, deleted when order submission is left. */
  isbsgoods?: 1
}

/** The same for lines of the cart. */
export function buyLines(page: Page, lines: CartLine[], options?: CartOptions) {
  if (!page.isTop()) return false
  closeCheckout()
  forgetPurchase()
  storage.set('buyGoodsCart', lines.map(({ goods_id, goods_sku, spec_sku, num }): BoughtLine => ({ goods_id, goods_sku, spec_sku, user_id: store.userInfo.id, num })))
  return page.navigateTo(SUBMIT_ORDER, { cartId: lines.map(line => line.cart_id).join(), ...options })
}

/** Deletes a temporary line again. After the end of its shopper's session that is no longer possible. */
export function deleteTemporaryLine(user_id: Id | undefined, cart_id: Id[]) {
  if (sameId(store.userInfo.id, user_id)) void call(deleteFromCart, { user_id, cart_id })
}

/** The purchase that order submission was opened for: cart lines or one goods, never both. */
export function openedPurchase({ cartId, activityId }: { cartId?: string, activityId?: string }) {
  if (cartId) closeCheckout()
  return {
    cartId: cartId?.split(',') ?? [],
    buyGoodsInfo: storage.get('buyGoodsInfo'),
    collage: storage.get('collage') ?? '' as const,
    is_assemble: activityId && Number(storage.get('encryptGoods_assemble_id')) > 0 ? 1 : 0,
  }
}

export type Purchase = ReturnType<typeof openedPurchase>

/** Call it when order submission is left, with or without an order. */
export const closeCheckout = () => FOR_CHECKOUT.forEach(storage.remove)

/** Stores a goods for buying again, without one-time terms such as a bargain's price. */
export function rememberGoods({ haggle_goods, promotion_type, promotion_id, ...info }: BuyGoodsInfo, goods: BoughtGoods) {
  forgetPurchase()
  const isOnce = haggle_goods || promotion_type === 4 || promotion_type === 5
  storage.set('buyAgainGoods', isOnce ? info : { ...info, promotion_type, promotion_id })
  storage.set('buyAgainGoodsId', goods.goods_id)
  storage.set('buyAgainGoodsName', goods.goods_name)
  storage.set('buyAgainGoodsImg', goods.image_url)
}

/** The last purchase: its goods, or the lines of a cart. Neither after `forgetPurchase`. */
export function lastPurchase(): { info?: BuyGoodsInfo, goods?: BoughtGoods, lines: BoughtLine[] } {
  const info = storage.get('buyAgainGoods')
  return {
    info,
    goods: info && {
      goods_id: storage.get('buyAgainGoodsId') ?? info.goods_id,
      goods_name: storage.get('buyAgainGoodsName') ?? '',
      image_url: storage.get('buyAgainGoodsImg') ?? '',
    },
    lines: storage.get('buyGoodsCart') ?? [],
  }
}

/** Before another order is paid: until its goods are known, there is nothing to buy again. */
export const forgetPurchase = () => FOR_BUYING_AGAIN.forEach(storage.remove)
