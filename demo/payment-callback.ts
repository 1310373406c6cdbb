import { mutation, query } from '@/shell/endpoint'
import { amount } from '@/shell/schema'

/**
 * The payment provider's callback to the demo shop. `trade` is the id that the shop gave the app:
 * UnionPay's `tn`, Alipay's `trade_no`, or the `prepay_id` in WeChat's `package`.
 * Only the demo calls it from the app. A real provider calls the server directly.
 */
export const reportPaid = mutation<{ trade: string }>('POST /channel/paid')

/** What the simulated payment sheet shows. */
export const tradeToPay = query<{ trade: string }>('GET /channel/trade').returns({ amount })
