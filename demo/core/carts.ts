import { PromotionType } from '@/goods/api'
import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { Line, Terms } from './activities'
import { refuse } from './router'
import { idSequence } from './ids'
import { perShopper } from './per-shopper'
import type { Shop } from './shop'
import type { Shopper } from './shoppers'

export interface CartEntry extends Line { id: number, selected: boolean }

/** Activities limited to one piece a line. */
const ONE_ONLY = new Set(['flash_sale', 'official_subsidy'])

/** Group chains and package prices have separate carts. Everything else shares one. */
const cartOf = ({ type }: Terms) => type === PromotionType.groupChain || type === PromotionType.packagePrice ? type : PromotionType.normal

export function createCarts(shop: Shop) {
  const of = perShopper<CartEntry[]>(() => [])
  const next = idSequence(9000)

  function check(entry: Line, num: number) {
    if (!Number.isInteger(num) || num < 1) refuse('请输入正确的数量')
    const kind = shop.activities.promotionOf(entry.goods)?.promotional_goods_title
    if (num > 1 && kind && ONE_ONLY.has(kind)) refuse('营销商品限购一件')
    if (num > entry.variant.stock) refuse('库存不足')
  }

  return {
    of,
    /** The ordinary cart, or the one of a group chain or a package price. */
    lines: (shopper: Shopper, type: number = PromotionType.normal) => of(shopper).filter(entry => cartOf(entry.terms) === cartOf({ type })),
    get: (shopper: Shopper, id: Id | undefined) => of(shopper).find(entry => sameId(entry.id, id)) ?? refuse('购物车商品不存在，请刷新后重试'),
    check,
    /** Merges into a line with the same variant and terms, unless `apart`. */
    add(shopper: Shopper, line: Line, apart = false): CartEntry {
      for (const activity of shop.activities.all) activity.checkCart?.(line, shopper)
      const old = apart ? undefined : of(shopper).find(entry => entry.variant === line.variant && entry.terms.type === line.terms.type && sameId(entry.terms.id ?? 0, line.terms.id ?? 0))
      const num = line.num + (old?.num ?? 0)
      check(line, num)
      if (old) return Object.assign(old, { num, selected: true })
      const entry = { ...line, id: next(), selected: true }
      of(shopper).unshift(entry)
      return entry
    },
    remove(shopper: Shopper, entries: CartEntry[]) {
      const kept = of(shopper).filter(entry => !entries.includes(entry))
      of(shopper).splice(0, Infinity, ...kept)
    },
  }
}
