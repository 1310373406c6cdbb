/*
 * Decides which kinds of after-sales request an order line can ask for, and holds the texts that
 * go with them. `offeredKinds` runs the `isOffered` rule of every kind on the same line and trade
 * type. The rules read the line's status, the shop and the trade type, and keep no state.
 */
import type { TradeTypeName } from '@/goods/api'
import { OrderStatus } from '../api'
import type { AfterSalesGoodsRow } from './api'
import { AfterSalesKind } from './api'

interface Kind {
  /** On a work order. */
  name: string
  /** In the choice of kinds. */
  title: string
  subtitle: string
  /** On the form. */
  label: string
  isOffered: (line: Pick<AfterSalesGoodsRow, 'order_status' | 'getGoods'>, goods_type?: string) => boolean
}

/**
 * Typed as `unknown[]` so that `includes` takes any string or undefined, while `satisfies` still
 * checks the spelling of the names.
 */
const DOMESTIC: unknown[] = ['国内贸易', '完税进口'] satisfies TradeTypeName[]
const CROSS_BORDER: unknown[] = ['香港直邮', '海外直邮', '保税直供'] satisfies TradeTypeName[]

/**
 * An absent status also passes here, unlike in the rule for resending, which reads it as 0.
 */
const hasLeft: Kind['isOffered'] = line => line.order_status !== OrderStatus.toShip

export const KINDS: Record<AfterSalesKind, Kind> = {
  [AfterSalesKind.refund]: {
    name: '仅退款',
    title: '我要退款',
    subtitle: '还未收到货，不想要了，申请退款',
    label: '仅退款',
    // A trade type in neither list, or none at all, gets no refund, whatever the status.
    isOffered: (line, goods_type) => DOMESTIC.includes(goods_type) || (CROSS_BORDER.includes(goods_type) && line.order_status !== OrderStatus.received),
  },
  [AfterSalesKind.compensation]: {
    name: '申请补偿',
    title: '我要申请补偿',
    subtitle: '已收到货，货品有破损',
    label: '我要申请补偿',
    isOffered: line => hasLeft(line) && line.getGoods.shop_info_id === 0,
  },
  [AfterSalesKind.returnAndRefund]: { name: '退货退款', title: '我要退货退款', subtitle: '已收到货，需要退还收到的货物', label: '退货退款', isOffered: hasLeft },
  [AfterSalesKind.exchange]: { name: '仅换货', title: '我要换货', subtitle: '已收到货，需要更换已收到的货物', label: '仅换货', isOffered: hasLeft },
  [AfterSalesKind.resend]: {
    name: '申请补发',
    title: '申请补发',
    subtitle: '货未收到或已损坏申请补发',
    label: '申请补发',
    isOffered: line => (line.order_status ?? 0) > OrderStatus.toShip,
  },
}

export const offeredKinds = (...of: Parameters<Kind['isOffered']>) => Object.values(AfterSalesKind).filter(kind => KINDS[kind].isOffered(...of))
