import { buyLines } from '@/checkout/purchase'
import { previewCart } from '@/checkout/submit/api'
import type { Page } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { sameId } from '@/shell/schema'
import { store } from '@/shell/store'
import type { CartLine } from './api'
import type { Cart } from './cart'

const CHANGED = '购物车有变化，请确认后再结算'

const areSame = (lines: CartLine[], shown: CartLine[]) => lines.length === shown.length && lines.every(line =>
  shown.some(({ cart_id, num, spec_sku }) => sameId(cart_id, line.cart_id) && num === line.num && spec_sku === line.spec_sku))

/** Opens order submission for the selected lines, but only if they are as the shopper sees them. */
export async function checkOut(page: Page, cart: Cart) {
  const done = loading('请稍候')
  toast(await buy(page, cart), { ms: 3000 })
  done()
}

/** Returns the text to show. */
async function buy(page: Page, cart: Cart): Promise<string> {
  const shown = cart.selected
  if (!await cart.settled()) return ''
  if (!areSame(cart.selected, shown)) return CHANGED
  const reply = await call(previewCart, { user_id: store.userInfo.id, cart_id: shown.map(line => line.cart_id) })
  if (!reply.ok) {
    // The cart may have changed on another phone.
    if (reply.reason === 'refused') cart.load()
    return reply.msg
  }
  if (!areSame(reply.data.lists, shown)) {
    cart.load()
    if (!await cart.settled()) return ''
    // A server that prices other quantities than its own cart has must not block the checkout.
    if (!areSame(cart.selected, shown)) return CHANGED
  }
  buyLines(page, reply.data.lists)
  return ''
}
