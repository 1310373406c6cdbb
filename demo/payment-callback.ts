import { mutation } from '@/shell/endpoint'

/**
 * How an outside payment channel tells the demo shop that the shopper has paid. `trade` is what the shop gave the app
 * to hand over: UnionPay's `tn`, Alipay's `trade_no`, or the `prepay_id` in the package of WeChat's parameters.
 * Only the demo speaks it: a real channel reports to the shop behind the app's back.
 */
export const reportPaid = mutation<{ trade: string }>('POST /channel/paid')
