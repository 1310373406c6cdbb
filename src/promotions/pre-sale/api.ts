import type { WxPayParams } from '@/checkout/payment/api'
import type { Id } from '@/shell/endpoint'
import { post } from '@/shell/endpoint'

/** Books goods of a pre-sale; the parameters are for its deposit. `code` is what WeChat knows the shopper by. */
export const bookPreSale = post<WxPayParams, { goods_id: Id, spec_sku: string, event_id: Id, quantity: number, code: string }>('/api/pre_sale/pre_order')
