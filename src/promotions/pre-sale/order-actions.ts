/*
 * Chooses the buttons of a pre-sale order. A closed order is judged before its status, so it
 * offers only buying again, whatever is still due.
 */
import type { PreSaleOrder } from './api'
import { PreSaleOrderStatus } from './api'

export type OrderAction = 'again' | 'track' | 'balance' | 'deposit'

export function actionsOf({ status, is_closed, remaining_start_time }: PreSaleOrder): OrderAction[] {
  if (is_closed) return ['again']
  if (status === PreSaleOrderStatus.completed) return ['again', 'track']
  // From the opening second on the balance can be paid; before it there is no button.
  if (status === PreSaleOrderStatus.balanceDue) return Date.now() / 1000 >= remaining_start_time ? ['balance'] : []
  return status === PreSaleOrderStatus.depositDue ? ['deposit'] : []
}
