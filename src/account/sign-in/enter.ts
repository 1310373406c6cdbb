import { until } from '@vueuse/core'
import { leaveWithToast } from '@/common/utils/guards'
import type { Page } from '@/kit/page'
import { stack } from '@/kit/page'
import { HOME } from '@/kit/route'
import { sleep } from '@/kit/sleep'
import type { ToastOptions } from '@/kit/toast'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { UserInfo } from '@/shell/shop-api'
import { login } from '@/shell/store'
import { appleLogin, NO_PHONE_BOUND } from '../api'

let requests = 0
/** The newest request that has signed in. */
let accepted = 0

/**
 * Waits for a session. Undefined if the reply no longer counts, because another request has signed in since. Of two sessions
 * the one requested last counts: the server may have ended the other.
 */
async function newestSession(request: Promise<Reply<UserInfo>>) {
  const id = ++requests
  const acceptedBefore = accepted
  const reply = await request
  if (reply.ok ? id < accepted : accepted !== acceptedBefore) return
  if (reply.ok) accepted = id
  return reply
}

/** Signs in, and opens the home page, wherever signing in started. */
export async function signIn(page: Page, request: Promise<Reply<UserInfo>>, options?: ToastOptions) {
  const reply = await newestSession(request)
  if (reply?.ok) await enterShop(page, reply.data, options)
  else if (reply) toast(reply.msg)
}

async function enterShop(page: Page, session: UserInfo, options?: ToastOptions) {
  login(session)
  toast('登录成功', options)
  await sleep(800)
  // Whoever reads an agreement meanwhile is led on after coming back.
  await until(() => page.isTop() || !page.isOpen()).toBe(true)
  if (page.isTop()) page.switchTab(HOME)
}

/** Signs in with an Apple account. If it has no phone number yet, the binding page opens first. */
export async function enterWithApple(page: Page, ios_openid: string, toHome = true) {
  const reply = await newestSession(call(appleLogin, { ios_openid }))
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
