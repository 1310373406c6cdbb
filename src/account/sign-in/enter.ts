import { leaveWithToast } from '@/common/utils/guards'
import { navigateBack, navigateTo, stack, switchTab, topPage } from '@/kit/page'
import type { ToastOptions } from '@/kit/toast'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { UserInfo } from '@/shell/store'
import { login } from '@/shell/store'
import { appleLogin, NO_PHONE_BOUND } from '../api'

/** Takes up the new session. Whatever led to signing in, the shopper then starts at the home page. */
export function enterShop(session: UserInfo, options?: ToastOptions) {
  login(session)
  return leaveWithToast('登录成功', 800, () => switchTab('/pages/index/index'), options)
}

/** Signs in by an Apple account. One without a phone number here is asked for it first. */
export async function enterWithApple(ios_openid: string, toHome = true) {
  const from = topPage()
  const reply = await call(appleLogin, { ios_openid })
  if (reply.ok) {
    if (toHome) return enterShop(reply.data)
    login(reply.data)
    if (topPage() !== from) return
    // Nobody who is signed in has any business on the sign-in page.
    return navigateBack(stack.at(-2)?.path === '/pages_user/login_phone/login_phone' ? 2 : 1)
  }
  if (reply.code !== NO_PHONE_BOUND) return toast(reply.msg)
  await leaveWithToast(reply.msg, 500, () => navigateTo('/pages_user/login_phone/bindPhone', { ios_openid, toIndex: 1 }), { from })
}
