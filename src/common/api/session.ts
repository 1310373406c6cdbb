import { appNavigation } from '@/kit/navigation'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { query } from '@/shell/endpoint'
import { id, mapped, text } from '@/shell/schema'
import { logout } from '@/shell/store'

export const checkToken = query<{ token: string }>('GET /api/checkToken')

export const shopperInfo = query('POST /api/User/info', { refusalText: 'error' }).returns({
  id,
  shop_id: id,
  /** Whether a payment password is set: the server sends 0 for none. */
  pay_password: mapped(text, value => value !== '' && value !== '0'),
})

/**
 * Checks the session before a page writes in the shopper's name. If it has expired, signs out and opens the user tab.
 * Without a connection it counts as valid.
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
