import { choose } from '../dialog'
import { platform } from '../platform'
import type { ServiceResult } from './result'
import { cancelled, success, unavailable } from './result'
import { simulatesServices } from './simulation'

/** Sign in with Apple is offered on iOS only. */
export const hasAppleAccounts = () => platform() === 'ios' || simulatesServices()

/** Signs in with the phone's Apple account, and returns Apple's user id for this app. */
export async function signInWithApple(): Promise<ServiceResult<string>> {
  if (platform() === 'ios') {
    const { SignInWithApple } = await import('@capacitor-community/apple-sign-in')
    const reply = await SignInWithApple.authorize().catch(() => undefined)
    return reply?.response.user ? success(reply.response.user) : cancelled
  }
  if (!simulatesServices()) return unavailable
  const accounts = ['one@example.com', 'two@example.com']
  const chosen = await choose('演示用的 Apple 账户', accounts)
  return chosen === undefined ? cancelled : success(accounts[chosen])
}
