import { storage } from '@/kit/storage'
import { isUserId } from './scene'
import type { Id } from './schema'
import { store } from './store'

/** What links and scenes call a sharer's user id, and with it the id of their shop. */
const SPELLINGS = { u: 's', u_id: 's_id', inviter_id: 'sid' } as const
type UserKey = keyof typeof SPELLINGS

/** The signed-in shopper's ids for a link or scene; absent for a guest. */
export const sharerIds = <Key extends UserKey>(userKey: Key) =>
  ({ [userKey]: store.userInfo.id, [SPELLINGS[userKey]]: store.userInfo.shop_id }) as Record<Key | typeof SPELLINGS[Key], Id | undefined>

/**
 * Remembers whoever shared the link that brought the shopper here, to be credited with their registration and purchases.
 * `stored` keeps them over a restart, until the shopper registers. False if the link, which anybody may have written, names no user.
 */
export function keepSharer({ pid = '', sid = '' }: { pid?: string, sid?: string }, { stored = false } = {}): boolean {
  if (!isUserId(pid)) return false
  store.scene = { pid, sid: isUserId(sid) ? sid : '' }
  if (stored) {
    storage.set('pid', pid)
    // Without one, an earlier sharer's shop must not remain.
    storage.set('sid', store.scene.sid as string || undefined)
  }
  return true
}
