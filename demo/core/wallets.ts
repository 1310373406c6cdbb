import { sameId } from '@/shell/schema'
import type { Id } from '@/shell/schema'
import { refuse } from './router'
import { now } from './clock'
import { idSequence } from './ids'
import { perShopper } from './per-shopper'
import type { Shopper } from './shoppers'

/** A ledger entry, in cents or points. */
interface Entry { amount: number, why: string, at: number }

/** A stored-value card. `amount` is its face amount; without `until` it never expires. */
interface StoredCard { id: number, code: string, name: string, amount: number, balance: number, until?: number }
export const isExpired = ({ until = Infinity }: StoredCard) => until <= now()

/** Balance, points and stored-value cards. Every change of balance or points is recorded in the ledger. */
export function createWallets() {
  const ledger = perShopper(() => ({ money: [] as Entry[], points: [] as Entry[] }))
  const cards = perShopper<StoredCard[]>(() => [])
  const next = idSequence(40)

  const change = (what: 'money' | 'points', missing: string) => (shopper: Shopper, amount: number, why: string, at = now()) => {
    if (!amount) return
    if (shopper[what] + amount < 0) refuse(missing)
    shopper[what] += amount
    ledger(shopper)[what].unshift({ amount, why, at })
  }

  return {
    ledger,
    money: change('money', '余额不足'),
    points: change('points', '积分不足'),
    cards,
    addCard(shopper: Shopper, name: string, balance: number): StoredCard {
      const id = next()
      const card = { id, code: `8800${String(shopper.id).padStart(6, '0')}${id}`, name, amount: balance, balance }
      cards(shopper).push(card)
      return card
    },
    card: (shopper: Shopper, id: Id | undefined) => cards(shopper).find(card => sameId(card.id, id)) ?? refuse('储值卡不存在'),
  }
}
