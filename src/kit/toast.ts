import { shallowRef } from 'vue'

export interface Notice { kind: 'text' | 'success' | 'error' | 'loading', text: string, blocks: boolean }

/** Toast and loading indicator share one place: whatever comes later replaces what was there. */
export const notice = shallowRef<Notice>()
let timer: ReturnType<typeof setTimeout> | undefined

function show(next: Notice, ms?: number) {
  clearTimeout(timer)
  notice.value = next
  if (ms) timer = setTimeout(() => { if (notice.value === next) notice.value = undefined }, ms)
}

export interface ToastOptions { kind?: 'text' | 'success' | 'error', ms?: number }

export function toast(text: string, { kind = 'text', ms = 1500 }: ToastOptions = {}) {
  if (text) show({ kind, text, blocks: false }, ms)
}

/** So long a shopper waits for an answer. After that every page offers a way on, and a late answer still counts. */
export const REQUEST_TIMEOUT = 15_000

/**
 * Holds the screen until the returned function is called; it takes away only what it put up itself.
 * What takes too long goes on by itself, and the shopper is free to leave.
 */
export function loading(text = '加载中') {
  const mine: Notice = { kind: 'loading', text, blocks: true }
  show(mine)
  timer = setTimeout(() => { if (notice.value === mine) toast('网络有点慢，请稍候') }, REQUEST_TIMEOUT)
  return () => { if (notice.value === mine) notice.value = undefined }
}

export function clearToast() {
  clearTimeout(timer)
  notice.value = undefined
}
