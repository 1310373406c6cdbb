/**
 * Adds up numbers, or one value taken from each row; an empty list gives 0.
 */
export const sum = (numbers: number[]) => numbers.reduce((all, number) => all + number, 0)

export const sumBy = <Row>(rows: readonly Row[], valueOf: (row: Row) => number) => sum(rows.map(row => valueOf(row)))

export const sumAmounts = (rows: { amount: number }[]) => sumBy(rows, ({ amount }) => amount)
