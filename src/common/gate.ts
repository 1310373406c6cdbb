import { confirm } from '@/kit/dialog'
import { navigateBack, navigateTo, topPage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { store } from '@/shell/store'

export const openSignIn = () => navigateTo('/pages_user/login_phone/login_phone', { toIndex: 1 })

/** Before something that only a signed-in shopper can do: true if that is so, else the shopper is asked to sign in. */
export async function requireLogin(text = '请先登录', confirmText = '登录'): Promise<boolean> {
  if (store.hasLogin) return true
  if (await confirm({ text, confirmText })) openSignIn()
  return false
}

/** Says why there is nothing to see here, then goes back, unless the shopper has gone already. */
export function leaveWithToast(text: string, ms = 800, leave: () => void = navigateBack) {
  const page = topPage()
  toast(text)
  setTimeout(() => { if (topPage() === page) leave() }, ms)
}
