import { confirm } from '@/kit/dialog'
import type { Page } from '@/kit/page'
import { sleep } from '@/kit/sleep'
import type { ToastOptions } from '@/kit/toast'
import { toast } from '@/kit/toast'
import { store } from '@/shell/store'

export const openSignIn = (page: Pick<Page, 'navigateTo'>) => page.navigateTo('/pages_user/login_phone/login_phone', { toIndex: 1 })

/** True for a signed-in shopper. A guest is asked to sign in. */
export async function requireLogin(page: Page, text = '请先登录', confirmText = '登录'): Promise<boolean> {
  if (store.hasLogin) return true
  if (await confirm({ text, confirmText })) openSignIn(page)
  return false
}

interface LeaveOptions extends ToastOptions {
  /** Milliseconds between the toast and leaving. */
  delay?: number
  /** Runs in place of going back. */
  to?: () => void
}

/**
 * Shows a toast, then goes back, unless the page is no longer on top by then.
 * Await it to keep the button disabled meanwhile.
 */
export async function leaveWithToast(page: Page, text: string, { delay = 800, to = page.navigateBack, ...options }: LeaveOptions = {}) {
  toast(text, options)
  await sleep(delay)
  if (page.isTop()) to()
}
