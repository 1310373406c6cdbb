import { cents, sum, yuanNumber } from '@/common/utils/money'
import type { OrderDetail } from '../api'
import { ReducedMoneyType } from '../api'
import type { AfterSalesReason, AfterSalesRequest, Damage, Evidence } from './api'
import { AfterSalesKind } from './api'

/** What the form is about, and what the shopper has entered. */
export interface RequestForm extends Pick<AfterSalesRequest, 'order_id' | 'order_goods_id' | 'post_type' | 'shop_info_id' | 'refund_description' | 'addenda_img'> {
  /** Absent: the whole quantity. */
  num?: number
  reason?: AfterSalesReason
  damage: Damage
  evidence: Evidence
}

/** With the compensation for one piece, in yuan. */
export const DAMAGE_LEVELS: { field: keyof Damage, label: string, yuan: number }[] = [
  { field: 'damage_type1', label: '轻微破损，不影响售卖，补偿5元', yuan: 5 },
  { field: 'damage_type2', label: '中度破损，影响售卖，补偿10元', yuan: 10 },
  { field: 'damage_type3', label: '严重破损，严重影响售卖，补偿20元', yuan: 20 },
]

type Tile = [field: keyof Evidence, label: string]
const PARCEL_TILES: Tile[] = [['express_img', '收货时的快递单照片'], ['package_img', '完整的快递外箱照片']]
const ORDINARY_TILES: Tile[] = [...PARCEL_TILES, ['product_img', '商品正面照'], ['defect_product_img', '破损处特写照片'], ['product_shelf_life_img', '商品有效期照片']]
const MILK_POWDER_TILES: Tile[] = [
  ...PARCEL_TILES,
  ['defect_product_img', '奶粉爆罐/瘪罐细节照'],
  ['product_shelf_life_img', '爆罐/瘪罐的奶粉效期照'],
  ['product_img', '爆罐/瘪罐的奶粉正面照'],
  ['packing_img', '气泡柱照片'],
  ['package_product_img', '快递外箱和订单商品的正面合照（需要看见段位）'],
]
const MILK_POWDER_REASONS = ['奶粉瘪罐', '奶粉爆罐', '奶粉发错段数', '奶粉发错效期']

/** The photos that the request needs, in the order of the screen. */
export function evidenceTiles({ shop_info_id, post_type, reason }: RequestForm): Tile[] {
  if (shop_info_id !== 0 || post_type === AfterSalesKind.refund) return []
  return MILK_POWDER_REASONS.includes(reason?.reason_title ?? '') ? MILK_POWDER_TILES : ORDINARY_TILES
}

/** In pieces. A unit has at least one. */
export const wholeQuantity = (order: OrderDetail) => order.goods_num * (order.spec_quantity || 1)

export const damagedPieces = ({ damage }: RequestForm) => DAMAGE_LEVELS.reduce((total, { field }) => total + damage[field], 0)

const isRefunded = ({ post_type }: RequestForm) => post_type === AfterSalesKind.refund || post_type === AfterSalesKind.returnAndRefund

/** In cents: the share of what was paid for the goods, which is at least one cent. Freight is not refunded. */
function refundOf(order: OrderDetail, pieces: number): number {
  const points = order.reducedMoney.find(({ type }) => type === ReducedMoneyType.points)?.reduced_amount
  const reductions = sum([order.coupon_money, order.envelope_money, order.reduced_amount, order.first_reduced_amount, order.random_reduce, points])
  return Math.round(Math.max(1, cents(order.goods_money) - reductions) * pieces / wholeQuantity(order)) || 0
}

/** The request to send, or the text of the first check that fails. */
export function buildRequest(form: RequestForm, order: OrderDetail): AfterSalesRequest | string {
  const { order_id, order_goods_id, post_type, reason, damage, evidence, num = wholeQuantity(order), ...rest } = form
  const tiles = evidenceTiles(form)
  const refund = isRefunded(form) ? refundOf(order, num) : 0

  if (!reason) return '请选择售后原因'
  if (!form.refund_description) return '请填写退款说明'
  if (form.post_type === AfterSalesKind.compensation && !damagedPieces(form)) return '请选择损坏数量'
  if (tiles.some(([field]) => !evidence[field])) return `请按要求上传${tiles.length}张快递、商品照片`
  if (isRefunded(form) && !refund && order.deliver_money !== '' && cents(order.deliver_money) <= 0) return '退款金额为0，请重新提交'

  return {
    order_id,
    order_goods_id,
    post_type,
    refund_money: yuanNumber(refund),
    num,
    refund_reason_id: reason.id,
    refund_reasons: reason.reason_title,
    ...rest,
    ...evidence,
    ...damage,
    gather_money: DAMAGE_LEVELS.reduce((total, { field, yuan }) => total + damage[field] * yuan, 0),
  }
}
