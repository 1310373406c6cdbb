import { appNavigation } from '@/kit/navigation'
import type { Page } from '@/kit/page'
import { HOME } from '@/kit/route'
import { stack } from '@/kit/stack'
import { store } from './store'

const signInPage = () => stack.findLast(page => page.settings.signIn)

/**
 * Leads a guest to the user tab once a session has ended, whichever page is on top by then.
 * Whoever is signing in meanwhile stays there with what is typed, also beneath an agreement.
 */
export function showUserTab(open = appNavigation.switchTab) {
  if (!store.hasLogin && !signInPage()) open('/pages/user/user')
}

/** Leads from the page where the shopper has signed in to the home page, also from an agreement above it. */
export function leaveSignIn(page: Page) {
  if (page.isOpen() && signInPage()?.path === page.path) appNavigation.switchTab(HOME)
}
