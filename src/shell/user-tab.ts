import { appNavigation } from '@/kit/navigation'
import { stack } from '@/kit/stack'
import { store } from './store'

/**
 * Leads a guest to the user tab once a session has ended, whichever page is on top by then.
 * Whoever is signing in meanwhile stays there with what is typed, also beneath an agreement.
 */
export function showUserTab(open = appNavigation.switchTab) {
  if (!store.hasLogin && !stack.some(page => page.settings.signIn)) open('/pages/user/user')
}
