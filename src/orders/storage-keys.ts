import type { Id } from '@/shell/schema'
import type { AfterSalesGoodsRow } from './after-sales/api'

declare module '@/kit/storage' {
  interface StorageKeys {
    /** The order that was just reviewed, for the order list. */
    onclick: Id
    /** The goods line that an after-sales request is about, for the form. */
    order_info: AfterSalesGoodsRow
  }
}
