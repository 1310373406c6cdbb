import { ref } from 'vue'
import { usePageInterval } from '@/common/composables/use-page-interval'
import { saveCodePicture } from '@/common/poster/save'
import { fetchPicture } from '@/common/utils/fetch-picture'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { reportChange } from '@/shell/changes'
import type { Id } from '@/shell/schema'
import { writeOffStatus } from '../api'

/** Polls every second, while `isWaiting`, whether the clerk has written the code off. Only the first yes counts. */
export function useWriteOffPoll(order_id: () => Id, isWaiting: () => boolean, onWrittenOff: () => void) {
  const page = usePage()
  const isWrittenOff = ref(false)

  async function poll() {
    const reply = await call(writeOffStatus, { order_id: order_id() })
    if (!reply.ok || !reply.data.write_off_status || isWrittenOff.value || !page.isOpen()) return
    isWrittenOff.value = true
    toast('核销成功！')
    reportChange()
    onWrittenOff()
  }
  // Not awaited: a request that hangs must not keep the shopper waiting at the counter.
  usePageInterval(() => void poll(), () => isWaiting() && !isWrittenOff.value ? 1000 : 0)

  return isWrittenOff
}

export const saveCode = (url: string) => saveCodePicture(() => fetchPicture(url))
