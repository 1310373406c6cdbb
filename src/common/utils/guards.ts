import { confirm } from '@/kit/dialog'
import { navigateBack, navigateTo, topPage } from '@/kit/page'
import type { PageEntry } from '@/kit/stack'
import type { ToastOptions } from '@/kit/toast'
import { toast } from '@/kit/toast'
import { store } from '@/shell/store'

export const openSignIn = () => navigateTo('/pages_user/login_phone/login_phone', { toIndex: 1 })

/** Before something that only a signed-in shopper can do: true if that is so, else the shopper is asked to sign in. */
export async function requireLogin(text = '请先登录', confirmText = '登录'): Promise<boolean> {
  if (store.hasLogin) return true
  if (await confirm({ text, confirmText })) openSignIn()
  return false
}

interface LeaveOptions extends ToastOptions {
  /** The page to leave: `topPage()` from before the shop was asked, since the shopper may go on while it answers. */
  from?: PageEntry
}

/**
 * Says what happened, then leaves the page, unless the shopper has gone already.
 * Ends when that is done, so a button that waits for it is not tapped twice.
 */
export function leaveWithToast(text: string, ms = 800, leave: () => void = navigateBack, { from = topPage(), ...options }: LeaveOptions = {}) {
  toast(text, options)
  return new Promise<void>((resolve) => {
    setTimeout(() => {
      if (topPage() === from) leave()
      resolve()
    }, ms)
  })
}
