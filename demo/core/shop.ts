import { createDesk } from './desk'
import { createFiles } from './files'
import { createGoods } from './goods'
import type { Shopper } from './shoppers'
import { createShoppers } from './shoppers'

/**
 * A small shop server, not a drawer of answers: what one request changes, the next one finds.
 * The core knows goods, stock, shoppers, carts, orders, benefits and payment; rooms add endpoints, and activities plug into checkout.
 */
export function createShop({ say = () => {} }: { say?: (text: string) => void } = {}) {
  const shoppers = createShoppers(say)
  const desk = createDesk<Shopper>(token => shoppers.byToken(token))
  const shop = { ...desk, say, shoppers, goods: createGoods(), files: createFiles() }
  for (const open of Object.values(rooms)) open(shop)
  return shop
}

export interface Shop extends Desk {
  say: (text: string) => void
  shoppers: ReturnType<typeof createShoppers>
  goods: ReturnType<typeof createGoods>
  files: ReturnType<typeof createFiles>
}
type Desk = ReturnType<typeof createDesk<Shopper>>
export type Room = (shop: Shop) => void

const rooms = import.meta.glob<Room>('../rooms/*.ts', { eager: true, import: 'default' })
