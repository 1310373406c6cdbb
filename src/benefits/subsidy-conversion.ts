/*
 * Sends the conversion through `useSendOnce`, and settles an unclear outcome by reading the
 * envelope that is left.
 */
import { conversionBalance } from '@/affiliate/wallet/api'
import { useSendOnce } from '@/common/composables/use-send-once'
import type { Amount } from '@/common/utils/money'
import { cents } from '@/common/utils/money'
import { confirm } from '@/kit/dialog'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { userCenter } from '@/shell/shop-api'

/** Converts the shopper's subsidy envelopes into balance, after a confirmation. */
export function useSubsidyConversion(onConverted: () => unknown) {
  const { busy, isUnknown, canSend, send, recheck } = useSendOnce<unknown>('subsidy-conversion', {
    action: '转换',
    onSuccess(_, msg) {
      toast(msg || '转换成功')
      return onConverted()
    },
    // A conversion takes the whole envelope.
    async check() {
      const reply = await call(userCenter)
      const left = reply.ok ? reply.data.baseInfo.group_envelope : ''
      // A failed read gives "", which is tested first so that it can't pass for an emptied
      // envelope. With 5.00 left nothing was converted; with 0 the conversion went through.
      return left === '' ? 'unknown' : cents(left) ? 'not-done' : { data: undefined }
    },
  })

  async function convert(available: Amount) {
    if (!cents(available)) return toast('暂无可转换的红包')
    // `canSend` comes first: the shopper isn't asked to confirm what can't be sent.
    if (await canSend() && await confirm({ title: '提醒', text: '是否确认转换余额' })) void send(() => call(conversionBalance))
  }

  return { busy, isUnknown, recheck, convert }
}
