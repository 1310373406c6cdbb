import { choose } from '../dialog'
import { platform } from '../platform'
import type { Answer } from './answer'
import { cancelled, done, unavailable } from './answer'
import { hasStandIns } from './stand-in'

/** Other phones have no such service: the way in is not offered there. */
export const hasAppleAccounts = () => platform() === 'ios' || hasStandIns()

/** Lets the shopper sign in with the phone's Apple account. The answer is the account's own mark for this app. */
export async function signInWithApple(): Promise<Answer<string>> {
  if (platform() === 'ios') {
    const { SignInWithApple } = await import('@capacitor-community/apple-sign-in')
    const reply = await SignInWithApple.authorize().catch(() => undefined)
    return reply?.response.user ? done(reply.response.user) : cancelled
  }
  if (!hasStandIns()) return unavailable
  const accounts = ['one@example.com', 'two@example.com']
  const chosen = await choose('演示用的 Apple 账户', accounts)
  return chosen === undefined ? cancelled : done(accounts[chosen])
}
