import { shallowRef } from 'vue'

interface Toast { kind: 'text' | 'success' | 'error' | 'loading', text: string, blocks: boolean }

/** Toasts and the loading indicator share one slot: the later one replaces the earlier. */
export const activeToast = shallowRef<Toast>()
let timer: ReturnType<typeof setTimeout> | undefined

function show(next: Toast, ms?: number) {
  clearTimeout(timer)
  activeToast.value = next
  if (ms) timer = setTimeout(() => { if (activeToast.value === next) activeToast.value = undefined }, ms)
}

export interface ToastOptions { kind?: 'text' | 'success' | 'error', ms?: number }

export function toast(text: string, { kind = 'text', ms = 1500 }: ToastOptions = {}) {
  if (text) show({ kind, text, blocks: false }, ms)
}

/** How long a request may block the UI. It is not aborted then: a late reply still counts. */
export const REQUEST_TIMEOUT = 15_000
export const SLOW_NETWORK = '网络有点慢，请稍后再试'

/**
 * Blocks the screen with a spinner until the returned function is called, or for `REQUEST_TIMEOUT` at most.
 * That function never removes a toast that has replaced the spinner.
 */
export function loading(text = '加载中', { blocks = true } = {}) {
  const spinner: Toast = { kind: 'loading', text, blocks }
  show(spinner)
  timer = setTimeout(() => { if (activeToast.value === spinner) toast('网络有点慢，请稍候') }, REQUEST_TIMEOUT)
  return () => { if (activeToast.value === spinner) activeToast.value = undefined }
}

export function clearToast() {
  clearTimeout(timer)
  activeToast.value = undefined
}
