/*
 * Feeds loosely typed values to the schema helpers and compares what the app would get. `parse`
 * serves where a substitute or a value is expected, `tryParse` where a required field must be
 * reported missing. The cases go from single fields to records, lists and ids, since records and
 * lists are built from fields and inherit their strict and lenient readings.
 */
import { describe, expect, expectTypeOf, it } from 'vitest'
import type { Infer, Sent } from './schema'
import { amount, completeList, flag, id, list, mapped, number, oneOf, optional, parse, required, sameId, sentLength, text, tryParse, withOriginal } from './schema'

describe('a field', () => {
  // Each row holds a name, the field, pairs of sent and parsed values, and the field's empty
  // value. "59.90-99.00" passes as an amount because only its leading number is tested, while the
  // text is kept whole.
  it.each([
    ['text', text, [['a', 'a'], [13800138000, '13800138000']], ''],
    ['number', number, [['2', 2], ['-1.5', -1.5], ['many', 0]], 0],
    ['flag', flag, [['1', 1], [true, 1], ['0', 0], [2, 0]], 0],
    ['amount', amount, [['12.50', '12.50'], [12.5, 12.5], ['59.90-99.00', '59.90-99.00'], ['free', '']], ''],
    ['id', id, [['7', '7'], [7, 7], ['0', 0]], ''],
    ['oneOf', oneOf({ none: 0, some: 2 }), [['2', 2], ['0', 0], [9, undefined]], undefined],
  ] as const)('%s reads loose values, and has an empty one for absent values', (_, field, cases, empty) => {
    for (const [sent, value] of cases) expect(parse(field, sent)).toBe(value)
    for (const absent of [null, '', [], {}]) expect(parse(field, absent)).toBe(empty)
    // A key that is missing altogether has to give the same empty value as one sent as null.
    expect(parse({ field }, {})).toEqual({ field: empty })
  })

  it('keeps absent and 0 apart when optional', () => {
    const Stock = { stock: optional(number), is_sale: optional(flag, 1) }
    // "0" is readable, so neither fallback applies, not even the 1 given for `is_sale`.
    expect(parse(Stock, { stock: '0', is_sale: '0' })).toEqual({ stock: 0, is_sale: 0 })
    expect(parse(Stock, { stock: null })).toEqual({ stock: undefined, is_sale: 1 })
  })

  it('is never invented when required', () => {
    const Bill = { order: { money: required(amount) } }
    // An absent or empty `order` is read as an empty record, so the path names the field inside it
    // and not just `order`.
    for (const order of [undefined, [], {}, { money: '' }, { money: 'NaN' }]) expect(tryParse(Bill, { order })).toEqual({ missing: 'order.money' })
    expect(parse(Bill, { order: { money: 0 } })).toEqual({ order: { money: 0 } })
  })

  it('can be mapped, also when absent', () => {
    const Ways = { ways: mapped(text, ways => ways.split(',').filter(Boolean)) }
    // The absent case maps "", which splits into one empty text; the filter turns that into an
    // empty list.
    expect([{ ways: '1,2' }, { ways: 2 }, {}].map(sent => parse(Ways, sent).ways)).toEqual([['1', '2'], ['2'], []])
  })
})

describe('a record', () => {
  const Event = { id: required(id), title: text }

  // The inner arrays are argument lists, so `[[]]` passes a single empty array.
  it.each([[[]], [{}], [''], [null], [undefined]])('sent as %j is empty, or absent when optional', (sent) => {
    expect(parse({ totals: { count: number, rows: list(text) } }, { totals: sent })).toEqual({ totals: { count: 0, rows: [] } })
    expect(parse(optional({ title: text }), sent)).toBeUndefined()
  })

  it('that is optional and incomplete is absent', () => {
    // The missing `id` makes only the event absent; `name` beside it is still read.
    expect(parse({ event: optional(Event), name: text }, { event: { title: 'a' }, name: 'b' })).toEqual({ event: undefined, name: 'b' })
  })

  it('keeps unknown keys, and on request its original', () => {
    const sent = { id: '3', title: null, extra: [1] }
    expect(parse(Event, sent)).toEqual({ id: '3', title: '', extra: [1] })
    expect(parse(list(withOriginal(Event)), [sent])[0]).toMatchObject({ title: '', original: sent })
  })

  it('is typed as parsed for the app, and as sent for the demo shop', () => {
    // These expectations are checked by the type checker and do nothing when the test runs.
    expectTypeOf<Infer<typeof Event>>().toEqualTypeOf<{ id: number | string, title: string }>()
    expectTypeOf({ id: 1 }).toExtend<Sent<typeof Event>>()
    expectTypeOf({ title: 'a' }).not.toExtend<Sent<typeof Event>>()
    expectTypeOf({ id: 1, title: true }).not.toExtend<Sent<typeof Event>>()
  })
})

describe('a list', () => {
  const Row = { price: required(amount) }
  const sent = [{ price: 1 }, null, { price: null }, { price: '2.00' }]

  it('leaves out unreadable rows, and still knows how many were sent', () => {
    const { rows } = parse({ rows: list(Row) }, { rows: sent })
    expect([rows, sentLength(rows)]).toEqual([[{ price: 1 }, { price: '2.00' }], 4])
  })

  it('may come as an object with numbered keys, as long as no key is a text', () => {
    // JavaScript lists whole-number keys in ascending order, here 2, 3, 10, so the row priced 1
    // comes first although it was written second.
    const { rows } = parse({ rows: list(Row) }, { rows: { 10: sent[3], 2: sent[0], 3: null } })
    expect([rows, sentLength(rows)]).toEqual([[{ price: 1 }, { price: '2.00' }], 3])
    expect(parse(completeList(Row), { 1: sent[0] })).toEqual([{ price: 1 }])
    for (const record of [{}, { 1: sent[0], total: 1 }]) expect(parse(list(Row), record)).toEqual([])
  })

  it('that must be complete fails on an unreadable row or none', () => {
    // The three cases fail for different reasons: unreadable rows, no row at all, and no list.
    for (const rows of [sent, [], null]) expect(tryParse(completeList(Row), rows)).toHaveProperty('missing')
  })
})

it('compares ids whatever their form, and never matches absent ones', () => {
  // Both forms of 3 become the same text, but an empty or undefined id is refused before the
  // comparison.
  expect([sameId(3, '3'), sameId(3, 4), sameId('', ''), sameId(undefined, undefined)]).toEqual([true, false, false, false])
})
