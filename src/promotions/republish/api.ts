import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, anything, encodedName, id, isRecord, list, mapped, number, optional, required, text } from '@/shell/schema'

// Shoppers republish the shop's goods as group buys on an external platform. Only the shop's server talks to that platform.

/** `declined`: the authorization has arrived, but bound nothing. */
type KttAuthStatus = 'bound' | 'unbound' | 'declined' | 'expired' | 'unknown'

/** The server sends either a number, or a record whose `data` is 1 once the authorization has arrived. */
function readAuthStatus(sent: unknown): KttAuthStatus {
  const code = Number(isRecord(sent) ? sent.data : sent)
  if (code === -2) return 'expired'
  if (!isRecord(sent)) return code === 1 ? 'bound' : code === -1 ? 'unbound' : 'unknown'
  if (code !== 1) return 'unbound'
  return Number(sent.is_ktt_accredit) === 1 ? 'bound' : 'declined'
}

export const kttAuthStatus = query<{ user_id?: Id, shop_id?: Id }>('GET /api/ktt/is_auth_on_ktt').returns(mapped(anything, readAuthStatus))

/** Returns the URL of a QR code's picture. */
export const kttAuthCode = query<{ success_redirect_url: string, is_return_qrcode_url: 1 }>('GET /api/ktt/accredit_url').returns(required(text))

const KttEvent = { id: required(id), event_name: text, start_time: number, end_time: number }
export type KttEvent = Infer<typeof KttEvent>

export const kttEvent = query('GET /api/ktt/going_event').returns(optional(KttEvent))

const KttSku = {
  spec_sku: text,
  attr: list({ spec_name: text, spec_item_name: text }),
  /** Units in the package. */
  spec_quantity: number,
  spec_stock: number,
  sale_price: { spec_total_price: amount },
}
export type KttSku = Infer<typeof KttSku>

export const KttEventGoods = { goods_id: required(id), goods_name: encodedName, image_url: text, goods_price: amount, price_range: list(amount), skus: list(KttSku) }
export type KttEventGoods = Infer<typeof KttEventGoods>

export const kttGoodsList = query<{ event_id: Id, page: number, size: number, keywords: string }>('GET /api/ktt/event_goods_list', { shared: true }).returns(list(KttEventGoods))

export const createKttGroup = mutation<{
  event_id: Id
  start_time: number
  end_time: number
  is_save_preview: 0
  isv_no: ''
  title: string
  /** By goods id: the mark-up in yuan for each `spec_sku`. */
  goods_list: Record<string, { add_price: Record<string, number> }>
}>('POST /api/ktt/group_create')

export const KttGroup = {
  id: required(id),
  activity_no: text,
  start_time: number,
  end_time: number,
  groupGoods: list({ goods_name: encodedName, goodsImages: { image_url: text }, price_range: list(amount) }),
}
export type KttGroup = Infer<typeof KttGroup>
export type KttGroupStatus = 'going' | 'not_start' | 'end'

export const kttGroupList = query<{ page: number, size: number, status: KttGroupStatus | '' }>('GET /api/ktt/group_list').returns(list(KttGroup))

export const kttOrderList = query<{ page: number, size: number, ktt_group_id: Id }>('GET /api/ktt/order_list')
  .returns(list({ order: { order_no: text, goods_amount: amount, goods_specification: text, goods_number: number, profit: amount } }))
