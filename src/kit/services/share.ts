import type { Answer } from './answer'
import { cancelled, done } from './answer'
import { copyText } from './clipboard'

/** Lets the shopper send a link to somebody, by the phone's own sheet. Where there is none the link is copied. */
export async function shareLink(title: string, url: string): Promise<Answer> {
  const { Share } = await import('@capacitor/share')
  if (!(await Share.canShare()).value) return copyText(url)
  return Share.share({ title, url }).then(() => done(undefined), () => cancelled)
}
