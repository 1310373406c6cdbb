import { storage } from '@/kit/storage'
import { isUserId } from './scene'
import { store } from './store'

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
