import type { Amount } from '@/common/utils/money'
import { cents, sum, yuan } from '@/common/utils/money'
import type { CartTotals } from './api'

export const hasTotals = (totals: CartTotals) => (totals.money ?? totals.discount_money ?? totals.reduction_amount ?? totals.first_reduction_amount) !== undefined

/** The server calculates the totals; only those that it doesn't send are added up here. */
export function amountsOf({ money, discount_money, reduction_amount, first_reduction_amount }: CartTotals) {
  const off: Amount[] = [discount_money, reduction_amount, first_reduction_amount]
  return {
    money: money ?? 0,
    goods: yuan(sum([money, ...off])),
    saved: yuan(off.every(amount => amount !== undefined) ? sum(off) : 0),
    discount: discount_money || 0,
    full: reduction_amount || 0,
    first: first_reduction_amount || 0,
    /** A shop without such a reduction sends 0. */
    hasFirst: first_reduction_amount === undefined || cents(first_reduction_amount) !== 0,
  }
}
