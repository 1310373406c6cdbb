import { now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import type { Order } from '#demo/core/orders'
import { perShopper } from '#demo/core/per-shopper'
import type { Shopper } from '#demo/core/shoppers'

export const PENDING = 0
export const CREDITED = 1
export const REFUNDED = 2

/** What one order earns one person. The amount is in cents. */
interface Commission { id: number, order: Order, earner: Shopper, level: 1 | 2, amount: number, status: 0 | 1 | 2 }

interface Terms {
  /** The percentages of the goods' paid price for the buyer's inviter, and for that one's inviter. */
  rates: [number, number]
  onCredit?: (commission: Commission, at: number) => void
}

export type Programme = ReturnType<typeof createProgramme>

/** Who invited whom, and two levels of commission: pending once an order is paid, credited once it is received. */
export function createProgramme({ rates, onCredit }: Terms) {
  const joined = new Map<Shopper, { inviter: Shopper, at: number }>()
  /** Both lists have the newest first. */
  const invitees = perShopper<Shopper[]>(() => [])
  const commissions: Commission[] = []
  const nextId = idSequence(0)
  const inviterOf = (shopper: Shopper | undefined) => shopper && joined.get(shopper)?.inviter
  const pendingOf = (order: Order) => commissions.filter(one => one.order === order && one.status === PENDING)

  return {
    invitees,
    inviterOf,
    joinedAt: (shopper: Shopper) => joined.get(shopper)!.at,
    /** Both levels. */
    team: (shopper: Shopper) => invitees(shopper).flatMap(member => [member, ...invitees(member)]),
    earnedBy: (shopper: Shopper, ...statuses: number[]) => commissions.filter(one => one.earner === shopper && (!statuses.length || statuses.includes(one.status))),
    join(shopper: Shopper, inviter: Shopper, at = now()) {
      joined.set(shopper, { inviter, at })
      invitees(inviter).unshift(shopper)
    },
    earn(order: Order) {
      const paid = Math.max(0, order.payment!.amount - order.sums.freight)
      const inviter = inviterOf(order.shopper)
      for (const [level, earner] of [[1, inviter], [2, inviterOf(inviter)]] as const) {
        if (earner) commissions.unshift({ id: nextId(), order, earner, level, amount: Math.floor(paid * rates[level - 1] / 100), status: PENDING })
      }
    },
    credit(order: Order) {
      for (const commission of pendingOf(order)) {
        commission.status = CREDITED
        onCredit?.(commission, order.received ?? now())
      }
    },
    cancel(order: Order) {
      for (const commission of pendingOf(order)) commission.status = REFUNDED
    },
  }
}
