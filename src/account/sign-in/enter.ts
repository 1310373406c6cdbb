import { leaveWithToast } from '@/common/utils/guards'
import type { Page } from '@/kit/page'
import { stack } from '@/kit/page'
import { storage } from '@/kit/storage'
import type { ToastOptions } from '@/kit/toast'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { UserInfo } from '@/shell/shop-api'
import { login } from '@/shell/store'
import { appleLogin, NO_PHONE_BOUND } from '../api'

/** Requests a session. Undefined if the shopper has asked for another account's since: a slow reply must not replace that one. */
async function requestSession(account: string, request: Promise<Reply<UserInfo>>) {
  storage.setInMemory('signInAs', account)
  const reply = await request
  return storage.get('signInAs') === account ? reply : undefined
}

/** Signs in, and opens the home page, wherever signing in started. */
export async function signIn(page: Page, account: string, request: Promise<Reply<UserInfo>>, options?: ToastOptions) {
  const reply = await requestSession(account, request)
  if (reply?.ok) await enterShop(page, reply.data, options)
  else if (reply) toast(reply.msg)
}

function enterShop(page: Page, session: UserInfo, options?: ToastOptions) {
  login(session)
  return leaveWithToast(page, '登录成功', { ...options, to: () => page.switchTab('/pages/index/index') })
}

/** Signs in with an Apple account. If it has no phone number yet, the binding page opens first. */
export async function enterWithApple(page: Page, ios_openid: string, toHome = true) {
  const reply = await requestSession(ios_openid, call(appleLogin, { ios_openid }))
  if (!reply) return
  if (reply.ok) {
    if (toHome) return enterShop(page, reply.data)
    login(reply.data)
    // A signed-in shopper must not return to the sign-in page.
    return page.navigateBack(stack.at(-2)?.path === '/pages_user/login_phone/login_phone' ? 2 : 1)
  }
  if (reply.code !== NO_PHONE_BOUND) return toast(reply.msg)
  await leaveWithToast(page, reply.msg, { delay: 500, to: () => page.navigateTo('/pages_user/login_phone/bindPhone', { ios_openid, toIndex: 1 }) })
}
