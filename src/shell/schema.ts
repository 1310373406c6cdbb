import * as v from 'valibot'

/*
 * Schemas for the server's loosely typed replies: numbers come as texts, `[]` stands for an absent record, anything may be null.
 * Every field is lenient and has an empty value; `optional` and `required` change what its absence means.
 */

type Schema<Value> = v.GenericSchema<unknown, Value>

class Field<Value = unknown, Input = unknown> {
  /** Never set: they carry the parsed type and the type that a server may send. */
  declare readonly value: Value
  declare readonly input: Input
  /** `strict` fails on an absent or unreadable value, for which `lenient` has a substitute. */
  constructor(readonly strict: Schema<unknown>, readonly lenient: Schema<unknown>) {}
}
interface RequiredField<Value, Input> extends Field<Value, Input> { readonly isRequired: true }

/** A field, or a record written as a plain object of shapes. A record keeps the keys that its shape doesn't name. */
export type Shape = Field | { readonly [key: string]: Shape }

/** What the app gets. */
export type Infer<S> = S extends Field ? S['value'] : { -readonly [Key in keyof S]: Infer<S[Key]> }

type Present<S> = Exclude<Infer<S>, undefined>

/** What the demo shop has to send: only the required fields must be there. */
export type Sent<S> = S extends Field
  ? S['input']
  : { -readonly [Key in keyof S]?: Sent<S[Key]> | Absent<S[Key]> } & ([RequiredKeys<S>] extends [never] ? unknown : Record<RequiredKeys<S>, NonNullable<unknown>>)
type Absent<S> = S extends Field ? null : null | readonly []
type RequiredKeys<S> = { [Key in keyof S]: S[Key] extends { isRequired: true } ? Key : never }[keyof S]

const field = <Value, Input>(strict: Schema<unknown>, empty: () => Value) => new Field<Value, Input>(strict, v.fallback(strict, empty))

export const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Building a record's schema costs more than using it. */
const recordFields = new WeakMap<object, Field>()

function toField(shape: Shape): Field {
  if (shape instanceof Field) return shape
  if (!recordFields.has(shape)) recordFields.set(shape, recordField(shape))
  return recordFields.get(shape)!
}

function recordField(shape: { readonly [key: string]: Shape }): Field {
  const record = v.looseObject(Object.fromEntries(Object.entries(shape).map(([key, inner]) => [key, toField(inner).lenient])))
  return new Field(
    v.pipe(v.custom<Record<string, unknown>>(value => isRecord(value) && Object.keys(value).length > 0), record),
    v.pipe(v.optional(v.unknown(), null), v.transform(value => isRecord(value) ? value : {}), record),
  )
}

const scalar = v.union([v.number(), v.pipe(v.string(), v.nonEmpty())])
const numeric = v.pipe(v.union([scalar, v.boolean()]), v.transform(value => Number(value)), v.finite())

/** Absent: "". */
export const text = field<string, string | number | null>(v.pipe(scalar, v.transform(value => String(value))), () => '')

/** A count, a time or a numeric code. Absent: 0. */
export const number = field<number, number | string | boolean | null>(numeric, () => 0)

/** 1 for 1, "1" and true; anything else is 0. Where every value but 0 means yes, use `number`. */
export const flag = field<0 | 1, number | `${number}` | boolean | null>(v.pipe(numeric, v.transform(value => value === 1 ? 1 : 0)), () => 0)

/** For the few codes that count only as numbers: a text, even "1", is undefined. */
export const strictNumber = field<number | undefined, number | null>(v.number(), () => undefined)

/** Money with the digits that were sent, possibly a range ("59.90-99.00"). Absent: "". Calculate and compare with `cents`. */
export const amount = field<number | string, number | string | null>(v.pipe(scalar, v.check(value => Number.isFinite(Number.parseFloat(String(value))))), () => '')

/** Ids are sent back in the form in which they came, and are texts in routes: compare them with `sameId`. */
export type Id = number | string
/** Absent: "". The server's "0" for none becomes 0, so `if (order.group_id)` tells whether there is one. */
export const id = field<Id, Id | null>(v.pipe(scalar, v.transform(value => value === '0' ? 0 : value)), () => '')

/** 3 and "3" are the same id. An absent id equals nothing. */
export const sameId = (a: Id | null | undefined, b: Id | null | undefined) => (a ?? '') !== '' && String(a) === String(b)

/** Passed through for a later `parse`. */
export const anything = field<unknown, unknown>(v.unknown(), () => undefined)

/** One of a list or table of codes. Any other value: undefined. */
export function oneOf<const Code extends string | number>(codes: readonly Code[] | Record<string, Code>) {
  const known = Object.values(codes)
  const find = (value: Id) => known.find(code => String(code) === String(value))
  return field<Code | undefined, Code | '' | null>(v.pipe(scalar, v.check(value => find(value) !== undefined), v.transform(find)), () => undefined)
}

/** Undefined (or `fallback`) when absent or unreadable: keeps absent apart from 0, and makes "no such record" of `[]`, `{}`, "" and null. */
export function optional<S extends Shape>(shape: S): Field<Infer<S> | undefined, Sent<S> | Absent<S>>
export function optional<S extends Shape>(shape: S, fallback: Present<S>): Field<Present<S>, Sent<S> | Absent<S>>
export function optional(shape: Shape, fallback?: unknown) {
  return field(toField(shape).strict, () => fallback)
}

/** Without it the record around it is unreadable: a row is left out, an optional record is absent, a query fails. */
export function required<S extends Shape>(shape: S) {
  const { strict } = toField(shape)
  return new Field(strict, strict) as RequiredField<Present<S>, Sent<S>>
}

/** A PHP server sends a list from which it has removed a row as an object whose keys are the rows' numbers. Any other value stays as it is. */
export function asList(value: unknown): unknown {
  const keys = isRecord(value) ? Object.keys(value) : []
  return keys.length && keys.every(key => /^\d+$/.test(key)) ? Object.values(value as object) : value
}
const sentRows = v.pipe(v.unknown(), v.transform(asList), v.array(v.unknown()))

const sentLengths = new WeakMap<unknown[], number>()

/** How many rows the server sent, unreadable ones included: this tells whether a page was full. */
export const sentLength = (rows: unknown[]) => sentLengths.get(rows) ?? rows.length

/** False for a list that is empty only because the server sent none: that is no proof that there are no rows. */
export const isSentList = (rows: unknown[]) => sentLengths.has(rows)

/** Absent: empty. Unreadable rows are left out. */
export function list<S extends Shape>(row: S) {
  const { strict } = toField(row)
  function readable(sent: unknown[]) {
    const rows = sent.map(one => v.safeParse(strict, one)).filter(result => result.success).map(result => result.output)
    sentLengths.set(rows, sent.length)
    return rows
  }
  return field<Present<S>[], readonly Sent<S>[] | null>(v.pipe(sentRows, v.transform(readable)), () => [])
}

/** A required list of at least one row, all of them readable: for rows that add up to an amount to be paid. */
export function completeList<S extends Shape>(row: S) {
  const rows = v.pipe(sentRows, v.array(toField(row).strict), v.nonEmpty())
  return new Field(rows, rows) as RequiredField<Infer<S>[], readonly Sent<S>[]>
}

/** Turns the parsed value into a handier one, such as "1,2" into a list. */
export function mapped<S extends Shape, Value>(shape: S, map: (value: Infer<S>) => Value) {
  const { strict, lenient } = toField(shape)
  const mapping = v.transform(value => map(value as Infer<S>))
  return new Field<Value, Sent<S>>(v.pipe(strict, mapping), v.pipe(v.optional(v.unknown(), null), lenient, mapping))
}

/** Another person's name for a sentence: without the characters that would reverse what follows it, such as an amount. */
export const personName = mapped(text, name => name.replace(/[\u202A-\u202E\u2066-\u2069]/g, ''))

/** The name of a goods or brand: the server has encoded its "&" and "'". */
export const encodedName = mapped(text, name => name.replaceAll('&amp;', '&').replaceAll('&#039;', '\''))

/** For a record that goes back to the server whole: `original` is the record exactly as it came. */
export function withOriginal<S extends Record<string, Shape>>(shape: S) {
  const { strict, lenient } = toField(shape)
  const keep = v.transform(value => isRecord(value) && Object.keys(value).length ? { ...value, original: value } : value)
  return new Field<Infer<S> & { original?: object }, Sent<S>>(v.pipe(v.unknown(), keep, strict), v.pipe(v.optional(v.unknown(), null), keep, lenient))
}

/** The parsed value, or the path of the required field that is missing. */
export function tryParse<S extends Shape>(shape: S, value: unknown): { value: Infer<S> } | { missing: string } {
  const result = v.safeParse(toField(shape).lenient, value)
  return result.success ? { value: result.output as Infer<S> } : { missing: v.getDotPath(result.issues[0]) ?? 'data' }
}

/** For server data that is not an endpoint's reply: a block's content, a refusal's `data`. Throws without a required field, unless wrapped in `optional`. */
export const parse = <S extends Shape>(shape: S, value: unknown) => v.parse(toField(shape).lenient, value) as Infer<S>
