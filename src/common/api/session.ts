import { confirm } from '@/kit/dialog'
import { appNavigation } from '@/kit/navigation'
import type { Page } from '@/kit/page'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import { query } from '@/shell/endpoint'
import { id, mapped, text } from '@/shell/schema'
import { logout } from '@/shell/store'
import { showUserTab } from '@/shell/user-tab'
import { openSignIn } from '../utils/guards'
import { callWithTimeout } from '../utils/timeout'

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
export async function checkSession() {
  const token = storage.get('token') ?? ''
  const reply = await call(checkToken, { token })
  // The same shopper may have signed in again meanwhile.
  if (reply.ok || reply.reason !== 'refused' || token !== (storage.get('token') ?? '')) return
  toast('登录已失效，请重新登录')
  logout()
  setTimeout(showUserTab, 800)
}

/** The same check for a page that stays open: without a session it offers to sign in. */
export async function checkSessionOrPrompt(page: Page, text: string): Promise<boolean> {
  const reply = await callWithTimeout(checkToken, { token: storage.get('token') ?? '' })
  if (reply.ok || reply.reason === 'offline') return true
  // Somebody else has signed in since.
  if (reply.reason === 'session' && !reply.code) return false
  // After a session code the client closes the page under the dialog.
  if (page.isTop()) void confirm({ text, confirmText: '登录' }).then(isConfirmed => isConfirmed && openSignIn(appNavigation))
  return false
}
