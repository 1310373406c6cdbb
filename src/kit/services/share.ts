import type { Answer } from './answer'
import { cancelled, done, unavailable } from './answer'

/** Opens the phone's share sheet. Most desktop browsers have none. */
export async function shareLink(link: { title: string, text: string, url: string }): Promise<Answer> {
  const { Share } = await import('@capacitor/share')
  if (!(await Share.canShare()).value) return unavailable
  return Share.share(link).then(() => done(undefined), () => cancelled)
}
