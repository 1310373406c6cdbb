/** Hands out ids for one kind of record, starting after `last`. */
export const idSequence = (last: number) => () => ++last
