import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, encodedName, id, isRecord, list, mapped, number, oneOf, optional, parse, required, text } from '@/shell/schema'

export const AfterSalesKind = { refund: 1, compensation: 2, returnAndRefund: 3, exchange: 4, resend: 5 } as const
export type AfterSalesKind = typeof AfterSalesKind[keyof typeof AfterSalesKind]

export const AfterSalesStatus = { cancelled: -1, waiting: 0, accepted: 1, refused: 2, done: 3, toReturn: 4, returned: 5, exchanging: 6, resent: 7, toRefund: 8 } as const
export type AfterSalesStatus = typeof AfterSalesStatus[keyof typeof AfterSalesStatus]

const AfterSalesGoodsRow = {
  /** The order line's id. */
  id,
  goods_id: id,
  goods_img: text,
  goods_name: encodedName,
  goods_num: number,
  /** The price of one unit. */
  spec_total_price: amount,
  order_status: optional(number),
  /** Shop 0 is the merchant's own: it pays compensation, and asks for evidence photos. */
  getGoods: { shop_info_id: number },
}
export type AfterSalesGoodsRow = Infer<typeof AfterSalesGoodsRow>
export const afterSalesGoods = query<{ order_id: Id }>('GET /api/OrderGoodsSaleList').returns(list(AfterSalesGoodsRow))

const AfterSalesReason = { id, reason_title: required(text) }
export type AfterSalesReason = Infer<typeof AfterSalesReason>

/** The reasons that can be given for a goods, and the couriers that take returns. */
export const reasonsAndCouriers = query<{ goods_id?: Id }>('GET /api/ExpressAndSale').returns({
  /** A list, or a record of reasons. */
  SaleList: mapped(anything, sent => parse(list(AfterSalesReason), isRecord(sent) ? Object.values(sent) : sent)),
  ExpressList: list({ logistic_name: required(text) }),
})

export const Evidence = {
  express_img: text,
  package_img: text,
  product_img: text,
  defect_product_img: text,
  product_shelf_life_img: text,
  packing_img: text,
  package_product_img: text,
}
export type Evidence = Infer<typeof Evidence>

/** Pieces with slight, moderate and serious damage. */
export type Damage = Record<`damage_type${1 | 2 | 3}`, number>

export interface AfterSalesRequest extends Evidence, Damage {
  order_id: Id
  order_goods_id: Id
  post_type: AfterSalesKind
  refund_money: number
  /** Pieces, not units. */
  num: number
  refund_reason_id: Id
  refund_reasons: string
  refund_description: string
  shop_info_id: number
  /** Supplementary photos, the newest first. */
  addenda_img: string[]
  /** The compensation in yuan. */
  gather_money: number
}
export const createWorkOrder = mutation<AfterSalesRequest>('POST /api/CreateOrderSale')

/** A work order: an after-sales request as the merchant handles it. */
export const OrderSale = {
  id: required(id),
  order_id: id,
  post_sale_sn: text,
  post_type: oneOf(AfterSalesKind),
  status: oneOf(AfterSalesStatus),
  create_time: text,
  num: number,
  refund_money: amount,
  refund_reasons: text,
  refund_description: text,
  OrderGoodsDetail: { goods_img: text, goods_name: encodedName, spec_sku_name: text, spec_total_price: amount },
}
export type OrderSale = Infer<typeof OrderSale>
export const workOrderList = query<{ page: number, size: number }>('GET /api/OrderSaleList').returns(list(OrderSale))
export const workOrderDetail = query<{ id: Id }>('GET /api/OrderSaleDetail').returns(optional(OrderSale))

export const workOrderLog = query<{ id: Id }>('GET /api/SaleLog')
  .returns(list({ post_author: text, modify_time: optional(number), post_description: text, post_image: list(text) }))

export const workOrderPhotos = query<{ id: Id }>('GET /api/SaleImageDetail').returns(optional({
  ...Evidence,
  /** 0: evidence and supplementary photos; 1: supplementary photos only. */
  post_category: oneOf([0, 1]),
  post_type: oneOf(AfterSalesKind),
  addenda_img: optional(list(text)),
}))

export const sendReturnWaybill = mutation<{ logistic_sn: string, logistic_company: string, logistic_money: string, id: Id, logistic_img: string }>('POST /api/EditOrderSaleLogistic')
