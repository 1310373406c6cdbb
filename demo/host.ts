import { confirm } from '@/kit/dialog'
import { cancelled, done } from '@/kit/services/answer'
import { host } from '@/kit/services/host'
import { call } from '@/shell/api'
import { reportPaid } from './channel'

/** Lets the demo be walked to its end: a plain question stands for WeChat's payment sheet. */
export function standInForHost() {
  host.loginCode = async () => done('demo')
  host.requestPayment = async ({ package: prepared }) => {
    if (!await confirm({ title: '微信支付', text: '演示收银台，不会产生真实扣款', confirmText: '确认支付', cancelText: '取消' })) return cancelled
    const reply = await call(reportPaid, { trade: prepared.replace('prepay_id=', '') })
    return reply.ok ? done(undefined) : cancelled
  }
}
