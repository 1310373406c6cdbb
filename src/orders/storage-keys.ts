import type { Id } from '@/shell/schema'
import type { AfterSalesGoodsRow } from './after-sales/api'

declare module '@/kit/storage' {
  interface StorageKeys {
    /** No handler: the id of the order that was just reviewed, for the order list. */
    onclick: Id
    /** The goods line that an after-sales request is about, for the form. */
    order_info: AfterSalesGoodsRow
  }
}
