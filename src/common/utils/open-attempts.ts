import type { App } from 'vue'
import { getCurrentInstance, shallowReactive } from 'vue'
import { storage } from '@/kit/storage'

declare module '@/kit/storage' {
  interface StorageKeys {
    /** The request itself is never stored. */
    openAttempts: Pick<Attempt, 'keys' | 'sentAt' | 'memo'>[]
  }
}

/** One sending of a request that must not take effect twice. */
export interface Attempt {
  keys: string[]
  sentAt: number
  /** What the sender needs to recognise the result later. */
  memo?: unknown
  /**
   * - `sending`: becomes `settled` with the reply, or `unknown` after 15 s or a lost connection.
   * - `unknown`: becomes `settled` with a late reply or when a check finds the result, or `failed` when a check finds no trace of it.
   * - `failed`: is checked once more before the next sending.
   * - `settled`: its outcome is known.
   */
  status: 'sending' | 'unknown' | 'failed' | 'settled'
  /** Until this time the server may still be working on it, so a check that finds nothing proves nothing. */
  activeUntil: number
}

/** How long an unanswered attempt blocks another one, whatever the shopper says. */
export const RESEND_DELAY = 60_000
const MAX_AGE = 24 * 3600_000

function load() {
  const saved = (storage.get('openAttempts') ?? []).filter(({ sentAt }) => Date.now() - sentAt < MAX_AGE)
  const open = shallowReactive(new Set(saved.map(one => shallowReactive<Attempt>({ ...one, status: 'unknown', activeUntil: one.sentAt + RESEND_DELAY }))))
  const save = () => storage.set('openAttempts', open.size ? [...open].map(({ keys, sentAt, memo }) => ({ keys, sentAt, memo })) : undefined)

  /** After the phone's clock was set back, an attempt from "the future" would block all others until then. */
  function correctClock(attempt: Attempt) {
    const ahead = attempt.sentAt - Date.now()
    if (ahead <= 0) return
    attempt.sentAt -= ahead
    attempt.activeUntil -= ahead
    save()
  }

  return {
    correctClock,
    find: (keys: string[]) => [...open].find(attempt => attempt.keys.some(key => keys.includes(key))),
    add(keys: string[], memo?: unknown) {
      const attempt = shallowReactive<Attempt>({ keys, memo, sentAt: Date.now(), status: 'sending', activeUntil: Infinity })
      open.add(attempt)
      save()
      return attempt
    },
    remove(attempt: Attempt) {
      if (open.delete(attempt)) save()
    },
  }
}

const byApp = new WeakMap<App, ReturnType<typeof load>>()

/** The attempts whose outcome is not known yet. They outlive their page and a restart of the app. */
export function useOpenAttempts() {
  const { app } = getCurrentInstance()!.appContext
  if (!byApp.has(app)) byApp.set(app, load())
  return byApp.get(app)!
}
