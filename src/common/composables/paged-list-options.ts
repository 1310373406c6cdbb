import type { Call, Reply } from '@/shell/api'
import type { Id } from '@/shell/schema'
import type { Refusal } from './use-request'

/** A function is read when the list (re)starts. */
export type Size = number | (() => number)

/** The page size, under the name that the endpoint gives it. */
type SizeOption<Params> = 'size' extends keyof Params
  ? { size: Size, limit?: never }
  : 'limit' extends keyof Params ? { limit: Size, size?: never } : never

type Filters<Params> = Omit<Params, 'page' | 'limit' | 'size'>
/** The other parameters. Read when the list (re)starts, so all pages belong to the same search. */
type ParamsOption<Params> = Record<never, never> extends Filters<Params> ? { params?: () => Filters<Params> } : { params: () => Filters<Params> }

/** Where the rows are in the reply. Required unless the reply is the array itself. */
type RowsOption<Data, Row> = {
  rows?: (data: Data) => Row[]
  /** A first page that is at hand already, of any length: the list starts by requesting page 2. */
  initial?: NoInfer<Row>[]
} & ([Data] extends [unknown[]] ? unknown : { rows: unknown })

interface IdOption<Row> {
  /**
   * For rows that are ticked or updated: they stay the same objects when they are read again, see `useRows`.
   * And for rows that may or may not leave the server's list when they are updated or removed:
   * both then load on from one row earlier, and rows that were shown before are left out.
   */
  idOf?: (row: Row) => Id
}

interface OtherOptions<Data> {
  /** By default a page that is not full is the last. */
  isLast?: (data: Data, page: number) => boolean
  /** False: nothing is requested before `start`, `restart` or `refresh`. */
  immediate?: boolean
  /** Milliseconds to wait before each further page. */
  delay?: number
  onRefused?: (refusal: Refusal) => void
  via?: Call
  /** Replaces the very first request, where the first page comes inside another reply. */
  first?: () => Promise<Reply<Data>>
}

export type PagedListOptions<Data, Params, Row>
  = NoInfer<SizeOption<Params> & ParamsOption<Params> & OtherOptions<Data>> & RowsOption<NoInfer<Data>, Row> & NoInfer<IdOption<Row>>
