import { sum } from './sum'

/**
 * Splits an amount in proportion to the weights, in whole cents that add up exactly.
 * The remainder goes to the largest fractions.
 */
export function allocate(amount: number, weights: number[]): number[] {
  const whole = sum(weights)
  if (!whole) return weights.map((_, i) => i ? 0 : amount)
  const exact = weights.map(weight => amount * weight / whole)
  const shares = exact.map(Math.floor)
  const left = amount - sum(shares)
  exact.map((share, i) => ({ i, rest: share - shares[i] })).sort((a, b) => b.rest - a.rest).slice(0, left).forEach(({ i }) => shares[i]++)
  return shares
}
