/*
 * Keeps after-sales requests as work orders and plays the merchant who answers them. A request is
 * opened as waiting, and from there `nextStatus` decides where it goes while `moveTo` carries out
 * the change, writes the log and pays out at the end. `handle` repeats this on the scheduler until
 * the work order is closed or the shopper has to send something back. The status is held both on
 * the work order and on the order line, so changes should go through `moveTo`.
 */
import { cents, yuan } from '@/common/utils/money'
import type { AfterSalesRequest } from '@/orders/after-sales/api'
import { AfterSalesKind, AfterSalesStatus } from '@/orders/after-sales/api'
import { idSequence } from '#demo/core/ids'
import type { Order, OrderLine } from '#demo/core/orders'
import { CROSS_BORDER } from '#demo/core/payments'
import type { Shop } from '#demo/core/shop'
import { STEP } from './delivery'

export interface WorkOrder {
  id: number
  /** The whole order, also where the request is about a sub-order. */
  order: Order
  /**
   * The order's own line object, not a copy: `moveTo` writes the after-sales status to it.
   */
  line: OrderLine
  request: AfterSalesRequest
  /**
   * Kept equal to the line's `afterSales`.
   */
  status: AfterSalesStatus
  created: number
  /** The newest first. */
  log: { author: string, at: number, text: string, pictures: string[] }[]
}

const { cancelled, waiting, accepted, refused, done, toReturn, returned, exchanging, resent, toRefund } = AfterSalesStatus

/** The statuses that each kind goes through. */
const PATHS: Record<AfterSalesKind, AfterSalesStatus[]> = {
  [AfterSalesKind.refund]: [waiting, accepted, done],
  [AfterSalesKind.compensation]: [waiting, accepted, done],
  [AfterSalesKind.returnAndRefund]: [waiting, accepted, toReturn, returned, toRefund, done],
  [AfterSalesKind.exchange]: [waiting, accepted, toReturn, returned, exchanging, resent],
  [AfterSalesKind.resend]: [waiting, accepted, exchanging, resent],
}

/** The merchant turns this reason down once imported goods are on their way. */
export const NO_REASON = '不喜欢/不想要'

/**
 * A line without after-sales counts as not under way, so callers can pass the optional status as
 * it is.
 */
export const isUnderWay = (status?: AfterSalesStatus) => status !== undefined && !([cancelled, refused, done, resent] as number[]).includes(status)

/** In cents: the refund or the compensation. */
export const payout = ({ refund_money, gather_money }: AfterSalesRequest) => cents(refund_money) + cents(gather_money)

/**
 * The whole table is built on each call and one entry is picked, so the request's texts and
 * amounts must be present whatever the status is.
 */
const logText = ({ request }: WorkOrder, status: AfterSalesStatus) => ({
  [cancelled]: '经与您协商，本次售后申请已取消。',
  [waiting]: `发起了售后申请。原因：${request.refund_reasons}。说明：${request.refund_description}`,
  [accepted]: '客服已受理，正在核实订单与凭证。',
  [refused]: '跨境商品无质量问题暂不支持退换，如有破损请选择对应原因重新申请。',
  [done]: `￥${yuan(payout(request))} 已原路退回，请注意查收。`,
  [toReturn]: '已同意申请。请将商品寄至：上海市浦东新区保税路 88 号 岚桥售后部，并提交运单信息。',
  [returned]: '已寄回商品。',
  [exchanging]: '仓库正在为您准备新的商品。',
  [resent]: '新的商品已由顺丰速运寄出。',
  [toRefund]: '仓库已收到退货，验收无误，即将退款。',
})[status]

/** Work orders, and the merchant who handles them step by step. */
export function createWorkOrders({ payments, scheduler }: Shop) {
  const all: WorkOrder[] = []
  const nextId = idSequence(9000)

  function moveTo(work: WorkOrder, status: AfterSalesStatus, at: number, { text = logText(work, status), pictures = [] as string[] } = {}) {
    const { order, line, request } = work
    // Both places change together, because the order endpoints read the line and never see the
    // work order.
    work.status = line.afterSales = status
    // The shopper speaks when applying and when sending goods back; everything else is said by the
    // merchant.
    work.log.unshift({ author: status === waiting || status === returned ? order.shopper.username : '岚桥客服', at, text, pictures })
    if (status !== done) return
    // The part of the order's goods that is returned. With a price of 6000 for a variant of 3
    // pieces, 6 pieces are worth 12000, which is half of an order of 24000. A compensation returns
    // nothing, so its share is 0.
    const share = request.post_type === AfterSalesKind.compensation ? 0 : line.price * request.num / line.variant.pieces / order.sums.goods
    // `|| 0` covers an order whose goods cost nothing, where 0 / 0 gives NaN.
    payments.refund(order, payout(request), '售后退款', share || 0)
  }

  function nextStatus({ request, status, line, order }: WorkOrder): AfterSalesStatus | undefined {
    if (!isUnderWay(status)) return undefined
    // The one way off the fixed paths: the parcel must already exist, the goods must be
    // cross-border, and the reason must be exactly this one.
    if (status === accepted && request.refund_reasons === NO_REASON && order.parcel && CROSS_BORDER.has(line.goods.trade)) return refused
    const path = PATHS[request.post_type]
    return path[path.indexOf(status) + 1]
  }

  /** The merchant goes on until the work order is closed or waits for the shopper's parcel. */
  function handle(work: WorkOrder, since: number) {
    const next = nextStatus(work)
    // `returned` is the shopper's step. The chain stops at `toReturn`, and `handle` has to be
    // called again once the goods are sent back.
    if (next === undefined || next === returned) return
    // Only one step is scheduled at a time; the next is planned from the time at which this one
    // ran.
    scheduler.at(since + STEP, (time) => {
      moveTo(work, next, time)
      handle(work, time)
    })
  }

  function open(order: Order, line: OrderLine, request: AfterSalesRequest, at: number): WorkOrder {
    const work: WorkOrder = { id: nextId(), order, line, request, status: waiting, created: at, log: [] }
    all.unshift(work)
    // Writes the first log entry and sets the line's status. Opening doesn't start the merchant:
    // the caller does that with `handle`.
    moveTo(work, waiting, at, { pictures: request.addenda_img })
    return work
  }

  return { all, open, moveTo, nextStatus, handle }
}
export type WorkOrders = ReturnType<typeof createWorkOrders>
