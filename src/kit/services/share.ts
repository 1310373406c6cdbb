import { isPhone } from '../platform'
import type { ServiceResult } from './result'
import { cancelled, success, unavailable } from './result'

/** Opens the phone's share sheet. Most desktop browsers have none. */
export async function shareLink(link: { title: string, text: string, url: string }): Promise<ServiceResult> {
  // Before the import, after which Safari would refuse to copy the link instead.
  if (!isPhone() && !navigator.share) return unavailable
  const { Share } = await import('@capacitor/share')
  return Share.share(link).then(() => success(undefined), () => cancelled)
}
