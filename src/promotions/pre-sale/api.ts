import { WxPayParams } from '@/checkout/payment/api'
import { mutation } from '@/shell/endpoint'
import type { Id } from '@/shell/schema'

/** Books pre-sale goods and returns the payment of the deposit. `code` is a WeChat login code. */
export const bookPreSale = mutation<{ goods_id: Id, spec_sku: string, event_id: Id, quantity: number, code: string }>('POST /api/pre_sale/pre_order').returns(WxPayParams)
