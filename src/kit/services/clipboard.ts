import { isPhone } from '../platform'
import { toast } from '../toast'
import type { ServiceResult } from './result'
import { refused, success } from './result'

/** Copies a text and shows a toast. A page may replace that with its own afterwards. */
export async function copyText(text: string): Promise<ServiceResult> {
  const copied = await writeToClipboard(text).then(() => true, () => copyBySelection(text))
  toast(copied ? '内容已复制' : '复制失败')
  return copied ? success(undefined) : refused
}

async function writeToClipboard(text: string) {
  // At once: Safari refuses it after an import.
  if (!isPhone()) return navigator.clipboard.writeText(text)
  const { Clipboard } = await import('@capacitor/clipboard')
  await Clipboard.write({ string: text })
}

/** The clipboard API needs HTTPS; copying a selection works everywhere. */
function copyBySelection(text: string) {
  const area = document.createElement('textarea')
  area.value = text
  area.style.cssText = 'position:fixed;opacity:0'
  document.body.append(area)
  area.select()
  const copied = document.execCommand('copy')
  area.remove()
  return copied
}
