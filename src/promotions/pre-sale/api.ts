import { WxPayParams } from '@/checkout/payment/api'
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, encodedName, flag, id, list, number, optional, required, text } from '@/shell/schema'

export const preSaleEvent = query('GET /api/pre_sale/event').returns(optional({ event_name: text, banner: text, start_time: number, end_time: number }))

export const preSaleGoodsList = query<{ page: number, size: number }>('GET /api/component/pre_sale_more', { shared: true })
  .returns({ list: list({ goods_id: required(id), goods: { goods_name: encodedName, image_url: text }, pre_sale_price: amount }) })

export const PreSaleOrderStatus = { depositDue: 0, balanceDue: 1, completed: 2 } as const

export const PreSaleOrder = {
  id: required(id),
  /** The shop order of the balance. */
  order_id: id,
  order_no: text,
  status: optional(number),
  status_txt: text,
  is_closed: flag,
  goods_id: id,
  spec_sku: text,
  event_id: id,
  quantity: number,
  amount,
  /** What has been paid so far. */
  real_amount: amount,
  /** The balance can be paid from this time on. */
  remaining_start_time: number,
  goods: { goods_name: encodedName, goods_sku: text, goodsImages: { image_url: text } },
  goodsSpec: { spec_sku_name: text },
}
export type PreSaleOrder = Infer<typeof PreSaleOrder>

export const preSaleOrderList = query<{ page: number, size: number, status: number | '' }>('GET /api/pre_sale/order').returns({ data: list(PreSaleOrder) })

/** Books pre-sale goods and returns the payment of the deposit. `code` is a WeChat login code. */
export const bookPreSale = mutation<{ goods_id: Id, spec_sku: string, event_id: Id, quantity: number, code: string }>('POST /api/pre_sale/pre_order').returns(WxPayParams)
