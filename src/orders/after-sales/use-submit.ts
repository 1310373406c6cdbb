import { computed, ref } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { leaveWithToast } from '@/common/utils/guards'
import { usePage } from '@/kit/page'
import { loading, toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'

/** Sends an after-sales form. Success leads to the work orders; after anything else the form can be sent again. */
export function useSubmit(successText: string) {
  const page = usePage()
  const { busy, run } = useBusy()
  const isDone = ref(false)

  const submit = (send: () => Promise<Reply<unknown>>) => isDone.value || run(async () => {
    const done = loading('提交中')
    const reply = await send()
    done()
    if (!reply.ok) return toast(reply.msg, { ms: 2000 })
    isDone.value = true
    void leaveWithToast(page, successText, { kind: 'success', ms: 2000, delay: 2500, to: () => page.reLaunch('/pages_afterSales/afterSalesList/afterSalesList') })
  })

  return { submit, isLocked: computed(() => busy.value || isDone.value) }
}
