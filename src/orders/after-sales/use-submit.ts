import { ref } from 'vue'
import { toastRefusal } from '@/common/composables/use-request'
import { useSendOnce } from '@/common/composables/use-send-once'
import { leaveWithToast } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { loading } from '@/kit/toast'
import type { Reply } from '@/shell/api'

const WORK_ORDERS = '/pages_afterSales/afterSalesList/afterSalesList'

/** Sends an after-sales form once: `key` names what it is about. Success leads to the work orders, unless the shopper is elsewhere by then. */
export function useSubmit(key: string, successText: string) {
  const page = usePage()
  const isDone = ref(false)
  const { busy, send } = useSendOnce<unknown>(key, {
    records: WORK_ORDERS,
    onRefused: toastRefusal(2000),
    onSuccess() {
      isDone.value = true
      void leaveWithToast(page, successText, { kind: 'success', ms: 2000, delay: 2500, to: () => page.reLaunch(WORK_ORDERS) })
    },
  })

  const submit = (request: () => Promise<Reply<unknown>>) => isDone.value || send(() => {
    const done = loading('提交中')
    return request().finally(done)
  })

  return { submit, busy, isDone }
}
