import type { PagedList } from '@/common/composables/use-paged-list'
import { usePagedList } from '@/common/composables/use-paged-list'
import { toastRefusal } from '@/common/composables/use-request'
import { cents } from '@/common/utils/money'
import type { Page } from '@/kit/page'
import { usePage } from '@/kit/page'
import { call, mapi } from '@/shell/api'
import type { Endpoint } from '@/shell/endpoint'
import type { Id } from '@/shell/schema'
import type { ByLimit, BySize, ListedGoods } from './api'
import { categoryGoods, categoryPathGoods, componentGoods, groupGoods } from './api'

/** Where a list's goods come from: an endpoint and its parameters. Page through it with `useGoods`. */
export interface GoodsSource<Row = ListedGoods> {
  endpoint: Endpoint<unknown, unknown>
  params: object
  sizeKey: 'limit' | 'size'
  /** Where the goods are in the reply. By default it is their list. */
  rows?: (data: never) => Row[]
  /** A refusal is also shown in a toast. */
  toastsRefusal?: boolean
}

export const byLimit = <Row, Params extends ByLimit>(endpoint: Endpoint<Row[], Params>, params: Omit<Params, keyof ByLimit>): GoodsSource<Row> => ({ endpoint, params, sizeKey: 'limit' })
export const bySize = <Row, Params extends BySize>(endpoint: Endpoint<Row[], Params>, params: Omit<Params, keyof BySize>): GoodsSource<Row> => ({ endpoint, params, sizeKey: 'size' })
/** Its replies count whatever their code. */
export const withAnyCode = <Row>(source: GoodsSource<Row>): GoodsSource<Row> => ({ ...source, endpoint: { ...source.endpoint, ignoreCode: true } })
export const withToast = <Row>(source: GoodsSource<Row>): GoodsSource<Row> => ({ ...source, toastsRefusal: true })

export const groupSource = (activity_group_id?: Id) => byLimit(groupGoods, { activity_group_id })
export const componentSource = (goods_type?: Id, goods_data?: Id) => byLimit(componentGoods, { goods_type, goods_data })
export const categorySource = (category_id?: Id, category_level?: Id) => byLimit(categoryGoods, { category_id, category_level })

/** The merchant's usual choice: type 1 is a goods group, any other a category path. */
export const groupOrPathSource = (type: number, data: Id) => type === 1 ? groupSource(data) : byLimit(categoryPathGoods, { category_path: data })

/** The deepest category of a path such as "12_34_0" or "12,34". Undefined when the path names none. */
export function deepestCategorySource(path: Id) {
  const ids = String(path).split(/[_,]/).map(Number).filter(Boolean)
  return ids.length ? categorySource(ids.at(-1), ids.length) : undefined
}

export const isMicroPath = (path: string) => path.startsWith('/pages_microPage/')

/** Most landing pages have a twin for micro pages, which differs only in its API client. */
export const clientOf = (page: Page) => isMicroPath(page.path) ? mapi : call

/** The paged goods of a source. Without a source the list is empty, and nothing is requested. */
export function useGoods<Row>(source: GoodsSource<Row> | undefined, pageSize: number, options: { delay?: number, immediate?: boolean } = {}): PagedList<Row> {
  const { endpoint = groupGoods, params = {}, sizeKey = 'limit', rows, toastsRefusal = false } = source ?? {}
  return usePagedList(endpoint as Endpoint<unknown[], ByLimit>, {
    ...options,
    ...{ [sizeKey]: pageSize } as { limit: number },
    params: () => params,
    rows: rows as (data: unknown) => Row[],
    via: clientOf(usePage()),
    first: source ? undefined : async () => ({ ok: true, data: [], msg: '' }),
    onRefused: toastsRefusal ? toastRefusal(1000) : undefined,
  }) as PagedList<Row>
}

/** For a tab that brings its list's next page whenever it is chosen: the first, a further or a failed one. */
export function loadNextPage<Row>(list: PagedList<Row>) {
  list.start()
  list.more()
  list.retry()
}

export const isSoldOut = ({ goods_price }: ListedGoods) => goods_price !== '' && cents(goods_price) === 0
