import { OrderStatus } from '@/orders/api'
import type { Order } from '../core/orders'
import { now } from '../core/clock'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'

/** The members of a group buy or a rebate group. */
export interface Team { id: number, members: { shopper: Shopper, order?: Order }[], until: number, state: 'open' | 'complete' | 'failed' }

export const isOpen = (team: Team) => team.state === 'open' && team.until > now()

/** Keeps teams in step with their members' orders. */
export const followTeams = <One extends Team>(shop: Shop, teams: One[]) => ({
  ofOrder: (order: Order) => teams.find(team => team.members.some(member => member.order === order)),
  /** A cancelled order frees its seat while the team is open. A finished team keeps its record. */
  leave(order: Order) {
    for (const team of teams.filter(team => team.state === 'open')) team.members = team.members.filter(member => member.order !== order)
  },
  /** Fails the teams that have expired, and refunds their members. */
  closeOverdue() {
    for (const team of teams) {
      if (team.state !== 'open' || isOpen(team)) continue
      team.state = 'failed'
      for (const { order } of team.members) {
        if (order?.status === OrderStatus.toShip) shop.orders.cancel(order)
      }
    }
  },
})
