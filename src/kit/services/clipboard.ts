import { toast } from '../toast'
import type { Answer } from './answer'
import { done, refused } from './answer'

/** Copies a text and says so; a page with better words shows its own toast afterwards. */
export async function copyText(text: string): Promise<Answer> {
  const { Clipboard } = await import('@capacitor/clipboard')
  const copied = await Clipboard.write({ string: text }).then(() => true, () => copyByHand(text))
  toast(copied ? '内容已复制' : '复制失败')
  return copied ? done(undefined) : refused
}

/** A browser gives its clipboard to secure addresses only; a selection can always be copied. */
function copyByHand(text: string) {
  const area = document.createElement('textarea')
  area.value = text
  area.style.cssText = 'position:fixed;opacity:0'
  document.body.append(area)
  area.select()
  const copied = document.execCommand('copy')
  area.remove()
  return copied
}
