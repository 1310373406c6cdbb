import { ref } from 'vue'
import { usePageInterval } from '@/common/composables/use-page-interval'
import { usePage } from '@/kit/page'
import { isAlbumDenied, saveToAlbum } from '@/kit/services/album'
import { openAppSettings } from '@/kit/services/settings'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { writeOffStatus } from '../api'

/** Asks every second, while `isWaiting`, whether the clerk has written the code off. Only the first yes counts. */
export function useWriteOffPoll(order_id: () => Id, isWaiting: () => boolean, onWrittenOff: () => void) {
  const page = usePage()
  const isWrittenOff = ref(false)

  usePageInterval(async () => {
    const reply = await call(writeOffStatus, { order_id: order_id() })
    if (!reply.ok || !reply.data.write_off_status || isWrittenOff.value || !page.isOpen()) return
    isWrittenOff.value = true
    toast('核销成功！')
    onWrittenOff()
  }, () => isWaiting() && !isWrittenOff.value ? 1000 : 0)

  return isWrittenOff
}

export async function saveCode(url: string) {
  if (await isAlbumDenied()) await openAppSettings()
  const picture = await fetch(url).then(response => response.ok ? response.blob() : undefined).catch(() => undefined)
  if (!picture) return toast('保存失败')
  const saved = await saveToAlbum(picture, '核销码')
  if (saved.ok) toast('保存成功', { kind: 'success' })
  else toast(saved.reason === 'refused' ? '您没有授权，无法保存到相册' : '保存失败')
}
