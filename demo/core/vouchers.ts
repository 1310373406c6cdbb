import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import type { Category, Goods, GoodsGroup } from './goods'
import { path } from './goods'
import { refuse } from './router'
import { now } from './clock'
import { idSequence } from './ids'
import { perShopper } from './per-shopper'
import type { Shopper } from './shoppers'

/** The goods that a voucher applies to. Empty: all goods. */
export interface Scope { goods?: Goods[], group?: GoodsGroup, category?: Category }
export const covers = ({ goods, group, category }: Scope, one: Goods) =>
  (goods ?? group?.goods)?.includes(one) ?? (category ? path(one.category).includes(category) : true)

/** A single-use discount: a coupon or a red envelope. Amounts in cents, times in seconds. */
export interface Voucher {
  id: number
  title: string
  amount: number
  /** The minimum goods total. */
  minimum: number
  scope: Scope
  from: number
  until: number
  explain: string
  /** The purchase that has reserved it. */
  heldBy?: object
  /** When that purchase was paid. */
  spent?: number
}

export function createVouchers<One extends Voucher = Voucher>(name: string) {
  const of = perShopper<One[]>(() => [])
  /** The voucher last applied at checkout. The order form sends only the amount. */
  const tried = perShopper<{ id?: number }>(() => ({}))
  const next = idSequence(3000)

  const isLeft = ({ heldBy, spent, until }: Voucher) => !heldBy && !spent && now() < until
  const isOpen = (voucher: Voucher) => isLeft(voucher) && voucher.from <= now()
  const fits = (voucher: Voucher, goods: Goods[], money: number) =>
    isOpen(voucher) && money >= voucher.minimum && goods.some(one => covers(voucher.scope, one))
  const worth = (voucher: Voucher, money: number) => Math.min(voucher.amount, money)

  /** What the shopper has not used: some may be valid only from a later day. */
  const left = (shopper: Shopper) => of(shopper).filter(isLeft)

  return {
    of,
    left,
    give(shopper: Shopper, fields: Omit<One, 'id'>): One {
      const voucher = { ...fields, id: next() } as One
      of(shopper).unshift(voucher)
      return voucher
    },
    /** Splits them into those that fit this purchase, best first, and the others. */
    sort(shopper: Shopper, goods: Goods[], money: number) {
      return {
        usable: left(shopper).filter(voucher => fits(voucher, goods, money)).sort((a, b) => worth(b, money) - worth(a, money) || a.until - b.until),
        others: left(shopper).filter(voucher => !fits(voucher, goods, money)),
      }
    },
    /** The voucher's discount on this purchase. */
    apply(shopper: Shopper, id: Id | undefined, goods: Goods[], money: number): number {
      const voucher = of(shopper).find(voucher => sameId(voucher.id, id))
      if (!voucher || !isOpen(voucher)) refuse(`找不到可使用的${name}！`)
      if (!fits(voucher, goods, money)) refuse(`该${name}不满足使用条件`)
      tried(shopper).id = voucher.id
      return worth(voucher, money)
    },
    /** The voucher for an amount that an order claims: the one last applied, else any with that discount. */
    findByAmount(shopper: Shopper, amount: number, goods: Goods[], money: number): One {
      const matching = of(shopper).filter(voucher => fits(voucher, goods, money) && worth(voucher, money) === amount)
      return matching.find(voucher => voucher.id === tried(shopper).id) ?? matching[0] ?? refuse(`${name}已失效或金额有变，请重新选择`)
    },
  }
}
