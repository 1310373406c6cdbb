import { leaveWithToast } from '@/common/gate'
import { switchTab } from '@/kit/page'
import type { ToastOptions } from '@/kit/toast'
import type { UserInfo } from '@/shell/store'
import { login } from '@/shell/store'

/** Takes up the new session. Whatever led to signing in, the shopper then starts at the home page. */
export function enterShop(session: UserInfo, options?: ToastOptions) {
  login(session)
  return leaveWithToast('登录成功', 800, () => switchTab('/pages/index/index'), options)
}
