import type { OrderDetail } from '@/orders/api'
import { billOf, payable } from './payment/bill'

/** The cents that the payment page asks for an order that is paid later, before the random reduction of some pay types. */
export const amountDue = (order: OrderDetail) => payable(billOf(order))
