import type { Id } from '@/shell/schema'
import type { ContentItem } from './api'

/** A filter for the results page: a category of the first, second and third level. An id of 0 or "" names none. */
export type CategoryPath = { id: Id, name: string }[]

declare module '@/kit/storage' {
  interface StorageKeys {
    /** The search block of the home page. */
    searchData: ContentItem
    /** The equity-card block of the user centre. */
    vip_com: { component_data?: unknown }
    /** The merchant's word for a distributor. */
    distributor_name: string
    /** The first- and second-level category that the category tab opens next. */
    cpid: Id
    cid: Id
    /** A `CategoryPath`, by the id of its third-level category. */
    [path: `cat${number}`]: unknown
    /** The goods of a block, as the server sent them, for the page behind its "more" link. */
    newUserGoods: unknown[]
    todayRecomendGoods: unknown[]
  }
}
