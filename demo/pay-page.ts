/*
 * Builds the HTML of a simulated payment provider's pages. The trade's state picks the message,
 * and the shared `externalPage` wraps it in a full document without scripts.
 */
import { yuan } from '@/common/utils/money'
import type { Trade } from './core/payments'

/** A plain page of an external provider. */
export const externalPage = (title: string, body: string) => `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><title>${title}</title><link rel="icon" href="data:,">
<style>body{margin:0;font:16px/1.6 system-ui,sans-serif;text-align:center;background:#f6f6f6;color:#333}main{margin:15vh 24px;padding:32px 24px;border-radius:16px;background:#fff}
b{display:block;font-size:40px;line-height:1.6}button{width:100%;height:48px;border:0;border-radius:24px;background:#07c160;color:#fff;font-size:17px}p{color:#888}</style><main>${body}</main></html>`

const page = (body: string) => externalPage('收银台', body)

/** The external provider's payment page. Its form posts to `address`. */
export function payPage({ amount, state }: Trade, address: string) {
  if (state === 'paid') return page('<b>支付成功</b><p>请返回商城查看订单</p>')
  if (state === 'refunded') return page('<b>订单已关闭</b><p>款项已原路退回</p>')
  // Any state other than paid or refunded gets the form. A paid or refunded trade has no button,
  // so its page offers no second payment.
  return page(`岚桥商城<b>¥${yuan(amount)}</b><p>演示收银台，不会产生真实扣款</p><form method="post" action="${address}"><button>确认支付</button></form>`)
}
