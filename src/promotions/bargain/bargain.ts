/*
 * Holds the rules of a bargain that need no page state: which buttons a person gets, how far the
 * price has come, and how the goods are handed to checkout. The button functions return only texts
 * and action names; the caller maps each name to what it does. In each of them the order of the
 * checks matters, because the first match decides.
 */
import { buyGoods } from '@/checkout/purchase'
import { cents, yuan } from '@/common/utils/money'
import type { Page } from '@/kit/page'
import type { Bargain, BargainRecord, HaggleProgress } from './api'
import { HaggleBuyType, HaggleEventStatus, HaggleStatus } from './api'

interface BargainButton<Action> { text: string, action: Action, outline?: boolean }
export type PageAction = 'start' | 'buy' | 'invite' | 'help' | 'others'

const INVITE: BargainButton<PageAction> = { text: '邀请好友帮砍', action: 'invite' }

/**
 * The event's end comes first, so even a succeeded bargain can't be ordered here afterwards.
 */
export function ownerButtons({ status, buy_type }: HaggleProgress['haggle'], bargain: Bargain | undefined): BargainButton<PageAction>[] {
  if (status === HaggleEventStatus.ended) return []
  if (!bargain) return [{ text: '发起砍价', action: 'start' }]
  if (bargain.status === HaggleStatus.succeeded) return [{ text: '去下单', action: 'buy' }]
  if (bargain.status !== HaggleStatus.running) return []
  return buy_type === HaggleBuyType.anyPrice ? [{ text: '直接下单购买', action: 'buy', outline: true }, INVITE] : [INVITE]
}

export function visitorButtons({ haggle, haggleActivity, userHaggleRecord }: HaggleProgress): BargainButton<PageAction>[] {
  if (haggle.status === HaggleEventStatus.ended || haggleActivity?.order_id) return []
  const mayHelp = haggle.status === HaggleEventStatus.open && !userHaggleRecord
  // Starting one's own bargain is outlined only beside the help button; once the visitor has
  // helped, it stands alone as the main button.
  return [{ text: '我也要砍价', action: 'others', outline: mayHelp }, ...mayHelp ? [{ text: '帮忙砍一刀', action: 'help' as const }] : []]
}

export function recordButtons({ order_id, status, buy_type }: BargainRecord): BargainButton<'buy' | 'open'>[] {
  if (order_id) return []
  if (status === HaggleStatus.succeeded) return [{ text: '下单购买', action: 'buy' }]
  if (status !== HaggleStatus.running) return [{ text: '再次砍价', action: 'open', outline: true }]
  return [...buy_type === HaggleBuyType.anyPrice ? [{ text: '直接购买', action: 'buy' as const, outline: true }] : [], { text: '继续砍价', action: 'open' }]
}

/** How much has been cut and is left, in yuan. A bargain with nothing to cut is complete. */
export function progressOf({ goods_price, now_goods_price, minimum_price }: Bargain) {
  // Subtracts in cents to avoid rounding errors. From 100 yuan, now 40, with a bottom of 20: cut
  // 60.00, left 20.00, most 80.00, and 60 / 80 gives 75 percent.
  const [start, now, bottom] = [goods_price, now_goods_price, minimum_price].map(cents)
  return { cut: yuan(start - now), left: yuan(now - bottom), most: yuan(start - bottom), percent: start > bottom ? (start - now) / (start - bottom) * 100 : 100 }
}

export function buyBargain(page: Page, { goods_id, goods_sku, spec_sku, goods_name, image_url }: Pick<BargainRecord, 'goods_id' | 'goods_sku' | 'spec_sku' | 'goods_name' | 'image_url'>) {
  buyGoods(page, { spec_sku, goods_id, goods_sku, buy_num: 1, haggle_goods: 1 }, { goods_id, goods_name, image_url })
}
