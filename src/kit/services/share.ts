import type { ServiceResult } from './result'
import { cancelled, success, unavailable } from './result'

/** Opens the phone's share sheet. Most desktop browsers have none. */
export async function shareLink(link: { title: string, text: string, url: string }): Promise<ServiceResult> {
  const { Share } = await import('@capacitor/share')
  if (!(await Share.canShare()).value) return unavailable
  return Share.share(link).then(() => success(undefined), () => cancelled)
}
