import { appNavigation } from '@/kit/navigation'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { get, post } from '@/shell/endpoint'
import { logout } from '@/shell/store'

export const checkToken = get<null, { token: string }>('/api/checkToken')

/** `pay_password` is 0 while the shopper has set none. */
export const shopperInfo = post<{ id: number, shop_id: number, pay_password: number | string }>('/api/User/info')

/**
 * Asks whether the session still stands, for pages that write in the shopper's name.
 * A session that has ended is closed here, and the shopper goes to the user tab. Without a connection it counts as standing.
 */
export async function checkSession(): Promise<boolean> {
  const reply = await call(checkToken, { token: storage.get('token') ?? '' })
  if (reply.ok || reply.reason === 'offline') return true
  if (reply.reason === 'session') return false
  toast('登录已失效，请重新登录')
  logout()
  setTimeout(() => appNavigation.switchTab('/pages/user/user'), 800)
  return false
}
