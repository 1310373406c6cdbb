import { OrderStatus } from '@/orders/api'
import type { Order } from '../core/orders'
import { now } from '../core/clock'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'

/** Shoppers who buy the same together, until the team is full or its time runs out. */
export interface Team { id: number, members: { shopper: Shopper, order?: Order }[], until: number, state: 'open' | 'complete' | 'failed' }

export const isOpen = (team: Team) => team.state === 'open' && team.until > now()

/** What becomes of teams through their members' orders, whatever they get for buying together. */
export const followTeams = <One extends Team>(shop: Shop, teams: One[]) => ({
  ofOrder: (order: Order) => teams.find(team => team.members.some(member => member.order === order)),
  /** A cancelled order leaves its team. */
  leave(order: Order) {
    for (const team of teams) team.members = team.members.filter(member => member.order !== order)
  },
  /** Teams that did not fill in time: their members get their money back. */
  closeOverdue() {
    for (const team of teams) {
      if (team.state !== 'open' || isOpen(team)) continue
      team.state = 'failed'
      for (const { order } of [...team.members]) {
        if (order?.status === OrderStatus.toShip) shop.orders.cancel(order)
      }
    }
  },
})
