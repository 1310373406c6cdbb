import { now } from './clock'
import { idSequence } from './ids'
import { perShopper } from './per-shopper'
import { refuse } from './router'
import type { Shop } from './shop'
import type { Shopper } from './shoppers'
import { sumAmounts } from './sum'

/** `title` names the group buy that was lost. The amount is in cents. */
interface Subsidy { id: number, title: string, amount: number, at: number, isConverted: boolean }

/** Consolation money from lucky group buys, which the shopper converts into balance. */
export function createSubsidies(shop: Shop) {
  /** The newest first. */
  const of = perShopper<Subsidy[]>(() => [])
  const nextId = idSequence(0)
  const left = (shopper: Shopper) => sumAmounts(of(shopper).filter(({ isConverted }) => !isConverted))

  return {
    of,
    left,
    total: (shopper: Shopper) => sumAmounts(of(shopper)),
    grant(shopper: Shopper, amount: number, title: string, at = now()) {
      of(shopper).unshift({ id: nextId(), title, amount, at, isConverted: false })
    },
    convert(shopper: Shopper) {
      shop.wallets.money(shopper, left(shopper) || refuse('暂无可转换的红包'), '津贴红包转入')
      for (const subsidy of of(shopper)) subsidy.isConverted = true
    },
  }
}
